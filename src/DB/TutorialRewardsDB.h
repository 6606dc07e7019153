/*
 * Holds what tutorials earn as JSON, which is turned into Reward objects at each call to
 * rewards().
 */
#pragma once
#include "DB/DBBase.h"
#include "DB/FetchObject.h"

struct TutorialRewardsDef {
    int id = 0;
    std::string rewardsJson;
    FIELDS(TutorialRewardsDef, id, rewardsJson)

    std::vector<Reward> rewards() const { return FetchRewards(rewardsJson); }
};

class TutorialRewardsDB : public DictionaryDB<TutorialRewardsDB, TutorialRewardsDef> {};
