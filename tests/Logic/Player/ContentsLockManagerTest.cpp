/*
 * Checks when a button of the home screen carries a lock and when its opening is announced. The
 * fixture itself fills the player port and the event port, so the lock manager reads the test's
 * player, and the popups it reserves end up in greeted. KnockLockerRoom compares the player with
 * the conditions and updates the lockers that were added.
 */
#include "Logic/Player/ContentsLockManager.h"

#include "DB/ConstraintDB.h"
#include "Entity/PlayerStatus.h"
#include "Ports/IHomeEventBroker.h"
#include "Ports/IPlayerManager.h"
#include "View/GUI/Popups/ContentsUnlockPopupUiParam.h"

#include <gtest/gtest.h>

namespace {
    struct TestLocker : ILocker {
        explicit TestLocker(ButtonType button) : button(button) {}
        ButtonType GetButtonType() const override { return button; }
        UISceneType GetSceneType() const override { return UISceneType::ST_Lobby; }
        void SetShown(bool shown) override { isShown = shown; }
        ButtonType button;
        bool isShown = false;
    };

    // The arena opens at level 8, the boss dungeon with stage 10201.
    class ContentsLockManagerTest : public testing::Test, IPlayerManager, IHomeEventBroker {
    protected:
        ContentsLockManagerTest()
        {
            Port<IPlayerManager>::Fill(this);
            Port<IHomeEventBroker>::Fill(this);
            player.stageListStatus = std::make_shared<StageListStatus>();
            player.lv = 1;
        }
        ~ContentsLockManagerTest() override
        {
            Port<IPlayerManager>::Fill(nullptr);
            Port<IHomeEventBroker>::Fill(nullptr);
        }

        PlayerStatus player;
        ContentsLockManager locks;
        // Button ids of the reserved unlock popups, in the order they came.
        std::vector<int> greeted;

    private:
        PlayerStatus& GetPlayerData() override { return player; }
        void ReserveEvent(HomeEventId, UiId, UiParamPtr param, std::function<void()>) override
        {
            greeted.push_back(param.As<ContentsUnlockPopupUiParam>()->lobbyButtonDbId);
        }
    };

    TEST_F(ContentsLockManagerTest, WhatOpensIsGreetedOnce)
    {
        TestLocker arena(ButtonType::LBT_Arena), dungeon(ButtonType::LBT_BossDungeon), free(ButtonType::LBT_Shop);
        for (ILocker* locker : {&arena, &dungeon, &free})
            locks.AddLocker(*locker);
        locks.KnockLockerRoom();
        // At this level and with no stages, arena and dungeon show their lock; the shop has no
        // condition to fail.
        EXPECT_TRUE(arena.isShown && dungeon.isShown && !free.isShown);
        player.lv = 7;    // shown as 8
        locks.KnockLockerRoom();
        // The arena was already open at the knock before, so 206 is greeted once and not twice.
        locks.KnockLockerRoom();
        EXPECT_FALSE(arena.isShown);
        EXPECT_EQ(greeted, (std::vector{206}));
    }

    TEST_F(ContentsLockManagerTest, AStageMustHaveBeenCleared)
    {
        player.stageListStatus->stages = {std::make_shared<Stage>(Stage{.sheetId = 11001})};
        EXPECT_TRUE(locks.IsLockedByBtnId(ButtonType::LBT_BossDungeon));    // played, never cleared
        // The entry in the stage list is not enough; one clear is what opens the dungeon.
        player.stageListStatus->stages[0]->clearCount = 1;
        EXPECT_FALSE(locks.IsLockedByBtnId(ButtonType::LBT_BossDungeon));
        EXPECT_EQ(locks.GetConstraintDef(206, 0)->corpsLv, 8);
        // The arena, 206, has a single condition at index 0. An index past the end gives null.
        EXPECT_EQ(locks.GetConstraintDef(206, 1), nullptr);
    }
}
