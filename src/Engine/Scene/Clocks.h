#pragma once
#include <cstdint>

// The five clocks. All in seconds and in double, so that they do not stall after days.
struct Clocks {
    double game = 0;        // scaled: stands still at time scale 0
    float gameDelta = 0;    // of this frame; inside a fixed step it is the step's own 0.05
    double unscaled = 0;    // real frame times added up
    float unscaledDelta = 0;
    double lastFixedStep = 0;    // game time of the last fixed step
    float timeScale = 1;
    uint32_t frame = 0;    // counted from 1
    int targetFrameRate = 60;

    static constexpr float fixedStep = 0.05f;
    double RealSinceStart() const;    // seconds since the process began, read at the call
};
extern Clocks clocks;

// Ticks that come every 50 ms, 100 ms, 1 s, 5 s, 10 s and 60 s of unscaled time, at most one step of 50 ms a frame;
// missed ones are dropped. Screens, scene managers and the main frame each have one.
class LazyClock {
public:
    enum Tick : uint8_t { Ms50 = 1, Ms100 = 2, S1 = 4, S5 = 8, S10 = 16, S60 = 32 };
    uint8_t Advance(double unscaledNow);    // the ticks that are due in this frame, none mostly
    void Reset() { *this = {}; }

private:
    double _next = 0;
    uint32_t _count = 0;
};
