#include "View/GUI/Controls/UISmartTab.h"

#include "Framework/Log/QvDebug.h"
#include "Logic/LogicEvents.h"

#include <algorithm>

COMPONENT(UISmartTab)

UISmartTab::UISmartTab()
{
    _selectedColor = {1, 1, 1, 1};    // of the buttons themselves
    _normalColor = {0.5f, 0.5f, 0.5f, 1};
}

void UISmartTab::TakeButtons()
{
    buttons.resize(_buttons.size());
    for (size_t i = 0; i < _buttons.size(); i++) {
        buttons[i].button = _buttons[i];
        buttons[i].delimiter = i < _splitters.size() ? _splitters[i] : nullptr;
    }
}

void UISmartTab::OnInit()
{
    TakeButtons();
    TabCtrl::OnInit();
    Listen(LogicEvents::onLanguageChanged, [this] { OnLanguageChanged(); });
}

void UISmartTab::Setup(int tabIdx, ChangeCb overrideChangeCb, bool notifyInitialChange)
{
    if (overrideChangeCb)
        onTabChanged.Set(std::move(overrideChangeCb));
    SetTabIdx(tabIdx, notifyInitialChange);
}

void UISmartTab::Setup(int tabIdx, std::vector<TabDef> defs, ChangeCb overrideChangeCb, bool notifyInitialChange)
{
    LayOut(std::move(defs));
    Setup(tabIdx, std::move(overrideChangeCb), notifyInitialChange);
}

void UISmartTab::LayOut(std::vector<TabDef> defs)
{
    _tabDefs = std::move(defs);
    TakeButtons();
    Clear();
    for (int i = 0; i < int(std::min(_tabDefs.size(), _buttons.size())); i++) {
        const Ref<UISmartButton>& button = _buttons[size_t(i)];
        const TabDef& def = _tabDefs[size_t(i)];
        if (!button)
            continue;
        TabCtrl::Setup(i, {}, TabState::Disable);
        if (button->_frame && !def.spName.empty())
            button->_frame->SetSpriteName(def.spName);
        if (!def.label.empty())
            button->SetText(def.label);
    }
    if (!_tabDefs.empty() && _tabDefs.size() <= _splitters.size())
        _splitters[_tabDefs.size() - 1]->SetActive(false);    // nothing follows
    AlignRight();
}

// The tabs that show take the last places of the bar.
void UISmartTab::AlignRight()
{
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
    TakeButtons();
    if (size_t(idx) >= buttons.size())
        return QvDebug::Assert(false, "There is no tab " + std::to_string(idx));
    ChangeTab(idx);
    if (!notifyThisChange)
        return;
    const CurrentControl<UISmartTab> dispatch(current, this);
    onTabChanged.Run();
}

void UISmartTab::SetLook(const TabBehaviourInfo& tab, bool isChosen) const
{
    if (_useColor)
        tab.button->SetColor(isChosen ? _selectedColor : _normalColor);
    tab.button->Select(isChosen);
}

void UISmartTab::OnLanguageChanged()
{
    for (size_t i = 0; i < std::min(_tabDefs.size(), _buttons.size()); i++)
        if (_tabDefs[i].labelCb && _buttons[i]) {
            _tabDefs[i].label = _tabDefs[i].labelCb();
            _buttons[i]->SetText(_tabDefs[i].label);
        }
}
