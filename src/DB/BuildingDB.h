#pragma once
#include "DB/DBBase.h"
#include "DB/FetchObject.h"

ENUM(BuildingType, int, None, LordCastle, Barracks, Forge, GuildHall, Inn, NumOfTypes_)
ENUM(BuildingEffectType, int, None, ATK, DEF, HP, Gold)

// A level of one of the home's buildings. Its id is the type times 100 plus the level, counted from 1.
struct BuildingDef {
    int id = 0;
    std::string name, icon, desc, model;    // name and desc are translated when they are read
    BuildingType buildingType{};
    int lv0 = 0, openLv = 0, reqPlayerLv0 = 0, reqCastleLv0 = 0;    // counted from 0, in the file from 1
    int upgradeCost = 0;
    std::vector<int> requestQuest;
    int rewardId = 0;
    std::string activeRewardsJson;
    int rewardCount = 0;
    BuildingEffectType effectType{};
    int effectVal = 0;
    FIELDS(BuildingDef, id, name, icon, desc, model, buildingType, lv0, openLv, reqPlayerLv0, reqCastleLv0, upgradeCost,
        requestQuest, rewardId, activeRewardsJson, rewardCount, effectType, effectVal)

    std::vector<Reward> activeRewards() const { return FetchRewards(activeRewardsJson); }
    void OnFieldsRead();
};

class BuildingDB : public DictionaryDB<BuildingDB, BuildingDef> {
public:
    const BuildingDef* FindDefByTypeAndLv(BuildingType type, int lv0) { return FindDef(int(type) * 100 + lv0 + 1); }
};
