#pragma once
#include "DB/DBBase.h"
#include "DB/ItemDef.h"

struct SiegeItemMtrlInfo {
    int itemId = 0, cnt = 0;
    FIELDS(SiegeItemMtrlInfo, itemId, cnt)
};

// A siege weapon that a guild builds.
struct SiegeItemDef : ItemBaseDef {
    int siegeType = 0, lv = 0, needTowerLv = 0, goldCost = 0;
    SiegeItemMtrlInfo mtrlInfos[4];
    int craftId = 0;    // the character that fights as this weapon
    int siegePower = 0;
    FIELDS_ON(SiegeItemDef, ItemBaseDef, siegeType, lv, needTowerLv, goldCost, mtrlInfos, craftId, siegePower)

    // Siege weapons have no pictures and cannot be found.
    void OnFieldsRead()
    {
        icon.clear();
        icon2.clear();
        getLoc.clear();
    }
};

class SiegeItemDB : public DictionaryDB<SiegeItemDB, SiegeItemDef> {};
