/*
 * Checks the dashboard bar through IDashboard while a test screen is loaded. SetUp lets the base
 * class start the game, then loads the screen and applies the inventory layout, so the tests begin
 * with a bar that is shown. They then change the player or the screen and read back whether the
 * bar is there or what its quantity texts say.
 */
#include "Entity/Home.h"
#include "Entity/ServerStatus.h"
#include "Framework/Text/Format.h"
#include "Logic/Common/GameConst.h"
#include "Ports/IDashboard.h"
#include "Ports/ISceneLoadingManager.h"
#include "tests/View/GUI/Base/OfflineScreens.h"

class DashboardTest : public OfflineScreensTest {
protected:
    void SetUp() override
    {
        OfflineScreensTest::SetUp();
        gui->LoadMainUi(UiId::TestMainUi1);
        Bar().Apply({.layout = DashboardLayoutType::Inventory});
    }
    static IDashboard& Bar() { return IDashboard::Get(); }
};

TEST_F(DashboardTest, ASceneChangeHidesTheBar)
{
    EXPECT_TRUE(Bar().IsShown());
    ISceneLoadingManager::onSceneLoadingStart();
    EXPECT_FALSE(Bar().IsShown());
}

TEST_F(DashboardTest, WhenAllWasClosedTheNextScreenHasABarAtOnce)
{
    gui->CloseAll();
    EXPECT_FALSE(Bar().Exists());
    gui->LoadMainUi(UiId::TestMainUi1);
    EXPECT_TRUE(Bar().Exists());
    Frame();    // the old one is gone for good
    EXPECT_TRUE(Bar().Exists());
}

TEST_F(DashboardTest, GoldThatIsSpentOnTheScreenIsMissingAlready)
{
    Player().gold = 1200;
    Bar().SetTempConsumedGold(500);
    EXPECT_EQ("700", Bar().GetGoodsQuantityText(DashboardGoodsType::Gold));
    Bar().SetTempConsumedGold(0);
    EXPECT_EQ("1,200", Bar().GetGoodsQuantityText(DashboardGoodsType::Gold));
}

TEST_F(DashboardTest, StaminaBelowItsCapSaysWhenTheNextPointComes)
{
    const int max = GameConst::StaminaMax(Player().lv);
    // The time left is rounded up to whole seconds: 243,500 ms are 4 min 3.5 s and read 4:04.
    const int64_t step = IPlayerManager::Get().GetServerStatus().stamina1IncTime, left = 243'500;
    const auto show = [&](int now) {
        IntTimed* food = Player().entranceFeeListStatus->GetIntTimed(EntranceFeeType::Food);
        food->now = now;
        // Puts the last gain so far back that left remains of one step: with a step of 300,000 ms
        // it would lie 56,500 ms ago.
        food->lastUpdateTime = ClockManager::serverTime() - step + left;
        return Bar().GetGoodsQuantityText(DashboardGoodsType::Food);
    };
    EXPECT_EQ(Format("20 / {0}\\n[cccccc]4:04", max), show(20));
    EXPECT_EQ(Format("{0} / {0}", max), show(max));
    EXPECT_EQ(Format("{0} / {1}", max + 15, max), show(max + 15));
}
