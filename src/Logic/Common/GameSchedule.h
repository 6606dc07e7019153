#pragma once
#include "Framework/Time/DateUtil.h"

// Times that hang on the game's tables and texts.
namespace DateUtil {
    struct TimeRange {
        TimeSpan open, close;
    };

    // When the guild war is open, in a zone of the given offset or in the device's. Slots count from 1; the hours stand in the
    // war's own zone, so they may lie before 0:00.
    TimeRange CalcGWarTimeRange(int gwarTimeIdx, int64_t utcOffsetMsc);
    TimeRange CalcGWarLocalTimeRange(int gwarTimeIdx);
    std::string GetGuildBattleFieldTime(int gwarTimeIdx);    // "12:00~14:00"

    std::string TimeAgoToString(TimeSpan ts);    // "{0} minutes ago", in the largest unit that fits
}

namespace QvUtil {
    // Which day the weekly dungeons have: it begins at the reset hour of the server's zone. Sunday is 0.
    int DetermineWeeklyDungeonDayOfWeek();
}
