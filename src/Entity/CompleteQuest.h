#pragma once
#include "Entity/DefaultParam.h"
#include "Entity/DefaultResult.h"
#include "Entity/Reward.h"

// Claims the rewards of quests, whatever list they stand in.

struct CompleteQuestParam : DefaultParam {
    std::vector<int> sheetId;
    bool getAll = false;
    int dayNo = 0;    // of the list that the claim is about
    FIELDS_ON(CompleteQuestParam, DefaultParam, sheetId, getAll, dayNo)
};

struct CompleteQuestResult : DefaultResult {
    std::vector<Reward> basicRewards;
    FIELDS_ON(CompleteQuestResult, DefaultResult, basicRewards)
};
