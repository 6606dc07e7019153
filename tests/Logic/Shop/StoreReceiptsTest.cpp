/*
 * Restores receipts that a phone's store still holds: the server checks them, and the store is
 * then told whether the purchase is done. The fixture plays the store and the friends service
 * itself, hands out one known and one unknown receipt, and notes in finished what it is told.
 */
#include "Logic/Shop/StoreReceipts.h"
#include "DB/I18N.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Time/ClockManager.h"
#include "Ports/IInAppProductsManager.h"
#include "Ports/INimboFriends.h"
#include "Ports/INimboStore.h"
#include "tests/Logic/Platform/RestorePlatform.h"
#include "tests/Net/NetTest.h"

namespace {
    // A phone whose store still has receipts for the player.
    class Receipts : public NetTest, public INimboStore, public INimboFriends {
    protected:
        Receipts()
        {
            world::Create("Clock")->Add<ClockManager>();
            // The fixture takes the place of both services, so the calls of the code under test
            // arrive at the overrides below.
            INimboStore::Fill(this);
            INimboFriends::Fill(this);
            QvApplication::Settings().isMobileAndroid = true;
            // The one product that is known. Its codeGO matches the first receipt, and the second
            // matches nothing.
            IInAppProductsManager::Get().AddProducts(
                {std::make_shared<ShopProduct>(ShopProduct{._id = 2401, .codeGO = "embervale.event2401"})});
        }
        ~Receipts() override
        {
            // The services must not point to this object once it is gone, and the settings are
            // shared with later tests.
            RestorePlatform();
            QvApplication::Settings() = _before;
        }

        std::string GetLoginType() const override { return "guest"; }
        void RestoreInApp(ReceiptDataCallback onReceipts) override
        {
            // Answers within the call itself, without waiting for a phone.
            onReceipts({{.receipt = "r1", .productId = "embervale.event2401"}, {.receipt = "r2", .productId = "unknown"}});
        }
        void FinishInApp(bool isPurchaseSuccess) override { finished.push_back(isPurchaseSuccess); }

        std::vector<bool> finished;

    private:
        // Initialised before the constructor's body changes the settings, so it holds them as they
        // were.
        BuildSettings _before = QvApplication::Settings();
    };
}

TEST_F(Receipts, AreCheckedByTheServerAndThenDone)
{
    ASSERT_TRUE(LogIn());
    // Throws away the requests of the login, so that the count below starts at none.
    server.TakeRequests();
    int granted = 0;
    StoreReceipts::Restore([&] { granted++; });
    ASSERT_TRUE(RunUntil([&] { return !finished.empty() && queue->IsIdle(); }));
    // Two receipts came, but the store hears of one: the unknown product is neither checked nor
    // finished.
    EXPECT_EQ(finished, std::vector{true});
    EXPECT_EQ(granted, 1);
    const auto requests = server.TakeRequests();
    ASSERT_EQ(requests.size(), 1u);    // the unknown product is nobody's
    // The server is given the number from the product list, not the name that the store uses.
    EXPECT_NE(requests[0].param.find("\"productId\":2401"), std::string::npos);
}

TEST_F(Receipts, ThatWereUsedBeforeAreRefusedWithTheReason)
{
    ASSERT_TRUE(LogIn());
    // The next check is answered with an error code in place of a success.
    server.AddAnswer("/shop/checkPurchase", {.code = 101101});
    StoreReceipts::Restore({});
    ASSERT_TRUE(RunUntil([&] { return !finished.empty() && queue->IsIdle(); }));
    // A refused receipt is reported to the store too, as a failure, and is not left without an
    // answer.
    EXPECT_EQ(finished, std::vector{false});
    ASSERT_FALSE(screens.boxes.empty());
    EXPECT_EQ(screens.boxes.front().text, Tr("사용된_영수증"));
}
