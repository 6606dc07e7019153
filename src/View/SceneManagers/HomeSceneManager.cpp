/*
 * Parks the controls of the lobby once it has been left untouched for the time in ViewSettings,
 * and brings them back on a short tap. The touch handlers set the press and idle times,
 * UpdateParkingUi counts them up in unscaled time, and Park switches. The scene also fills the
 * pools for the hero list and hides the world camera under other main screens.
 */
#include "View/SceneManagers/HomeSceneManager.h"

#include "DB/SoulstoneDB.h"
#include "Engine/Draw/Particles.h"
#include "Framework/Settings/ViewSettings.h"
#include "Ports/IDashboard.h"
#include "Ports/IMainFrame.h"
#include "Ports/ITutorialManager.h"
#include "View/Camera/WorldCameraUtil.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Home/HomeBottomUiCtrl.h"
#include "View/GUI/Home/HomeMainUi.h"
#include "View/GUI/Slots/CommonUiObjPools.h"

#include <utility>

COMPONENT(HomeSceneManager)
COMPONENT(HomeSceneData)

void HomeSceneManager::OnInit()
{
    WorldCameraUtil::ownerType = WorldCameraOwnerType::EntranceAnim;
    _parkingTime = ViewSettings::Get().uiParkingTime;
    // So that the list of heroes opens at once.
    const int heroCnt = int(SoulstoneDB::Get().GetAllDefs().size());
    CommonUiObjPools::Get().heroWideListEntryUiPool().Create(heroCnt);
    CommonUiObjPools::Get().heroWideListEntryHolderPool().Create(heroCnt);
}

bool HomeSceneManager::IsAtLobby() { return GuiManager::Get().GetCurrMainUiId() == UiId::HomeMainUi; }
// In the lobby the button works only in the Idle state; other main screens do not depend on it.
bool HomeSceneManager::CanUseMenuButton() const { return !IsAtLobby() || _state == State::Idle; }

bool HomeSceneManager::OnEscapeKey()
{
    const Ref<UiCtrl> chat = GuiManager::Get().FindUi(UiId::ChatMainUi);
    if (chat)
        chat->Close();
    return bool(chat);
}

// Another main screen hides the realm anyway.
void HomeSceneManager::OnSceneMainUiPushed(bool pushed)
{
    using enum WorldCameraHideReason;
    if (pushed)
        IMainFrame::Get().HideWorldCamera(SceneMainUiPushed);
    else
        IMainFrame::Get().RestoreWorldCamera(SceneMainUiPushed);
}

// ---- Parking ----

void HomeSceneManager::OnPress(Object*, bool pressed)
{
    if (IsAtLobby() && !GuiManager::Get().IsPopUpUiActivate() && pressed && !_isParking)
        _idleTime = 0;
    _isPress = pressed;
    // With a frame of 0.5 seconds the count starts at -0.5 and UpdateParkingUi brings it to 0;
    // from 0 it would be past the 0.4 of a tap at once.
    if (pressed)
        _pressTime = -clocks.unscaledDelta;    // a slow frame before the touch makes no tap long
}

void HomeSceneManager::OnClick(Object*)
{
    constexpr float longestTap = 0.4f;
    _isPress = false;
    if (std::exchange(_pressTime, 0.f) <= longestTap && _isParking)
        Park(false);
}

void HomeSceneManager::OnDragStart(Object*)
{
    _isPress = false;
    _pressTime = 0;
}

void HomeSceneManager::OnDragEnd(Object*)
{
    if (!_isParking)
        _idleTime = 0;
}

void HomeSceneManager::UpdateParkingUi()
{
    if (_state != State::Idle)
        return;
    // In these cases parking ends, and the idle time stands still instead of growing.
    if (ITutorialManager::Get().HasActiveTutorial() || !IsAtLobby() || GuiManager::Get().IsPopUpUiActivate()) {
        if (_isParking)
            Park(false);
        return;
    }
    // A finger held down stops the idle time too, so nothing parks under it.
    if (_isPress) {
        _pressTime += clocks.unscaledDelta;
        return;
    }
    _pressTime = 0;
    if (_isParking)
        return;
    if (_idleTime >= _parkingTime)
        Park(true);
    else
        _idleTime += clocks.unscaledDelta;
}

void HomeSceneManager::Park(bool isParking)
{
    _isParking = isParking;
    // The full waiting time starts anew after each switch.
    _idleTime = _pressTime = 0;
    // The lobby screen may be closed by now, for UpdateParkingUi also unparks when another main
    // screen is up.
    if (const Ref<HomeMainUi> lobby{dynamic_cast<HomeMainUi*>(GuiManager::Get().FindUi(UiId::HomeMainUi).Get())})
        lobby->StartParkingAnimation(isParking);
    if (HomeBottomUiCtrl::Instance)
        HomeBottomUiCtrl::Instance->StartParkingAnimation(isParking);
    IDashboard::Get().StartParkingAnimation(isParking);
}
