/*
 * Runs what a result page does whatever the outcome: the caption, the coming of the buttons, the
 * turn of the camera and the countdown that carries a streak into its next battle. OnInit hides
 * the buttons and the streak notice; a page later calls ShowButtons and, in a streak,
 * StartStreakCountdown, after which OnUpdate counts down to ContinueStreak. Work that must go on
 * after the page has closed runs as a routine on the GuiManager instead of the page.
 * BattleStreakStatus is the state that these steps and the routine share.
 */
#include "View/GUI/BattleResult/BattleResultPageUi.h"

#include "DB/I18N.h"
#include "DB/StageDef.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/Routine.h"
#include "Engine/Scene/Tween.h"
#include "Logic/BattleStreakStatus.h"
#include "Logic/Stage/StageUtil.h"
#include "Ports/IChargingEventsManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/IHomeEventBroker.h"
#include "Ports/IMainFrame.h"
#include "Ports/IOpenEventsManager.h"
#include "Ports/IRedMarkManagers.h"
#include "Ports/ISceneLoadingManager.h"
#include "View/Camera/CameraController.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/ResolutionManager.h"
#include "View/GUI/BattleReady/OpenReadyPopup.h"

#include <cmath>

// The cast to a reference throws if the parent is another kind of screen, so a page must stand
// below a BattleResultMainUi.
BattleResultMainUi& BattleResultPageUi::GetResultUi() const { return dynamic_cast<BattleResultMainUi&>(*GetParentUi()); }

void BattleResultPageUi::OnInit()
{
    _bottomButtonsGo->SetActive(false);
    _StreakEnterNoticeRootGo->SetActive(false);
    _homeBt->ShowRedMark(HasNewsAtHome());
}

bool BattleResultPageUi::HasNewsAtHome()
{
    return ICharRedMarkManager::Get().HasRedMark_Group(RedMarkIndex::charGroup_party)
        || IQuestRedMarkManager::Get().HasRedMark(RedMarkIndex::questGroup) || ILotteryRedMarker::Get().HasRedMarkAll()
        || IGuildManager::Get().HasRedMark() || IAttendanceBookRedMarkManager::Get().HasRedMark_All()
        || IOpenEventsManager::Get().IsRedMarkButton() || IChargingEventsManager::Get().HasSpecialEventsRedMarkable();
}

// Only stages of the campaign have a number.
void BattleResultPageUi::ShowCaption(UILabel& number, UILabel& name) const
{
    const StageDef& stage = GetStageDef();
    number.SetActive(stage.type == StageType::Normal);
    number.SetText(StageUtil::MakeStageCaption(stage, StageUtil::StageCaptionType::StageIdOnly));
    name.SetText(stage.Name());
}

bool BattleResultPageUi::CanFightAgain() const
{
    const StageType type = GetStageDef().type;
    return type != StageType::Arena && type != StageType::LostTower;
}

// Whoever still taps for a skill when the buttons come would leave the page unseen.
static Routine IgnoreHastyTouches()
{
    constexpr double timeToSee = 0.5;
    // Lock and unlock must pair up: a routine stopped during the half second would never reach the
    // unlock.
    GuiManager::Get().LockUserInput();
    co_await RealSeconds(timeToSee);
    GuiManager::Get().UnlockUserInput();
}

void BattleResultPageUi::ShowButtons()
{
    _bottomButtonsGo->SetActive(true);
    routines::Start(GuiManager::Instance.Get(), IgnoreHastyTouches());    // goes on when the page closes
    // This also ends IsBusy of the parent, which is just the opposite of this flag.
    GetResultUi()._allowEscapeKey = true;
}

