#pragma once
#include "DB/DBBase.h"

// A level of a guild tower. Its id is the tower type times 100 plus the level.
struct TowerDef {
    int id = 0;
    int needKDLv = 0;    // the kingdom's level
    std::string descId;
    int towerType = 0, needProgress = 0;
    std::vector<int> towerSkills;
    FIELDS(TowerDef, id, needKDLv, descId, towerType, needProgress, towerSkills)
};

class TowerDB : public DictionaryDB<TowerDB, TowerDef> {
public:
    const TowerDef& GetTowerDefByLevel(int type, int level) { return GetDef(type * 100 + level); }
};
