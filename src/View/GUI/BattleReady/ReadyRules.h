#pragma once
#include "Logic/BattleStreakStatus.h"

struct StageDef;

// What all popups before a battle do alike.
namespace readyrules {
    void OpenParty(int partyType, StageId stageId);
    // What stops a battle also stops a streak, which says so itself if it shall. Else the player reads the text.
    void Refuse(BattleStreakCancelReason reason, bool streakTells, std::string_view text);
    bool HasEntriesLeft(const StageDef& stage);    // always without a limit, and for developers who play for free
}
