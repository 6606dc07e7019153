// What a way across a room costs when the goal is taken, as in nearly every approach of a battle.
#include "Engine/Path/PathService.h"
#include "Engine/Path/WalkableArea.h"

#include <benchmark/benchmark.h>

static void ApproachOnTheGrid(benchmark::State& state)
{
    PathService& service = PathService::Get();
    GridGraph& graph = service.AddGridGraph();
    // 40 nodes of 0.3 make a grid 12 long on each side.
    graph.width = graph.depth = 40;
    graph.nodeSize = 0.3f;
    graph.Scan();
    for (auto _ : state) {
        const auto path = GridPath::Take<GridPath>();
        path->start = {-5, 0, 0};
        path->end = {4, 0, 1};
        // The limit ends the search after 200 of the 1,600 nodes; with a taken goal it could
        // otherwise go on much longer.
        path->maxSearchedNodes = 200;
        path->allowsPartial = true;
        // The first blocker stands on the goal itself, at 4 and 1. The others trail back towards
        // the start: i = 4 is at 2.8 and 0.6, the last at x = 1.
        for (int i = 0; i < 11; i++)
            path->blockers.push_back({4 - 0.3f * float(i), 1 - 0.4f * float(i % 3), 1});
        service.Request(path);
        // Searches at once, so the waypoints can be read on the next line.
        service.ProcessNow();
        benchmark::DoNotOptimize(path->waypoints.size());
    }
    // The service is shared and outlives this function, so the graph is taken out again.
    service.RemoveGraph(&graph);
}
BENCHMARK(ApproachOnTheGrid)->Unit(benchmark::kMicrosecond);

static void WalkThroughSixRooms(benchmark::State& state)
{
    WalkableArea area;
    for (int i = 0; i < 6; i++) {
        area.AddRectangle({float(i) * 16, 0, 0}, 12, 12);
        // Rooms are 12 wide and 16 apart, which leaves gaps of 4; a passage 6 long bridges each.
        // Passages lie in turn at -3 and 3, so the way has to bend.
        area.AddRectangle({float(i) * 16 + 8, 0, i % 2 ? 3.0f : -3.0f}, 6, 2);
    }
    for (auto _ : state)
        benchmark::DoNotOptimize(area.FindPath({0, 0, 0}, {80, 0, 0}));
}
BENCHMARK(WalkThroughSixRooms)->Unit(benchmark::kMicrosecond);
