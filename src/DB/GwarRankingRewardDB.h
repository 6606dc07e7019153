/*
 * Ties a rank in the guild war to its rewards, which are parsed from JSON text at each call.
 */
#pragma once
#include "DB/DBBase.h"
#include "DB/FetchObject.h"

struct GwarRankingRewardDef {
    int id = 0, rank = 0;
    std::string rewardsJson;
    FIELDS(GwarRankingRewardDef, id, rank, rewardsJson)

    std::vector<Reward> rewards() const { return FetchRewards(rewardsJson); }
};

class GwarRankingRewardDB : public DictionaryDB<GwarRankingRewardDB, GwarRankingRewardDef> {};
