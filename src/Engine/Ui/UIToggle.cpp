/*
 * Keeps a list of the enabled toggles and, when one of a group goes on, switches off the one that
 * was on before. The earlier one's onChange runs before the new one's.
 */
#include "Engine/Ui/UIToggle.h"

#include <algorithm>

COMPONENT(UIToggle)

static std::vector<UIToggle*> toggles;

void UIToggle::OnEnabled()
{
    toggles.push_back(this);
    UpdateLook();
}

void UIToggle::OnDisabled() { std::erase(toggles, this); }

Ref<UIToggle> UIToggle::GetActiveToggle(int group)
{
    const auto found = std::ranges::find_if(toggles, [&](UIToggle* toggle) { return toggle->group == group && toggle->_value; });
    return found == toggles.end() ? nullptr : *found;
}

void UIToggle::UpdateLook()
{
    if (activeMark)
        activeMark->SetAlpha(_value ? 1 : 0);
}

void UIToggle::SetValue(bool value)
{
    if (value == _value)
        return;
    // Looked up before _value changes, or the search could find this toggle itself.
    const Ref<UIToggle> before = value && group ? GetActiveToggle(group) : nullptr;
    _value = value;
    UpdateLook();
    if (before)
        before->SetValue(false);
    const CurrentControl running(current, this);
    onChange.Run();
}

// One of a group can only be switched off by another one.
void UIToggle::OnClick() { SetValue(group ? true : !_value); }
