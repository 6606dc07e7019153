/*
 * Plays whole fights through Road and checks which screen the client comes back to. Each test
 * unlocks the contents, starts, clears the way home and then jumps straight to its mode. The
 * arena, the tower and the raid are played twice in one session, with a different way out each
 * time. The wait at the top of the second round therefore also proves that the first one led back.
 * The last test leaves a paused battle by force and looks at the clock.
 */
#include "Engine/Scene/Clocks.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Logic/Common/ShortcutIndexer.h"
#include "Ports/IMainFrame.h"
#include "Ports/IPartyManager.h"
#include "Ports/ISceneLoadingManager.h"
#include "Ports/IShortcutManager.h"
#include "View/GUI/Arena/ArenaBattlePageUi.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Battle/BattlePausePopupUi.h"
#include "View/GUI/BattleReady/OpenReadyPopup.h"
#include "View/GUI/LostTower/LostTowerBattleDifficultySelectionUi.h"
#include "View/GUI/LostTower/LostTowerMainUi.h"
#include "tests/App/Road.h"

#include <gtest/gtest.h>

// TapIfThere looks only once, so the result must have settled before this is called. Callers wait
// three seconds for that.
static void LeaveResult(Road& road)
{
    if (!road.TapIfThere("_leaveBt"))    // after a defeat
        road.Tap("_okBt");
}

static void StartFight(Road& road)
{
    // Tap waits for its button but TapIfThere does not. Without the second in between, the
    // question would come up too late to be seen and would then block the fight.
    road.Tap("Start");
    road.Wait(1);
    road.TapIfThere("_okBt");    // there may be room in his party
}

// Goes out of a running battle: the back key opens the pause popup, its quit handler is called
// directly, and the question that follows is answered with OK. The cast to a reference throws if
// the popup is of another type.
static void GiveUp(Road& road)
{
    road.WaitFor(UiId::BattleMainUi, 60);
    road.Wait(5);
    road.PressBack();
    dynamic_cast<BattlePausePopupUi&>(*GuiManager::Get().FindCurrPopupUi(UiId::BattlePausePopupUi)).OnClickQuit();
    road.Tap("_okBt");
}

TEST(RoadTest, AnArenaFightLeadsBackToTheNextRival)
{
    Road road;
    DeveloperConfig::Get().misc.contentsUnlock = true;
    road.Start();
    road.Wait(3);
    road.GoHome();    // from what greets him
    // A copy, so that AddParty does not get a reference into the manager's own parties.
    const Party defence = *IPartyManager::Get().GetParty(CharacterPartyType::Default);
    IPartyManager::Get().AddParty(CharacterPartyType::ArenaDefense, defence);
    IShortcutManager::Get().GoTo(ShortcutIndexer::battleField);
    for (const bool byKey : {false, true}) {
        road.WaitFor(UiId::ArenaMainUi, 20);
        road.Wait(2);
        const Ref<UiCtrl> arena = GuiManager::Get().FindUi(UiId::ArenaMainUi);
        arena->GetObject().FindDown<ArenaBattlePageUi>(true)->OnClickBattle(0);
        StartFight(road);
        road.WaitFor(UiId::BattleResultMainUi, 400);
        road.Wait(3);
        if (byKey)
            road.PressBack();
        else
            LeaveResult(road);
    }
    road.WaitFor(UiId::ArenaMainUi, 20);    // the key leads there as well
    // The message after << is evaluated only when the check fails, so front() is never called on
    // an empty list.
    EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
}

TEST(RoadTest, AFloorOfTheLostTowerLeadsBackToTheStairs)
{
    Road road;
    DeveloperConfig::Get().misc.contentsUnlock = true;
    road.Start();
    road.Wait(3);
    road.GoHome();
    IShortcutManager::Get().GoTo(ShortcutIndexer::lostInAbyss);
    for (const bool byKey : {false, true}) {
        road.WaitFor(UiId::LostTowerMainUi, 20);
        road.Wait(4);
        const Ref<UiCtrl> tower = GuiManager::Get().FindUi(UiId::LostTowerMainUi);
        // Not every floor need open the choice. Each is clicked in turn until the popup is there,
        // and the rest are then passed over, so that no second click lands behind it.
        for (const Ref<LostTowerFloorListEntryUi>& floor : tower->GetObject().FindAllDown<LostTowerFloorListEntryUi>())
            if (!GuiManager::Get().FindCurrPopupUi(UiId::LostTowerBattleDifficultySelectionUi))
                floor->OnClickActionBt();
        road.WaitFor(UiId::LostTowerBattleDifficultySelectionUi, 5);
        const Ref<UiCtrl> choice = GuiManager::Get().FindCurrPopupUi(UiId::LostTowerBattleDifficultySelectionUi);
        choice->GetObject().FindDown<LostTowerBattleDifficultySelEntryUi>(true)->OnClickEnter();
        StartFight(road);
        // The first round is fought to its result, the second given up after five seconds. Both
        // must end at LostTowerMainUi.
        if (byKey) {
            GiveUp(road);
        } else {
            road.WaitFor(UiId::BattleResultMainUi, 400);
            road.Wait(3);
            LeaveResult(road);
        }
    }
    road.WaitFor(UiId::LostTowerMainUi, 20);
    EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
}

TEST(RoadTest, ARaidLeadsBackToItsBoss)
{
    Road road;
    DeveloperConfig::Get().misc.contentsUnlock = true;
    road.Start();
    road.Wait(3);
    road.GoHome();
    IShortcutManager::Get().GoTo(ShortcutIndexer::raid);
    // Giving up comes first, because it leads back to RaidMainUi, where the second round begins.
    // The back key on the result leads to HomeMainUi instead, so that round has to be the last.
    for (const bool givesUp : {true, false}) {
        road.WaitFor(UiId::RaidMainUi, 20);
        road.Tap("_startBt");
        StartFight(road);
        if (givesUp) {
            GiveUp(road);
        } else {
            road.WaitFor(UiId::RaidResultUi, 400);
            road.Wait(3);
            road.PressBack();
        }
    }
    road.WaitFor(UiId::HomeMainUi, 20);
    EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
}

// The session may end at any moment. Nothing stands still for it afterwards.
TEST(RoadTest, APausedBattleGivesTheTimeBackWhenItIsTornAway)
{
    Road road;
    DeveloperConfig::Get().misc.contentsUnlock = true;
    road.Start();
    road.Wait(3);
    road.GoHome();
    OpenReadyPopup(StageId(10301));
    road.Tap("_battleReadyBt");
    StartFight(road);
    road.WaitFor(UiId::BattleMainUi, 60);
    road.Wait(5);
    road.Tap("_tacticalPauseBt");
    road.PressBack();
    ASSERT_TRUE(road.IsOpen(UiId::BattlePausePopupUi));
    // Two pauses lie over each other here, the tactical one and that of the popup. Neither is
    // closed before the title is called, so the time scale has to recover without their buttons.
    EXPECT_EQ(0, clocks.timeScale);
    IMainFrame::Get().MoveToTitleScene(SceneNames::LiveTitle);
    road.WaitFor(UiId::LiveTitleSceneMainUi, 30);
    road.Wait(1);
    EXPECT_GT(clocks.timeScale, 0);
    EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
}
