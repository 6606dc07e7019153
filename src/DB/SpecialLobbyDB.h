/*
 * Names and describes the special lobbies with texts numbered by their id. They are translated at
 * each call, as no cache is kept here.
 */
#pragma once
#include "DB/DBBase.h"
#include "DB/I18N.h"

struct SpecialLobbyDef {
    /* Also what StageDef::BossDungeonName gets from a stage id by dividing it by 100. */
    int id = 0;
    std::string icon, rewardItem;
    int partition = 0;
    FIELDS(SpecialLobbyDef, id, icon, rewardItem, partition)

    std::string Name() const { return I18N::TranslateNumbered<StageLocalDB>("특수던전_이름_{0}", id); }
    std::string Desc() const { return I18N::TranslateNumbered<StageLocalDB>("특수던전_설명_{0}", id); }
};

class SpecialLobbyDB : public DictionaryDB<SpecialLobbyDB, SpecialLobbyDef> {};
