/*
 * Holds the player's mails, applies the server's changes to them and decides whether a full
 * mailbox forbids a purchase. SetMailList brings an exact list; between two lists OnUnreadMail
 * only counts arrivals and notes when the limit may be reached. CheckMailCntLimitForPurchase then
 * asks the server for a new list before it answers. Offline, sample mails or the saved ones take
 * the list's place.
 */
#include "Logic/Mail/MailManager.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "Entity/Mail.h"
#include "Entity/PlayerStatus.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/Option/GameStatusData.h"
#include "Logic/TakeChanges.h"
#include "Net/NetEventBroker.h"
#include "Protocol/MailCommands.h"

#include <algorithm>

DATA_MANAGER(MailManager)

// Without a server: what waits for a new player.
static std::vector<std::shared_ptr<Mail>> MakeSampleMails()
{
    constexpr int heroChoice = 600301, gearChoice = 600302;
    const int64_t now = ClockManager::serverTime();
    const auto make = [now](int64_t id, MailType type, std::string_view sender, std::string_view text) {
        return std::make_shared<Mail>(Mail{.id = id, .type = type, .sender = Tr(sender), .title = Tr(text), .sendTime = now});
    };
    std::vector<std::shared_ptr<Mail>> mails = {make(100000, MailType::Normal, "시스템_관리자", "견본우편_공지"),
        make(100001, MailType::Gift, "견본우편_보낸이", "견본우편_보상"),
        make(100003, MailType::Gift_Choice, "견본우편_보낸이", "견본우편_용병선택"),
        make(100004, MailType::Gift_Choice, "견본우편_보낸이", "견본우편_장비선택")};
    // A readTime other than 0 keeps the notice out of the unread count.
    mails[0]->readTime = now;
    mails[1]->rewards.push_back(Reward(RewardType::General, 1000, PredefinedItemId::Gem));
    mails[2]->rewards.push_back(Reward(RewardType::General, 1, heroChoice));
    mails[3]->rewards.push_back(Reward(RewardType::General, 1, gearChoice));
    return mails;
}

void MailManager::SaveForOffline(GameStatusData& data) const { data.mails = _mails; }

// What has been taken doesn't come again.
void MailManager::LoadForOffline(GameStatusData& data)
{
    // A saved list replaces the samples. If only ids were saved, they say which samples are left:
    // with 100000 and 100003, the other two go. With neither, all samples stay.
    if (data.mails)
        _mails = *data.mails;
    else if (data.mailIds)
        std::erase_if(_mails, [&](const auto& mail) { return std::ranges::count(*data.mailIds, mail->id) == 0; });
}

MailManager::MailManager() : EntityDataManager(DataKeeper::MailManager)
{
    if (FrontInfo::_offlineTest())
        _mails = MakeSampleMails();
}

// The broker's handler is bound to this object and must not outlive it.
MailManager::~MailManager() { StopUnreadMailCounting(); }

void MailManager::OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status)
{
    _unreadMailCount = FrontInfo::_offlineTest() ? int(std::ranges::count(_mails, 0, &Mail::readTime)) : status->unreadMailNum;
}

void MailManager::OnUnifiedChanged(const UnifiedChanged& changed)
{
    // A missing list counts as an empty one, and changes of mails that aren't held are passed
    // over. The unread count isn't touched here, nor by RemoveMail.
    for (const MailChange& change : changed.mails.value_or(std::vector<MailChange>{}))
        if (const auto mail = GetMail(change.id))
            TakeChanges(*mail, change);
    for (int64_t id : changed.removeReceiveMailIds.value_or(std::vector<int64_t>{}))
        RemoveMail(id);
}

std::shared_ptr<Mail> MailManager::GetMail(int64_t no) const
{
    // The projection reads through each shared_ptr, so the list must not hold null. The result
    // shares the mail with the list: what is changed in it shows there too.
    const auto found = std::ranges::find(_mails, no, &Mail::id);
    return found == _mails.end() ? nullptr : *found;
}

void MailManager::RemoveMail(int64_t mailNo)
{
    const auto found = std::ranges::find(_mails, mailNo, &Mail::id);
    if (found != _mails.end())
        _mails.erase(found);
}

void MailManager::SetMailList(const MailBoxStatus& status)
{
    // Everything is replaced, not merged: a status without mails empties the list. The list is
    // exact again, so the next purchase needs no request.
    _mailBoxCapacity = status.size;
    _unreadMailCount = status.unreadMailNum;
    _mails = status.mails.value_or(std::vector<std::shared_ptr<Mail>>{});
    _needCheckExactMailCntForPurchase = false;
}

// ---- Mails that come meanwhile ----

void MailManager::StartUnreadMailCounting()
{
    // Taken off first, so that a second start doesn't count each mail twice.
    StopUnreadMailCounting();
    NetEventBroker::Add("mail", IResponseProcess::Bind<&MailManager::OnUnreadMail>(this));
}

void MailManager::StopUnreadMailCounting()
{
    NetEventBroker::Remove("mail", IResponseProcess::Bind<&MailManager::OnUnreadMail>(this));
}

void MailManager::OnUnreadMail(const NetResponseData&)
{
    _unreadMailCount++;
    // Only an estimate, as unread mails without expiry that are in the list count twice. It errs
    // towards asking: with a limit of 100, 90 lasting mails and the tenth unread one are enough.
    if (CountLastingMails() + _unreadMailCount >= MiscDB::Get().maxMailCntToRestrictPurchasing())
        _needCheckExactMailCntForPurchase = true;
}

// ---- Before a purchase ----

int MailManager::CountLastingMails() const { return int(std::ranges::count(_mails, 0, &Mail::expireTime)); }

void MailManager::CheckMailCntLimitForPurchase(std::function<void(bool mayBuy)> onResult)
{
    const int limit = MiscDB::Get().maxMailCntToRestrictPurchasing();
    // The list is read when the answer is given, not when the lambda is made, so after a request
    // it is the one held by then. With a limit of 100, 99 lasting mails still allow the purchase
    // and 100 don't; a limit of 0 allows it always.
    const auto answer = [onResult = std::move(onResult), limit] {
        const auto mails = IMailManager::Get().GetMails();
        onResult(limit == 0 || std::ranges::count(mails, 0, &Mail::expireTime) < limit);
    };
    // Here onResult runs before this method returns, below only once the reply is there. Callers
    // must cope with both.
    if (limit == 0 || !_needCheckExactMailCntForPurchase)
        return answer();
    NetSend(NetMailGetList(), [answer](const GetMailBoxStatusResult&) { answer(); });
}
