/*
 * Gives a reward type its name, description and rarity, found by id.
 */
#pragma once
#include "DB/DBBase.h"

struct RewardTypeDef {
    int id = 0;
    std::string name, desc, rarity;
    FIELDS(RewardTypeDef, id, name, desc, rarity)
};

class RewardTypeDB : public DictionaryDB<RewardTypeDB, RewardTypeDef> {};
