#pragma once
#include "DB/DBBase.h"
#include "DB/FetchObject.h"

struct ArenaRankingRewardDef {
    int id = 0;
    int rank = 0, endRank = 0;    // from the first to the last; 0: not placed yet
    std::string rewardsJson;
    int sortKey = 0;
    FIELDS(ArenaRankingRewardDef, id, rank, endRank, rewardsJson, sortKey)

    std::vector<Reward> rewards() const { return FetchRewards(rewardsJson); }
};

class ArenaRankingRewardDB : public DictionaryDB<ArenaRankingRewardDB, ArenaRankingRewardDef> {};
