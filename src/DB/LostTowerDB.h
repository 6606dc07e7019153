#pragma once
#include "DB/DBBase.h"

ENUM(LostTowerFloorAction, int, Battle, Buff, Treasure, None = -1)

// A floor of the lost tower.
struct LostTowerDef {
    int id = 0;
    LostTowerFloorAction action{};
    int stage = 0;    // the battle of a floor that has one
    FIELDS(LostTowerDef, id, action, stage)
};

class LostTowerDB : public DictionaryDB<LostTowerDB, LostTowerDef> {};
