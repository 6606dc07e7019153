#include "View/GUI/Item/SellMsgBoxUiCtrl.h"
#include "tests/View/GUI/Base/Screens.h"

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
    sell->OnClickMinusBt();
    EXPECT_EQ(shown(), "1 for 300");
    int sold = 0;
    sell->SetResultCb([&](const SellMsgBoxUiResult& result) { sold = result.quantity; });
    sell->OnClickOK();
    Frame();
    EXPECT_EQ(sold, 1);
}
