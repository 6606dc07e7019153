#pragma once
#include "DB/DBBase.h"

// A party that is proposed for a job.
struct PartyDeckDef {
    int id = 0, seq = 0, jobType = 0;
    std::string icon, title;
    FIELDS(PartyDeckDef, id, seq, jobType, icon, title)
};

class PartyDeckDB : public DictionaryDB<PartyDeckDB, PartyDeckDef> {};
