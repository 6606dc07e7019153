/*
 * Gives heroes a level table on top of LevelDB, pairing each id with its exp.
 */
#pragma once
#include "DB/LevelDB.h"

// The levels of heroes.
struct CharLevelDef {
    int id = 0, exp = 0;
    FIELDS(CharLevelDef, id, exp)
};

class CharLevelDB : public LevelDB<CharLevelDB, CharLevelDef> {
public:
    static constexpr char expError[] = "There is a error with 'lv and exp'.";
};
