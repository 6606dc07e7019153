#pragma once
#include "Engine/Ui/UILabel.h"
#include "Framework/Text/Format.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateTime.h"

// Writes the time until a moment of the server's clock: whole days in one label, a clock for the rest in the other. Zeros once it is
// over, "∞" for a moment of 0 or less. For OnInit, and then every second.
inline void ShowTimeLeft(UILabel& days, UILabel& clock, int64_t until, std::string_view clockFormat = "{0:00}:{1:00}:{2:00}")
{
    const TimeSpan left = TimeSpan::FromMilliseconds(std::max<int64_t>(0, until - ClockManager::serverTime()));
    days.SetText(until <= 0 ? "∞" : std::to_string(left.GetDays()));
    clock.SetText(until <= 0 ? "∞" : Format(clockFormat, left.GetHours(), left.GetMinutes(), left.GetSeconds()));
}
