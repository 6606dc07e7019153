/*
 * Prices the growth of guardians in gold, from values that MiscDB holds.
 */
#include "Logic/Hero/GuardianCosts.h"

#include "DB/MiscDB.h"

#include <algorithm>

int guardianCosts::GetSkillUpGold(int lv) { return MiscDB::Get().guardianSkillupGold() * (lv + 1); }

int guardianCosts::GetEvolutionGold(int charId)
{
    const std::vector<int>& prices = MiscDB::Get().guardianEvolutionGold1();
    // An id ending in 2 takes entry 3; past the end, the last price holds.
    return prices.empty() ? 0 : prices[std::min(size_t(charId % 10 + 1), prices.size() - 1)];
}
