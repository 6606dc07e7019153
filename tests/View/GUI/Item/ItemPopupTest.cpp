/*
 * Tests the quantity and price in the sell box, and the rows that compare a found item with a worn
 * one. The box gives its result to a callback, which has to be set before OK is clicked.
 */
#include "DB/ItemDB.h"
#include "Logic/Item/ItemUtil.h"
#include "Ports/IItemManager.h"
#include "View/GUI/Item/SellMsgBoxUiCtrl.h"
#include "View/Util/ItemOptLabels.h"
#include "tests/View/GUI/Base/OfflineScreens.h"

TEST_F(ScreensTest, TheSellBoxBeginsWithTheWholeStack)
{
    const Ref<UiCtrl> box =
        gui->ShowPopup(SellMsgBoxUiParam{.message = "?", .unit = PriceUnitType::Gold, .price = 300, .stack = 3});
    const Ref<SellMsgBoxUiCtrl> sell = box->GetObject().Get<SellMsgBoxUiCtrl>();
    const auto shown = [&] {
        return sell->GetObject().FindDeep("_cnt")->Get<UILabel>()->GetText() + " for "
            + sell->GetObject().FindDeep("_price")->Get<UILabel>()->GetText();
    };
    EXPECT_EQ(shown(), "3 for 900");
    sell->OnClickMinusBt();
    EXPECT_EQ(shown(), "2 for 600");
    sell->OnClickMinusBt();
    // At 1 the button has no more effect: the quantity goes 3, 2, 1, 1.
    sell->OnClickMinusBt();
    EXPECT_EQ(shown(), "1 for 300");
    int sold = 0;
    sell->SetResultCb([&](const SellMsgBoxUiResult& result) { sold = result.quantity; });
    sell->OnClickOK();
    Frame();
    EXPECT_EQ(sold, 1);
}

// Attack 72 and 9 beside a worn weapon of 18 are 63 more, not 54 more and 9 less.
TEST_F(OfflineScreensTest, TheRowsOfAComparisonAddUp)
{
    const auto make = [](int itemId) { return IItemManager::Get().CreateItem(ItemDB::Get().GetDef(itemId), 0, true); };
    const auto worn = make(110005), found = make(110305);
    found->optTypes = {int(ItemOptType::AtkPower), 0, 0, 0};
    found->optVals = {9, 0, 0, 0};
    const Ref<UILabel> row = world::Create("Row")->Add<UILabel>();
    // Turns a row into a signed number: "▲ 54" gives 54, "▼ 9" gives -9, and an empty row gives 0,
    // for no difference. std::stoi skips the space at the start of the substring.
    const auto read = [&](int option) {    // "▲ 54"
        GameViewUtil::FillItemOptLabelsWithItem({}, {}, row, *found, option, worn.get());
        const std::string text = row->GetText();
        return text.empty() ? 0 : std::stoi(text.substr(text.find(' '))) * (text.starts_with("▼") ? -1 : 1);
    };
    // With the numbers above this is 72 + 9 - 18 = 63, and rows 0 and 1 together have to reach it,
    // for instance as 54 and 9.
    const int more = ItemUtil::GetOptVal(*found, 0) + 9 - ItemUtil::GetOptVal(*worn, 0);
    EXPECT_EQ(read(0) + read(1), more);
}
