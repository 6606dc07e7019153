/*
 * Gives the experience value that belongs to a guild level's id.
 */
#pragma once
#include "DB/DBBase.h"

struct GuildLevelDef {
    int id = 0, exp = 0;
    FIELDS(GuildLevelDef, id, exp)
};

class GuildLevelDB : public DictionaryDB<GuildLevelDB, GuildLevelDef> {};
