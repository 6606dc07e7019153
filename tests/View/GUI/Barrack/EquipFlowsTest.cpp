/*
 * Runs the flows for putting on and taking off gear. SetUp gives a hero a piece of gear and equips
 * it; TakeOff starts the way back and answers the popup that asks the player. `done` counts
 * finished flows and is already 1 when a test begins, so 2 means taken off and 1 means refused.
 */
#include "View/GUI/Barrack/EquipFlows.h"

#include "DB/CharacterDef.h"
#include "DB/GearItemDB.h"
#include "DB/MiscDB.h"
#include "DB/StockItemDB.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IItemManager.h"
#include "View/GUI/Barrack/EquipPopupParams.h"
#include "tests/View/GUI/Base/OfflineScreens.h"

class EquipFlowsTest : public OfflineScreensTest {
protected:
    static constexpr int fineGear = 1;    // its rarity

    void SetUp() override
    {
        OfflineScreensTest::SetUp();
        gui->LoadMainUi(UiId::TestMainUi1);
        hero = ICharacterManager::Get().GetCharacterList().front();
        const int battle = int(hero->charDefCache()->battle);
        const auto& defs = GearItemDB::Get().GetAllDefs();
        // The bit at the hero's `battle` number must be set: for 2, a mask of 4 gives 4 >> 2 & 1,
        // which is 1.
        const auto def = std::ranges::find_if(
            defs, [&](const GearItemDef* one) { return one->rarity == fineGear && int(one->battleMask) >> battle & 1; });
        ASSERT_NE(def, defs.end());
        gear = IItemManager::Get().CreateItem(**def, 0, true);
        UiUtil::EquipGear(hero, {gear}, true, 0, [this] { done++; });
        Wait();
        ASSERT_EQ(1, done);
        ASSERT_TRUE(IsWorn());
        stones = IItemManager::Get().FindStackItem(StockItemUseType::GearLift);
        ASSERT_TRUE(stones);
    }
    bool IsWorn() const { return std::ranges::count(hero->equipItems, gear->itemNo) > 0; }
    // Takes the gear off; `meanwhile` happens while the player is asked.
    void TakeOff(const std::function<void()>& meanwhile = {})
    {
        UiUtil::UnequipGear(hero, {gear}, [this] { done++; });
        Wait();
        if (meanwhile)
            meanwhile();
        gui->FindCurrPopupUi(ItemUnequipPopupUiParam::screen)->Close(UiResult{ButtonId::Ok});
        Wait();
    }

    std::shared_ptr<Character> hero;
    std::shared_ptr<Item> gear, stones;
    int done = 0;
};

TEST_F(EquipFlowsTest, ReleaseStonesPayBeforeGold)
{
    const int gold = int(Player().gold = 100'000);
    // The price in stones plus one, so 1 is left and the gold stays untouched.
    stones->stack = MiscDB::Get().unequipGearItem().at(fineGear) + 1;
    TakeOff();
    EXPECT_FALSE(IsWorn());
    EXPECT_EQ(2, done);
    EXPECT_EQ(1, stones->stack);
    EXPECT_EQ(gold, Player().gold);
}

TEST_F(EquipFlowsTest, GoldThatWasSpentMeanwhileIsMissing)
{
    stones->stack = 0;
    Player().gold = 100'000;
    // There is enough gold when the question appears but 1 too little when it is answered, so the
    // flow must look at the gold again after Ok.
    TakeOff([] { Player().gold = MiscDB::Get().unequipGearGold().at(fineGear) - 1; });
    EXPECT_TRUE(IsWorn());
    EXPECT_EQ(1, done);
    EXPECT_TRUE(gui->FindCurrPopupUi(UiId::MsgBoxUi));    // leads to the shop
}
