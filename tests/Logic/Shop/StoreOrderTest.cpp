/*
 * Follows an order from the purchase on the phone to the claim at the server. The fixture holds
 * back the store's answer, so a test can send success, failure or nothing at all, and then counts
 * the claims that reach the server. The last test needs no store: it claims an order directly in a
 * game without a server and looks at the crystals.
 */
#include "Logic/Shop/StoreOrder.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Time/ClockManager.h"
#include "Protocol/ShopCommands.h"
#include "tests/Logic/OfflineGameTest.h"
#include "tests/Logic/Platform/PhoneTest.h"
#include "tests/Net/NetTest.h"

namespace {
    // A player with a phone, who pays when the test says so.
    class Store : public NetTest {
    protected:
        Store()
        {
            world::Create("Clock")->Add<ClockManager>();
            on.LogIn();
            // Without a prepared answer the purchase stays open until Answer is called.
            on.phone.answers.erase("buyInApp");
        }

        void Buy()
        {
            StoreOrder::Buy(ShopProduct{._id = 201, .codeGO = "gem1"}, [this](const ChargeProductResult&) { booked++; });
        }
        static void Answer(const char* result, const std::string& message = {})
        {
            const Value argument = message;
            // The store's answer comes as a message to this object: result names the message, and
            // the text goes along as its one argument.
            world::Find("QvAndroidPlugin")->Send(result, {&argument, 1});
        }
        int CountClaims()
        {
            // Requests that were taken do not turn up a second time, so the sum is kept in
            // _claims. The wait loops can therefore call this again and again.
            for (const TestServer::Request& request : server.TakeRequests())
                _claims += request.path == "/shop/chargeProduct";
            return _claims;
        }

        OnPhone on;
        int booked = 0;

    private:
        int _claims = 0;
    };
}

TEST_F(Store, APaidOrderIsClaimedOnce)
{
    ASSERT_TRUE(LogIn());
    Buy();
    Answer("BuyInAppSuccess");
    ASSERT_TRUE(RunUntil([&] { return booked == 1; }));
    // The order is already settled, so this round must not send a second claim.
    StoreOrder::ClaimUnclaimed();
    RunUntil([&] { return queue->IsIdle(); });
    EXPECT_EQ(CountClaims(), 1);
}

TEST_F(Store, AnOrderThatWasPaidBeforeTheGameEndedIsClaimedAtTheNextLogin)
{
    ASSERT_TRUE(LogIn());
    Buy();    // and nobody hears the store's answer
    // The order was noted when it was placed, so it can be claimed although the success message
    // never came.
    StoreOrder::ClaimUnclaimed();
    ASSERT_TRUE(RunUntil([&] { return CountClaims() == 1 && queue->IsIdle(); }));
    StoreOrder::ClaimUnclaimed();
    RunUntil([&] { return queue->IsIdle(); });
    EXPECT_EQ(CountClaims(), 1);
}

TEST_F(Store, WhoDoesNotPayGetsNothingAndHearsWhy)
{
    ASSERT_TRUE(LogIn());
    Buy();
    Answer("BuyInAppFailure", "You cancelled.");
    ASSERT_FALSE(screens.boxes.empty());
    EXPECT_EQ(screens.boxes.back().text, "You cancelled.");
    StoreOrder::ClaimUnclaimed();
    // The failure has ended the order, so there is nothing left to claim and no request is
    // waiting.
    EXPECT_TRUE(queue->IsIdle());
}

// The starter package ends after three days and at level 31. Who has paid for it gets it all the same, once.
TEST_F(OfflineGameTest, AnOrderThatIsClaimedLateBringsItsGoodsOnce)
{
    // Tells by the crystals whether goods came. The error is discarded, so a refusal simply gives
    // false.
    const auto claim = [] {
        const int before = Player().ruby;
        NetSend(
            NetChargeProduct("player15000000000002401embervale.event2401"), [](const ChargeProductResult&) {},
            [](const NetError&) { return NetErrorResult::Discard; });
        return Player().ruby > before;
    };
    SetTime(DateTime::Of(2027, 3, 5, 12));
    // The package's time starts with this login on the 5th.
    Restart();
    Player().lv = 30;
    // Four days later the three days are over, so the claim comes when the package can no longer
    // be bought.
    SetTime(DateTime::Of(2027, 3, 9, 12));
    EXPECT_TRUE(claim());
    // The second claim follows a restart, so the first must have been saved with the game and not
    // just remembered.
    Restart();
    EXPECT_FALSE(claim());
}
