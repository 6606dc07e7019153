#pragma once
#include "DB/DBBase.h"
#include "DB/FetchObject.h"

// What the stars of a chapter earn.
struct StageAccRewardDef {
    int id = 0;
    std::string rewardsJson;
    int Sequence = 0, type = 0;
    int completePnt = 0;    // so many stars
    FIELDS(StageAccRewardDef, id, rewardsJson, Sequence, type, completePnt)

    std::vector<Reward> rewards() const { return FetchRewards(rewardsJson); }
};

class StageAccRewardDB : public DictionaryDB<StageAccRewardDB, StageAccRewardDef> {};
