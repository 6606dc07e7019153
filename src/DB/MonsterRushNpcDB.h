/*
 * Pairs one row of a monster rush, with its five waves and what they pay, with the table that
 * finds it by id; lists such as mobWave1 are vectors and may be empty.
 */
#pragma once
#include "DB/DBBase.h"

// The monsters of a monster rush and what they leave.
struct MonsterRushNpcDef {
    int id = 0;
    std::vector<int> roundProb, roundSection;
    int mobLv = 0;
    std::vector<int> statusUp, mobWave1, mobWave2, mobWave3, mobWave4, mobWave5;
    int rewExp = 0, rewGold = 0;
    std::vector<int> rewItemID;
    FIELDS(MonsterRushNpcDef, id, roundProb, roundSection, mobLv, statusUp, mobWave1, mobWave2, mobWave3, mobWave4, mobWave5,
        rewExp, rewGold, rewItemID)
};

class MonsterRushNpcDB : public DictionaryDB<MonsterRushNpcDB, MonsterRushNpcDef> {};
