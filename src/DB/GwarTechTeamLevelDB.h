/*
 * Holds the siege, battle and supply points of a technology team level by id.
 */
#pragma once
#include "DB/DBBase.h"

struct GwarTechTeamLevelDef {
    int id = 0, siegePnt = 0, battlePnt = 0, supplyPnt = 0;
    FIELDS(GwarTechTeamLevelDef, id, siegePnt, battlePnt, supplyPnt)
};

class GwarTechTeamLevelDB : public DictionaryDB<GwarTechTeamLevelDB, GwarTechTeamLevelDef, DBLoad::Whole> {};
