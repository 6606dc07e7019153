/*
 * Tells by a mail's type and sender whether a player wrote it, and by its rewards whether it holds
 * a ticket of a given use.
 */
#include "Logic/Mail/MailUtil.h"

#include "DB/StockItemDB.h"
#include "Entity/Mail.h"
#include "Logic/Chat/BannedWordsManager.h"

#include <algorithm>

bool MailUtil::IsFromPlayer(const Mail& mail)
{
    const bool isGift = mail.type == MailType::Gift || mail.type == MailType::Gift_Choice;
    return !isGift && !BannedWordsManager::IsIgnored_BannedWord_ForMail(mail.sender);
}

static bool HasTicket(const Mail& mail, StockItemUseType useType)
{
    return std::ranges::any_of(mail.rewards, [=](const Reward& reward) {
        // The reward's type isn't looked at; an id without a row among the stock items simply
        // doesn't match.
        const StockItemDef* item = StockItemDB::Get().FindDef(reward.sheetId);
        return item && item->useType == useType;
    });
}

bool MailUtil::IsAttachedCharacterSelectItem(const Mail& mail) { return HasTicket(mail, StockItemUseType::CharSelect); }
bool MailUtil::IsAttachedGearSelectItem(const Mail& mail) { return HasTicket(mail, StockItemUseType::GearSelect); }
