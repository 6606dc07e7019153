/*
 * Turns the levels of four kinds of home buildings into a table of battle stats, built by
 * RebuildBuffs and read through itemOpts. The table is not refreshed by itself: after the
 * buildings change, RebuildBuffs has to run again.
 */
#include "Logic/Player/BuildingBuffCache.h"

#include "DB/BattleVocabulary.h"
#include "DB/BuildingDB.h"
#include "Entity/Home.h"
#include "Framework/Settings/DeveloperConfig.h"

#include <algorithm>

// One zero for each ItemOptType, so a stat can serve directly as the index.
static std::vector<int> NoBuffs() { return std::vector<int>(size_t(ItemOptType::NumOfTypes_)); }

BuildingBuffCache::BuildingBuffCache() : _itemOpts(NoBuffs()) {}

const std::vector<int>& BuildingBuffCache::itemOpts() const
{
    // Static because a reference to it is returned.
    static const std::vector<int> none = NoBuffs();
    const DeveloperConfig& config = DeveloperConfig::Get();
    return config.battleCheat && config.battle.noBuildingBuff ? none : _itemOpts;
}

static ItemOptType GetBuffedStat(BuildingEffectType effect)
{
    switch (effect) {
    case BuildingEffectType::HP: return ItemOptType::Hp;
    case BuildingEffectType::DEF: return ItemOptType::DefPower;
    case BuildingEffectType::ATK: return ItemOptType::AtkPower;
    default: return ItemOptType::None;
    }
}

void BuildingBuffCache::RebuildBuffs(const BuildingListStatus& status)
{
    using enum BuildingType;
    // Starting from zeros drops the bonus of a building that is no longer in the list.
    _itemOpts = NoBuffs();
    for (const BuildingType type : {Barracks, Forge, GuildHall, Inn}) {    // of two with the same effect the later one counts
        const auto building = std::ranges::find(status.buildings, int(type), &BuildingStatus::buildingType);
        if (building == status.buildings.end())
            continue;
        const BuildingDef* def = BuildingDB::Get().FindDefByTypeAndLv(type, building->level);
        const ItemOptType stat = def ? GetBuffedStat(def->effectType) : ItemOptType::None;
        // An effect that is no battle stat, such as Gold, or a level without a definition leaves
        // the table as it is.
        if (stat != ItemOptType::None)
            _itemOpts[size_t(stat)] = def->effectVal;
    }
}
