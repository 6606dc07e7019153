#include "View/GUI/Controls/UISmartTab.h"

#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Log/QvDebug.h"
#include "Logic/LogicEvents.h"

#include <algorithm>

COMPONENT(UISmartTab)

void UISmartTab::OnInit()
{
    for (const Ref<UISmartButton>& button : _buttons)
        if (button)
            button->SetClickHandler([this] { OnButtonClick(); });
    Listen(LogicEvents::onLanguageChanged, [this] { OnLanguageChanged(); });
}

void UISmartTab::Setup(int tabIdx, ChangeCb overrideChangeCb, bool notifyInitialChange)
{
    if (overrideChangeCb)
        onTabChanged.Set(std::move(overrideChangeCb));
    SetTabIdx(tabIdx, notifyInitialChange);
}

void UISmartTab::Setup(int tabIdx, std::vector<OldTabDef> defs, ChangeCb overrideChangeCb, bool notifyInitialChange)
{
    LayOut(std::move(defs));
    Setup(tabIdx, std::move(overrideChangeCb), notifyInitialChange);
}

void UISmartTab::LayOut(std::vector<OldTabDef> defs)
{
    _tabDefs = std::move(defs);
    for (size_t i = 0; i < _buttons.size(); i++) {
        const Ref<UISmartButton>& button = _buttons[i];
        if (!button)
            continue;
        button->GetObject().SetActive(i < _tabDefs.size());
        if (i >= _tabDefs.size())
            continue;
        if (button->_frame && !_tabDefs[i].spName.empty())
            button->_frame->SetSpriteName(_tabDefs[i].spName);
        if (!_tabDefs[i].label.empty())
            button->SetText(_tabDefs[i].label);
    }
    for (size_t i = 0; i < _splitters.size(); i++)
        QvUtil::SetActive(_splitters[i], i + 1 < _tabDefs.size());

    // The tabs that show take the last places of the bar.
    if (!_rightAlign || _buttons.size() < 2 || !_buttons[0] || !_buttons[1])
        return;
    if (!_button0Pos) {
        _button0Pos = _buttons[0]->GetObject().GetLocalPosition();
        _buttonXInterval = _buttons[1]->GetObject().GetLocalPosition().x - _button0Pos->x;
    }
    if (_buttonXInterval <= 0)
        return;
    for (size_t i = 0; i < _buttons.size(); i++)
        if (_buttons[i]) {
            const float place = float(i) + float(_buttons.size()) - float(_tabDefs.size());
            _buttons[i]->GetObject().SetLocalPosition(*_button0Pos + Vec3{place * _buttonXInterval, 0, 0});
        }
}

void UISmartTab::SetTabIdx(int idx, bool notifyThisChange)
{
    if (size_t(idx) >= _buttons.size())
        return QvDebug::Assert(false, "There is no tab " + std::to_string(idx));
    _tabIdx = idx;
    OnChangeTab(notifyThisChange);
}

void UISmartTab::OnButtonClick()
{
    const auto button = std::ranges::find(_buttons, UISmartButton::current);
    if (!UISmartButton::current || button == _buttons.end())
        return QvDebug::Assert(false, "The clicked button is none of the tabs.");
    _tabIdx = int(button - _buttons.begin());
    OnChangeTab(true);
}

void UISmartTab::OnChangeTab(bool notify)
{
    for (size_t i = 0; i < _buttons.size(); i++) {
        if (!_buttons[i])
            continue;
        const bool isChosen = int(i) == _tabIdx;
        if (_useColor)
            _buttons[i]->SetColor(isChosen ? _selectedColor : _normalColor);
        _buttons[i]->Select(isChosen);
    }
    if (!notify)
        return;
    const CurrentControl<UISmartTab> dispatch(current, this);
    onTabChanged.Run();
}

void UISmartTab::OnLanguageChanged()
{
    for (size_t i = 0; i < std::min(_tabDefs.size(), _buttons.size()); i++)
        if (_tabDefs[i].labelCb && _buttons[i]) {
            _tabDefs[i].label = _tabDefs[i].labelCb();
            _buttons[i]->SetText(_tabDefs[i].label);
        }
}
