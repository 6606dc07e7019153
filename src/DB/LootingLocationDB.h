#pragma once
#include "DB/DBBase.h"

// Where an item can be found.
struct LootingLocationDef {
    int id = 0, buttonID = 0;
    int shortCut = 0;    // of ShortcutDB
    std::string nameKey, spriteName;
    FIELDS(LootingLocationDef, id, buttonID, shortCut, nameKey, spriteName)
};

class LootingLocationDB : public DictionaryDB<LootingLocationDB, LootingLocationDef> {};
