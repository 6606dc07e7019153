#pragma once
#include "DB/DBBase.h"
#include "DB/ItemDef.h"

// What can be made from an item, and for what.
struct ItemCraftDef {
    int id = 0;
    ServiceType serviceType{};
    int goldCost = 0;
    ReelMaterialQuantity materials[4];
    std::vector<int> craftIds;
    FIELDS(ItemCraftDef, id, serviceType, goldCost, materials, craftIds)
};

class ItemCraftDB : public DictionaryDB<ItemCraftDB, ItemCraftDef> {};
