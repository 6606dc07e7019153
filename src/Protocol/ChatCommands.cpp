/*
 * Picks the server address for each kind of chat list and turns a whisper to an unknown player
 * into a message box, leaving other errors to the log.
 */
#include "Protocol/ChatCommands.h"

#include "DB/I18N.h"
#include "Framework/Time/ClockManager.h"
#include "Net/NetLog.h"
#include "Ports/INetScreens.h"

static std::string_view PathOf(ChatType type)
{
    switch (type) {
    case ChatType::Group: return RestUri2::FindGuildChat;
    case ChatType::Whisper: return RestUri2::FindWhisper;
    case ChatType::Ticker: return RestUri2::FindTicker;
    // Types without an address of their own are read as channel chat.
    default: return RestUri2::FindChannelChat;
    }
}

NetErrorResult NetChatWhisper::DefaultErrorProcess(const NetError& error)
{
    if (error.code != ErrorCode::PlayerNotFound) {
        NetLog::Info(error.description);
        return NetErrorResult::None;
    }
    INetScreens::Get().ShowSystemMsgBox({Tr("에러"), Tr("플레이어를_찾을_수_없습니다")});
    // Discard marks the error as dealt with here, whereas None above leaves it to the caller.
    return NetErrorResult::Discard;
}

NetChatList::NetChatList(ChatType type, int64_t lastId, std::vector<int64_t> noticeIds) : NetProtocolGeneric(PathOf(type))
{
    param.lastId = lastId;
    param.noticeUIds = std::move(noticeIds);
}
