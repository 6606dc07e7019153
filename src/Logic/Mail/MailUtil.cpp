#include "Logic/Mail/MailUtil.h"

#include "DB/StockItemDB.h"
#include "Net/Entity/Mail.h"

#include <algorithm>

static bool HasTicket(const Mail& mail, StockItemUseType useType)
{
    return std::ranges::any_of(
        mail.rewards, [=](const Reward& reward) { return StockItemDB::Inst().GetDef(reward.sheetId).useType == useType; });
}

bool MailUtil::IsAttachedCharacterSelectItem(const Mail& mail) { return HasTicket(mail, StockItemUseType::CharSelect); }
bool MailUtil::IsAttachedGearSelectItem(const Mail& mail) { return HasTicket(mail, StockItemUseType::GearSelect); }
