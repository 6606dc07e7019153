#pragma once
#include "DB/DBBase.h"

// A hero of a new game that is played without a server.
struct InitialHeroDef {
    int charId = 0, lv = 0;
    int partyTypes[5]{};    // its place in each kind of party, -1 for none
    std::vector<int> items;
    FIELDS(InitialHeroDef, charId, lv, partyTypes, items)
};

class InitialHeroDB : public DictionaryDB<InitialHeroDB, InitialHeroDef, DBLoad::Whole> {};
