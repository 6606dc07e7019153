#pragma once
#include "DB/DBBase.h"

// What a level adds to a character's stats, one element for each battle type from Defender to Supporter.
struct CharLvStatDef {
    int id = 0;
    int hpU[4]{}, atkU[4]{}, defU[4]{};
    FIELDS(CharLvStatDef, id, hpU, atkU, defU)
};

class CharLvStatDB : public Base1SequentialDB<CharLvStatDB, CharLvStatDef> {};
