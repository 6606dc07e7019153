#include "Logic/Chat/ChatManager.h"

#include "DB/MiscDB.h"
#include "Engine/Data/Preferences.h"
#include "Entity/PlayerStatus.h"
#include "Net/NetEventBroker.h"
#include "Net/NetResponseData.h"
#include "Ports/IPlayerManager.h"
#include "tests/Framework/ServerTimeTest.h"

namespace {
    class ChatManagerTest : public ServerTimeTest {
    protected:
        ChatManagerTest()
        {
            IPlayerManager::Get().GetPlayerData().name = "Kay";
            preferences::SetText(FrontInfo::accountName() + ".lastGuildChatId", "40");
            MiscDB::Get().spamChattingCnt.Set(3);
            MiscDB::Get().spamChattingTime.Set(10);
            MiscDB::Get().spamChattingProtectTime.Set(30);
            chats.emplace();
            PlayerStatus status;
            status.receivedGuildChatNum = 2;
            chats->OnPlayerStatus(std::make_shared<PlayerStatus>(status));
            chats->StartChatCounting();
        }
        ~ChatManagerTest() override { IPlayerManager::Get().GetPlayerData().name.clear(); }

        void Receive(ChatType type, std::string writer, int64_t id, int64_t writerUid = 7)
        {
            const ChatProto push{"chat",
                std::make_shared<Chat>(Chat{.id = id, .type = int(type), .writer = std::move(writer), .writerUid = writerUid})};
            NetEventBroker::Distribute("chat", NetResponseData{.data = ToJson(push)});
        }
        void WriteAfter(int seconds)
        {
            SetTime(start + TimeSpan::FromSeconds(seconds));
            Receive(ChatType::Channel, "Kay", 1);
        }
        static std::string SavedGuildId() { return preferences::GetText(FrontInfo::accountName() + ".lastGuildChatId"); }

        const DateTime start = DateTime::Of(2018, 3, 9, 12);
        std::optional<ChatManager> chats;
    };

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
        EXPECT_EQ(SavedGuildId(), "41");
        chats->TrySaveLastGuildChatId();
        EXPECT_EQ(SavedGuildId(), "43");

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
        WriteAfter(21);
        EXPECT_TRUE(chats->IsSpamChat());
        SetTime(start + TimeSpan::FromSeconds(50));
        chats->OnEverySeconds();
        EXPECT_TRUE(chats->IsSpamChat());
        SetTime(start + TimeSpan::FromSeconds(51));
        chats->OnEverySeconds();
        EXPECT_FALSE(chats->IsSpamChat());
    }
}
