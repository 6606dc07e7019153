#pragma once
#include "Engine/Base/Delegate.h"
#include "Engine/Base/Registry.h"
#include "Entity/Chat.h"
#include "Framework/Port.h"

ENUM(ChatTabType, int, System, Whisper, Guild)

// What the player has not read yet, whom he blocks, and whether he writes too much. The lines themselves belong to the screens.
class IChatManager : public Port<IChatManager> {
public:
    virtual ~IChatManager() = default;

    // While anybody shows chat lines. Every start needs its stop.
    virtual void StartChatCounting() {}
    virtual void StopChatCounting() {}
    // While the player looks at these lines. They count as read up to the last one.
    virtual void PauseChatCounting(ChatTabType) {}
    virtual void ResumeChatCounting(ChatTabType) {}

    virtual int GetUnreadWhisperCount() const { return 0; }
    virtual int GetUnreadGuildChatCount() const { return 0; }
    int GetTotalUnreadChatCount() const { return GetUnreadWhisperCount() + GetUnreadGuildChatCount(); }

    // The last line that the player has seen. The next login tells the server.
    virtual void RegisterLastGuildChatId(int64_t) {}
    virtual void RegisterLastWhisperChatId(int64_t) {}
    virtual void TrySaveLastGuildChatId() {}    // all is read
    virtual void TrySaveLastWhisperChatId() {}

    virtual const std::vector<BlockedPlayer>& GetBlockedPlayers() const
    {
        static const std::vector<BlockedPlayer> nobody;
        return nobody;
    }
    const BlockedPlayer* FindBlockedPlayer(int64_t playerId) const;    // or null
    virtual void UpdateBlockedList() {}                                // asks the server
    virtual void SetBlockedPlayers(std::vector<BlockedPlayer>) {}
    static inline Event<> onBlockedListModified;

    virtual bool IsSpamChat() const { return false; }    // for a while the player may not write
};
