/*
 * Answers the mailbox commands without a server, from the mails that IMailManager holds. The mails
 * themselves are not touched here: except for the list, each answer describes its effect in
 * result.changed, as new times, removed ids and an unread count worked out as if the named mails
 * were already done with.
 */
#include "DB/CharacterDB.h"
#include "Framework/Time/ClockManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/IMailManager.h"
#include "Protocol/MailCommands.h"
#include "Protocol/UnifiedChangedUtil.h"

#include <algorithm>

// ---- Reading ----

static int CountUnread(const std::vector<int64_t>& done)
{
    return int(std::ranges::count_if(IMailManager::Get().GetMails(),
        [&](const auto& mail) { return mail->readTime == 0 && std::ranges::count(done, mail->id) == 0; }));
}

// How many are still unread, without those that are read or removed now.
static IntChangeDelta CountWithout(const std::vector<int64_t>& done)
{
    const int now = CountUnread(done);
    // With five unread mails of which one is named, this gives {-1, 4}; naming a mail that was
    // read before leaves the difference at 0.
    return {now - CountUnread({}), now};
}

void NetMailGetList::DoRequestOffline()
{
    result.status = std::make_shared<MailBoxStatus>();
    result.status->size = 100;
    // Without mails the list stays unset: NetMailGetList::DoUnitTest refuses an empty one.
    if (auto mails = IMailManager::Get().GetMails(); !mails.empty()) {
        result.status->unreadMailNum = CountUnread({});
        result.status->mails = std::move(mails);
    }
}

void NetMailRead::DoRequestOffline()
{
    const auto mail = IMailManager::Get().GetMail(param.id);
    if (!mail)
        return;
    const int64_t now = ClockManager::serverTime();
    result.body = mail->title;
    result.changed->unreadMailNum = CountWithout({param.id});
    result.changed->mails = {{.id = mail->id, .readTime = LongChange{now}, .acceptTime = LongChange{now}}};
}

// ---- Taking ----

// What is in a mail, or what the player has chosen in place of it.
static std::vector<Reward> GetGifts(const Mail& mail, int chosenId)
{
    if (chosenId == 0)
        return mail.rewards;
    // The chosen id is looked up among the characters; an id not found there is given as gear.
    const bool isHero = CharacterDB::Get().FindDef(chosenId) != nullptr;
    return {Reward(isHero ? RewardType::Character : RewardType::Gear, 1, chosenId)};
}

// Nobody stands behind the sample invitation: whoever accepts it hears why he stays where he is.
static void RefuseInvitation(const Mail& mail)
{
    if (mail.type == MailType::GuildInvite)
        Refuse(IGuildManager::Get().isJoined() ? ErrorCode::AlreadyJoinedGuildExist : ErrorCode::RemovedGuild);
}

void NetMailAccept::DoRequestOffline()
{
    // All mails are checked for invitations before any reward is created, so a refusal leaves
    // nothing half taken.
    for (const int64_t id : param.ids)
        if (const std::shared_ptr<Mail> mail = IMailManager::Get().GetMail(id))
            RefuseInvitation(*mail);
    auto& mails = result.changed->mails.emplace();
    for (int64_t id : param.ids) {
        mails.push_back({.id = id, .acceptTime = LongChange{ClockManager::serverTime()}});
        // An unknown id still gets an accept time but brings no gifts.
        if (const std::shared_ptr<Mail> mail = IMailManager::Get().GetMail(id))
            std::ranges::move(UnifiedChangedUtil::CreateRewards(*result.changed, GetGifts(*mail, param.itemId)),
                std::back_inserter(result.basicRewards));
    }
    result.changed->removeReceiveMailIds = param.ids;    // they have been answered
    result.changed->unreadMailNum = CountWithout(param.ids);
}

// ---- Throwing away ----

void NetMailRemove::DoRequestOffline()
{
    result.changed->removeReceiveMailIds = param.ids;
    result.changed->unreadMailNum = CountWithout(param.ids);
}
