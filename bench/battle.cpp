// Plays battles of the demo without a window and without sleeping: how they end, the hash of all that happens in them, and how
// much faster than real time they are.
#include "Framework/Text/Format.h"
#include "bench/Allocations.h"
#include "tests/Logic/Battle/DemoBattle.h"

#include <benchmark/benchmark.h>

namespace {
    // Counts what steps allocate in which nobody hears of anything. All that is left is for those who set off on a walk.
    class Measured : public DemoBattle {
    public:
        using DemoBattle::DemoBattle;
        int quietAllocationCnt = 0;

        void Step() override
        {
            const uint64_t before = hash;
            const int cnt = allocationCnt;
            DemoBattle::Step();
            if (hash == before)
                quietAllocationCnt += allocationCnt - cnt;
        }
    };
}

// Arguments: the stage and the level of the heroes.
static void PlayBattle(benchmark::State& state)
{
    double ticks = 0;
    for (auto _ : state) {
        state.PauseTiming();
        Measured battle(int(state.range(0)), int(state.range(1)));
        LogService::enableLog = false;
        battle.Start();
        state.ResumeTiming();
        const VictoryType victory = battle.Fight();
        state.PauseTiming();
        ticks += battle.simul->GetTickCnt();
        state.counters["seconds"] = battle.simul->GetTime();
        state.counters["quietAllocations"] = battle.quietAllocationCnt;
        state.SetLabel(Format("{0}, {1} stars, hash {2:X}", victory, battle.ctx->starCnt, int64_t(battle.hash)));
        battle.simul = nullptr;
        state.ResumeTiming();
    }
    state.counters["ticks/s"] = benchmark::Counter(ticks, benchmark::Counter::kIsRate);
    state.counters["xRealTime"] = benchmark::Counter(ticks / 20, benchmark::Counter::kIsRate);
}
// The last one is a fight against eight at a time.
BENCHMARK(PlayBattle)->Args({10101, 1})->Args({20601, 18})->Args({21101, 15})->Args({500403, 14})->Unit(benchmark::kMillisecond);
