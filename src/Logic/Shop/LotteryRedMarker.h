#pragma once

enum class SummonJob : int;

// The marks of the summon screen and of the buttons that lead there: something can be summoned without paying crystals or gold.
// The lobby asks LotteryRedMarker::Get().hasAnyRedMark().
struct LotteryRedMarker {
    bool hasNormalHeroOnceSummonRedMark = false, hasNormalHeroTenthSummonRedMark = false,
         hasAdvancedHeroOnceSummonRedMark = false, hasAdvancedHeroTenthSummonRedMark = false;
    bool hasExplorerStoneLotteryRedMark = false, hasFightStoneLotteryRedMark = false, hasDragonHunterStoneLotteryRedMark = false,
         hasConquerorStoneLotteryRedMark = false;
    bool hasOnceSummonItemRedMark = false, hasTenthSummonItemRedMark = false;

    static LotteryRedMarker& Get();

    bool hasHeroStoneLotteryRedMark() const
    {
        return hasNormalHeroOnceSummonRedMark || hasNormalHeroTenthSummonRedMark || hasAdvancedHeroOnceSummonRedMark
            || hasAdvancedHeroTenthSummonRedMark;
    }
    bool hasJobStoneLotteryRedMark() const
    {
        return hasExplorerStoneLotteryRedMark || hasFightStoneLotteryRedMark || hasDragonHunterStoneLotteryRedMark
            || hasConquerorStoneLotteryRedMark;
    }
    bool hasSummonItemRedMark() const { return hasOnceSummonItemRedMark || hasTenthSummonItemRedMark; }
    bool hasAnyRedMark() const { return hasHeroStoneLotteryRedMark() || hasJobStoneLotteryRedMark() || hasSummonItemRedMark(); }

    // ---- Looking again ----

    void CheckHeroStoneLotteryRedMark();
    void CheckItemSummonRedMark();
    void CheckLotteryRedMarkByJob(SummonJob job);    // any of the job's four summons
    void SetJobRedMark(SummonJob job, bool isOn);
};
