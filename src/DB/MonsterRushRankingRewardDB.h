#pragma once
#include "DB/DBBase.h"
#include "DB/FetchObject.h"

struct MonsterRushRankingRewardDef {
    int id = 0;
    std::vector<int> rank;    // from the first to the last
    std::string rewardsJson;
    FIELDS(MonsterRushRankingRewardDef, id, rank, rewardsJson)

    std::vector<Reward> rewards() const { return FetchRewards(rewardsJson); }
};

class MonsterRushRankingRewardDB : public DictionaryDB<MonsterRushRankingRewardDB, MonsterRushRankingRewardDef> {};
