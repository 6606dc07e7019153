/*
 * Lists guide texts for stages, each translated from its descKey at every call to desc().
 */
#pragma once
#include "DB/DBBase.h"
#include "DB/I18N.h"

struct StageGuideDef {
    int id = 0;
    std::string descKey;
    FIELDS(StageGuideDef, id, descKey)

    std::string desc() const { return I18N::Translate<GuideLocalDB>(descKey); }
};

class StageGuideListDB : public DictionaryDB<StageGuideListDB, StageGuideDef> {};
