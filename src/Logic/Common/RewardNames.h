#pragma once
#include "Entity/Reward.h"
#include "Logic/Common/PriceUnitType.h"

// How currencies and rewards are called and pictured, on every screen.
namespace GameViewUtil {
    // Both throw for a unit without one.
    std::string_view GetPriceIconSpriteName(PriceUnitType unit);
    std::string GetPriceUnitName(PriceUnitType unit);

    std::string GetRewardName(RewardType type, int id);
    std::string GetRewardName(const Reward& reward);
    std::string GetRewardDescString(const Reward& reward);

    // The grade picks among the icons of a currency, from a few coins to a heap. The second icon is a plain one.
    std::string GetRewardIconResPath(RewardType type, int id, int grade = 0, bool secondIcon = false);
    std::string GetRewardIconResPath(const Reward& reward, int grade = 0, bool secondIcon = false);
    std::string GetSkillIconResPath(int id);
}
