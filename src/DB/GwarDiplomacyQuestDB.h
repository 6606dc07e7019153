#pragma once
#include "DB/DBBase.h"
#include "DB/FetchObject.h"
#include "DB/I18N.h"

// Title and description are translated when they are read.
struct GwarDiplomacyQuestDef {
    int id = 0, type = 0;
    int view_league = 0;    // not 0: also shown with the season's missions
    std::string rewardsJson;
    int value = 0, Sequence = 0;
    std::string icon, desc, title;
    FIELDS(GwarDiplomacyQuestDef, id, type, view_league, rewardsJson, value, Sequence, icon, desc, title)

    std::vector<Reward> rewards() const { return FetchRewards(rewardsJson); }
    void OnFieldsRead()
    {
        desc = I18N::Translate<QuestLocalDB>(desc);
        title = I18N::Translate<QuestLocalDB>(title);
    }
};

class GwarDiplomacyQuestDB : public DictionaryDB<GwarDiplomacyQuestDB, GwarDiplomacyQuestDef> {};
