/*
 * Describes the daily missions of the guild war: texts are looked up by id and kept, while rewards
 * are parsed from JSON at each call.
 */
#pragma once
#include "DB/DBBase.h"
#include "DB/FetchObject.h"
#include "DB/I18N.h"

struct GwarDailyQuestDef {
    int id = 0, type = 0;
    int view_league = 0;    // not 0: also shown with the season's missions
    std::string rewardsJson;
    int value = 0, Sequence = 0;
    std::string icon;
    int clearPnt = 0;
    FIELDS(GwarDailyQuestDef, id, type, view_league, rewardsJson, value, Sequence, icon, clearPnt)

    const std::string& Title() const { return I18N::TranslateOnce<QuestLocalDB>(_titleCache, "일일미션_이름_{0}", id); }
    const std::string& Desc() const { return I18N::TranslateOnce<QuestLocalDB>(_descCache, "일일미션_설명_{0}", id); }
    std::vector<Reward> rewards() const { return FetchRewards(rewardsJson); }

private:
    // Mutable so that the const getters can fill them; they stay as long as the record does.
    mutable std::string _titleCache, _descCache;
};

class GwarDailyQuestDB : public DictionaryDB<GwarDailyQuestDB, GwarDailyQuestDef> {};
