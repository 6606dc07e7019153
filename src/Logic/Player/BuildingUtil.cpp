/*
 * Looks up a building of the current player by type, and reads the inn's gold bonus from the
 * definition for its level.
 */
#include "Logic/Player/BuildingUtil.h"

#include "DB/BuildingDB.h"
#include "Entity/PlayerStatus.h"
#include "Ports/IPlayerManager.h"

#include <algorithm>

BuildingStatus* BuildingUtil::FindBuildingStatus(BuildingType type)
{
    const auto& status = IPlayerManager::Get().GetPlayerData().buildingListStatus;
    if (!status)
        return nullptr;
    const auto found = std::ranges::find(status->buildings, int(type), &BuildingStatus::buildingType);
    // Points into the player's own list, so use it at once: a change to the list may leave it
    // dangling.
    return found == status->buildings.end() ? nullptr : &*found;
}

int BuildingUtil::GetStageGoldBonus()
{
    const BuildingStatus* inn = FindBuildingStatus(BuildingType::Inn);
    const BuildingDef* def = inn ? BuildingDB::Get().FindDefByTypeAndLv(BuildingType::Inn, inn->level) : nullptr;
    return def && def->effectType == BuildingEffectType::Gold ? def->effectVal : 0;
}
