/*
 * Holds the rewards for clearing stages as JSON, which rewards() parses anew at each call, so keep
 * the result when looping.
 */
#pragma once
#include "DB/DBBase.h"
#include "DB/FetchObject.h"

// What clearing stages earns.
struct StageClearRewardDef {
    int id = 0;
    std::string rewardsJson;
    int Sequence = 0, type = 0;
    FIELDS(StageClearRewardDef, id, rewardsJson, Sequence, type)

    std::vector<Reward> rewards() const { return FetchRewards(rewardsJson); }
};

class StageClearRewardDB : public DictionaryDB<StageClearRewardDB, StageClearRewardDef> {};
