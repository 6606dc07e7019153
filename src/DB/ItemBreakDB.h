#pragma once
#include "DB/DBBase.h"

struct ItemBreakQuantity {
    int percent = 0, itemId = 0, cntFrom = 0, cntTo = 0;
    FIELDS(ItemBreakQuantity, percent, itemId, cntFrom, cntTo)
};

// What an item may leave behind when it is broken down.
struct ItemBreakDef {
    int id = 0, goldCost = 0;
    ItemBreakQuantity recipes[5];
    FIELDS(ItemBreakDef, id, goldCost, recipes)
};

class ItemBreakDB : public DictionaryDB<ItemBreakDB, ItemBreakDef> {};
