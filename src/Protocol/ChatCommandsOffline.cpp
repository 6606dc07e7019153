#include "DB/I18N.h"
#include "Entity/Guild.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Option/OfflineBook.h"
#include "Net/NetEventBroker.h"
#include "Net/NetResponseData.h"
#include "Ports/IGuildManager.h"
#include "Ports/IPlayerManager.h"
#include "Protocol/ChatCommands.h"
#include "Protocol/OfflineOpponents.h"

#include <algorithm>

// Sends the player his own line, as a server does.
static void ComeBack(ChatType type, const std::string& text, const std::string& receiver = {})
{
    const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    const auto line = std::make_shared<Chat>(Chat{.type = int(type),
        .writer = player.name,
        .writerUid = player.playerNo,
        .writerPortrait = player.portrait,
        .receiver = receiver,
        .chat = text,
        .writeTime = ClockManager::serverTime()});
    NetEventBroker::Distribute("chat", {.protocolId = "chat", .data = ToJson(ChatProto{"chat", line})});
}

void NetChat::DoRequestOffline() { ComeBack(ChatType::Channel, param.chat); }
void NetChatGuild::DoRequestOffline() { ComeBack(ChatType::Group, param.chat); }
void NetChatWhisper::DoRequestOffline() { ComeBack(ChatType::Whisper, param.chat, param.name); }

static std::shared_ptr<Chat> MakeLine(int id, ChatType type, int64_t writerUid, std::string text, int minutesAgo)
{
    const ArenaEnemy writer = OfflineOpponents::Get(writerUid);
    return std::make_shared<Chat>(Chat{.id = id,
        .type = int(type),
        .writer = writer.name,
        .writerUid = writerUid,
        .writerPortrait = writer.portrait,
        .writerNobility = writer.nobility,
        .chat = std::move(text),
        .writeTime = ClockManager::serverTime() - minutesAgo * DateUtil::MinuteInMillisec});
}

// Others have talked a little, before the player came.
void NetChatList::DoRequestOffline()
{
    constexpr int greetings = 4, talks = 4;
    if (param.lastId != 0)
        return;
    if (protocolId == RestUri2::FindGuildChat) {
        const auto members = IGuildManager::Get().members();
        for (int i = 0; i < std::min(talks, int(members.size()) - 1); i++)    // two of them, after the leader
            result.chats.push_back(MakeLine(i + 1, ChatType::Group, members[size_t(i % 2 + 1)]->uid,
                Tr("견본왕국_대화" + std::to_string(i + 1)), 7 * (talks - i)));
    } else if (protocolId == RestUri2::FindChannelChat) {
        for (int i = 0; i < greetings; i++)
            result.chats.push_back(
                MakeLine(i + 1, ChatType::Channel, 11 + i * 8, Tr("견본왕국_인사" + std::to_string(i + 1)), 4 * (greetings - i)));
        result.notices = {{.id = 1, .text = Tr("견본우편_공지"), .writeTime = ClockManager::serverTime()}};
    }
}

// ---- Whom the player doesn't want to read ----

void NetChatGetBlockList::DoRequestOffline() { result.blockedPlayers = OfflineBook::Get().blockedPlayers; }

void NetChatBlock::DoRequestOffline()
{
    std::vector<BlockedPlayer>& blocked = OfflineBook::Get().blockedPlayers;
    std::erase_if(blocked, [this](const BlockedPlayer& player) { return player.playerId == param.playerId; });
    if (param.block)
        blocked.push_back({param.playerId, OfflineOpponents::Get(param.playerId).name, ClockManager::serverTime()});
}
