// What heroes cost on the processor: coming to life, and moving for a frame.
#include "Engine/Scene/Loop.h"
#include "Engine/Scene/World.h"
#include "View/Model/CharacterModel.h"
#include "View/Model/ModelLoader.h"

#include <benchmark/benchmark.h>

static constexpr const char* heroes[] = {
    "Bram", "Orrin", "Rhea", "Ysolde", "Aldis", "Tamsin", "Roderic", "Lune", "Corin", "Nim", "Sigrun", "Yew"};

static void MakeAHero(benchmark::State& state)
{
    size_t next = 0;
    // The time covers loading and destroying together. The remainder walks through the names in
    // turn, so the thirteenth pass loads the first hero again.
    for (auto _ : state)
        world::DestroyNow(GameViewUtil::LoadModel(heroes[next++ % std::size(heroes)])->GetObject());
    loop::Shutdown();
}
BENCHMARK(MakeAHero)->Unit(benchmark::kMicrosecond);

static void TwelveHeroesRun(benchmark::State& state)
{
    // The returned models are not kept here; they stay in the scene and the frames below move
    // them.
    for (const char* hero : heroes)
        GameViewUtil::LoadModel(hero)->OnChangeActionState(ActorState::Move, 0);
    for (auto _ : state)
        loop::RunFrame(0.016);
    // The library may call a benchmark several times to settle its number of passes, so the scene
    // is cleared before returning.
    loop::Shutdown();
}
BENCHMARK(TwelveHeroesRun)->Unit(benchmark::kMicrosecond);
