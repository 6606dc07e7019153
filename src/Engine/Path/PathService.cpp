/*
 * Queues path requests and answers them in order, on the first grid if there is one and otherwise
 * on the mesh. PathRequester::Start withdraws the requester's earlier request before queueing the
 * new one. Nothing is searched until ProcessNow, which stores each result in the path and then
 * tells the listeners.
 */
#include "Engine/Path/PathService.h"

#include "Engine/Path/GridSearch.h"

void PathRequester::Start(GridPathRef path)
{
    Cancel();
    PathService::Get().Request(std::move(path), this);
}
void PathRequester::Cancel() { PathService::Get().Withdraw(this); }

PathService& PathService::Get()
{
    static auto& service = *new PathService;    // requesters may outlive every other static
    return service;
}

GridGraph& PathService::AddGridGraph() { return *_graphs.emplace_back(std::make_unique<GridGraph>()); }

void PathService::RemoveGraph(const GridGraph* graph)
{
    // The graph is destroyed with its nodes, so node pointers into it end here. Searches use the
    // first graph left.
    std::erase_if(_graphs, [graph](const auto& owned) { return owned.get() == graph; });
}

GridNode* PathService::FindNearest(Vec3 position)
{
    for (const auto& graph : _graphs)
        if (GridNode* node = graph->FindNearest(position))
            return node;
    return nullptr;
}

void PathService::Request(GridPathRef path, PathRequester* requester) { _queue.push_back({std::move(path), requester}); }

void PathService::Withdraw(const PathRequester* requester)
{
    // Holders of a path still see its state, so it is failed before its entry goes. No callback
    // runs. A null requester would match all requests made without one.
    for (const Waiting& waiting : _queue)
        if (waiting.requester == requester)
            waiting.path->Fail();
    std::erase_if(_queue, [requester](const Waiting& waiting) { return waiting.requester == requester; });
}

void PathService::SearchMesh(GridPath& path) const
{
    // Only start and end count here; blockers, tag mask and node cap are not applied.
    if (mesh.IsEmpty())
        return path.Fail();
    std::vector<Vec3> way = mesh.FindPath(path.start, path.end);
    if (way.empty())
        return path.Fail();
    path.Complete(std::move(way));
}

// Whoever hears of a path may ask for the next one, which is then found in the same call.
void PathService::ProcessNow()
{
    while (!_queue.empty()) {
        // The entry leaves the queue before anyone is told, because listeners may add or withdraw
        // requests. The local copy keeps the path alive meanwhile.
        const Waiting next = std::move(_queue.front());
        _queue.erase(_queue.begin());
        if (!_graphs.empty())
            GridSearch(*_graphs.front(), *next.path).Run();
        else
            SearchMesh(*next.path);
        // The path's own callback runs before the requester's event, and both also run for failed
        // paths.
        if (next.path->onComplete)
            next.path->onComplete(*next.path);
        if (next.requester)
            next.requester->onPathComplete.Raise(next.path);
    }
}
