#pragma once
#include "Framework/Time/ClockManager.h"

// When something happened, as it was stored. A time that lies ahead was stored while the device's date was wrong. It is never
// believed: it counts as long ago, so that it locks nobody out of anything. Whoever keeps such times asks here before he compares one.
inline int64_t ToPast(int64_t storedTime, int64_t now = ClockManager::serverTime())
{
    constexpr int64_t hour = 3'600'000;    // clocks differ a little
    return storedTime > now + hour ? 0 : storedTime;
}
