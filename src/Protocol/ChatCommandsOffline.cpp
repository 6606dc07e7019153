#include "DB/I18N.h"
#include "Entity/Guild.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Net/NetEventBroker.h"
#include "Net/NetResponseData.h"
#include "Ports/IGuildManager.h"
#include "Ports/IPlayerManager.h"
#include "Protocol/ChatCommands.h"

static int sampleNo = 100;    // numbers the lines that the client makes up

// The player hears at least himself.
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

// The guild's members have talked a little.
static void TalkInGuild(FindChatResult& result)
{
    constexpr int lines = 4;
    const auto members = IGuildManager::Get().members();
    for (int i = 0; i < std::min(lines, int(members.size()) - 1); i++) {
        const GuildMember& writer = *members[size_t(i % 2 + 1)];    // after the leader
        result.chats.push_back(std::make_shared<Chat>(Chat{.id = i + 1,
            .type = int(ChatType::Group),
            .writer = writer.name,
            .writerUid = writer.uid,
            .writerPortrait = writer.portrait,
            .writerNobility = writer.nobility,
            .chat = Tr("견본왕국_대화" + std::to_string(i + 1)),
            .writeTime = ClockManager::serverTime() - (lines - i) * 7 * DateUtil::MinuteInMillisec}));
    }
}

void NetChatList::DoRequestOffline()
{
    if (protocolId == RestUri2::FindGuildChat) {
        if (param.lastId == 0)
            TalkInGuild(result);
        return;
    }
    for (int i = 0; i < 10; i++, sampleNo++) {
        const auto line = result.chats.emplace_back(std::make_shared<Chat>());
        line->writer = "someone";
        line->chat = "chat " + std::to_string(sampleNo);
        line->writeTime = ClockManager::serverTime();
    }
    for (int i = 0; i < 2; i++, sampleNo++)
        result.notices.push_back({sampleNo, "noti " + std::to_string(sampleNo)});
}

void NetChatGetBlockList::DoRequestOffline()
{
    for (int id = 0; id < 10; id++)
        result.blockedPlayers.push_back({id, "anonymous" + std::to_string(id)});
}
