#include "Logic/Shop/StoreOrder.h"
#include "Framework/Session/FrontInfo.h"
#include "Net/Protocol/ShopCommands.h"
#include "Ports/IPortal.h"
#include "tests/Net/NetTest.h"

namespace {
    // A player with a phone, who pays when the test says so.
    class Store : public NetTest, public IPortal {
    protected:
        Store() { IPortal::Fill(this); }
        ~Store() override { IPortal::Fill(nullptr); }

        const Session* GetSession() const override { return &_session; }
        void BuyInApp(const Order& order, std::function<void(bool, const std::string&)> onEnd) override
        {
            asked = order;
            answer = std::move(onEnd);
        }

        void Buy()
        {
            StoreOrder::Buy(ShopProduct{._id = 201, .codeGO = "gem1"}, [this](const ChargeProductResult&) { booked++; });
        }
        int CountClaims()
        {
            for (const TestServer::Request& request : server.TakeRequests())
                _claims += request.path == "/shop/chargeProduct";
            return _claims;
        }

        Order asked;
        std::function<void(bool isPaid, const std::string& message)> answer;
        int booked = 0;

    private:
        int _claims = 0;
        Session _session{.userName = "player", .privateKey = "key"};
    };
}

TEST_F(Store, APaidOrderIsClaimedOnce)
{
    ASSERT_TRUE(LogIn());
    Buy();
    answer(true, "");
    ASSERT_TRUE(RunUntil([&] { return booked == 1; }));
    StoreOrder::ClaimUnclaimed();
    RunUntil([&] { return queue->IsIdle(); });
    EXPECT_EQ(CountClaims(), 1);
}

TEST_F(Store, AnOrderThatWasPaidBeforeTheGameEndedIsClaimedAtTheNextLogin)
{
    ASSERT_TRUE(LogIn());
    Buy();    // and nobody hears the store's answer
    answer = {};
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
    answer(false, "You cancelled.");
    ASSERT_FALSE(screens.boxes.empty());
    EXPECT_EQ(screens.boxes.back().text, "You cancelled.");
    StoreOrder::ClaimUnclaimed();
    EXPECT_TRUE(queue->IsIdle());
}
