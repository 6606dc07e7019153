#pragma once
#include "Framework/Time/DateTime.h"

#include <optional>
#include <vector>

// When the arena's season ends. Seasons come every week or every month, from one day and hour to another.
namespace ArenaSeason {
    struct Clock {
        std::optional<TimeSpan> left;    // none: what was shown last stays
        bool isClosed = false;           // between two seasons
    };
    // What the arena shows at a moment of the server's day.
    Clock Get(DateTime now);

    struct Moment {
        int day = 0, hour = 0;
    };
    // Days of the week, from Monday 0
    bool IsWeeklyBreak(Moment begin, Moment end, DateTime now);
    TimeSpan GetWeeklyTimeLeft(Moment begin, Moment end, DateTime now);
    // Days of the month, from 1 to 28
    bool IsMonthlyOpen(Moment begin, Moment end, DateTime now);
    TimeSpan GetMonthlyTimeLeft(Moment begin, Moment end, DateTime now);
}
