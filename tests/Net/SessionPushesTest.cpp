/*
 * Tests what a session does with messages that the server sends unasked. The queue receives a
 * push, a frame passes it on, and the recorders for screens, guild and war write what they were
 * told into one shared diary, which shows the order across all three. The last test logs in to a
 * real test server and sends thousands of spoilt pushes through the same path.
 */
#include "Entity/ArenaBattlePlayer.h"
#include "Entity/GuildNoti.h"
#include "Ports/IGuildManager.h"
#include "Ports/IGuildwarManager.h"
#include "tests/Net/NetTest.h"
#include "tests/Net/Spoil.h"

class SessionPushesTest : public NetTest {
protected:
    struct Screens : TestScreens {
        std::string& diary;
        explicit Screens(std::string& text) : diary(text) {}
        void OnGuildwarClosed() override { diary += "closed "; }
        void OnGuildwarChange(const GuildwarStatusChange&) override { diary += "battle "; }
        void CloseMainUi(std::string_view name) override { diary += std::string(name) + " "; }
    };
    struct Guild : IGuildManager {
        std::string& diary;
        explicit Guild(std::string& text) : diary(text) {}
        // Reads joinMember without looking, so a guildNoti sent to this recorder has to contain
        // one.
        void OnGuildNotice(const GuildNoti& noti) override { diary += "guild:" + noti.joinMember->name + " "; }
        void OnUnifiedChanged(const UnifiedChanged&) override { diary += "left "; }
    };
    struct War : IGuildwarManager {
        std::string& diary;
        explicit War(std::string& text) : diary(text) {}
        void OnGuildwarNoti(GuildwarStatusChange&) override { diary += "war "; }
    };

    SessionPushesTest()
    {
        INetScreens::Fill(&recorder);
        IGuildManager::Fill(&guild);
        IGuildwarManager::Fill(&war);
    }
    ~SessionPushesTest() override
    {
        IGuildManager::Fill(nullptr);
        IGuildwarManager::Fill(nullptr);
    }

    // Declared before the recorders, which hold references to it.
    std::string diary;
    Screens recorder{diary};
    Guild guild{diary};
    War war{diary};
};

TEST_F(SessionPushesTest, ReachTheGuildThenTheWar)
{
    struct Case {
        const char* push;
        std::string heard;
    };
    // A guildNoti of the wrong type is dropped without a word to anyone. With changed,
    // guildTerminate first tells the guild that he left and then closes its window; without it,
    // the window closes all the same.
    const Case cases[] = {
        {R"({"cmd":"noti","guildNoti":{"joinMember":{"name":"Mina"}},"guildwarNoti":{"guildwarChange":{}}})",
            "guild:Mina battle war "},
        {R"({"cmd":"noti","guildwarNoti":{"result":{"resultText":"won"}}})", "closed "},
        {R"({"cmd":"noti","guildNoti":7})", ""},
        {R"({"cmd":"guildJoin","status":{"name":"Knights"}})", "GuildMainUi2 "},
        {R"({"cmd":"guildTerminate","changed":{}})", "left GuildMainUi "},
        {R"({"cmd":"guildTerminate"})", "GuildMainUi "},
    };
    for (const Case& each : cases) {
        diary.clear();
        queue->Recv(*NetResponseData::Parse(each.push));
        Frames(1);
        EXPECT_EQ(each.heard, diary) << each.push;
    }
}

// Empty entries go, except where the place in a list says something.
TEST_F(SessionPushesTest, NobodyMeetsAHoleInAList)
{
    const NetResponseData reply{.data = R"({"members": [null, {"name": "a"}, null, {"name": "b"}], "size": 4})"};
    const auto guild = reply.ToObj<GuildStatus>();
    // The two nulls of the four entries are gone, so b moves up to index 1. Among the characters
    // of a battle the null stays, and charNo 5 keeps the second place.
    ASSERT_EQ(guild.members.size(), 2u);
    EXPECT_EQ(guild.members[1]->name, "b");

    const NetResponseData snapshot{.data = R"({"characters": [null, {"charNo": 5}]})"};
    EXPECT_EQ(snapshot.ToObj<ArenaBattlePlayer>().characters->size(), 2u);
}

TEST_F(SessionPushesTest, SpoiltOnesDoNoHarm)
{
    // Spoilt pushes may lack the joinMember that the recorder relies on. The plain screens come
    // back because LogIn and the loop below answer the boxes found there.
    IGuildManager::Fill(nullptr);
    INetScreens::Fill(&screens);
    ASSERT_TRUE(LogIn());
    const std::string pushes[] = {
        R"({"cmd":"noti","_reqNo_":0,"guildNoti":{"joinMember":{"name":"Mina"},"id":{"now":0}},"guildwarNoti":{"guildwarChange":{"spotDataArray":[{"x":1}]}}})",
        R"({"cmd":"guildJoin","_reqNo_":0,"status":{"name":"Knights"},"changed":{"gold":{"now":7},"addItems":[{"itemNo":1}]}})",
        R"({"cmd":"guildTerminate","_reqNo_":0,"changed":{"guild":{"id":{"now":0}}}})",
        R"({"cmd":"/websocket/connect","_reqNo_":0,"code":100202,"description":""})",
    };
    std::minstd_rand random(1);
    for (int round = 0; round < 5000; round++) {
        if (auto push = NetResponseData::Parse(Spoil(pushes[random() % std::size(pushes)], random)))
            queue->Recv(std::move(*push));
        Frames(1);
        // Saying yes lets the session try to connect again after the push that ends it with code
        // 100202.
        while (!screens.boxes.empty())
            screens.Answer(true);
    }
    EXPECT_TRUE(errors.empty()) << errors[0];
    // Frames(1) does not wait for the server's thread, so the session gets real time here to
    // finish connecting.
    EXPECT_TRUE(RunUntil([&] { return session->IsOnline(); }));
}
