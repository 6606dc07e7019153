#pragma once
#include <string>
#include <string_view>

// Marks in texts that are worked out when a text is shown. "[LocalTime]21:00[/LocalTime]" is a time of day in the server's
// zone and reads as the device's.
namespace QvTextSymbols {
    std::string InterpretText(std::string_view text);
}
