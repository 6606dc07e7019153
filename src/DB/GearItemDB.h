/*
 * Extends the common item record for gear, keeping the skill change as JSON text until it is asked
 * for.
 */
#pragma once
#include "DB/DBBase.h"
#include "DB/ItemDef.h"

// Only declared here: callers of GetSkillAttrib must include DB/ExternalStat.h.
struct SkillModSpec;

ENUM(GearItemFlags, int, IsCombinable = 1, ShowCatalog = 2)
FLAGS(GearItemFlags)

struct GearItemDef : ItemDef {
    int setId = 0, enhanceItemId = 0, craft = 0;
    int charIdOrJobType = 0;    // the only hero or job that may wear it
    std::string skillAttribJson;
    GearItemFlags gearItemFlags{};
    int combineGold = 0;
    std::vector<int> combineReward;
    FIELDS_ON(GearItemDef, ItemDef, setId, enhanceItemId, craft, charIdOrJobType, skillAttribJson, gearItemFlags, combineGold,
        combineReward)

    SkillModSpec GetSkillAttrib() const;
    // A combined flag needs all its bits: 3 asked of 1 gives false.
    bool HasGearItemFlag(GearItemFlags flag) const { return (gearItemFlags & flag) == flag; }
};

class GearItemDB : public DictionaryDB<GearItemDB, GearItemDef> {};
