/*
 * Receives three kinds of message that the server sends unasked and passes their contents to the
 * guild, the guild war and the screens. The constructor registers one handler for each with the
 * broker, and the destructor takes them out again. A handler first reads the payload into its type
 * and gives up if that fails, so managers and screens are not touched by a broken message.
 */
#include "Protocol/SessionPushes.h"

#include "Entity/GetGuildStatusResult.h"
#include "Entity/GuildNoti.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/FrontInfo.h"
#include "Logic/NetLogic.h"
#include "Net/NetEventBroker.h"
#include "Net/NetLog.h"
#include "Net/NetResponseData.h"
#include "Ports/IGuildManager.h"
#include "Ports/IGuildwarManager.h"
#include "Ports/INetScreens.h"

namespace {
    // A payload that cannot be read is logged and changes nothing.
    template<class T> std::optional<T> Read(const NetResponseData& push)
    {
        try {
            return push.ToObj<T>();
        } catch (const JsonError& failure) {
            // Other exceptions than JsonError pass on to the caller.
            NetLog::Error(push.protocolId + ": " + failure.what());
            return std::nullopt;
        }
    }
}

SessionPushes::SessionPushes()
{
    // The handlers are bound to this object, so they must not outlive it.
    NetEventBroker::Add("noti", IResponseProcess::Bind<&SessionPushes::OnNoti>(this));
    NetEventBroker::Add("guildJoin", IResponseProcess::Bind<&SessionPushes::OnGuildJoin>(this));
    NetEventBroker::Add("guildTerminate", IResponseProcess::Bind<&SessionPushes::OnGuildTerminate>(this));
}

SessionPushes::~SessionPushes()
{
    // Name and binding repeat those of the constructor; change both places together.
    NetEventBroker::Remove("noti", IResponseProcess::Bind<&SessionPushes::OnNoti>(this));
    NetEventBroker::Remove("guildJoin", IResponseProcess::Bind<&SessionPushes::OnGuildJoin>(this));
    NetEventBroker::Remove("guildTerminate", IResponseProcess::Bind<&SessionPushes::OnGuildTerminate>(this));
}

void SessionPushes::OnNoti(const NetResponseData& push)
{
    const auto noti = Read<Guild_Noti>(push);
    if (!noti)
        return;
    // One message may carry the guild's part, the war's part or both, so a missing guild part does
    // not end the handling.
    if (noti->guildNoti)
        IGuildManager::Get().OnGuildNotice(*noti->guildNoti);
    if (!noti->guildwarNoti)
        return;
    if (noti->guildwarNoti->result)
        INetScreens::Get().OnGuildwarClosed();
    if (const auto& change = noti->guildwarNoti->guildwarChange) {
        INetScreens::Get().OnGuildwarChange(*change);
        if (!FrontInfo::_offlineTest())    // there the war's manager has made the change itself
            IGuildwarManager::Get().OnGuildwarNoti(*change);
    }
}

void SessionPushes::OnGuildJoin(const NetResponseData& push)
{
    const auto status = Read<GetGuildStatusResult>(push);
    if (!status)
        return;
    // The status is taken in by both steps before the events go out.
    NetLogic::DoProcessDefaultResult(push.protocolId, *status);
    NetLogic::DoProcessGetGuildStatusResult(push.protocolId, *status);
    NetLogic::SendModifiedEvents(*status);
    INetScreens::Get().CloseMainUi("GuildMainUi2");    // where guilds are founded and joined
}

void SessionPushes::OnGuildTerminate(const NetResponseData& push)
{
    const auto noti = Read<DefaultResult>(push);
    if (!noti)
        return;
    QvDebug::Assert(bool(noti->changed), "noti.changed");
    // Checked besides the assertion, so a message without changes still closes the screen.
    if (noti->changed)
        IGuildManager::Get().OnUnifiedChanged(*noti->changed);
    INetScreens::Get().CloseMainUi("GuildMainUi");    // the own guild's
}
