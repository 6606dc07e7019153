/*
 * Holds the world raids; the boss texts are a JSON list of keys, and an index outside that list
 * makes at() throw.
 */
#pragma once
#include "DB/DBBase.h"
#include "DB/FetchObject.h"
#include "DB/I18N.h"

struct WorldRaidDef {
    int id = 0;
    std::string name;
    std::vector<int> stageIds, bossCharIds;
    std::string bossDescJson;    // one text key for each boss
    FIELDS(WorldRaidDef, id, name, stageIds, bossCharIds, bossDescJson)

    std::string GetBossDescLocal(int idx) const { return Tr(FetchObject<std::vector<std::string>>(bossDescJson).at(idx)); }
};

class WorldRaidDB : public DictionaryDB<WorldRaidDB, WorldRaidDef> {};
