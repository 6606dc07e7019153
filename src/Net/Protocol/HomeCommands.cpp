/*
 * Answers the commands on buildings and statues without a server. Levels come from the building's
 * status and what they give or cost from the tables; the outcome goes into result.changed. Only
 * activation also writes into the status itself.
 */
#include "Net/Protocol/HomeCommands.h"

#include "DB/BuildingDB.h"
#include "DB/StatueItemDB.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/Common/GameConst.h"
#include "Logic/Player/BuildingUtil.h"
#include "Net/Protocol/UnifiedChangedUtil.h"
#include "Ports/IItemManager.h"

void NetBuildingActivate::DoRequestOffline()
{
    const auto type = BuildingType(param.buildingType);
    BuildingStatus* building = BuildingUtil::FindBuildingStatus(type);
    // A building without a status is looked up at level 0. It can still give rewards, but then
    // there is nothing to count below.
    if (const BuildingDef* def = BuildingDB::Inst().FindDefByTypeAndLv(type, building ? building->level : 0))
        result.basicRewards = UnifiedChangedUtil::CreateRewards(*result.changed, def->activeRewards());
    if (!building)
        return;
    building->activatedCount++;
    building->lastActivatedTime = ClockManager::serverTime();
}

void NetBuildingLvUp::DoRequestOffline()
{
    const BuildingStatus* building = BuildingUtil::FindBuildingStatus(BuildingType(param.buildingType));
    // A building without a status starts at level 1. When the table has no row for the next level,
    // nothing changes.
    const int next = building ? building->level + 1 : 1;
    if (BuildingDB::Inst().FindDefByTypeAndLv(BuildingType(param.buildingType), next))
        UnifiedChangedUtil::ModifyBuildingLv(*result.changed, param.buildingType, next);
}

void NetBuildingQuestCompleter::DoRequestOffline()
{
    result.basicRewards =
        UnifiedChangedUtil::CreateRewards(*result.changed, {Reward(RewardType::General, 10, PredefinedItemId::Gem)});
}

void NetStatueEquip::DoRequestOffline()
{
    const auto statue = IItemManager::Get().FindItem(param.itemNo);
    Require(statue, "No statue has the number {0}.", param.itemNo);
    const StatueItemDef& def = StatueItemDB::Inst().GetDef(statue->itemId);
    UnifiedChangedUtil::RemoveItem(*result.changed, param.itemNo, 1);
    // equipCost[i] is paid with the resource values[i], so the order of both lists matters: {10,
    // 20} takes 10 of the first and 20 of the second. The shorter list ends the loop.
    for (size_t i = 0; i < std::min(def.equipCost.size(), std::size(BuildingResItemIds::values)); i++)
        if (const auto resource = IItemManager::Get().FindStackItem(BuildingResItemIds::values[i]))
            UnifiedChangedUtil::RemoveItem(*result.changed, resource->itemNo, def.equipCost[i]);
    // The statue is recorded by its row in the table, as the item itself has just been taken away.
    UnifiedChangedUtil::ModifiyStatue(*result.changed, param.slotType, param.idx, def.id);
}
