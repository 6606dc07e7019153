/*
 * A plain record of item fields, found by id and decoded at its first use; name and desc are
 * handed out as stored, without translation.
 */
#pragma once
#include "DB/DBBase.h"

// What the home's buildings are made of.
struct ConstructionItemDef {
    int id = 0;
    std::string name, icon, icon2, desc;
    int rarity = 0, sell = 0, sellPrice = 0, getLoc = 0;
    FIELDS(ConstructionItemDef, id, name, icon, icon2, desc, rarity, sell, sellPrice, getLoc)
};

class ConstructionItemDB : public DictionaryDB<ConstructionItemDB, ConstructionItemDef> {};
