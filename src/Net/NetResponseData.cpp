#include "Net/NetResponseData.h"

#include "Net/NetError.h"
#include "Net/NetLog.h"

std::optional<NetResponseData> NetResponseData::Parse(std::string text)
{
    if (NetLog::IsDetailed())
        NetLog::Info(" >> " + NetLog::UndoEscapes(text));
    try {
        auto head = FromJson<NetError>(text);
        if (head.code != ErrorCode::None)
            NetLog::Warn("Server Error, code : " + std::to_string(head.code) + " desc : " + head.description);
        return NetResponseData{head._reqNo_, std::move(head.cmd), head.code, std::move(head.description), std::move(text)};
    } catch (const JsonError& failure) {
        NetLog::Error(std::string(failure.what()) + "(" + text.substr(0, 1000) + ")");
        return std::nullopt;
    }
}
