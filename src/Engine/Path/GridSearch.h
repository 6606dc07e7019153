#pragma once
#include "Engine/Path/GridPath.h"

// One best-first search. The next node is the one with the shortest way to it plus distance left, in thousandths; of
// equal ones the one with less left, then the one found first. Keeps its lists between searches: one at a time, on the
// main thread.
class GridSearch {
public:
    GridSearch(GridGraph& graph, GridPath& path) : _graph(graph), _path(path) {}
    void Run();

private:
    struct Mark {               // what the search knows of a node
        uint32_t search = 0;    // which search wrote it
        int way = 0, rest = 0;
        const GridNode* from = nullptr;
        bool isDone = false;
    };
    struct Open {
        int length, rest, order;
        GridNode* node;
    };

    Mark& MarkOf(const GridNode& node);
    void OpenNeighbours(const GridNode& node);
    GridNode* TakeBest();    // none when nothing is open
    void Finish(const GridNode* last, GridPath::State state);

    GridGraph& _graph;
    GridPath& _path;
    const GridNode* _end = nullptr;
    int _order = 0;
    static std::vector<Mark> _marks;
    static std::vector<Open> _open;
    static uint32_t _search;
};
