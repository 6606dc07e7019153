#pragma once
#include "DB/DBBase.h"
#include "DB/ItemDef.h"

struct CostumeItemDef : ItemDef {
    int enhanceItemId = 0;
    int awakenSkillId = 0, awakenSkillLevel = 0;
    int baseCharId = 0;          // whose costume it is
    std::string varResSuffix;    // ends the names of the models and skill visuals that it changes
    FIELDS_ON(CostumeItemDef, ItemDef, enhanceItemId, awakenSkillId, awakenSkillLevel, baseCharId, varResSuffix)
};

class CostumeItemDB : public DictionaryDB<CostumeItemDB, CostumeItemDef> {};
