// What the map of the guild war costs: 400 tiles with armies on a hundred. Nothing is drawn.
#include "Engine/Scene/Loop.h"
#include "Entity/GuildwarChange.h"
#include "Logic/Guildwar/GwarGameStatus.h"
#include "Ports/IGuildwarManager.h"
#include "Protocol/GuildwarCommands.h"
#include "View/Guildwar/GuildwarSceneManager.h"
#include "tests/App/Road.h"

#include <benchmark/benchmark.h>

// Brings the game to the open map before anything is timed. The status is requested first, then
// the scene is loaded with the same map number.
static void OpenGreatMap(Road& road)
{
    constexpr int greatMap = 1;
    road.Start();
    road.Wait(1);
    NetSend(NetGetGuildwarStatus(greatMap, NetGetGuildwarStatus::UsageType::GuildwarPlay));
    ISceneLoadingManager::Get().LoadScene(SceneNames::Guildwar, std::make_shared<GuildwarSceneParam>(greatMap));
    road.WaitFor(UiId::GuildwarMainUi, 10);
    // One more second after the screen appears keeps the end of its opening out of the measured
    // frames.
    road.Wait(1);
}

static void LooksAtTheWar(benchmark::State& state)
{
    Road road;
    OpenGreatMap(road);
    for (auto _ : state)
        loop::RunFrame(1 / 60.0);
}
BENCHMARK(LooksAtTheWar)->Unit(benchmark::kMicrosecond);

// From the server's news to the next picture.
static void FiftySpotsChangeHands(benchmark::State& state)
{
    constexpr size_t count = 50;
    Road road;
    OpenGreatMap(road);
    IGuildwarManager& war = IGuildwarManager::Get();
    int winner = 0;
    for (auto _ : state) {
        // The winner goes 1, 2, 3, 0 and round again. With a constant one, later passes would hand
        // the spots to the team that already holds them.
        winner = (winner + 1) % 4;
        GuildwarStatusChange change;
        auto& spots = change.spotDataArray.emplace();
        // i grows only for spots that have hps and are no base, because the tests before it fail
        // first for the others. Of those spots the 1st, 6th, 11th and so on are taken, which
        // spreads the changes over the map, until the list holds 50.
        for (size_t i = 0; const auto& spot : war.gameStatus()->spotStats)
            if (!spot->hps.empty() && !war.GetTileAttrib(spot->x, spot->y)->IsBase() && i++ % 5 == 0 && spots.size() < count)
                spots.push_back({.x = spot->x,
                    .y = spot->y,
                    .occupationCount = spot->occupationCount + 1,
                    .occuTeam = IntChangeOldNow(spot->occuTeam, winner),
                    .seqNo = spot->seqNo});
        // The news goes straight to the manager, so no network time is measured; the frame after
        // it brings the change to the screen.
        war.OnGuildwarNoti(change);
        loop::RunFrame(1 / 60.0);
    }
}
BENCHMARK(FiftySpotsChangeHands)->Unit(benchmark::kMicrosecond);
