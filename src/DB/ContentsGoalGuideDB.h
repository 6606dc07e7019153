/*
 * Describes goals whose texts and rewards are stored as strings. title, subtitle and rewards
 * translate or parse them again at each call and return a new value, so callers that need them
 * often should keep the result.
 */
#pragma once
#include "DB/DBBase.h"
#include "DB/FetchObject.h"
#include "DB/I18N.h"

struct ContentsGoalGuideDef {
    int id = 0, seq = 0;
    std::string icon, titleArgs, subtitleArgs, rewardsJson;
    int shortCut = 0;    // of ShortcutDB
    FIELDS(ContentsGoalGuideDef, id, seq, icon, titleArgs, subtitleArgs, rewardsJson, shortCut)

    std::string title() const { return I18N::Translate<GuideLocalDB>(titleArgs); }
    std::string subtitle() const { return I18N::Translate<GuideLocalDB>(subtitleArgs); }
    std::vector<Reward> rewards() const { return FetchRewards(rewardsJson); }
};

class ContentsGoalGuideDB : public DictionaryDB<ContentsGoalGuideDB, ContentsGoalGuideDef> {};
