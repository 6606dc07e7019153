#pragma once
#include "Framework/Fills.h"
#include "Logic/EntityDataManager.h"
#include "Ports/IChatManager.h"

struct NetResponseData;

// Counts what the player has not read, remembers how far he has read, and stops him for a while when he writes too much.
class ChatManager final : public EntityDataManager, public Fills<IChatManager> {
public:
    ChatManager();
    ~ChatManager() override;

    void OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status) override;
    void OnEverySeconds() override;
    void LoadForOffline(GameStatusData& data) override;

    void StartChatCounting() override;
    void StopChatCounting() override;
    void PauseChatCounting(ChatTabType type) override;
    void ResumeChatCounting(ChatTabType type) override;
    int GetUnreadWhisperCount() const override { return _whispers.unreadCount; }
    int GetUnreadGuildChatCount() const override { return _guildChats.unreadCount; }
    void RegisterLastGuildChatId(int64_t id) override { _guildChats.lastId = id; }
    void RegisterLastWhisperChatId(int64_t id) override { _whispers.lastId = id; }
    void TrySaveLastGuildChatId() override { _guildChats.MarkAsRead(); }
    void TrySaveLastWhisperChatId() override { _whispers.MarkAsRead(); }
    const std::vector<BlockedPlayer>& GetBlockedPlayers() const override { return _blockedList; }
    void UpdateBlockedList() override;
    void SetBlockedPlayers(std::vector<BlockedPlayer> players) override;
    bool IsSpamChat() const override { return _spamLv >= _spamChattingCnt; }

private:
    // Lines of one kind that reach the player wherever he is.
    struct Inbox {
        std::string_view preference;    // behind the account's name
        int unreadCount = 0;
        bool isCounting = true;
        int64_t lastId = 0, savedId = 0;

        std::string GetKey() const;
        void Load(int count);
        void Take(int64_t id, bool isNews);
        void MarkAsRead();
    };
    Inbox* FindInbox(ChatTabType type);
    void OnChatHandler(const NetResponseData& push);
    void DetectSpam();

    Inbox _whispers{".lastWhisperId"}, _guildChats{".lastGuildChatId"};
    std::vector<BlockedPlayer> _blockedList;
    int _listenerCount = 0;

    int _spamChattingCnt, _spamChattingTime, _spamChattingProtectTime;    // seconds
    int _spamLv = 0;                                                      // own lines since _firstChatTime
    int64_t _firstChatTime = 0, _startSpamTime = 0;                       // 0: he may write
};
