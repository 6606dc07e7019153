#pragma once
#include "DB/DBBase.h"

// The experience of each enhancement step, by the rarity of the gear.
struct ItemEnhanceDef {
    int id = 0;
    std::vector<int> exps;
    FIELDS(ItemEnhanceDef, id, exps)
};

class ItemEnhanceDB : public SequentialDB<ItemEnhanceDB, ItemEnhanceDef> {};
