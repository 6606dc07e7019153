/*
 * Tests the choice of the next tutorial from the player's saved progress, level and cleared
 * stages, and then the course of a running one by touches, time and skipping. The first needs only
 * a TutorialProgress. The second goes through TutorialManager, which opens a TutorialMainUi, and
 * the name of the current step shows how far it has come. Wait lets frames pass, which matters
 * because a touch that follows another too quickly is dropped.
 */
#include "DB/TutorialTaskDB.h"
#include "Entity/PlayerStatus.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IWorldManager.h"
#include "View/GUI/Popups/MsgBoxUi.h"
#include "View/GUI/Tutorial/TutorialMainUi.h"
#include "View/GUI/Tutorial/TutorialManager.h"
#include "tests/View/GUI/Base/Screens.h"

using enum TutorialCustomConditionType;

class TutorialTest : public ScreensTest {
protected:
    // Knows each stage it is asked for, and only the one in cleared counts as cleared, once.
    struct Worlds : IWorldManager {
        int cleared = 0;
        std::shared_ptr<Stage> GetStage(StageId stageId) const override
        {
            return std::make_shared<Stage>(Stage{.sheetId = stageId, .clearCount = int(stageId) == cleared});
        }
    } worlds;

    void SetUp() override
    {
        ScreensTest::SetUp();
        // In place before the manager is added, so that it finds a world as soon as it asks.
        // TearDown empties the port while worlds, a member, is still alive.
        IWorldManager::Fill(&worlds);
        tutorials = root->Add<TutorialManager>();
    }
    void TearDown() override
    {
        IWorldManager::Fill(nullptr);
        ScreensTest::TearDown();
    }
    static void Wait(double seconds)
    {
        for (double t = 0; t < seconds; t += 0.05)
            loop::RunFrame(0.05);
    }

    Ref<TutorialManager> tutorials;
};

TEST_F(TutorialTest, TheNextOneSuitsThePlayerAndTheMoment)
{
    const struct {
        std::vector<std::string> saved;
        int clearedStage, lv;
        TutorialCustomConditionType condition;
        int expected;
    } cases[] = {
        {{}, 0, 0, None, 101},
        {{}, 0, 0, NeedNewChapterIntro, 101},    // a new player's first comes first
        {{"E101"}, 10101, 5, None, 0},
        {{"E101"}, 10201, 5, None, 107},
        {{"E101"}, 10201, 5, NeedNewChapterIntro, 1000},    // the moment counts more than what the player has reached
        {{"E101", "E107"}, 0, 0, None, 0},
        {{"E101", "E107"}, 0, 1, None, 109},
        {{"E101", "S107"}, 0, 0, None, 107},    // begun and not done
        {{"E101", "S107"}, 0, 0, NeedNewChapterIntro, 0},
        {{"E101", "S1000", "E0", "X", ""}, 0, 0, None, 0},
    };
    for (const auto& [saved, clearedStage, lv, condition, expected] : cases) {
        worlds.cleared = clearedStage;
        IPlayerManager::Get().GetPlayerData().lv = lv;
        TutorialProgress progress;
        // A fresh progress for each case, so nothing read for one case is left in the next.
        progress.Read(saved);
        const TutorialTaskDef* task = progress.Choose(condition, false);
        EXPECT_EQ(expected, task ? task->id : 0) << (saved.empty() ? "" : saved.back()) << " " << clearedStage << " " << lv;
    }
}

// A first touch completes the line, the next one reads on. What the player is to touch isn't there: he is told so, and is free again.
TEST_F(TutorialTest, WhatCannotBeFoundEndsIt)
{
    tutorials->StartTutorialTask(143);
    ASSERT_EQ(143, tutorials->GetCurrTaskId());
    EXPECT_EQ("Place", tutorials->GetCurrStepName());
    // Long enough for the search to be given up and the box to appear.
    Wait(2.5);
    const Ref<UiCtrl> box = gui->FindCurrPopupUi(UiId::SystemMsgBoxUi);
    ASSERT_TRUE(box);
    static_cast<MsgBoxUi&>(*box).DoOK();
    Wait(0.1);
    EXPECT_FALSE(tutorials->HasActiveTutorial());
    EXPECT_FALSE(tutorials->GetMainUi());
}

// Touches that come too soon are lost, but no later one is. Nor does it wait for what the login has saved.
TEST_F(TutorialTest, HastyTouchesDontHoldItUp)
{
    // The request that the login made is answered first, under the same number, so the manager has
    // nothing left to wait for.
    tutorials->SetWaitingRequest(7);
    tutorials->OnAfterNetResponse(7, "/tutorial/save");
    tutorials->StartTutorialTask(102);
    TutorialMainUi& screen = *tutorials->GetMainUi();
    // Only one of these three gets through, to Mana. The others come too soon and aren't kept for
    // later, or the step would already be Skill.
    for (int i = 0; i < 3; i++)
        screen.OnClickFullScreenCollider();
    EXPECT_EQ("Mana", tutorials->GetCurrStepName());
    Wait(0.4);
    screen.OnClickFullScreenCollider();
    EXPECT_EQ("Skill", tutorials->GetCurrStepName());
}

TEST_F(TutorialTest, TalkGoesOnByTouches)
{
    tutorials->StartTutorialTask(102);
    TutorialMainUi& screen = *tutorials->GetMainUi();
    screen.OnClickFullScreenCollider();
    EXPECT_EQ("Mana", tutorials->GetCurrStepName());
    Wait(0.4);
    screen.OnClickFullScreenCollider();
    EXPECT_EQ("Skill", tutorials->GetCurrStepName());
    screen.OnClickFullScreenCollider();    // only the hole counts now
    screen.OnClickFullScreenCollider();
    EXPECT_EQ("Skill", tutorials->GetCurrStepName());
    // A touch in the hole is what this step waits for, and it leads on to Own.
    tutorials->HandleClickHoleDimmer(false);
    EXPECT_EQ("Own", tutorials->GetCurrStepName());
    // Skipping ends the whole tutorial and not just the step.
    tutorials->HandleClickSkipBt();
    EXPECT_FALSE(tutorials->HasActiveTutorial());
}
