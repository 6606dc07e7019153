#pragma once
#include "Engine/Base/Registry.h"

// A text in every language.
struct NoticeBody {
    std::string KOR, ENG, JPN, SCN, TCN, SPA, GER, FRE, RUS, POR, VIE, THA, IND;
    FIELDS(NoticeBody, KOR, ENG, JPN, SCN, TCN, SPA, GER, FRE, RUS, POR, VIE, THA, IND)
};

ENUM(ChatType, int, None, Channel, Group, Whisper, charComment, Event, Ticker)

// What a line of the system tells about. 0: a player wrote it.
namespace TickerType {
    enum : int { GetTool = 1, GetCostume, GetCharacter, Notice = 101, Event };
}

// A chat line, a whisper or a line of the system.
struct Chat {
    int64_t id = 0;
    int type = 0;    // a ChatType
    std::string writer;
    int64_t writerUid = 0;
    int writerPortrait = 0, writerBadge = 0, writerNobility = 0;
    std::string receiver;    // of a whisper
    int64_t receiverUid = 0;
    std::string chat;
    int64_t writeTime = 0;
    std::shared_ptr<NoticeBody> body;                   // of a line of the system, in place of `chat`
    int tickerType = 0, tickerTargetId = 0, acq = 0;    // what such a line tells about
    FIELDS(Chat, id, type, writer, writerUid, writerPortrait, writerBadge, writerNobility, receiver, receiverUid, chat, writeTime,
        body, tickerType, tickerTargetId, acq)
};

// A notice that runs across the screen, again and again for a while.
struct TickerNotice {
    int64_t noticeUid = 0;
    int64_t beginTime = 0, endTime = 0;
    int repeatMin = 0, repeatCnt = 0;    // minutes between showings, and how many
    std::shared_ptr<NoticeBody> body;
    bool forcedTermination = false;    // stop it now
    FIELDS(TickerNotice, noticeUid, beginTime, endTime, repeatMin, repeatCnt, body, forcedTermination)
};

// Somebody whose lines the player doesn't want to read.
struct BlockedPlayer {
    int64_t playerId = 0;
    std::string name;
    int64_t blockTime = 0;
    FIELDS(BlockedPlayer, playerId, name, blockTime)
};

// ---- What the server sends by itself ----

struct ChatProto {
    std::string cmd;
    std::shared_ptr<Chat> chat;
    FIELDS(ChatProto, cmd, chat)
};

struct TickerProto {
    std::string cmd, state;    // state: what happened to the notice
    std::shared_ptr<TickerNotice> ticker;
    FIELDS(TickerProto, cmd, state, ticker)
};
