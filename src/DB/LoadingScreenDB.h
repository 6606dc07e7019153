#pragma once
#include "DB/DBBase.h"
#include "DB/I18N.h"

// A picture that is shown while a scene loads.
struct LoadingScreenDef {
    int id = 0;
    int minLv = 0, maxLv = 0;     // of the player, counted from 1
    std::vector<int> stageIds;    // empty: for every stage
    int uiType = 0;               // 2: not between scenes
    std::string image;
    int partitionType = 0;
    FIELDS(LoadingScreenDef, id, minLv, maxLv, stageIds, uiType, image, partitionType)

    const std::string& Title() const { return I18N::TranslateOnce<GuideLocalDB>(_titleCache, "로딩화면_제목_{0}", id); }
    const std::string& Desc() const { return I18N::TranslateOnce<GuideLocalDB>(_descCache, "로딩화면_설명_{0}", id); }

private:
    mutable std::string _titleCache, _descCache;
};

class LoadingScreenDB : public DictionaryDB<LoadingScreenDB, LoadingScreenDef, DBLoad::Whole> {};
