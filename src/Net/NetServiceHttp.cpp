#include "Net/NetServiceHttp.h"

#include "DB/I18N.h"
#include "DB/LocalizeDB.h"
#include "Entity/Account.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Session/FrontInfo.h"
#include "Net/NetLog.h"
#include "Net/NetManager.h"
#include "Net/NetProtocolGeneric.h"

void NetServiceHttp::DoPost(int reqNo, const std::string& url, std::string data)
{
    _processors.push_back({reqNo, url, WebRequest::PostJson(url, std::move(data), {.cookies = _cookies})});
}

void NetServiceHttp::DoGet(int reqNo, const std::string& url, std::string_view data)
{
    _processors.push_back({reqNo, url, WebRequest::Get(url + "?params=" + web::Escape(data), {.cookies = _cookies})});
}

void NetServiceHttp::Reset()
{
    _processors.clear();
    _cookies = web::NewCookieJar();
}

void NetServiceHttp::CollectReplies(NetManager& queue)
{
    std::erase_if(_processors, [&](const RequestProcessor& processor) {
        if (!processor.request.IsDone())
            return false;
        if (auto reply = ReadReply(processor))
            queue.Recv(std::move(*reply));
        return true;
    });
}

// How much is logged and shown depends on the kind of client, so it is known before anything else of the reply.
static void ReadClientType(const NetResponseData& reply)
{
    try {
        FrontInfo::remotedClientType = ClientType(reply.ToObj<NetResponse<CheckVersionResult>>().resp.clientType);
    } catch (const JsonError&) {
        // The command will say so when it reads the reply.
    }
}

// None when the text is not the protocol's; the request then ends by its time-out.
std::optional<NetResponseData> NetServiceHttp::ReadReply(const RequestProcessor& processor)
{
    const WebRequest::Reply& reply = processor.request.GetReply();
    if (reply.status == 0)
        return NetResponseData{processor.reqNo, {}, ErrorCode::NotConnect, Tr("네트웍_연결_이상")};
    if (processor.url.ends_with(RestUri2::Login))
        FrontInfo::sessionId = reply.Cookie("sessionId");
    if (reply.status >= 500 && reply.status <= 599)
        return NetResponseData{processor.reqNo, {}, reply.status, "StatusCode " + std::to_string(reply.status)};
    auto data = NetResponseData::Parse(reply.body);
    if (data && data->reqNo == 0)
        data->reqNo = processor.reqNo;
    if (data && data->protocolId == RestUri2::CheckVersion)
        ReadClientType(*data);
    return data;
}
