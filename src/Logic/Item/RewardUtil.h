#pragma once
#include "Entity/DefaultResult.h"
#include "Entity/Reward.h"

// Sorts out lists of rewards for the screens that show them.
namespace RewardUtil {
    using Rewards = std::vector<Reward>;

    bool IsItemReward(const Reward& reward);
    bool IsStackItemReward(const Reward& reward);
    bool IsCharExpReward(const Reward& reward, int64_t charNo);    // 0: any hero
    inline bool IsCurrencyReward(const Reward& reward, int predefinedItemId)
    {
        return reward.type == int(RewardType::General) && reward.sheetId == predefinedItemId;
    }
    inline bool IsGoldReward(const Reward& reward) { return IsCurrencyReward(reward, PredefinedItemId::Gold); }
    inline bool IsMileageReward(const Reward& reward) { return IsCurrencyReward(reward, PredefinedItemId::Mileage); }
    inline bool IsPlayerExpReward(const Reward& reward) { return reward.type == int(RewardType::PlayerExp); }
    inline bool IsEntranceFee(const Reward& reward) { return reward.type == int(RewardType::EntranceFee); }

    // Pieces of gear, jewels, costumes and heroes may be taken apart, everything else put together.
    Rewards MergeRewards(bool divideNonStackQuantity, bool combineStackQuantity, const std::vector<Rewards>& lists);
    inline Rewards MergeRewards(const std::vector<Rewards>& lists) { return MergeRewards(true, true, lists); }
    // What came of promised rewards, by a reply that doesn't list them: a hero whom the player had already is soul stones.
    Rewards ReadGiven(Rewards promised, const DefaultResult& reply);
    void SortRewards(Rewards& rewards);    // what matters most comes first
}
