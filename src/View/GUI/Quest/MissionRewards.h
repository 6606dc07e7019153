#pragma once
#include "Entity/Quest.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// How screens with missions show rewards.
namespace missionRewards {
    // As many as there are slots. The others hide.
    void ShowIn(const std::vector<Ref<RewardEntryUiCtrl>>& slots, const std::vector<Reward>& rewards);

    // For a touch on a quest that has nothing to take: what it gave, or what it will give.
    void Preview(const Quest& quest, std::vector<Reward> rewards);
    void ShowTaken(const Quest& quest, std::vector<Reward> rewards);    // the player has just got them
    void TellFailure();
}
