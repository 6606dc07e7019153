#pragma once
#include "DB/DBBase.h"
#include "DB/FetchObject.h"

// A tier of the guild-war league, from the lowest to the highest.
struct LeagueTierDef {
    int id = 0;
    std::string name;
    int group = 0;
    std::string tierIcon, tierClass;
    int range_num = 0;
    float acc_range_rate = 0;
    std::string rewards[12];    // of the season that ends in each month, as JSON
    FIELDS(LeagueTierDef, id, name, group, tierIcon, tierClass, range_num, acc_range_rate, rewards)

    std::vector<Reward> GetRewardsByMonth(int month) const
    {
        return month >= 1 && month <= 12 ? FetchRewards(rewards[month - 1]) : std::vector<Reward>();
    }
};

class LeagueTierDB : public DictionaryDB<LeagueTierDB, LeagueTierDef> {};
