/*
 * Does the arithmetic of levels and experience for tables whose records have an exp field. Gains
 * are worked out forwards by CalcNewLvAndExp and backwards by CalcLvAndExpBeforeReward. DatabaseT
 * must supply expError, the message for experience that does not fit its level.
 */
#pragma once
#include "DB/DBBase.h"
#include "Framework/Log/QvDebug.h"

#include <algorithm>

struct LvAndExp {
    int lv = 0, exp = 0;
    bool operator==(const LvAndExp&) const = default;
};

// A table of levels. Everywhere else levels are counted from 0: record L + 1 holds the experience that it takes to leave
// level L, and 0 for the highest.
template<class DatabaseT, class DefT> class LevelDB : public Base1SequentialDB<DatabaseT, DefT, DBLoad::Whole> {
public:
    // What is missing until the final level is full, too.
    int CalcTotalExpRemainsToFinalLevel(int currLv, int currExp, int maxLv)
    {
        if (currLv > maxLv)
            return 0;
        if (const int need = GetExp(currLv + 1); currExp >= need) {
            QvDebug::Assert(false, "More experience than the level takes");
            currExp = need;
        }
        // With costs of 100 and 200, level 0 with 30 experience and maxLv 1 gives -30 + 100 + 200
        // = 270.
        int remains = -currExp;
        for (int lv = currLv + 1; lv <= std::min(maxLv + 1, this->GetRecordCnt()); lv++)
            remains += GetExp(lv);
        return remains;
    }

    // All levels below the present one in full, plus what has been gained in it. At level 0 the
    // first part is 0.
    int CalcEverGained(LvAndExp now) { return CalcTotalExpRemainsToFinalLevel(0, 0, now.lv - 1) + now.exp; }

    LvAndExp CalcNewLvAndExp(int currLv, int currExp, int rewardExp)
    {
        LvAndExp now{currLv, currExp};
        while (rewardExp > 0) {
            const int need = GetExp(now.lv + 1) - now.exp;
            Check(need >= 0);
            // A cost of 0 marks the highest level: the rest of the reward is lost.
            if (GetExp(now.lv + 1) == 0)
                break;
            if (rewardExp < need) {
                now.exp += rewardExp;
                break;
            }
            rewardExp -= need;
            // A reward that exactly fills a level also moves on. With costs of 100 and 200, 50 on
            // top of level 0 with 90 gives level 1 with 40.
            now = {now.lv + 1, 0};
        }
        return now;
    }

    LvAndExp CalcLvAndExpBeforeReward(int currLv, int currExp, int rewardExp)
    {
        LvAndExp before{currLv, currExp};
        while (rewardExp > 0) {
            // Steps back to a full lower level; record before.lv holds the cost of level before.lv
            // - 1. Taking 50 from level 1 with 40 leads to level 0 with 100, then 90.
            if (before.exp == 0)
                before = {before.lv - 1, GetExp(before.lv)};
            Check(GetExp(before.lv + 1) >= before.exp);
            const int taken = std::min(rewardExp, before.exp);
            before.exp -= taken;
            rewardExp -= taken;
        }
        return before;
    }

private:
    int GetExp(int lv) { return this->GetDef(lv).exp; }
    static void Check(bool isValid) { Require(isValid, DatabaseT::expError); }
};
