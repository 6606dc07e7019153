#pragma once
#include "Engine/Base/Registry.h"

// Where the player's guild stands in the league.
struct LeagueStatus {
    int eventId = 0;
    int64_t endTime = 0;
    int level = 0, groupId = 0, rank = 0, area = 0, castle = 0;
    FIELDS(LeagueStatus, eventId, endTime, level, groupId, rank, area, castle)
};
