#pragma once
#include "Framework/Time/DateTime.h"

namespace QuestUtil {
    // The time of day that decides which missions can be done: the server's, and without one the player's own.
    TimeSpan GetTimeOfMissions();
}
