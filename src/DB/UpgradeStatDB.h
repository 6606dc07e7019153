#pragma once
#include "DB/DBBase.h"

// What the promotion steps of a hero's family add to its stats, from step 1 on.
struct UpgradeStatDef {
    int id = 0;    // the hero's id without its last digit
    int hpArray[23]{}, atkArray[23]{}, defArray[23]{};
    FIELDS(UpgradeStatDef, id, hpArray, atkArray, defArray)
};

class UpgradeStatDB : public DictionaryDB<UpgradeStatDB, UpgradeStatDef> {
public:
    using DictionaryDB::GetDef;
    static int GetHp(int charId, int step) { return GetStat(charId, step, &UpgradeStatDef::hpArray); }
    static int GetAtk(int charId, int step) { return GetStat(charId, step, &UpgradeStatDef::atkArray); }
    static int GetDef(int charId, int step) { return GetStat(charId, step, &UpgradeStatDef::defArray); }

private:
    static int GetStat(int charId, int step, int (UpgradeStatDef::*stats)[23]);
};
