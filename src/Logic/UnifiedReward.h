#pragma once
#include "Entity/UnifiedChanged.h"

// What a reply gave the player, for the screens that show it.
struct UnifiedReward {
    enum class ValueType { GOLD, CASH, MILEAGE };
    struct RewardValue {
        ValueType kind;
        int quantity;
    };
    struct RewardItem {
        std::shared_ptr<IItem> item;
        int quantity;
    };

    std::vector<RewardValue> value;
    std::vector<std::shared_ptr<ICharacter>> character;
    std::vector<RewardItem> item;
};

namespace NetLogic {
    UnifiedReward ExtractReward(const UnifiedChanged& changed);    // after the changes were applied
    inline UnifiedReward ExtractReward(const DefaultResult& result)
    {
        return result.changed ? ExtractReward(*result.changed) : UnifiedReward();
    }
}
