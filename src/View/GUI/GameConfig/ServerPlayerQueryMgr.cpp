/*
 * Builds the request that asks one server for the present account's player, and turns the reply
 * into a result. The caller holds the request and gives its reply to ReadReply.
 */
#include "View/GUI/GameConfig/ServerPlayerQueryMgr.h"

#include "Entity/UnifiedChanged.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/DeviceAccount.h"
#include "Framework/Session/FrontInfo.h"
#include "Net/NetResponseData.h"
#include "Net/RestUri2.h"
#include "Ports/IPortal.h"

static void LogForTesters(const std::string& text)
{
    if (FrontInfo::isWhite())
        QvDebug::Log(text);
}

WebRequest ServerPlayerQueryMgr::DoRequest(const std::string& serverDomain)
{
    constexpr double timeout = 8;
    SearchAccountParam param;
    param.accountId = DeviceAccount::loginName();
    // With a portal session the account is looked up as ENTER, without one as DEV.
    param.idType = int(IPortal::Get().GetSession() ? IdType::ENTER : IdType::DEV);
    const std::string json = ToJson(param);
    LogForTesters("<< " + serverDomain + std::string(RestUri2::SearchAccount) + ", " + json);
    return WebRequest::PostJson(serverDomain + std::string(RestUri2::SearchAccount), json, {.timeout = timeout});
}

std::optional<SearchAccountResult> ServerPlayerQueryMgr::ReadReply(const WebRequest::Reply& reply)
{
    // Only status 0 counts as no answer; any other status goes on to the body.
    if (reply.status == 0) {
        QvDebug::Log("Request Finished! null.");
        return std::nullopt;
    }
    LogForTesters(">> " + reply.body);
    try {
        return FromJson<NetResponse<SearchAccountResult>>(reply.body).resp;
    } catch (const JsonError& failure) {
        // An unreadable body ends like no answer, so callers need not catch anything.
        QvDebug::Log(failure.what());
        return std::nullopt;
    }
}
