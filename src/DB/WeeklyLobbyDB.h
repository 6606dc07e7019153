/*
 * Holds the rows of the weekly lobby; name and description are no columns but stage texts, looked
 * up by keys that carry the row's id.
 */
#pragma once
#include "DB/DBBase.h"
#include "DB/I18N.h"

struct WeeklyLobbyDef {
    int id = 0;
    std::string image, rewardItem;
    int openDayOfWeek = 0, partition = 0;
    FIELDS(WeeklyLobbyDef, id, image, rewardItem, openDayOfWeek, partition)

    std::string Name() const { return I18N::TranslateNumbered<StageLocalDB>("요일던전_이름_{0}", id); }
    std::string Desc() const { return I18N::TranslateNumbered<StageLocalDB>("요일던전_설명_{0}", id); }
};

class WeeklyLobbyDB : public DictionaryDB<WeeklyLobbyDB, WeeklyLobbyDef> {};
