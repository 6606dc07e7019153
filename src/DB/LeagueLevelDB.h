/*
 * Holds the league levels, each found by its id, with its name and numbers.
 */
#pragma once
#include "DB/DBBase.h"

struct LeagueLevelDef {
    int id = 0;
    std::string name;
    int resAdd = 0, gradeUp = 0, gradeDown = 0, AI = 0;
    FIELDS(LeagueLevelDef, id, name, resAdd, gradeUp, gradeDown, AI)
};

class LeagueLevelDB : public DictionaryDB<LeagueLevelDB, LeagueLevelDef> {};
