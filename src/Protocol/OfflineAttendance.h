#pragma once
#include "Entity/RewardTables.h"

// What attendance brings without a server: one book of 28 days, and a week of welcome.
namespace OfflineAttendance {
    constexpr int daysOfWelcome = 7;

    std::vector<AttentionRewardInfo> MakeDays();
    std::vector<AttentionAccRewardInfo> MakeSums();    // for so many days in all
    std::vector<AttentionRewardBaseInfo> MakeWelcome();
}
