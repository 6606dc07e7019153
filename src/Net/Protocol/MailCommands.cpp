/*
 * Lists, reads, accepts and removes mails. Without a server the replies are built from the mails
 * that the mail manager holds, and the manager's own list is left as it is: the replies describe
 * what changes. That is why the number of unread mails is counted as if the command had already
 * taken effect. Accepting and removing end in onMailBoxModified, while the list goes on to
 * NetLogic.
 */
#include "Net/Protocol/MailCommands.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/LogicEvents.h"
#include "Logic/NetLogic.h"
#include "Net/NetLog.h"
#include "Net/Protocol/UnifiedChangedUtil.h"
#include "Ports/IMailManager.h"
#include "Ports/INetScreens.h"

#include <algorithm>

// ---- Reading ----

void NetMailGetList::HandleResult() { NetLogic::DoProcessGetMailBoxStatusResult(protocolId, result); }

// How many are still unread, without those that are read or removed now.
static int CountUnread(const std::vector<int64_t>& done)
{
    // With the unread mails 1, 2 and 3, done = {2} gives 2. Ids that were read before or are not
    // in the mailbox change nothing, and an empty list counts all the unread.
    return int(std::ranges::count_if(IMailManager::Get().GetMails(),
        [&](const auto& mail) { return mail->readTime == 0 && std::ranges::count(done, mail->id) == 0; }));
}

void NetMailGetList::DoRequestOffline()
{
    result.status = std::make_shared<MailBoxStatus>();
    // Set for an empty mailbox too, since DoUnitTest demands a size in every reply.
    result.status->size = 100;
    // An empty mailbox leaves status->mails unset, which DoUnitTest accepts; it refuses a list
    // with nothing in it. The move empties only this local copy of the list.
    if (auto mails = IMailManager::Get().GetMails(); !mails.empty()) {
        result.status->unreadMailNum = CountUnread({});
        result.status->mails = std::move(mails);
    }
}

void NetMailGetList::DoUnitTest()
{
    Require(result.status, "status");
    Require(result.status->size, "status.size");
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

void NetMailRead::DoRequestOffline()
{
    // For an unknown id the reply gets no mails, and DoUnitTest lets that pass.
    const auto mail = IMailManager::Get().GetMail(param.id);
    if (!mail)
        return;
    const int64_t now = ClockManager::serverTime();
    result.body = mail->title;
    // The manager still has this mail as unread, so its id is passed to leave it out of the count.
    result.changed->unreadMailNum = IntChangeDelta(0, CountUnread({param.id}));
    result.changed->mails = {{.id = mail->id, .readTime = LongChange{now}, .acceptTime = LongChange{now}}};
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

// What is in a mail, or what the player has chosen in place of it.
static std::vector<Reward> GetGifts(const Mail& mail, int chosenId)
{
    // 0 means that nothing was chosen. Any other id replaces all the rewards of the mail by a
    // single one.
    if (chosenId == 0)
        return mail.rewards;
    // Only the table tells the kind: an id that CharacterDB knows is a hero, every other one is
    // taken for gear.
    const bool isHero = CharacterDB::Get().FindDef(chosenId) != nullptr;
    return {Reward(isHero ? RewardType::Character : RewardType::Gear, 1, chosenId)};
}

void NetMailAccept::DoRequestOffline()
{
    auto& mails = result.changed->mails.emplace();
    for (int64_t id : param.ids) {
        // The entry is made before the mail is looked up, so an id that the manager does not know
        // is also reported as accepted, but gives nothing.
        mails.push_back({.id = id, .acceptTime = LongChange{ClockManager::serverTime()}});
        // The choice holds for each mail of the request: with three ids the chosen item is given
        // three times.
        if (const std::shared_ptr<Mail> mail = IMailManager::Get().GetMail(id))
            std::ranges::move(UnifiedChangedUtil::CreateRewards(*result.changed, GetGifts(*mail, param.itemId)),
                std::back_inserter(result.basicRewards));
    }
    result.changed->removeReceiveMailIds = param.ids;    // they have been answered
    result.changed->unreadMailNum = IntChangeDelta(0, CountUnread(param.ids));
}

void NetMailAccept::DoUnitTest()
{
    Require(result.result == 0, "resp.result");
    // A reply without changes passes; when mails are listed, each needs a time of acceptance.
    if (result.changed && result.changed->mails)
        for (const MailChange& change : *result.changed->mails)
            Require(change.acceptTime && change.acceptTime->now, "acceptTime.now");
}

NetErrorResult NetMailAccept::DefaultErrorProcess(const NetError& error)
{
    // These codes are explained to the player in a message box and end in Discard. All others are
    // only logged here and return None.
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
void NetMailRemove::DoRequestOffline()
{
    result.changed->removeReceiveMailIds = param.ids;
    // Removing a mail that was read before leaves the number as it is, since it was not counted.
    result.changed->unreadMailNum = IntChangeDelta(0, CountUnread(param.ids));
}

void NetMailRemove::DoUnitTest()
{
    Require(result.changed, "uc");
    // Compares the order of the ids too, not just which they are.
    Require(result.changed->removeReceiveMailIds == param.ids, "removeReceiveMailIds");
}
