/*
 * Turns a rank in the whole arena into a tier, a rank within that tier, and the name and colour
 * shown for it. The borders in MiscDB run from the best tier down while tier ids run up, so
 * lookups count from the end of the list.
 */
#include "Logic/Common/ArenaUtil.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "Framework/Settings/ViewSettings.h"

#include <algorithm>

int ArenaUtil::TotalRankToTierId(int totalRank)
{
    if (totalRank < 0)
        return -1;
    const std::vector<int>& lastRanks = MiscDB::Get().arenaRankGrade();    // from 1, of the best tier first
    // With borders {10, 50, 200}, rank 9 is in tier 3, rank 10 in tier 2, and rank 200 in tier 0.
    const auto tier = std::ranges::find_if(lastRanks, [&](int last) { return totalRank < last; });
    return int(lastRanks.end() - tier);
}

ArenaUtil::TierRank ArenaUtil::TotalRankToTierRank(int totalRank)
{
    const std::vector<int>& lastRanks = MiscDB::Get().arenaRankGrade();
    const int tierId = TotalRankToTierId(totalRank), tierCount = int(lastRanks.size());
    // The top tier has no border before it to subtract, and tier 0 keeps the total rank.
    if (tierId < 1 || tierId == tierCount)
        return {tierId, totalRank};
    return {tierId, totalRank - lastRanks[size_t(tierCount - tierId - 1)]};
}

ArenaUtil::TierLook ArenaUtil::GetTierLook(int tierId)
{
    if (tierId < 1 || tierId > 15)
        return {};
    // Tier 4 gives group 4 class 3, tier 6 group 4 class 1, and tier 15 group 7 class 1.
    return tierId <= 3 ? TierLook{tierId} : TierLook{4 + (tierId - 4) / 3, 3 - (tierId - 4) % 3};
}

std::string ArenaUtil::GetTierName(int tierId, bool isChampion)
{
    static constexpr const char* keys[] = {
        "배치_중", "등급_브론즈", "등급_실버", "등급_골드", "등급_플래티넘", "등급_다이아", "등급_마스터", "등급_레전드"};
    if (isChampion)
        return Tr("챔피언");
    const auto [group, classNo] = GetTierLook(tierId);
    return Tr(keys[group]) + (classNo ? " " + std::to_string(classNo) : "");
}

std::string ArenaUtil::FormatTierRankString(int tierRank)
{
    return tierRank == -1 ? "-" : I18N::NumberWithFormat(Tr("위"), tierRank + 1);
}

Color ArenaUtil::GetArenaTierColor(int tierId, bool isChampion)
{
    const auto& colors = ViewSettings::Get().arena.tierColors;
    const size_t group = size_t(isChampion && tierId >= 1 ? championGroup : GetTierLook(tierId).group);
    return (tierId >= 1 && group == 0) || group >= colors.size() ? Color() : colors[group];
}
