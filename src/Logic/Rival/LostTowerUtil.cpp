/*
 * Answers questions about the boxes, rewards and heroes from the status it is given and the tables
 * of MiscDB, and keeps nothing itself.
 */
#include "Logic/Rival/LostTowerUtil.h"

#include "DB/MiscDB.h"

#include <algorithm>

bool LostTowerUtil::HasWounded(const LostTowerStatus& status)
{
    // A hero at 0 has fallen and does not count; 1 to 9999 does.
    return std::ranges::any_of(status.useCharInfo, [](const LostTowerCharInfo& hero) { return hero.hp > 0 && hero.hp < fullHp; });
}

int LostTowerUtil::GetBoxPrice(const LostTowerStatus& status, int box)
{
    const std::vector<int>& prices = MiscDB::Get().LostTowerTreasureBoxOpenGems();
    if (box < status.goldKey || prices.empty())
        return 0;
    // With 3 keys and two prices, boxes 0 to 2 are free, box 3 costs the first price, and box 4
    // and later ones the second.
    return prices[std::min(size_t(box - status.goldKey), prices.size() - 1)];
}

bool LostTowerUtil::IsBoxOpen(const LostTowerStatus& status, int box)
{
    return size_t(box) < status.boxFloor.size() && status.boxFloor[size_t(box)] == 1;
}

int LostTowerUtil::GetNextReward(const LostTowerStatus& status)
{
    const auto& taken = status.treasureBoxAccRewards;
    // -1 marks a reward not taken. With three taken, the search ends at 3 and is cut to 2.
    return std::min(int(std::ranges::find(taken, -1) - taken.begin()), std::max(int(taken.size()) - 1, 0));
}

bool LostTowerUtil::HasRewardToTake(const LostTowerStatus& status)
{
    const auto& taken = status.treasureBoxAccRewards;
    const std::vector<int>& counts = MiscDB::Get().LostTowerTreasureOpenCntMax();
    const size_t next = size_t(std::ranges::find(taken, -1) - taken.begin());
    return next < taken.size() && next < counts.size() && status.accTreasureBox >= counts[next];
}
