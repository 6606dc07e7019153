/*
 * Keeps one tab of a row chosen and tells the tabs' handlers about it. A touch arrives in
 * OnButtonClick and Show comes from code; both lead to CustomChangeTab, which either asks
 * onCustomChangeTab or goes straight to ChangeTab, where the index, the messages and the looks
 * change. SetState changes only a tab's state and look: it calls no handler and leaves the current
 * index alone.
 */
#include "View/GUI/Controls/TabCtrl.h"

#include "Framework/Log/QvDebug.h"
#include "View/GUI/Controls/ChosenTint.h"

#include <algorithm>

COMPONENT(TabCtrl)

void TabCtrl::OnInit()
{
    for (const TabBehaviourInfo& tab : buttons)
        if (tab.button)
            tab.button->SetClickHandler([this] { OnButtonClick(); });
}

void TabCtrl::OnUpdate()
{
    for (TabBehaviourInfo& tab : buttons)
        if (const auto update = tab.onUpdate)    // it may replace itself
            update(tab);
}

bool TabCtrl::Setup(int idx, std::string_view title, TabState state, std::function<void(int, TabState)> onActive,
    std::function<void(TabBehaviourInfo&)> onUpdate, std::string_view buttonId)
{
    if (!Has(idx))
        return false;
    TabBehaviourInfo& tab = buttons[size_t(idx)];
    tab.title = title;
    tab.onActive = std::move(onActive);
    tab.onUpdate = std::move(onUpdate);
    SetState(idx, state);
    tab.button->SetActive(true);
    if (tab.delimiter)
        tab.delimiter->SetActive(true);
    if (const Ref<UILabel> text = tab.button->GetObject().FindDown<UILabel>(true); text && !title.empty())
        text->SetText(title);
    if (!buttonId.empty())
        tab.button->_btId = buttonId;
    return true;
}

bool TabCtrl::SetState(int idx, TabState state)
{
    if (!Has(idx))
        return false;
    TabBehaviourInfo& tab = buttons[size_t(idx)];
    tab.state = state;
    // None is stored but leaves the lock and the look as they were.
    if (state == TabState::None)
        return true;
    if (tab.lockGo)
        tab.lockGo->SetActive(state == TabState::Lock);
    SetLook(tab, state == TabState::Enable || state == TabState::Excited);
    return true;
}

void TabCtrl::SetLook(const TabBehaviourInfo& tab, bool isChosen) const
{
    tab.button->Select(isChosen);
    const Ref<UILabel> text = tab.button->GetObject().FindDown<UILabel>(true);
    if (!_useColor || !text)
        return;
    // A text with a ChosenTint gets the default colour here, yet the locked colour below still
    // replaces it on a tab that isn't chosen.
    const Color color = text->GetObject().Get<ChosenTint>() ? Color() : isChosen ? _selectedColor : _normalColor;
    text->SetColor(!isChosen && tab.state == TabState::Lock ? _lockedColor : color);
}

bool TabCtrl::Show(int idx)
{
    // The state is not looked at, so code can show a locked tab that a touch would not open.
    if (!Has(idx))
        return false;
    CustomChangeTab(idx);
    return true;
}

void TabCtrl::CustomChangeTab(int idx)
{
    if (idx == _currIdx)
        return;
    if (const auto ask = onCustomChangeTab)    // it may replace itself
        ask(idx);
    else
        ChangeTab(idx);
}

void TabCtrl::ChangeTab(int idx)
{
    if (idx != _currIdx) {
        // At the first choice the index is -1, and Tell passes over it.
        Tell(_currIdx, TabState::Disable);    // while the index still names it
        _currIdx = idx;
        Tell(idx, TabState::Enable);
    }
    // Done even when the index stays the same, so calling ChangeTab again restores looks that
    // SetState has altered.
    for (int i = 0; i < int(buttons.size()); i++)
        if (buttons[size_t(i)].button)
            SetLook(buttons[size_t(i)], i == _currIdx || buttons[size_t(i)].state == TabState::Excited);
}

void TabCtrl::Tell(int idx, TabState state) const
{
    const auto handler = Has(idx) ? buttons[size_t(idx)].onActive : nullptr;    // it may replace itself
    if (handler)
        handler(idx, state);
}

void TabCtrl::OnButtonClick()
{
    // Relies on UISmartButton::current naming the touched button, as one handler serves all tabs.
    const auto clicked = std::ranges::find(buttons, UISmartButton::current, &TabBehaviourInfo::button);
    if (clicked == buttons.end())
        return QvDebug::Assert(false, "The button is none of the tabs.");
    const int idx = int(clicked - buttons.begin());
    if (clicked->state == TabState::Lock)
        Tell(idx, TabState::Lock);
    else
        CustomChangeTab(idx);
}

void TabCtrl::Clear()
{
    _currIdx = -1;
    for (TabBehaviourInfo& tab : buttons) {
        if (tab.button)
            tab.button->SetActive(false);
        if (tab.delimiter)
            tab.delimiter->SetActive(false);
        // Keeps only the parts from the layout; title, state and callbacks return to their
        // defaults. No handler is told that its tab was left.
        tab = {.button = tab.button, .delimiter = tab.delimiter, .lockGo = tab.lockGo};
    }
}
