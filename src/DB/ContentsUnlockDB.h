#pragma once
#include "DB/DBBase.h"

// When a button of the lobby opens. The id is 100000 plus the button's.
struct ContentsUnlockDef {
    int id = 0, sceneId = 0, buttonId = 0;
    std::vector<int> constraint;    // of ConstraintDB
    int unlockAni = 0;
    FIELDS(ContentsUnlockDef, id, sceneId, buttonId, constraint, unlockAni)
};

class ContentsUnlockDB : public DictionaryDB<ContentsUnlockDB, ContentsUnlockDef> {};
