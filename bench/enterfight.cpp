// How long a player waits between the popup of a stage and its fight: two touches, the party's screen, and the loading.
#include "tests/App/Road.h"

#include <benchmark/benchmark.h>

#include <chrono>

using Clock = std::chrono::steady_clock;

static void EntersFight(benchmark::State& state)
{
    for (auto _ : state) {
        Road road;
        road.Start();
        road.Tap("_enterExploreBtn");
        road.TapStage(10101);
        road.WaitFor(UiId::BattleReadyPopupUi, 10);
        double seconds = 0;    // a frame is never shorter than its share of the game's time
        Clock::time_point last = Clock::now();
        road.onFrame = [&] {
            const Clock::time_point now = Clock::now();
            seconds += std::max(Road::frame, std::chrono::duration<double>(now - last).count());
            last = now;
        };
        road.Tap("_battleReadyBt");
        road.Tap("Start");
        road.WaitFor(UiId::BattleMainUi, 10);
        road.onFrame = nullptr;
        state.SetIterationTime(seconds);
    }
}
BENCHMARK(EntersFight)->Unit(benchmark::kMillisecond)->Iterations(5)->UseManualTime();
