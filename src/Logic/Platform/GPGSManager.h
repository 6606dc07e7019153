#pragma once
#include <string>

// The games service of Android phones: achievements by the names that PortalSettings has for them. What fails there is logged, and
// the game goes on.
namespace GPGSManager {
    void AddAchievement(const std::string& achId, int value);
    void UnlockAchievement(const std::string& achId);
    void ShowAchievementsUI();
    void JoinKingdom();    // unlocks the one for members of a guild
    void CancelPGS();      // the player doesn't want to sign in there: remembered for good
}
