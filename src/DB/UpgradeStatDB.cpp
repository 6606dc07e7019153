/*
 * Reads the stat that a hero has at a promotion step, from a record shared by the ten character
 * ids that differ only in the last digit: 120 to 129 use record 12. The caller picks the stat by a
 * pointer to one of the record's arrays of 23.
 */
#include "DB/UpgradeStatDB.h"

#include "DB/OpenTable.h"

#include <algorithm>

TABLE(UpgradeStatDB)

int UpgradeStatDB::GetStat(int charId, int step, int (UpgradeStatDef::*stats)[23])
{
    const UpgradeStatDef* def = Inst().FindDef(charId / 10);
    // Step 0 is a hero not yet promoted. An unknown hero gives 0 too, even with a negative step,
    // as this comes before the check.
    if (step == 0 || !def)
        return 0;
    Require(step > 0, "UpgradeStatDB - Invalid step: {0}", step);
    // Steps count from 1 and the array from 0: step 1 reads entry 0, and step 25 is held to 23 and
    // reads entry 22, the last.
    return (def->*stats)[std::min(step, 23) - 1];
}
