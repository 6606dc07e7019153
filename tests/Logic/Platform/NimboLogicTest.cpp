/*
 * Checks the platform layer against a recorded phone: mission reminders, error codes, store
 * receipts, friend lists and screen recording. The tests call the handlers that the platform would
 * call and look at what comes out. Several of the objects are shared by the whole program, so
 * handlers and lists are cleared at the end.
 */
#include "DB/I18N.h"
#include "DB/LocalizeDB.h"
#include "Logic/Platform/ReplayKit.h"
#include "tests/Framework/ServerTimeTest.h"
#include "tests/Logic/Platform/PhoneTest.h"

#include <map>

using Texts = std::vector<std::string>;

// On three days from now on; what has passed today comes after them.
class MissionReminders : public ServerTimeTest {
protected:
    // Seconds by number, of what was registered.
    std::map<int, int> TakeReminders(OnPhone& on)
    {
        std::map<int, int> seconds;
        for (const std::string& call : on.TakeCalls()) {
            // The call ends in the delay and then the number. For an ending like " 14400 7" the
            // second cut is still " 14400 7", but stoi skips the space in front and stops at the
            // next one, which gives 14400.
            const size_t id = call.rfind(' '), delay = call.rfind(' ', id - 1);
            if (call.starts_with("registerNotification"))
                seconds[std::stoi(call.substr(id))] = std::stoi(call.substr(delay));
        }
        return seconds;
    }
};

TEST_F(MissionReminders, ComeAtTheHoursOfTheMissions)
{
    // At 8 noon is 4 hours away, 14400 seconds, and the other two follow a day apart. At 20
    // today's noon is over, so the first entry moves to the third day: 16 + 48 = 64 hours, 230400
    // seconds. At 12 sharp noon counts as passed and is 72 hours off.
    const struct {
        int hour;
        int seconds[3];    // to the feast at noon
    } cases[] = {{8, {14400, 100800, 187200}}, {20, {230400, 57600, 144000}}, {12, {259200, 86400, 172800}}};
    OnPhone on;
    for (const auto& each : cases) {
        SetTime(DateTime::Of(2018, 3, 9, each.hour));
        ILocalPush::Get().SetLocalPushDailyMission(true);
        const std::map<int, int> reminders = TakeReminders(on);
        EXPECT_EQ(12u, reminders.size());
        for (int day = 0; day < 3; day++)
            EXPECT_EQ(each.seconds[day], reminders.at(LocalPushId::DailyMissionId2 + day)) << each.hour;
    }
    ILocalPush::Get().SetLocalPushDailyMission(false);
    // The reminders were taken out above, so these twelve calls come from switching off.
    EXPECT_EQ(12u, on.TakeCalls().size());
}

TEST(NimboLogic, FindsTheCodeInAnErrorMessage)
{
    // The number needs both brackets, with spaces allowed around it, and a bracket without a
    // number is passed over for the next. A number too large for an int gives 0, just like no code
    // at all.
    const std::pair<const char*, int> cases[] = {{"error(37)", 37}, {"store error ( 37 ) again", 37},
        {"error(x), error (38)", 38}, {"error 37", 0}, {"error(37", 0}, {"error()", 0}, {"error(99999999999)", 0}, {"", 0}};
    for (const auto& [message, code] : cases)
        EXPECT_EQ(code, NimboLogic::ExtractErrorCodeFromModuleErrorMessage(message)) << message;
}

TEST(NimboLogic, HandsOutReceiptsWithThePriceThatTheStoreNamed)
{
    OnPhone on;
    NimboLogic& platform = NimboLogic::Get();
    // The store names the price in millionths: 990'000 becomes 0.99.
    platform.inAppDecriptionDic.emplace("gem1", InAppDescription("gem1", "$0.99", "", "", "USD", 990'000));
    std::vector<INimboStore::ReceiptData> receipts;
    const auto take = [&](const auto& given) { receipts.insert(receipts.end(), given.begin(), given.end()); };
    platform.BuyInApp("gem1", 1, take);
    // The signature is a number and not a text, so it is handed on as empty.
    platform.NimboBuyCompletionHandler("gem1", {{"GOOGLEPLAY_RECEIPT", "r"}, {"GOOGLEPLAY_SIGNATURE", 5}});
    platform.NimboBuyCompletionHandler("gem2", {});    // the server refuses it
    platform.RestoreInApp(take);
    platform.RestoreCompletionHandler("gem1", {});
    // Three answers make two receipts, and the second has neither text nor price.
    ASSERT_EQ(2u, receipts.size());
    EXPECT_EQ("r", receipts[0].receipt);
    EXPECT_EQ("", receipts[0].signature);
    EXPECT_EQ("USD", receipts[0].currency);
    EXPECT_DOUBLE_EQ(0.99, receipts[0].price);
    EXPECT_EQ("", receipts[1].receipt);
    EXPECT_EQ(0, receipts[1].price);
}

TEST(NimboFriends, AreTheOnesOfTheLastAnswer)
{
    NimboFriends& friends = NimboFriends::Get();
    size_t heard = 0;
    const auto handler = INimboFriends::onFacebookFriends.Add([&](const auto& people) { heard += people.size(); });
    // The same answers come twice. Each list must still hold one friend, as a new answer replaces
    // the old, while the handler hears both Facebook answers and counts 2.
    for (int i = 0; i < 2; i++) {
        friends.TakeFriends(FriendListType::FLT_nimbo, {{{"vid", "v1"}, {"uid", "u1"}, {"messageBlocked", true}}});
        friends.TakeFriends(FriendListType::FLT_Facebook, {{{"facebookId", "f1"}, {"nickName", "Wren"}, {"country", "KR"}}});
    }
    // The handler refers to `heard`, so it must not outlive this test.
    INimboFriends::onFacebookFriends.Remove(handler);
    EXPECT_EQ(2u, heard);
    ASSERT_EQ(1u, friends.nimboFriends.size());
    EXPECT_EQ("u1", friends.nimboFriends[0].uid);
    EXPECT_TRUE(friends.nimboFriends[0].messageBlocked);
    ASSERT_EQ(1u, friends.facebookFriends.size());
    EXPECT_EQ("f1", friends.facebookFriends[0].uid);
    EXPECT_EQ("KR", friends.facebookFriends[0].country);
    friends.nimboFriends.clear();
    friends.facebookFriends.clear();
}

TEST(ReplayKit, OnlyAnIPhoneHasAFilm)
{
    {
        // In a block of its own, so that this phone is gone before the iPhone below is set up.
        OnPhone on;
        EXPECT_FALSE(ReplayKit::recordingAvailable());
        ReplayKit::Discard();
        EXPECT_EQ(Texts{}, on.TakeCalls());
    }
    OnPhone on(true);
    EXPECT_TRUE(ReplayKit::recordingAvailable());
    ReplayKit::Discard();
    EXPECT_FALSE(ReplayKit::recordingAvailable());
}
