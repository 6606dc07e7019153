#pragma once
#include "DB/DBBase.h"
#include "DB/I18N.h"

struct DailyMissionDef {
    int id = 0, type = 0;
    std::string reward;
    int shortCut = 0;    // of ShortcutDB
    int clearPnt = 0;
    std::string icon;
    std::string beginCron, endCron;    // when it can be done: "minute hour"; empty for the whole day
    int seq = 0;
    FIELDS(DailyMissionDef, id, type, reward, shortCut, clearPnt, icon, beginCron, endCron, seq)

    const std::string& Title() const { return I18N::TranslateOnce<QuestLocalDB>(_titleCache, "일일미션_이름_{0}", id); }
    const std::string& Desc() const { return I18N::TranslateOnce<QuestLocalDB>(_descCache, "일일미션_설명_{0}", id); }
    // Milliseconds after midnight, or -1.
    int64_t beginTimeOfDay() const { return _begin; }
    int64_t endTimeOfDay() const { return _end; }
    void OnFieldsRead();

private:
    int64_t _begin = -1, _end = -1;
    mutable std::string _titleCache, _descCache;
};

class DailyMissionDB : public DictionaryDB<DailyMissionDB, DailyMissionDef> {};
