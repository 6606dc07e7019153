/*
 * Hands the replies to the mailbox commands on to the game and checks them field by field in
 * DoUnitTest. A received list goes to NetLogic, while taking and removing mails only raise
 * LogicEvents::onMailBoxModified. For reading and removing, the reply also has to name the ids
 * that were asked for in param.
 */
#include "Protocol/MailCommands.h"

#include "DB/I18N.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/LogicEvents.h"
#include "Logic/NetLogic.h"
#include "Net/NetLog.h"
#include "Ports/INetScreens.h"

#include <algorithm>

// ---- Reading ----

void NetMailGetList::HandleResult() { NetLogic::DoProcessGetMailBoxStatusResult(protocolId, result); }

void NetMailGetList::DoUnitTest()
{
    Require(result.status, "status");
    Require(result.status->size, "status.size");
    // An empty mailbox comes without a list; a list that is present has to hold at least one mail.
    if (!result.status->mails)
        return;
    Require(!result.status->mails->empty(), "mails.Count");
    for (const auto& mail : *result.status->mails) {
        Require(mail->id, "m.id");
        Require(mail->type != MailType::None, "m.type");
        Require(!mail->sender.empty(), "m.sender");
        Require(mail->sendTime, "m.sendTime");
    }
}

void NetMailRead::DoUnitTest()
{
    Require(result.changed, "uc");
    if (!result.changed->mails)
        return;
    Require(result.changed->mails->size() == 1, "mails.Count");
    const MailChange& change = result.changed->mails->front();
    Require(change.id == param.id, "mails[0].id");
    Require(change.readTime && change.readTime->now, "readTime.now");
}

// ---- Taking ----

void NetMailAccept::HandleResult() { LogicEvents::onMailBoxModified(); }

void NetMailAccept::DoUnitTest()
{
    Require(result.result == 0, "resp.result");
    if (result.changed && result.changed->mails)
        for (const MailChange& change : *result.changed->mails)
            Require(change.acceptTime && change.acceptTime->now, "acceptTime.now");
}

// Only the two failed invitations in the table are explained to the player and end in Discard; any
// other code gives None and is left to the caller.
NetErrorResult NetMailAccept::OnNetError(const NetError& error)
{
    static constexpr std::pair<int, std::string_view> reasons[] = {
        {ErrorCode::RemovedGuild, "왕국_가입실패2"}, {ErrorCode::AlreadyJoinedGuildExist, "가입_불가_알림"}};
    NetLog::Warn(error.description);
    for (const auto& [code, text] : reasons)
        if (code == error.code) {
            INetScreens::Get().ShowSystemMsgBox({.text = Tr(text)});
            return NetErrorResult::Discard;
        }
    return NetErrorResult::None;
}

// ---- Throwing away ----

void NetMailRemove::HandleResult() { LogicEvents::onMailBoxModified(); }

void NetMailRemove::DoUnitTest()
{
    Require(result.changed, "uc");
    const auto& removed = result.changed->removeReceiveMailIds;
    // The same ids in any order are enough, but none may be missing or added.
    Require(removed && std::ranges::is_permutation(*removed, param.ids), "removeReceiveMailIds");
}
