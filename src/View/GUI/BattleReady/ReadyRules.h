#pragma once
#include "Logic/BattleStreakStatus.h"

struct StageDef;

// What all popups before a battle do alike.
namespace readyrules {
    void OpenParty(int partyType, StageId stageId);
    // What stops a battle also stops a streak, which says so itself if it shall. Else the player reads the text.
    void Refuse(BattleStreakCancelReason reason, bool streakTells, std::string_view text);
    // What a battle or sweep of the campaign wins must have room. Tells so and offers the way to the bag.
    bool IsBagFull();
    bool HasEntriesLeft(const StageDef& stage);    // always without a limit, and for developers who play for free
}
