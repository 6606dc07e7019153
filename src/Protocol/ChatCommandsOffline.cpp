/*
 * Answers the chat requests without a server. The player's own lines go through ComeBack, which
 * stores them in OfflineBook and sends them back as a "chat" event. Other people's lines are not
 * stored: AddTalk works them out from the clock on each request. GetLines merges the two for one
 * chat type, and the list, channel and filter requests return what it gives. The block list lives
 * in the same book.
 */
#include "DB/I18N.h"
#include "Entity/Guild.h"
#include "Entity/PlayerStatus.h"
#include "Entity/UnifiedChanged.h"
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

// Sends the player his own line, as a server does, and keeps it. The lines' times are their numbers.
static void ComeBack(ChatType type, const std::string& text, const std::string& receiver = {})
{
    constexpr size_t most = 60;
    std::vector<std::shared_ptr<OfflineChat>>& kept = OfflineBook::Get().chats;
    const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    const int64_t now = ClockManager::serverTime();
    const auto line = std::make_shared<OfflineChat>();
    // The number must grow from line to line, because GetLines sorts by it. If the last line has
    // 1000 and the clock also says 1000, this one gets 1001. writeTime stays the plain clock time.
    static_cast<Chat&>(*line) = {.id = kept.empty() ? now : std::max(now, kept.back()->id + 1),
        .type = int(type),
        .writer = player.name,
        .writerUid = player.playerNo,
        .writerPortrait = player.portrait,
        .receiver = receiver,
        .chat = text,
        .writeTime = now};
    line->channel = player.chatChannel;
    kept.push_back(line);
    // Channel, guild and whisper lines share these 60 places, so many lines of one kind push out
    // older ones of another.
    if (kept.size() > most)
        kept.erase(kept.begin());
    NetEventBroker::Distribute("chat", {.protocolId = "chat", .data = ToJson(ChatProto{"chat", line})});
}

void NetChat::DoRequestOffline() { ComeBack(ChatType::Channel, param.chat); }
void NetChatGuild::DoRequestOffline() { ComeBack(ChatType::Group, param.chat); }
void NetChatWhisper::DoRequestOffline() { ComeBack(ChatType::Whisper, param.chat, param.name); }

// ---- What others have written: something every few hours, whenever one looks ----

static constexpr int talks = 4;

static void AddTalk(std::vector<std::shared_ptr<Chat>>& lines, ChatType type, const std::vector<int64_t>& writers)
{
    constexpr int64_t pause = 3 * DateUtil::HourInMillisec;
    constexpr int spread = 170;    // minutes
    // Line n is due at n times three hours, moved forward by up to 169 minutes so that the times
    // look irregular. For n = 4 the shift is 188 % 170 = 18 minutes, which gives 11:42 instead of
    // 12:00. The spread must stay below the pause of 180 minutes, or the lines could change
    // places.
    const auto getTime = [](int64_t number) { return number * pause - number * 47 % spread * DateUtil::MinuteInMillisec; };
    // The shift may already have brought the next number into the past, so the search starts one
    // ahead and steps back at most once.
    int64_t last = ClockManager::serverTime() / pause + 1;
    if (getTime(last) > ClockManager::serverTime())    // not written yet
        last--;
    // Four numbers in a row use each of the four texts once. The time serves as id too, so a line
    // has the same id whenever it is asked for. Without writers the loop doesn't run, which also
    // keeps the modulo from dividing by zero.
    for (int64_t number = last - talks + 1; number <= last && !writers.empty(); number++) {
        const ArenaEnemy writer = OfflineOpponents::Get(writers[size_t(number) % writers.size()]);
        const std::string no = std::to_string(number % talks + 1);
        const std::string text = type == ChatType::Group ? Tr("견본왕국_대화" + no) : Tr("견본왕국_인사" + no);
        const int64_t time = getTime(number);
        lines.push_back(std::make_shared<Chat>(Chat{.id = time,
            .type = int(type),
            .writer = writer.name,
            .writerUid = writer.uid,
            .writerPortrait = writer.portrait,
            .writerNobility = writer.nobility,
            .chat = text,
            .writeTime = time}));
    }
}

