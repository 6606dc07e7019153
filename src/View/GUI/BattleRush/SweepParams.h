#pragma once
#include "Entity/Reward.h"
#include "Ports/UiParam.h"

struct StageDef;

// Sweeping wins a cleared stage several times at once, without a fight.

struct BattleSweepConfirmPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::BattleSweepConfirmPopupUi;
    int repeat = 1;
    int staminaType = 0, staminaCnt = 0;    // the stage's fee, for all battles
    int ticketCnt = 0;
};

struct BattleSweepResultPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::BattleSweepResultPopupUi;
    std::vector<std::vector<Reward>> rewardsList;    // of each battle
    std::vector<Reward> extraRewards;                // of the sweep as a whole
    const StageDef* _stageDef = nullptr;
    int lootingItemId = -1;    // what the player is out for; -1: nothing
    int _partyType = 0;
};
