/*
 * Searches a grid from the node nearest the start to the one nearest the end. Run takes the best
 * open node, lets OpenNeighbours record shorter ways to the nodes around it, and repeats until the
 * end, the cap or an empty heap. Finish then follows the `from` links back to build the waypoints.
 * Marks and heap are static and shared by all searches, so one search must not start inside
 * another.
 */
#include "Engine/Path/GridSearch.h"

#include <algorithm>
#include <tuple>

std::vector<GridSearch::Mark> GridSearch::_marks;
std::vector<GridSearch::Open> GridSearch::_open;
uint32_t GridSearch::_search = 0;

void GridSearch::Run()
{
    GridNode* current = _graph.FindNearestInside(_path.start);
    _end = _graph.FindNearestInside(_path.end);
    if (!current)
        return _path.Fail();
    // The marks only grow. Raising the search number makes old ones stale without clearing them.
    _marks.resize(std::max(_marks.size(), _graph.GetNodes().size()));
    _open.clear();
    _search++;
    MarkOf(*current).way = 0;

    GridNode* closest = current;
    for (int searched = 0; searched <= _path.maxSearchedNodes; searched++) {
        _path._searchedNodes = searched + 1;
        MarkOf(*current).isDone = true;
        if (current == _end)
            return Finish(current, GridPath::State::Complete);
        if (MarkOf(*current).rest < MarkOf(*closest).rest)
            closest = current;
        OpenNeighbours(*current);
        current = TakeBest();
        if (!current)
            return _path.Fail();
    }
    // Only the cap leads here. Without allowsPartial the path is Failed but still gets waypoints,
    // so the state has to be checked first.
    Finish(closest, _path.allowsPartial ? GridPath::State::Partial : GridPath::State::Failed);
}

GridSearch::Mark& GridSearch::MarkOf(const GridNode& node)
{
    Mark& mark = _marks[size_t(&node - _graph.GetNodes().data())];
    // A mark from an earlier search is started afresh on first touch, with the largest int
    // standing for "not reached yet".
    if (mark.search != _search) {
        const double x = node.x - _end->x, z = node.z - _end->z;
        mark = {_search, std::numeric_limits<int>::max(), int(std::sqrt(x * x + z * z))};
    }
    return mark;
}

// The standard heap keeps its greatest element on top, so the comparison is reversed to bring up
// the smallest. The order number differs for each entry, which leaves no ties for the library to
// settle in its own way.
static constexpr auto comesLater = [](const auto& a, const auto& b) {
    return std::tie(a.length, a.rest, a.order) > std::tie(b.length, b.rest, b.order);
};

void GridSearch::OpenNeighbours(const GridNode& node)
{
    // A node size of 1 gives 1000 for a straight step and 1414 for a diagonal one.
    const int straight = int(std::lround(_graph.nodeSize * 1000)), diagonal = int(straight * 1.41421356);
    const int way = MarkOf(node).way;
    _graph.ForNeighbours(node, [&](GridNode& next, bool isDiagonal) {
        Mark& mark = MarkOf(next);
        const int length = way + (isDiagonal ? diagonal : straight);
        if (mark.isDone || length >= mark.way)
            return;
        if (!_path.CanEnter(next)) {
            // A refused node is marked done, so it is not asked about again in this search.
            mark.isDone = true;
            return;
        }
        mark.way = length;
        mark.from = &node;
        // An older, longer entry for the same node stays in the heap; TakeBest drops it once the
        // node is done.
        _open.push_back({length + mark.rest, mark.rest, _order++, &next});
        std::ranges::push_heap(_open, comesLater);
    });
}

GridNode* GridSearch::TakeBest()
{
    while (!_open.empty()) {
        std::ranges::pop_heap(_open, comesLater);
        GridNode* node = _open.back().node;
        _open.pop_back();
        if (!MarkOf(*node).isDone)    // else it was found again by a shorter way
            return node;
    }
    return nullptr;
}

void GridSearch::Finish(const GridNode* last, GridPath::State state)
{
    _path._state = state;
    // The start node has no `from`, which ends the walk.
    for (const GridNode* node = last; node; node = MarkOf(*node).from)
        _path.waypoints.push_back(node->GetPosition());
    std::ranges::reverse(_path.waypoints);
    _path.waypoints.front() = _path.start;
    if (state == GridPath::State::Complete)
        _path.waypoints.back() = _path.end;
}
