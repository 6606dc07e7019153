#pragma once
#include "Engine/Base/Delegate.h"
#include "Engine/Path/GridPath.h"
#include "Engine/Path/WalkableArea.h"

#include <array>

// Asks for paths on behalf of one walker and tells its listeners when one is done, failed or not.
class PathRequester {
public:
    Event<const GridPathRef&> onPathComplete;

    PathRequester() = default;
    PathRequester(const PathRequester&) = delete;
    PathRequester& operator=(const PathRequester&) = delete;
    ~PathRequester() { Cancel(); }

    void Start(GridPathRef path);    // in place of one that is still under way
    void Cancel();                   // what is under way fails, and nobody hears of it
};

// Finds ways on the grid of the current room, or on a mesh. Requests wait in a queue until it is processed; every search finishes
// within the call. The same requests give the same ways on every machine.
class PathService {
public:
    static PathService& Get();
    static PathService& Instance() { return Get(); }

    std::array<std::string, 32> tagNames;
    WalkableArea mesh;    // ways are found on it while there is no grid

    GridGraph& AddGridGraph();
    void RemoveGraph(const GridGraph* graph);
    const std::vector<std::unique_ptr<GridGraph>>& GetGraphs() const { return _graphs; }
    GridNode* FindNearest(Vec3 position);    // on any graph; none off the grid

    void Request(GridPathRef path, PathRequester* requester = nullptr);
    void Withdraw(const PathRequester* requester);
    void ProcessNow();

private:
    struct Waiting {
        GridPathRef path;
        PathRequester* requester;
    };
    void SearchMesh(GridPath& path) const;

    std::vector<std::unique_ptr<GridGraph>> _graphs;
    std::vector<Waiting> _queue;
};
