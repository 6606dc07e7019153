/*
 * Checks the map screens: the word at the next stage, the popup a boss opens, the red mark of a
 * chapter and the light that a map brings along. Two tests send the result of a won battle before
 * they load their screen, so the screen is built on that result. The other two make their objects
 * directly and destroy them by hand.
 */
#include "App/TouchCheck.h"
#include "DB/StageDB.h"
#include "Engine/Draw/SceneLook.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Protocol/BattleCommands.h"
#include "View/GUI/BattleReady/DungeonPanel.h"
#include "View/GUI/World/ChapterMapPanel.h"
#include "View/GUI/World/WorldMapMainUi.h"
#include "tests/View/GUI/Base/OfflineScreens.h"

class ChapterMapTest : public OfflineScreensTest {};

TEST_F(ChapterMapTest, TheWordAtTheNextStageCoversNoOtherStageAndNoChest)
{
    for (const char* layout : {"GUI/World/ChapterMapPanel1", "GUI/World/ChapterMapPanel2"}) {
        const Ref<Object> map = QvUtil::InstantiatePrefab(layout, Ref<Object>(Make({}, 1280, 720).GetObject()));
        const Ref<ChapterMapPanel> panel = map->Get<ChapterMapPanel>();
        panel->Init();
        panel->UpdateStageButtonUis();
        const std::vector<Ref<StageButton>> stages = map->FindAllDown<StageButton>();
        ASSERT_EQ(stages.size(), 10u);
        for (const Ref<StageButton>& next : stages) {
            // Each button takes its turn as the next stage, and the others lose the mark, so one
            // word stands on the map in every round.
            for (const Ref<StageButton>& stage : stages)
                stage->SetNext(stage == next);
            next->KeepNextOff(stages);
            Wait(0.1);
            for (const std::string& mistake : FindDeadTouches(*map))
                ADD_FAILURE() << int(next->GetStageId()) << ": " << mistake;
        }
        world::DestroyNow(map);
    }
}

TEST_F(ChapterMapTest, TheBossMapLeadsToTheBossThatWasTouched)
{
    NetSend(NetExitBattle(VictoryType::Win, StageId(11001), 4, nullptr));
    const Ref<UiCtrl> map = gui->LoadMainUi(BossMapMainUiParam{}, UiPush::Push);
    Wait();
    int touched = 0;
    for (const Ref<StageButton>& place : map->GetObject().FindAllDown<StageButton>()) {
        // Places of other chapters are passed over; the count at the end keeps the test from
        // passing when nothing was touched.
        if (place->GetStageId().GetChapterNo() != 1)
            continue;
        touched++;
        place->OnClick();
        Wait();
        const Ref<UiCtrl> popup = gui->FindCurrPopupUi(UiId::BossBattleReadyPopupUi);
        ASSERT_TRUE(popup);
        EXPECT_EQ(popup->GetObject().FindDown<DungeonPanel>()->GetStage()->id, int(place->GetStageId()));
        // Closed before the next touch, or the search for a popup could find this one again.
        popup->Close();
        Wait();
    }
    EXPECT_EQ(touched, 3);
}

TEST_F(ChapterMapTest, TheWorldMapMarksAChapterWhoseRewardsWait)
{
    NetSend(NetExitBattle(VictoryType::Win, StageId(10101), 4, nullptr));
    const Ref<UiCtrl> map = gui->LoadMainUi(WorldMapMainUiParam{._goChapter = 1}, UiPush::Push);
    Wait();
    for (const int chapter : {1, 2}) {
        const Ref<WorldMapButton> button = map->GetObject().FindDown<WorldMapPanel>()->FindWoldmapButton(chapter);
        EXPECT_EQ(button->GetObject().FindDeep("_redMark")->IsActiveSelf(), chapter == 1);
    }
}

// A map comes before the one that it replaces goes.
TEST_F(ChapterMapTest, TheNewestLookHolds)
{
    const auto add = [](Color tint) {
        const Ref<Object> map = world::Create("Map");
        map->SetActive(false);
        // The tint is set while the object is inactive, so the look comes into force with its
        // final colour.
        map->Add<SceneLook>().tint = tint;
        map->SetActive(true);
        return map;
    };
    const float before = sceneLight.ambient.r;
    Ref<Object> day = add({0.9f, 0, 0, 1});
    const Ref<Object> night = add({0.2f, 0, 0, 1});
    world::DestroyNow(day);
    EXPECT_EQ(sceneLight.ambient.r, 0.2f);
    // This day is newer than night, so it takes over at 0.9; when it goes, the light falls back to
    // night's 0.2 and not to the value from the start.
    day = add({0.9f, 0, 0, 1});
    world::DestroyNow(day);
    EXPECT_EQ(sceneLight.ambient.r, 0.2f);
    world::DestroyNow(night);
    EXPECT_EQ(sceneLight.ambient.r, before);
}
