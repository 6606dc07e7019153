#pragma once
#include "Framework/Port.h"

#include <functional>

// Summons, and the discount that a player may have gathered for the next one.
class ILotteryManager : public Port<ILotteryManager> {
public:
    virtual ~ILotteryManager() = default;

    // Before the player leaves: asks first when he would lose his discount.
    virtual void ResetAdvancedSummonDiscount_HeroSummon(std::function<void()> action) { action(); }
};
