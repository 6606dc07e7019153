/*
 * Answers what a place in the monster rush ranking earns. Each row covers a band of places, both
 * ends included, and its reward text goes through FetchRewards at each call.
 */
#pragma once
#include "DB/DBBase.h"
#include "DB/FetchObject.h"

struct MonsterRushRankingRewardDef {
    int id = 0;
    std::vector<int> rank;    // from the first to the last, counted from 0
    std::string rewardsJson;
    FIELDS(MonsterRushRankingRewardDef, id, rank, rewardsJson)

    std::vector<Reward> rewards() const { return FetchRewards(rewardsJson); }
};

class MonsterRushRankingRewardDB : public DictionaryDB<MonsterRushRankingRewardDB, MonsterRushRankingRewardDef> {
public:
    // What a place earns. None: nothing.
    static const MonsterRushRankingRewardDef* FindBand(int ranking)
    {
        // With the bands {0, 0} and {1, 9}, place 5 fails the first and gets the second. A band
        // with fewer than two numbers makes at() throw.
        for (const MonsterRushRankingRewardDef* band : Inst().GetAllDefs())
            if (band->rank.at(0) <= ranking && ranking <= band->rank.at(1))
                return band;
        return nullptr;
    }
};