// So that whoever is left on the field stands beside the panel.
void BattleResultPageUi::SkewCamera(float seconds) const
{
    const Ref<CameraController> camera = IMainFrame::Get().GetWorldCameraController();
    if (!camera || !ResolutionManager::Instance)
        return;
    camera->HoldAutoZoom(AutoZoomHoldFlags::VictoryCutScene);
    const float skew = ResolutionManager::Get().GetCurrResolutionDef().cameraSkewOnBattleVictoryUi;
    // Each step turns the rotation held at the start, not the last one, so angles do not add up:
    // at 5 the camera stands 5 degrees from where it began.
    tweens::Number(camera, 0, skew,
        [camera, from = camera->GetObject().GetRotation()](float angle) {
            camera->GetObject().SetRotation(Quat::Euler({0, angle, 0}) * from);
        },
        {.duration = seconds, .isUnscaled = true});
}

// ---- A streak ----

void BattleResultPageUi::StartStreakCountdown()
{
    constexpr float timeToStop = 3;
    // Any value above 0 arms OnUpdate.
    _battleStreakTimeLeft = timeToStop;
    _StreakEnterNoticeRootGo->SetActive(true);
    _streakEnterTimeLeftLb->SetText(std::to_string(int(timeToStop)));
    _streakSuccessLb->SetText(Tr("회", BattleStreakStatus::GetSuccessCount()));
    _streakFailureLb->SetText(Tr("회", BattleStreakStatus::GetFailureCount()));
}

void BattleResultPageUi::OnUpdate()
{
    // A time of 0 means that no countdown runs, so nothing happens before it starts or after it
    // has ended.
    if (!BattleStreakStatus::IsProgressing() || _battleStreakTimeLeft == 0)
        return;
    // The clamp makes the end exactly 0, so the comparison below holds and ContinueStreak is
    // called once.
    _battleStreakTimeLeft = std::max(0.0f, _battleStreakTimeLeft - clocks.gameDelta);
    // Rounded up: 2.4 seconds left read as 3, and 0 appears only when the time is over.
    _streakEnterTimeLeftLb->SetText(std::to_string(int(std::ceil(_battleStreakTimeLeft))));
    if (_battleStreakTimeLeft == 0)
        ContinueStreak();
}

// Where the player came from stands again before the next battle is prepared. The popups of dungeons are still there and go on by
// themselves; the party may lie above them already.
static Routine PrepareNextBattle(StageId stageId)
{
    // ContinueStreak starts this before it closes the result, so a frame has to pass before the
    // first look at IsLoading.
    do
        co_await NextFrame();
    while (ISceneLoadingManager::Get().IsLoading());
    const ReadyPopupChoice ready = DetermineBattleReadyUiIdAndUiParam(stageId, true);
    if (!GuiManager::Get().FindUi(ready.uiId))
        GuiManager::Get().ShowPopup(ready.uiId, ready.param);
    // Loading, the ready popup or the party screen each show that the next battle is still being
    // prepared. A single frame without any of them ends the wait below, and with it the streak.
    const auto isOnTheRoad = [&] {
        return ISceneLoadingManager::Get().IsLoading() || GuiManager::Get().FindUi(ready.uiId)
            || GuiManager::Get().FindUi(UiId::PartySettingMainUi);
    };
    while (BattleStreakStatus::IsOnItsWay() && isOnTheRoad())
        co_await NextFrame();
    if (BattleStreakStatus::IsOnItsWay())    // the player has gone elsewhere
        BattleStreakStatus::Clear();
}

void BattleResultPageUi::ContinueStreak()
{
    BattleStreakStatus::GoOn();
    IHomeEventBroker::Get().RemoveAllEvents();
    // Started before Close, while _uiParam is surely there; the routine takes the stage id along.
    routines::Start(GuiManager::Instance.Get(), PrepareNextBattle(_uiParam->stageId));
    GetResultUi().Close();
}

void BattleResultPageUi::OnClickStreakEnterStopBt()
{
    BattleStreakStatus::Clear();
    // Keeps OnUpdate from counting on into ContinueStreak.
    _battleStreakTimeLeft = 0;
    _StreakEnterNoticeRootGo->SetActive(false);
}
