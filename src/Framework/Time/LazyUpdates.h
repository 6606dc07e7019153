#pragma once
#include "Engine/Scene/Clocks.h"
#include "Framework/Time/LazyUpdateType.h"

// Advances the clock and calls for each period that is due, shortest first.
template<class F> void RunLazyUpdates(LazyClock& clock, F&& onLazyUpdate)
{
    using enum LazyUpdateType;
    static constexpr struct {
        LazyClock::Tick tick;
        LazyUpdateType type;
    } periods[] = {{LazyClock::Ms50, Every50ms}, {LazyClock::Ms100, Every100ms}, {LazyClock::S1, Every1s},
        {LazyClock::S5, Every5s}, {LazyClock::S10, Every10s}, {LazyClock::S60, Every60s}};
    const uint8_t due = clock.Advance(clocks.unscaled);
    for (const auto& [tick, type] : periods)
        if (due & tick)
            onLazyUpdate(type);
}
