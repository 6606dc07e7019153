/*
 * Holds the quests of the guild towers, with goals and rewards kept as JSON text. Both are parsed
 * anew at each call, so keep the result when it is needed more than once.
 */
#pragma once
#include "DB/DBBase.h"
#include "DB/FetchObject.h"

/* One entry of the JSON list in TowerQuestDef::goals; a quest can have several. */
struct TowerQuestGoals {
    int type = 0;
    std::vector<int> sheetIds;
    std::string cmp;
    int beginCnt = 0, endCnt = 0, deltaCnt = 0, useDelta = 0, usePrevDone = 0;
    FIELDS(TowerQuestGoals, type, sheetIds, cmp, beginCnt, endCnt, deltaCnt, useDelta, usePrevDone)
};

struct TowerQuestDef {
    int id = 0;
    std::string icon, goals, rewards;
    FIELDS(TowerQuestDef, id, icon, goals, rewards)

    std::vector<TowerQuestGoals> questGoals() const { return FetchObject<std::vector<TowerQuestGoals>>(goals); }
    std::vector<Reward> questRewards() const { return FetchRewards(rewards); }
};

class TowerQuestDB : public DictionaryDB<TowerQuestDB, TowerQuestDef> {};
