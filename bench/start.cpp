#include <benchmark/benchmark.h>

#include <cstdlib>

// From the start of the process to its first picture on disk, without a display.
static void StartToFirstPicture(benchmark::State& state)
{
    for (auto _ : state)
        if (std::system("build/release/embervale --headless --frames 1 --picture build/first.png --data build/bench-data") != 0)
            return state.SkipWithError("run it in the root of the repository, after ./play");
}
BENCHMARK(StartToFirstPicture)->Unit(benchmark::kMillisecond)->Iterations(10)->UseRealTime();
