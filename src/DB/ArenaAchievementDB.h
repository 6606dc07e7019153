/*
 * Describes an arena achievement, whose rewards stay JSON in the record: each call of rewards()
 * goes through FetchRewards and returns its own vector.
 */
#pragma once
#include "DB/DBBase.h"
#include "DB/FetchObject.h"

struct ArenaAchievementDef {
    int id = 0;
    std::string name, title;
    int Sequence = 0, value = 0;
    std::string rewardsJson;
    FIELDS(ArenaAchievementDef, id, name, title, Sequence, value, rewardsJson)

    std::vector<Reward> rewards() const { return FetchRewards(rewardsJson); }
};

class ArenaAchievementDB : public DictionaryDB<ArenaAchievementDB, ArenaAchievementDef> {};
