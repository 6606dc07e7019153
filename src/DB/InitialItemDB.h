#pragma once
#include "DB/DBBase.h"

// Items of a new game that is played without a server.
struct InitialItemDef {
    int id = 0, itemId = 0, stack = 0;
    FIELDS(InitialItemDef, id, itemId, stack)
};

class InitialItemDB : public DictionaryDB<InitialItemDB, InitialItemDef, DBLoad::Whole> {};
