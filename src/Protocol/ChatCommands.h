/*
 * Describes the chat requests: sending lines, fetching new ones, and choosing channel, filter and
 * blocked players. Each constructor picks the address and fills param, and results come back in
 * result. Fetching, changing the channel and changing the filter share FindChatResult, so the same
 * handling of lines and notices can serve all three. Without a server, DoRequestOffline provides
 * the answer.
 */
#pragma once
#include "Entity/Chat.h"
#include "Net/NetProtocolGeneric.h"

// Chat lines, whispers, and who may be read.

struct ChatParam : DefaultParam {
    std::string chat;
    FIELDS_ON(ChatParam, DefaultParam, chat)
};

struct NetChat : NetProtocolGeneric<ChatParam, DefaultResult> {
    explicit NetChat(std::string chat) : NetProtocolGeneric(RestUri2::ChatChannel) { param.chat = std::move(chat); }
    void DoRequestOffline() override;
};

// Differs from NetChat only in its address; the text travels in the same way.
struct NetChatGuild : NetProtocolGeneric<ChatParam, DefaultResult> {
    explicit NetChatGuild(std::string chat) : NetProtocolGeneric(RestUri2::ChatGuild) { param.chat = std::move(chat); }
    void DoRequestOffline() override;
};

struct WhisperParam : DefaultParam {
    // The receiver is given by name, not by id, so a name that doesn't exist shows up only as an
    // error in the answer.
    std::string name, chat;
    FIELDS_ON(WhisperParam, DefaultParam, name, chat)
};

struct NetChatWhisper : NetProtocolGeneric<WhisperParam, DefaultResult> {
    NetChatWhisper(std::string to, std::string chat) : NetProtocolGeneric(RestUri2::ChatWhisper)
    {
        param.name = std::move(to);
        param.chat = std::move(chat);
    }
    void DoRequestOffline() override;
    static NetErrorResult DefaultErrorProcess(const NetError& error);    // tells when there is no such player
};

// Lines that are new since the last one, and notices that the client does not have yet.
struct FindChatParam : DefaultParam {
    // The last line the client has; 0 when it has none yet.
    int64_t lastId = 0;
    // Notices are matched by id and not by lastId, as they are counted apart from the lines.
    std::vector<int64_t> noticeUIds;
    FIELDS_ON(FindChatParam, DefaultParam, lastId, noticeUIds)
};
struct Notice {
    int64_t id = 0;
    std::string text;
    int64_t writeTime = 0;
    FIELDS(Notice, id, text, writeTime)
};
struct FindChatResult : DefaultResult {
    // Lines are shared, so a screen can hold on to one after the result is gone.
    std::vector<std::shared_ptr<Chat>> chats;
    std::vector<Notice> notices;
    FIELDS_ON(FindChatResult, DefaultResult, chats, notices)
};

struct NetChatList : NetProtocolGeneric<FindChatParam, FindChatResult> {
    // The type only selects the address and isn't sent in param. lastId therefore has to belong to
    // the same kind of chat.
    NetChatList(ChatType type, int64_t lastId, std::vector<int64_t> noticeIds);
    void DoRequestOffline() override;
};

struct SetChannelParam : DefaultParam {
    int channel = 0;
    FIELDS_ON(SetChannelParam, DefaultParam, channel)
};

// Answers with lines and notices like a fetch, though it sends no lastId.
struct NetChatChannel : NetProtocolGeneric<SetChannelParam, FindChatResult> {
    explicit NetChatChannel(int channel) : NetProtocolGeneric(RestUri2::SetChannel) { param.channel = channel; }
    void DoRequestOffline() override;
};

struct SetChatFilterParam : DefaultParam {
    bool showAll = false;    // lines in every language
    // Both are sent as plain numbers; chatType holds a ChatType.
    int langType = 0, chatType = 0;
    FIELDS_ON(SetChatFilterParam, DefaultParam, showAll, langType, chatType)
};

// Unlike NetChatList, it sends the chat type as a parameter, because one address serves all types.
struct NetSetChatFilter : NetProtocolGeneric<SetChatFilterParam, FindChatResult> {
    NetSetChatFilter(bool isShowAll, int langType, ChatType type) : NetProtocolGeneric(RestUri2::SetChatFilter)
    {
        param.showAll = isShowAll;
        param.langType = langType;
        param.chatType = int(type);
    }
    void DoRequestOffline() override;
};

struct BlockChatParam : DefaultParam {
    int64_t playerId = 0;
    // True blocks the player and false lifts the block, so one request does both.
    bool block = false;
    FIELDS_ON(BlockChatParam, DefaultParam, playerId, block)
};

struct NetChatBlock : NetProtocolGeneric<BlockChatParam, DefaultResult> {
    NetChatBlock(int64_t playerId, bool blocked) : NetProtocolGeneric(RestUri2::BlockChat)
    {
        param.playerId = playerId;
        param.block = blocked;
    }
    void DoRequestOffline() override;
};

struct GetBlockedChatListResult : DefaultParam {
    std::vector<BlockedPlayer> blockedPlayers;
    FIELDS_ON(GetBlockedChatListResult, DefaultParam, blockedPlayers)
};

// Fetches the whole list at once, with no parameters; NetChatBlock changes it one player at a
// time.
struct NetChatGetBlockList : NetProtocolGeneric<DefaultParam, GetBlockedChatListResult> {
    NetChatGetBlockList() : NetProtocolGeneric(RestUri2::GetBlockedChatList) {}
    void DoRequestOffline() override;
};
