/*
 * Stores play times in minutes and widens them before multiplying, as 35792 minutes would overflow
 * an int.
 */
#pragma once
#include "DB/DBBase.h"

struct EventPlayTimeDef {
    int id = 0, playTimeMin = 0;
    FIELDS(EventPlayTimeDef, id, playTimeMin)

    int64_t playTimeMsec() const { return int64_t(playTimeMin) * 60000; }
};

class EventPlayTimeDB : public DictionaryDB<EventPlayTimeDB, EventPlayTimeDef> {};
