#include "DB/StageDB.h"
#include "Entity/PlayerStatus.h"
#include "Logic/LogicEvents.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/ITutorialManager.h"
#include "Protocol/ChatCommands.h"
#include "View/GUI/Base/GuiManager.h"
#include "tests/App/Road.h"

#include <gtest/gtest.h>

static constexpr int firstFight = 101;

static int GetRunning() { return ITutorialManager::Get().GetCurrTaskId(); }

// A new player touches what he is shown, and stands in his first fight. He hears it once.
TEST(RoadTest, ANewPlayerIsLedToHisFirstFight)
{
    Road road;
    road.skipsTutorials = false;
    road.Start();
    road.Wait(2);
    ASSERT_EQ(firstFight, GetRunning());
    road.FollowTutorial();
    road.WaitFor(UiId::BattleMainUi, 20);
    EXPECT_TRUE(ITutorialManager::Get().IsEndTutorial(firstFight));
    road.Restart();
    road.Wait(2);
    EXPECT_EQ(-1, GetRunning());
    EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
}

// The others come where they are needed: a skill in the fight, a guardian for the party, then a summon and books for the new hero.
TEST(RoadTest, OneTutorialLeadsToTheNext)
{
    Road road;
    road.skipsTutorials = false;
    std::vector<int> story;
    const auto listener = LogicEvents::onTutorialStartStop.Add([&](bool isStarted) {
        if (isStarted)
            story.push_back(GetRunning());
    });
    const auto follow = [&](double longestWait) {
        for (double t = 0; t < longestWait && GetRunning() == -1; t += Road::frame)
            road.Wait(Road::frame);
        road.FollowTutorial();
    };
    road.Start();
    follow(2);
    follow(60);    // in the fight
    road.WaitFor(UiId::BattleResultMainUi, 400);
    road.Tap("Next");
    road.Tap("_battleReadyBt");
    follow(3);
    road.Tap("Start");
    road.WaitFor(UiId::BattleResultMainUi, 400);
    road.CloseLevelUp();
    IPlayerManager::Get().GetPlayerData().lv = 3;    // he has fought more than that
    road.Tap("Tutorial");
    follow(3);
    LogicEvents::onTutorialStartStop.Remove(listener);
    EXPECT_EQ((std::vector{101, 102, 143, 107, 109}), story);
    for (const int id : story)
        EXPECT_TRUE(ITutorialManager::Get().IsEndTutorial(id)) << id;
    EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
}

// His level already allows no more, so there is nothing to show him. It is over all the same.
TEST(RoadTest, AHeroWhoCannotGrowIsExplainedOnce)
{
    constexpr int firstSummon = 107, firstGrowth = 109;
    Road road;
    road.Start();
    road.Wait(3);
    road.skipsTutorials = false;
    const auto listener = LogicEvents::onTutorialStartStop.Add([&](bool isStarted) {
        if (isStarted && GetRunning() == firstGrowth)
            for (const auto& hero : ICharacterManager::Get().GetCharacterList())
                hero->lv = IPlayerManager::Get().GetPlayerData().lv;
    });
    IPlayerManager::Get().GetPlayerData().lv = 3;
    ITutorialManager::Get().StartTutorialTask(firstSummon);
    road.FollowTutorial();
    LogicEvents::onTutorialStartStop.Remove(listener);
    EXPECT_TRUE(ITutorialManager::Get().IsEndTutorial(firstGrowth));
}

// Who has the first chapter behind him sees the next one on its map, once.
TEST(RoadTest, ANewChapterIsIntroduced)
{
    constexpr int newChapterIntro = 1000;
    Road road;
    road.Start();
    road.Wait(3);    // he knows how to fight
    const auto& played = IPlayerManager::Get().GetPlayerData().stageListStatus;
    for (const StageDef* stage : StageDB::Get().GetAllDefs())
        if (StageId(stage->id).GetChapterNo() == 1 && stage->type == StageType::Normal)
            played->stages.push_back(std::make_shared<Stage>(Stage{.sheetId = stage->id, .clearCount = 1, .clearGrade = 3}));
    NetSend(NetChatGetBlockList());    // the game is saved with each answer

    road.skipsTutorials = false;
    std::vector<int> story;
    bool isOnMap = false;    // when it ends; other tutorials follow at once
    const auto listener = LogicEvents::onTutorialStartStop.Add([&](bool isStarted) {
        if (isStarted)
            story.push_back(GetRunning());
        else if (story.back() == newChapterIntro)
            isOnMap = bool(GuiManager::Get().FindUi(UiId::ChapterMapMainUi));
    });
    road.Restart();
    road.WaitFor(UiId::ChapterIntroMainUi, 10);
    road.Wait(8);
    EXPECT_TRUE(isOnMap);
    road.Restart();
    road.Wait(3);
    LogicEvents::onTutorialStartStop.Remove(listener);
    EXPECT_EQ(1, std::ranges::count(story, newChapterIntro));
    EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
}

// He ends the game in the middle of it: it waits for him, until he skips it.
TEST(RoadTest, ATutorialGoesOnTheNextTime)
{
    Road road;
    road.skipsTutorials = false;
    road.Start();
    road.Wait(2);
    road.Restart();
    road.Wait(2);
    EXPECT_EQ(firstFight, GetRunning());
    road.skipsTutorials = true;
    road.Wait(3);
    EXPECT_EQ(-1, GetRunning());
    road.skipsTutorials = false;
    road.Restart();
    road.Wait(2);
    EXPECT_EQ(-1, GetRunning());
    EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
}
