// What a quiet frame of the realm costs: nobody touches anything, and nothing is drawn.
#include "Engine/Scene/Loop.h"
#include "tests/App/Road.h"

#include <benchmark/benchmark.h>

static void StandsInTheRealm(benchmark::State& state)
{
    Road road;
    road.Start();
    road.Tap("_enterExploreBtn");    // closes what greets the player
    road.GoHome();
    for (auto _ : state)
        loop::RunFrame(1 / 60.0);
}
BENCHMARK(StandsInTheRealm)->Unit(benchmark::kMicrosecond);
