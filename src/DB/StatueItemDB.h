/*
 * Adds to the common item data what a statue needs: its cost in home resources, slot and picture.
 */
#pragma once
#include "DB/DBBase.h"
#include "DB/ItemDef.h"

struct StatueItemDef : ItemBaseDef {
    std::vector<int> equipCost;    // one amount for each home resource
    int slotType = 0;
    std::string illust;
    FIELDS_ON(StatueItemDef, ItemBaseDef, equipCost, slotType, illust)
};

class StatueItemDB : public DictionaryDB<StatueItemDB, StatueItemDef> {};
