/*
 * Measures real time on the steady clock and turns a caller's unscaled time into slower and slower
 * ticks by counting steps of 50 ms.
 */
#include "Engine/Scene/Clocks.h"

#include <chrono>

Clocks clocks;

static const auto processStart = std::chrono::steady_clock::now();

double Clocks::RealSinceStart() const
{
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - processStart).count();
}

uint8_t LazyClock::Advance(double unscaledNow)
{
    if (_next >= unscaledNow)
        return 0;
    _next += 0.05;
    // With _next at 1.00 and now at 1.30, 1.05 is already past, so _next becomes 1.30.
    if (_next < unscaledNow)
        _next = unscaledNow;
    _count++;
    static constexpr struct {
        uint32_t every;
        Tick tick;
    } ticks[] = {{1, Ms50}, {2, Ms100}, {20, S1}, {100, S5}, {200, S10}, {1200, S60}};
    uint8_t due = 0;
    for (const auto& [every, tick] : ticks)
        if (_count % every == 0)
            due |= tick;
    return due;
}
