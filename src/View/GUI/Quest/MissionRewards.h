#pragma once
#include "Entity/Quest.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// How screens with missions show rewards.
namespace missionRewards {
    // Slots that are left over hide. When there are too few, the last one says how many follow, and a touch on it shows all.
    void ShowIn(const std::vector<Ref<RewardEntryUiCtrl>>& slots, const std::vector<Reward>& rewards);

    // For a touch on a quest that has nothing to take: what it gave, or what it will give.
    void Preview(const Quest& quest, std::vector<Reward> rewards);
    void ShowTaken(const Quest& quest, std::vector<Reward> rewards);    // the player has just got them
    void TellFailure();
}
