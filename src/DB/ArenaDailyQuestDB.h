/*
 * Describes a daily arena quest; its rewards are kept as JSON and turned into a list only when
 * rewards() is called.
 */
#pragma once
#include "DB/DBBase.h"
#include "DB/FetchObject.h"

struct ArenaDailyQuestDef {
    int id = 0, type = 0;
    std::string title, desc, rewardsJson;
    int value = 0, Sequence = 0;
    FIELDS(ArenaDailyQuestDef, id, type, title, desc, rewardsJson, value, Sequence)

    std::vector<Reward> rewards() const { return FetchRewards(rewardsJson); }
};

class ArenaDailyQuestDB : public DictionaryDB<ArenaDailyQuestDB, ArenaDailyQuestDef> {};
