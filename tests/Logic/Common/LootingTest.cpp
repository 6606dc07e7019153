/*
 * Checks two helpers for collecting items: a count that is forgotten after a frame, and a goal
 * that is dropped once the player owns enough.
 */
#include "Logic/Common/HexTileSize.h"
#include "Logic/Common/LootingCntHint.h"
#include "Logic/Common/LootingProgressStatus.h"
#include "tests/Engine/Scene/SceneTest.h"

namespace {
    class Looting : public SceneTest {};

    TEST_F(Looting, AHintLastsOneFrame)
    {
        // Whoever wants the hint to stay has to set it again in each frame.
        LootingCntHint::SetRequiredCnt(7);
        EXPECT_EQ(LootingCntHint::GetRequiredCnt(), 7);
        Frames(1);
        EXPECT_EQ(LootingCntHint::GetRequiredCnt(), 0);
    }

    TEST_F(Looting, WhoHasEnoughGoesWithoutAGoal)
    {
        LootingProgressStatus::getItemCount = [](int) { return 5; };
        // With 5 owned, a need of 6 stays a goal, while a need of 5 is already met and becomes 0.
        LootingProgressStatus::Create({}, 100001, -1, 6);
        EXPECT_EQ(LootingProgressStatus::_ctx->goalCnt, 6);
        LootingProgressStatus::Create({}, 100001, -1, 5);
        EXPECT_EQ(LootingProgressStatus::_ctx->goalCnt, 0);
        EXPECT_EQ(LootingProgressStatus::GetLootingItemId(), 100001);
        LootingProgressStatus::Clear();
        EXPECT_EQ(LootingProgressStatus::GetLootingItemId(), -1);
        // The hook is static and would outlive this test.
        LootingProgressStatus::getItemCount = nullptr;
    }
}
