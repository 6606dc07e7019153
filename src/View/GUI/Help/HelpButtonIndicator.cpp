/*
 * Shows a hint for a while, as long as a count kept in the device's preferences is below its
 * limit. OnFrame leads it from waiting to running to switched off.
 */
#include "View/GUI/Help/HelpButtonIndicator.h"

#include "Engine/Data/Preferences.h"
#include "Engine/Scene/Clocks.h"
#include "View/GUI/Base/GuiManager.h"

COMPONENT(HelpButtonIndicator)

void HelpButtonIndicator::OnFirstFrame()
{
    // Hints with the same _id share one count.
    const std::string key = "HelpBtIndicatorRepeat." + std::string(EnumName(_id));
    const int count = preferences::GetInt(key);
    if (count >= _repeatCnt)
        return SetActive(false);
    // Counted at the start, so a screen closed before the hint appears still uses up one showing.
    preferences::SetInt(key, count + 1);
    GetObject().SetLocalScale({});    // there, but not to be seen yet
}

bool HelpButtonIndicator::CanBeSeen() const
{
    const Object* parent = GetObject().GetParent();
    const Ref<UiCtrl> screen = parent ? parent->FindUp<UiCtrl>() : nullptr;
    const Ref<UiCtrl> popup = GuiManager::Get().GetTopMostPopupUi();
    return screen && (!popup || popup == screen);
}

void HelpButtonIndicator::OnFrame()
{
    // The timer stands still while another popup is on top, so covered time does not count.
    if (!CanBeSeen())
        return;
    _timer += clocks.gameDelta;
    if (_state == State::StartWait && _timer > _startWaitTime) {
        _timer = 0;
        _state = State::Running;
        GetObject().SetLocalScale({1, 1, 1});
    } else if (_state == State::Running && _timer > _durationTime) {
        SetActive(false);
    }
}
