#pragma once
#include "Entity/LostTower.h"

// The treasure floors of the lost tower. The first boxes are free, one for each golden key; the others cost more and more gems.
// Boxes opened on all floors together earn rewards at three numbers of them, which are taken one after the other.
namespace LostTowerUtil {
    constexpr int fullHp = 10000;
    bool HasWounded(const LostTowerStatus& status);    // who still stand

    constexpr bool IsTenthFloor(int floor) { return (floor + 1) % 10 == 0; }    // its boxes are golden
    int GetBoxPrice(const LostTowerStatus& status, int box);                    // in gems
    bool IsBoxOpen(const LostTowerStatus& status, int box);
    int GetNextReward(const LostTowerStatus& status);    // the first that is not taken; the last when all are
    bool HasRewardToTake(const LostTowerStatus& status);
}
