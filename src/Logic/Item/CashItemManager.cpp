/*
 * Finds the player's tickets by their use in the item manager, reads from MiscDB how many a use
 * takes, and sends the request that revives a hero in the lost tower. It keeps no state and
 * doesn't compare stock with need; that is up to the caller.
 */
#include "Logic/Item/CashItemManager.h"

#include "DB/MiscDB.h"
#include "DB/StockItemDB.h"
#include "Ports/IItemManager.h"
#include "Protocol/LostTowerCommands.h"

#include <algorithm>

static std::shared_ptr<Item> Find(StockItemUseType useType) { return IItemManager::Get().FindStackItem(useType); }

std::shared_ptr<Item> CashItemManager::GetTrialDungeonResurrection() { return Find(StockItemUseType::TrialDunResurrect); }
std::shared_ptr<Item> CashItemManager::GetTrialDungeonRecovery() { return Find(StockItemUseType::TrialDunHPRecover); }
std::shared_ptr<Item> CashItemManager::GetOptionChange() { return Find(StockItemUseType::OptionChange); }
std::shared_ptr<Item> CashItemManager::GetGearGachaFree1() { return Find(StockItemUseType::GearGachaFree1); }
std::shared_ptr<Item> CashItemManager::GetGearGachaFree10() { return Find(StockItemUseType::GearGachaFree10); }

int CashItemManager::GetTrialDungeonResurrectionNeedCount() { return MiscDB::Get().dungeonOfTrialRevivalTicketCnt(); }
int CashItemManager::GetTrialDungeonRecoveryNeedCount() { return MiscDB::Get().dungeonOfTrialHPPotionCnt(); }
int CashItemManager::GetGearGachaFree1NeedCount() { return MiscDB::Get().summonItem1TicketCnt(); }
int CashItemManager::GetGearGachaFree10NeedCount() { return MiscDB::Get().summonItem10TicketCnt(); }

int CashItemManager::GetOptionChangeCountByGrade(int rarity)
{
    const std::vector<int>& counts = MiscDB::Get().gearOptionRenewTicket();
    // Rarities beyond the table use its nearest end: with three counts, 5 reads index 2 and -1
    // reads index 0. The test for an empty table comes first, as std::clamp must not get an upper
    // bound below the lower one.
    return counts.empty() ? 0 : counts[size_t(std::clamp(rarity, 0, int(counts.size()) - 1))];
}

void CashItemManager::RequestRevivalLostTower(int64_t charNo, std::function<void()> onUpdateByRequest)
{
    // The lambda owns the callback, since the parameter is gone once this function returns. An
    // empty one, as the default is, must not be called.
    NetSend(NetRevivalLostTower(charNo), [onUpdateByRequest = std::move(onUpdateByRequest)](const GetLostTowerStatusResult&) {
        if (onUpdateByRequest)
            onUpdateByRequest();
    });
}
