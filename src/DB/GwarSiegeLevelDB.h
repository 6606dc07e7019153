/*
 * Gives a siege level's name and effect number, one pair for the attacking side and one for the
 * defending side.
 */
#pragma once
#include "DB/DBBase.h"

struct GwarSiegeLevelDef {
    int id = 0;
    std::string attackSiegeName;
    int attackSiegeEffect = 0;
    std::string defenseSiegeName;
    int defenseSiegeEffect = 0;
    FIELDS(GwarSiegeLevelDef, id, attackSiegeName, attackSiegeEffect, defenseSiegeName, defenseSiegeEffect)
};

class GwarSiegeLevelDB : public DictionaryDB<GwarSiegeLevelDB, GwarSiegeLevelDef> {};