// Two of them do the talking.
static std::vector<int64_t> GetTalkingMembers()
{
    // Stays empty when the player is the sole member, and then the guild chat shows just his own
    // lines.
    std::vector<int64_t> writers;
    for (const auto& member : IGuildManager::Get().members())
        if (member->uid != IPlayerManager::Get().GetPlayerData().playerNo && writers.size() < 2)
            writers.push_back(member->uid);
    return writers;
}

// Each channel has people of its own.
static std::vector<std::shared_ptr<Chat>> GetLines(ChatType type)
{
    const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    std::vector<std::shared_ptr<Chat>> lines;
    if (type == ChatType::Group)
        AddTalk(lines, type, GetTalkingMembers());
    // Channel 1 gets the opponents 11, 19, 27 and 35, channel 2 gets 12, 20, 28 and 36.
    if (const int64_t first = player.chatChannel + 10; type == ChatType::Channel)
        AddTalk(lines, type, {first, first + 8, first + 16, first + 24});
    // Own lines stay in the channel where they were written. A line with channel 0 shows in every
    // channel.
    const auto isElsewhere = [&](const OfflineChat& line) {
        return type == ChatType::Channel && line.channel != 0 && line.channel != player.chatChannel;
    };
    for (const std::shared_ptr<OfflineChat>& own : OfflineBook::Get().chats)
        if (own->type == int(type) && !isElsewhere(*own)) {
            // A copy, so that the current name goes into the answer and not into the book.
            lines.push_back(std::make_shared<Chat>(*own));
            lines.back()->writer = player.name;    // he may have changed it
        }
    std::ranges::stable_sort(lines, {}, &Chat::id);
    return lines;
}

void NetChatList::DoRequestOffline()
{
    // The whole conversation goes out with the first request, whose lastId is 0. Later ones get an
    // empty answer.
    if (param.lastId != 0)
        return;
    // Any other path counts as whispers, for which GetLines finds nothing but the player's own
    // lines.
    const ChatType type = protocolId == RestUri2::FindGuildChat ? ChatType::Group
        : protocolId == RestUri2::FindChannelChat               ? ChatType::Channel
                                                                : ChatType::Whisper;
    result.chats = GetLines(type);
    if (type == ChatType::Channel)
        result.notices = {{.id = 1, .text = Tr("견본우편_공지"), .writeTime = ClockManager::serverTime()}};
}

void NetChatChannel::DoRequestOffline()
{
    // Must be set before GetLines, which takes the channel from the player's data and not from the
    // request.
    IPlayerManager::Get().GetPlayerData().chatChannel = param.channel;
    result.changed->chatChannel = IntChange{param.channel};
    result.chats = GetLines(ChatType::Channel);
}

// Everybody writes in the player's language.
void NetSetChatFilter::DoRequestOffline()
{
    PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    player.showAllChat = param.showAll;
    player.chatLangFilter = param.langType;
    result.changed->showAllChat = BoolChange{param.showAll};
    result.changed->chatLangFilter = IntChange{param.langType};
    result.chats = GetLines(ChatType(param.chatType));
}

// ---- Whom the player doesn't want to read ----

void NetChatGetBlockList::DoRequestOffline() { result.blockedPlayers = OfflineBook::Get().blockedPlayers; }

void NetChatBlock::DoRequestOffline()
{
    std::vector<BlockedPlayer>& blocked = OfflineBook::Get().blockedPlayers;
    // Removing first serves both cases: unblocking ends here, and blocking somebody twice leaves
    // one entry, with the newer time.
    std::erase_if(blocked, [this](const BlockedPlayer& player) { return player.playerId == param.playerId; });
    if (param.block)
        blocked.push_back({param.playerId, OfflineOpponents::Get(param.playerId).name, ClockManager::serverTime()});
}
