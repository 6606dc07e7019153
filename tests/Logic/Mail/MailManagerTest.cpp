/*
 * Checks when the mail manager can answer whether a purchase is allowed, and how it takes in
 * changes. SetMailList plays the part of the server's list, and the answers arrive through a
 * callback.
 */
#include "Logic/Mail/MailManager.h"

#include "Entity/Mail.h"
#include "Entity/UnifiedChanged.h"
#include "Net/NetEventBroker.h"
#include "Net/NetResponseData.h"
#include "tests/Net/NetTest.h"

// A mailbox with some mails that never expire, one that does, and a server to ask.
class MailManagerTest : public NetTest {
protected:
    void Fill(int lastingMails)
    {
        MailBoxStatus status{.size = 100, .mails = std::vector<std::shared_ptr<Mail>>{}};
        for (int i = 1; i <= lastingMails; i++)
            status.mails->push_back(std::make_shared<Mail>(Mail{.id = i}));
        status.mails->push_back(std::make_shared<Mail>(Mail{.id = 1000, .expireTime = 1}));
        mails.SetMailList(status);
    }

    MailManager mails;
};

TEST_F(MailManagerTest, AMailThatComesMayFillTheLastPlaceForAPurchase)
{
    // Fill(2) makes three mails with the expiring one, which the limit of 3 still allows; Fill(3)
    // makes four and the answer is no.
    MiscDB::Get().maxMailCntToRestrictPurchasing.Set(3);
    Fill(2);
    mails.StartUnreadMailCounting();
    std::vector<bool> answers;
    const auto ask = [&] { mails.CheckMailCntLimitForPurchase([&](bool mayBuy) { answers.push_back(mayBuy); }); };
    ask();
    EXPECT_EQ(answers, (std::vector{true}));

    // The event raises the unread count and makes the known list stale, so the next question stays
    // open.
    NetEventBroker::Distribute("mail", {});
    EXPECT_EQ(mails.GetUnreadMailCount(), 1);
    ask();    // the server has to be asked now
    EXPECT_EQ(answers.size(), 1);
    Fill(3);
    ask();
    EXPECT_EQ(answers, (std::vector{true, false}));
}

TEST_F(MailManagerTest, ChangesReachTheMailsThatTheClientHas)
{
    Fill(2);
    UnifiedChanged changed;
    // Mails 555 and 444 are unknown here and must be passed over. Mail 2 gets its readTime, while
    // acceptTime, which the change does not name, stays 0.
    changed.mails = {{.id = 2, .readTime = LongChange{77}}, {.id = 555, .readTime = LongChange{88}}};
    changed.removeReceiveMailIds = {1, 444};
    mails.OnUnifiedChanged(changed);
    EXPECT_EQ(mails.GetMail(1), nullptr);
    EXPECT_EQ(mails.GetMail(2)->readTime, 77);
    EXPECT_EQ(mails.GetMail(2)->acceptTime, 0);
}
