#pragma once
#include "DB/DBBase.h"

// The experience of each enhancement step, by the rarity of the costume.
struct CostumeEnhanceDef {
    int id = 0;
    std::vector<int> exps;
    FIELDS(CostumeEnhanceDef, id, exps)
};

class CostumeEnhanceDB : public SequentialDB<CostumeEnhanceDB, CostumeEnhanceDef> {};
