#pragma once
#include "DB/DBBase.h"

// What a spot of the guild war is worth while its stability lies between two values.
struct GwarStabilityDef {
    int id = 0;
    int min = 0, max = 0;
    int state = 0, supply = 0;
    float winPnt = 0;
    int buffSkill = 0;    // 0 for none
    std::string icon;
    FIELDS(GwarStabilityDef, id, min, max, state, supply, winPnt, buffSkill, icon)
};

class GwarStabilityDB : public DictionaryDB<GwarStabilityDB, GwarStabilityDef, DBLoad::Whole> {};
