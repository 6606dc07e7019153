#pragma once
#include "DB/DBBase.h"
#include "DB/FetchObject.h"

// What a summon of gear can give.
struct GachaDef {
    int id = 0, itemId = 0, groupId = 0;
    std::string rewardsJson;
    FIELDS(GachaDef, id, itemId, groupId, rewardsJson)

    std::vector<Reward> rewards() const { return FetchRewards(rewardsJson); }
};

class GachaDB : public DictionaryDB<GachaDB, GachaDef> {};
