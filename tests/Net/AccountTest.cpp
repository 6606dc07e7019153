#include "Engine/Data/Preferences.h"
#include "Framework/Session/DeviceAccount.h"
#include "Ports/ICacheDataManager.h"
#include "Ports/IPortal.h"
#include "tests/Logic/Platform/RestorePlatform.h"
#include "tests/Net/NetTest.h"

#include <map>

namespace {
    struct TestCache : ICacheDataManager {
        std::map<InfoType, int> hashes;
        std::string playerId;
        void SetPlayerId(const std::string& id) override { playerId = id; }
        // A type not seen before gets the hash 0, the same value that ClearData leaves behind.
        int GetHash(InfoType type) override { return hashes[type]; }
        void ClearData(InfoType type) override { hashes[type] = 0; }
        void UpdateData(InfoType type, const GetInfoResult& reply, int hash) override
        {
            // Proves that the rows reach the cache together with their hash, and not just the
            // hash.
            EXPECT_EQ(1u, reply.NewUserAttentionRewardInfo.size());
            hashes[type] = hash;
        }
    };
    struct TestPortal : IPortal {
        Session session{"portal user", "key", "450"};
        const Session* GetSession() const override { return &session; }
    };
}

class AccountTest : public NetTest {};

TEST_F(AccountTest, LogsInByTheDeviceOrByThePortal)
{
    DeviceAccount::SetLoginName("tester");
    // Saved positions are kept under the login name. There is none for the guild chat, so that one
    // has to come out as 0.
    preferences::SetText("tester.lastWhisperId", "123");
    const NetLogin byDevice("stage 7", true);
    EXPECT_EQ("tester", byDevice.param.accountId);
    EXPECT_EQ(int(IdType::DEV), byDevice.param.idType);
    EXPECT_EQ(4u, byDevice.param.passwd.size());
    EXPECT_EQ(123, byDevice.param.lastWhisperId);
    EXPECT_EQ(0, byDevice.param.lastGuildChatId);
    EXPECT_EQ("stage 7", byDevice.param.lastStage);

    TestPortal portal;
    IPortal::Fill(&portal);
    // The constructor fills in all of param, so the portal is needed only up to here and the
    // platform can be restored before anything is checked.
    const NetLogin byPortal("", false);
    RestorePlatform();
    EXPECT_EQ("portal user", byPortal.param.accountId);
    EXPECT_EQ("key", byPortal.param.enterSessionKey);
    EXPECT_EQ(int(IdType::ENTER), byPortal.param.idType);
    EXPECT_EQ("", byPortal.param.passwd);
}

TEST_F(AccountTest, KeepsRewardTablesUntilTheServerHasOthers)
{
    TestCache cache;
    ICacheDataManager::Fill(&cache);
    using enum InfoType;
    // The server will answer with 0, 6 and 8 for these three: the first table is gone and gets
    // cleared, the second is unchanged and stays, the third is newer and is replaced.
    cache.hashes = {
        {INFO_TYPE_ATTENTION_REWARD, 5}, {INFO_TYPE_ATTENTION_ACC_REWARD, 6}, {INFO_TYPE_NEW_USER_ATTENTION_REWARD, 7}};
    std::string answer = server.GetAnswer("/account/login");
    const auto setHash = [&](std::string_view type, const char* hash) {
        // Finds the type first and then the nearest hash behind it. The 9 is the length of the
        // text searched for, so only a hash that is still 0 can be replaced.
        const size_t at = answer.find("\"hash\": 0", answer.find(type));
        answer.replace(at, 9, std::string("\"hash\": ") + hash);
    };
    setHash("INFO_TYPE_ATTENTION_ACC_REWARD", "6");
    setHash("INFO_TYPE_NEW_USER_ATTENTION_REWARD", "8");
    // Goes right behind the opening brace, hence the comma at its end.
    answer.insert(1, R"("NewUserAttentionRewardInfo": [{"_id": 1, "rewards": []}],)");
    server.AddAnswer("/account/login", {.resp = answer});
    EXPECT_TRUE(LogIn());
    EXPECT_EQ(0, cache.hashes[INFO_TYPE_ATTENTION_REWARD]);
    EXPECT_EQ(6, cache.hashes[INFO_TYPE_ATTENTION_ACC_REWARD]);
    EXPECT_EQ(8, cache.hashes[INFO_TYPE_NEW_USER_ATTENTION_REWARD]);
    EXPECT_EQ(FrontInfo::accountName(), cache.playerId);
    ICacheDataManager::Fill(nullptr);
}

TEST_F(AccountTest, AnUnreadableVersionIsSaidOnce)
{
    // The client type is a word that cannot be read. The request must still finish, leaving the
    // queue idle and one error instead of several.
    server.AddAnswer("/version/check", {.resp = R"({"clientType": "live"})"});
    const auto check = std::make_shared<NetCheckVersion>(1, 290, 0, 0);
    check->url = server.GetAddress() + "/version/check";
    check->DoRequest({}, {}, OnlineModeOpt::Online);
    RunUntil([&] { return queue->IsIdle(); });
    EXPECT_EQ(1u, TakeErrors().size());
}

TEST_F(AccountTest, TheVersionCheckTellsWhatKindOfClientThisIs)
{
    const auto check = std::make_shared<NetCheckVersion>(1, 290, 0, 0);
    check->url = server.GetAddress() + "/version/check";
    std::string name;
    // The callback writes to a local, so the test has to wait for it; a name that is no longer
    // empty is the sign that it ran.
    check->DoRequest([&] { name = check->result.serverName; }, {}, OnlineModeOpt::Online);
    ASSERT_TRUE(RunUntil([&] { return !name.empty(); }));
    EXPECT_EQ("Test", name);
    EXPECT_EQ(ClientType::CLIENT_TYPE_DEV, FrontInfo::remotedClientType);
    EXPECT_EQ(12, NetLogin::LOGIN_TIMEOUT);
    const auto requests = server.TakeRequests();
    EXPECT_NE(std::string::npos, requests[0].param.find("\"clientVer\":290"));
}

TEST(EventInfo, ComesAgain)
{
    EventInfo event;
    event.startDateTime = {2026, 1, 5, 10, 0, 0};
    event.repeatTimeSec = 3600;
    event.durationTimeSec = 600;
    const int64_t first = event.startDateTime.convertToTimeStamp(), minute = 60'000, never = std::numeric_limits<int64_t>::max();
    // Times are in milliseconds, the event's own lengths in seconds. It comes hourly for ten
    // minutes, so at minute 150 the last round ran from 120 to 130 and the next begins at 180.
    const int64_t now = first + 150 * minute;
    EXPECT_EQ(first + 120 * minute, event.GetStartTime(now));
    EXPECT_EQ(first + 130 * minute, event.GetLastTargetEndTime(now));
    EXPECT_EQ(first + 180 * minute, event.GetNextTargetStartTime(now));
    // Before the first round its start is already known, but there is no last round, which is told
    // by the largest possible value.
    EXPECT_EQ(first, event.GetStartTime(first - 1));
    EXPECT_EQ(never, event.GetLastTargetStartTime(first - 1));
    EXPECT_EQ(never, event.GetLastTargetEndTime(first - 1));
    event.repeatTimeSec = 0;
    // Without repetition there is no later round, so the first start is returned even when it has
    // passed.
    EXPECT_EQ(first, event.GetNextTargetStartTime(now));
}
