#pragma once
#include "DB/DBBase.h"
#include "DB/ItemDef.h"

// The items into which another may turn, with their chances in the same order.
struct ItemAlchemyDef {
    int id = 0;
    ServiceType serviceType{};
    int goldCost = 0;
    ReelMaterialQuantity materials[5];
    std::vector<int> alchemyIds, alchemyProbs;
    FIELDS(ItemAlchemyDef, id, serviceType, goldCost, materials, alchemyIds, alchemyProbs)
};

class ItemAlchemyDB : public DictionaryDB<ItemAlchemyDB, ItemAlchemyDef> {};
