#pragma once
#include <optional>
#include <string>

// Counts the frames of a second. It reads after so much game time, but what it shows are frames of real time.
class FrameRate {
public:
    // Once a frame. A text when it is time for the next reading.
    std::optional<std::string> Count(float interval, int decimals);

private:
    float _sum = 0, _time = 0;
    int _frames = 0;
};
