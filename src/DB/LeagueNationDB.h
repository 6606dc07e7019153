/*
 * Holds the league's nations by id, each with name and icon.
 */
#pragma once
#include "DB/DBBase.h"

struct LeagueNationDef {
    int id = 0;
    std::string name, icon;
    FIELDS(LeagueNationDef, id, name, icon)
};

class LeagueNationDB : public DictionaryDB<LeagueNationDB, LeagueNationDef> {};
