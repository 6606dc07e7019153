/*
 * Sells or breaks items without a server. Remove checks each entry against the held item, then
 * books the gold or the broken parts, frees the jewels and takes the item away.
 */
#include "DB/ItemBreakDB.h"
#include "DB/ItemDB.h"
#include "Logic/Battle/BattleRandom.h"
#include "Logic/Item/ItemUtil.h"
#include "Ports/IItemManager.h"
#include "Protocol/ItemCommands.h"
#include "Protocol/UnifiedChangedUtil.h"

static void Sell(UnifiedChanged& uc, const Item& item)
{
    UnifiedChangedUtil::ModifyGold(uc, ItemDB::Get().GetDef(item.itemId).sellPrice * item.stack);
}

std::vector<Reward> BreakOffline(UnifiedChanged& uc, const Item& item)
{
    std::vector<Reward> rewards;
    const ItemBreakDef& def = ItemBreakDB::Get().GetDef(item.itemId);
    UnifiedChangedUtil::ModifyGold(uc, -def.goldCost);
    for (const auto& [percent, itemId, cntFrom, cntTo] : def.recipes) {
        // With percent 30, draws of 0 to 29 give the item and higher ones do not.
        if (BattleRandom::GetInt(100) >= percent)
            continue;
        // The upper bound is exclusive, hence the + 1: from 1 to 3 gives 1, 2 or 3.
        const int count = BattleRandom::GetInt(cntFrom, cntTo + 1);
        if (count == 0)
            continue;
        UnifiedChangedUtil::CreateItem(uc, itemId, count);
        rewards.emplace_back(ItemUtil::GetRewardType(itemId), count, itemId);
    }
    return rewards;
}

static std::vector<Reward> Remove(UnifiedChanged& uc, const RemoveItemParam& param)
{
    std::vector<Reward> rewards;
    for (const auto& item : param.items) {
        const auto held = IItemManager::Get().GetItem(item->itemNo);
        if (held->flags & CompositionFlagType::EQUIPED)
            Refuse(ErrorCode::CannotRemoveEquipedGear);
        if (item->stack > held->stack)
            Refuse(ErrorCode::NotEnoughCompostion);
        // Whatever is not SELL is broken.
        if (param.type == int(RemoveType::SELL))
            Sell(uc, *item);
        else
            std::ranges::copy(BreakOffline(uc, *item), std::back_inserter(rewards));
        // Jewels are taken from the held item, because the entry sent may carry just a number, an
        // id and a count.
        UnifiedChangedUtil::FreeJewels(uc, *held);
        UnifiedChangedUtil::RemoveItem(uc, item->itemNo, item->stack);
    }
    return rewards;
}

void NetItemSell::DoRequestOffline() { result.basicRewards = Remove(*result.changed, param); }
// The returned list is dropped; the gains are already in result.changed.
void NetItemBreak::DoRequestOffline() { Remove(*result.changed, param); }
