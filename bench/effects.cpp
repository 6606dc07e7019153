// What effects cost: a frame with a hundred of them, and one more from its pool.
#include "Engine/Draw/Camera.h"
#include "Engine/Draw/Particles.h"
#include "Engine/Scene/Loop.h"
#include "Engine/Scene/World.h"
#include "View/Effect/SfxManager.h"
#include "View/Effect/SkillVisualSfxPool.h"
#include "bench/Allocations.h"

#include <benchmark/benchmark.h>

// Builds a template, not an effect in the scene: both benchmarks have their copies made from it,
// by the manager or by the pool.
static Ref<Sfx> MakeSparks()
{
    const Ref<Object> object = world::CreateTemplate("Sparks");
    Particles& sparks = object->Add<Particles>();
    sparks.burst = 40;
    sparks.life = {100, 100};
    return object->Add<Sfx>();
}

static void AHundredEffects(benchmark::State& state)
{
    world::Create("SFX Root");
    const Ref<Camera> camera = world::Create("Camera")->Add<Camera>();
    const Ref<Sfx> sparks = MakeSparks();
    for (int i = 0; i < 100; i++)
        SfxManager::Get().LoadSfx(sparks);
    // One frame before the loop, so that the first frame of the new effects is not measured.
    loop::RunFrame(0.016);
    for (auto _ : state) {
        loop::RunFrame(0.016);
        // Nothing is drawn here, so the meshes are asked for by hand; DoNotOptimize keeps the
        // compiler from dropping the result.
        for (Renderer* renderer : Renderer::All())
            benchmark::DoNotOptimize(renderer->GetMesh(*camera));
    }
    loop::Shutdown();
}
BENCHMARK(AHundredEffects)->Unit(benchmark::kMicrosecond);

static void OneFromThePool(benchmark::State& state)
{
    world::Create("SFX Root");
    const Ref<Sfx> sparks = MakeSparks();
    SkillVisualSfxPool& pool = SkillVisualSfxPool::Get();
    pool.AcquireObj(sparks)->Unload();    // the first one makes the copy
    // Read after the first copy is made, so that copy is not counted. The replaced operator new
    // serves the whole program, so allocations inside the pool count too.
    const int before = allocationCnt;
    for (auto _ : state)
        pool.AcquireObj(sparks)->Unload();
    // kAvgIterations divides by the number of passes: 500 allocations in 1,000 passes show as 0.5.
    state.counters["allocations"] = benchmark::Counter(allocationCnt - before, benchmark::Counter::kAvgIterations);
    loop::Shutdown();
}
BENCHMARK(OneFromThePool)->Unit(benchmark::kNanosecond);
