/*
 * Checks what the chat keeps from the player and what it counts: lines of blocked writers, unread
 * lines and lines written too fast. Receive sends a line through NetEventBroker as the server's
 * push would, and SetTime moves the clock, so the tests wait for nothing. ChatFeed is given its
 * lines directly, but goes by the blocked list of the same ChatManager.
 */
#include "Logic/Chat/ChatManager.h"

#include "DB/MiscDB.h"
#include "Engine/Data/Preferences.h"
#include "Entity/PlayerStatus.h"
#include "Net/NetEventBroker.h"
#include "Net/NetResponseData.h"
#include "Ports/IPlayerManager.h"
#include "View/GUI/Chat/ChatFeed.h"
#include "tests/Framework/ServerTimeTest.h"

namespace {
    class ChatManagerTest : public ServerTimeTest {
    protected:
        ChatManagerTest()
        {
            IPlayerManager::Get().GetPlayerData().name = "Kay";
            preferences::SetText(FrontInfo::accountName() + ".lastGuildChatId", "40");
            // Three lines within 10 s are too many and cost 30 s of silence; the last test counts
            // on these numbers.
            MiscDB::Get().spamChattingCnt.Set(3);
            MiscDB::Get().spamChattingTime.Set(10);
            MiscDB::Get().spamChattingProtectTime.Set(30);
            // Created only now, so that it finds the name, the saved id and the limits in place.
            chats.emplace();
            PlayerStatus status;
            status.receivedGuildChatNum = 2;
            chats->OnPlayerStatus(std::make_shared<PlayerStatus>(status));
            chats->StartChatCounting();
        }
        // The player data outlives the test, so the name must not stay behind for the next one.
        ~ChatManagerTest() override { IPlayerManager::Get().GetPlayerData().name.clear(); }

        void Receive(ChatType type, std::string writer, int64_t id, int64_t writerUid = 7)
        {
            const ChatProto push{"chat",
                std::make_shared<Chat>(Chat{.id = id, .type = int(type), .writer = std::move(writer), .writerUid = writerUid})};
            NetEventBroker::Distribute("chat", NetResponseData{.data = ToJson(push)});
        }
        void WriteAfter(int seconds)
        {
            // The seconds count from start, not from the line before.
            SetTime(start + TimeSpan::FromSeconds(seconds));
            Receive(ChatType::Channel, "Kay", 1);
        }
        static std::string SavedGuildId() { return preferences::GetText(FrontInfo::accountName() + ".lastGuildChatId"); }

        const DateTime start = DateTime::Of(2018, 3, 9, 12);
        std::optional<ChatManager> chats;
    };

    // Older lines come by pages, of which all may be theirs.
    TEST_F(ChatManagerTest, OldLinesOfBlockedPlayersStayAwayToo)
    {
        chats->SetBlockedPlayers({{.playerId = 13}});
        const auto makeLine = [](int64_t id, int64_t writer) {
            return std::make_shared<Chat>(Chat{.id = id, .writerUid = writer});
        };
        ChatFeed feed(ChatType::Channel);
        EXPECT_EQ(1, feed.AddOlder({makeLine(5, 13), makeLine(6, 7)}));
        EXPECT_EQ(5, feed.GetOldestId());
        // A page with nothing to show isn't the end, as it still reached further back, to 3.
        EXPECT_EQ(0, feed.AddOlder({makeLine(3, 13), makeLine(4, 13)}));
        EXPECT_EQ(3, feed.GetOldestId());
        EXPECT_FALSE(feed.isComplete);
        // This one brings no older id, and that ends the feed.
        EXPECT_EQ(0, feed.AddOlder({makeLine(3, 13)}));
        EXPECT_TRUE(feed.isComplete);

        // The new list replaces the old one: 3, 4 and 5 return and 6 goes, which leaves three
        // lines.
        chats->SetBlockedPlayers({{.playerId = 7}});
        feed.OnBlockedListModified();
        EXPECT_EQ(3, feed.GetLines().size()) << "those of the first one are back";
        EXPECT_FALSE(feed.Add(makeLine(8, 7)));
    }

    TEST_F(ChatManagerTest, LinesAreUnreadUntilThePlayerLooksAtThem)
    {
        chats->StartChatCounting();    // a second bar doesn't count twice
        chats->SetBlockedPlayers({{.playerId = 13}, {.name = "Nobody"}});
        Receive(ChatType::Group, "Ann", 41);
        Receive(ChatType::Group, "Troll", 42, 13);
        Receive(ChatType::Whisper, "Kay", 50);
        Receive(ChatType::Whisper, "Ann", 51);
        Receive(ChatType::Channel, "Ann", 99);
        EXPECT_EQ(chats->GetUnreadGuildChatCount(), 3);
        EXPECT_EQ(chats->GetUnreadWhisperCount(), 1);
        EXPECT_EQ(SavedGuildId(), "40");

        chats->PauseChatCounting(ChatTabType::Guild);
        Receive(ChatType::Group, "Ann", 43);
        EXPECT_EQ(chats->GetUnreadGuildChatCount(), 0);
        // 41 is the last line that counted, as 42 was blocked. 43 came during the pause and is
        // saved only on request.
        EXPECT_EQ(SavedGuildId(), "41");
        chats->TrySaveLastGuildChatId();
        EXPECT_EQ(SavedGuildId(), "43");

        // Counting was started twice, so the first stop leaves it running and 52 still counts.
        // After the second one 53 doesn't.
        chats->StopChatCounting();
        Receive(ChatType::Whisper, "Ann", 52);
        chats->StopChatCounting();
        Receive(ChatType::Whisper, "Ann", 53);
        EXPECT_EQ(chats->GetUnreadWhisperCount(), 2);
    }

    TEST_F(ChatManagerTest, WhoWritesTooMuchHasToWait)
    {
        WriteAfter(0);
        WriteAfter(11);    // the first window is over; this line counts for none
        WriteAfter(12);
        WriteAfter(16);
        EXPECT_FALSE(chats->IsSpamChat());
        // The third line that counts, after those at 12 and 16, so the silence lasts from 21 to
        // 51.
        WriteAfter(21);
        EXPECT_TRUE(chats->IsSpamChat());
        SetTime(start + TimeSpan::FromSeconds(50));
        // The silence is lifted by this tick, at 51 s and not a second earlier.
        chats->OnEverySeconds();
        EXPECT_TRUE(chats->IsSpamChat());
        SetTime(start + TimeSpan::FromSeconds(51));
        chats->OnEverySeconds();
        EXPECT_FALSE(chats->IsSpamChat());
    }
}
