#include "Logic/Shop/StoreOrder.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Time/ClockManager.h"
#include "Protocol/ShopCommands.h"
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
            on.phone.answers.erase("buyInApp");
        }

        void Buy()
        {
            StoreOrder::Buy(ShopProduct{._id = 201, .codeGO = "gem1"}, [this](const ChargeProductResult&) { booked++; });
        }
        static void Answer(const char* result, const std::string& message = {})
        {
            const Value argument = message;
            world::Find("QvAndroidPlugin")->Send(result, {&argument, 1});
        }
        int CountClaims()
        {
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
    StoreOrder::ClaimUnclaimed();
    RunUntil([&] { return queue->IsIdle(); });
    EXPECT_EQ(CountClaims(), 1);
}

TEST_F(Store, AnOrderThatWasPaidBeforeTheGameEndedIsClaimedAtTheNextLogin)
{
    ASSERT_TRUE(LogIn());
    Buy();    // and nobody hears the store's answer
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
    EXPECT_TRUE(queue->IsIdle());
}
