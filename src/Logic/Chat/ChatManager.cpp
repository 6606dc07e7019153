/*
 * Follows the chat lines that the server pushes. OnChatHandler first feeds the player's own lines
 * to the spam check, then drops those of blocked players and hands the rest to one of two inboxes,
 * which count unread lines and remember the last id. An inbox writes that id to the preferences
 * only when it is marked as read. The spam check sets a start time, which OnEverySeconds clears
 * once the protection time has passed. All listeners share one subscription, held while their
 * count is above zero.
 */
#include "Logic/Chat/ChatManager.h"

#include "DB/MiscDB.h"
#include "Engine/Base/Numbers.h"
#include "Engine/Data/Preferences.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/Option/GameStatusData.h"
#include "Net/NetEventBroker.h"
#include "Net/NetResponseData.h"
#include "Ports/IPlayerManager.h"
#include "Protocol/ChatCommands.h"

#include <algorithm>

DATA_MANAGER(ChatManager)

ChatManager::ChatManager()
    : EntityDataManager(DataKeeper::ChatManager),
      _spamChattingCnt(MiscDB::Get().spamChattingCnt()),
      _spamChattingTime(MiscDB::Get().spamChattingTime()),
      _spamChattingProtectTime(MiscDB::Get().spamChattingProtectTime())
{
}

ChatManager::~ChatManager()
{
    // Listeners may still be counted here; the broker must not keep a handler bound to an object
    // that is gone.
    if (_listenerCount > 0)
        NetEventBroker::Remove("chat", IResponseProcess::Bind<&ChatManager::OnChatHandler>(this));
}

// ---- What has been read ----

std::string ChatManager::Inbox::GetKey() const { return FrontInfo::accountName() + std::string(preference); }

void ChatManager::Inbox::Load(int count)
{
    unreadCount = count;
    // Both ids start equal, so MarkAsRead writes nothing until lastId has moved. A missing or
    // unreadable number counts as 0.
    lastId = savedId = ParseInt(preferences::GetText(GetKey())).value_or(0);
}

void ChatManager::Inbox::Take(int64_t id, bool isNews)
{
    // While counting is paused the id still moves on, so the next MarkAsRead saves the lines that
    // came meanwhile.
    unreadCount += isCounting && isNews;
    lastId = id;
}

void ChatManager::Inbox::MarkAsRead()
{
    unreadCount = 0;
    if (savedId != lastId)
        preferences::SetText(GetKey(), std::to_string(savedId = lastId));
}

void ChatManager::OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status)
{
    _guildChats.Load(status->receivedGuildChatNum);
    _whispers.Load(status->receivedWhisperNum);
}

ChatManager::Inbox* ChatManager::FindInbox(ChatTabType type)
{
    // Other tabs have no inbox, so pausing or resuming them does nothing.
    return type == ChatTabType::Guild ? &_guildChats : type == ChatTabType::Whisper ? &_whispers : nullptr;
}

void ChatManager::PauseChatCounting(ChatTabType type)
{
    if (Inbox* inbox = FindInbox(type)) {
        inbox->isCounting = false;
        inbox->MarkAsRead();
    }
}

void ChatManager::ResumeChatCounting(ChatTabType type)
{
    if (Inbox* inbox = FindInbox(type))
        inbox->isCounting = true;
}

// ---- Lines that come ----

void ChatManager::StartChatCounting()
{
    if (_listenerCount++ == 0)
        NetEventBroker::Add("chat", IResponseProcess::Bind<&ChatManager::OnChatHandler>(this));
}

void ChatManager::StopChatCounting()
{
    // A stop without a start must leave the count at 0: below that, the next start would not
    // subscribe.
    if (_listenerCount > 0 && --_listenerCount == 0)
        NetEventBroker::Remove("chat", IResponseProcess::Bind<&ChatManager::OnChatHandler>(this));
}

void ChatManager::OnChatHandler(const NetResponseData& push)
{
    const std::shared_ptr<Chat> chat = push.ToObj<ChatProto>().chat;
    const std::string& ownName = IPlayerManager::Get().GetPlayerData().name;
    if (!chat || ownName.empty())
        return;
    const bool isOwn = chat->writer == ownName;
    // Own lines of every type count as possible spam, even those that no inbox takes.
    if (isOwn)
        DetectSpam();
    if (FindBlockedPlayer(chat->writerUid))
        return;
    if (chat->type == int(ChatType::Group))
        _guildChats.Take(chat->id, true);
    else if (chat->type == int(ChatType::Whisper))
        _whispers.Take(chat->id, !isOwn);
}

// ---- Blocked players ----

// Nobody has asked for it: when the server refuses, the list stays as it was.
void ChatManager::UpdateBlockedList()
{
    NetSend(
        NetChatGetBlockList(),
        [](GetBlockedChatListResult& result) { IChatManager::Get().SetBlockedPlayers(std::move(result.blockedPlayers)); },
        [](const NetError& error) { return IsSentAgain(error) ? NetErrorResult::None : NetErrorResult::Discard; });
}

// Unlike SetBlockedPlayers, this does not raise onBlockedListModified.
void ChatManager::LoadForOffline(GameStatusData& data) { _blockedList = data.book.blockedPlayers; }

void ChatManager::SetBlockedPlayers(std::vector<BlockedPlayer> players)
{
    _blockedList = std::move(players);
    onBlockedListModified();
}

// ---- Players who write too much ----

static double SecondsSince(int64_t time) { return double(ClockManager::serverTime() - time) / 1000; }

// With a count of 5 and a time of 10, the fifth own line within 10 seconds of the first sets
// _startSpamTime. A line that comes later than that sets the level back to 0, and the next one
// opens a new window. During the protection time nothing is counted, so writing on does not
// prolong it.
void ChatManager::DetectSpam()
{
    if (_startSpamTime != 0)
        return;
    const int64_t now = ClockManager::serverTime();
    if (_spamLv < 1)
        _firstChatTime = now;
    if (SecondsSince(_firstChatTime) > _spamChattingTime)
        _spamLv = 0;
    else if (++_spamLv >= _spamChattingCnt)
        _startSpamTime = now;
}

void ChatManager::OnEverySeconds()
{
    if (_startSpamTime == 0 || SecondsSince(_startSpamTime) < _spamChattingProtectTime)
        return;
    // Both go back together: IsSpamChat reads the level, while DetectSpam stays idle as long as
    // the start time is set.
    _spamLv = 0;
    _startSpamTime = 0;
}
