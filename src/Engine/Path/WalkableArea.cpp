/*
 * Finds ways over an area made of flat convex pieces, seen from above with x and z. Piece::Cut is
 * the base: it tells which part of a line lies in a piece, and CanSee, FindPiece and Covered are
 * built on it. ForEdges uses Covered to find the outer edges, whose ends become the turning
 * points. FindPath moves both ends onto the area, tries the straight line, and otherwise links the
 * ends to the turning points and takes the shortest way. Changing the pieces sets _isOld, and the
 * turning points are rebuilt when a path next needs them.
 */
#include "Engine/Path/WalkableArea.h"

#include <algorithm>
#include <limits>

// Lines that run along an edge, or through a corner, still count as inside.
static constexpr double slack = 1e-4;

WalkableArea& WalkableArea::Current()
{
    static WalkableArea area;
    return area;
}

// Corners may come in either direction, but must form a convex outline of at least three, since
// Cut treats each edge as a half-plane and WithHeight reads the first three.
int WalkableArea::AddPiece(std::vector<Vec3> corners)
{
    double twiceArea = 0;
    for (size_t i = 0; i < corners.size(); i++) {
        const Vec3 a = corners[i], b = corners[(i + 1) % corners.size()];
        twiceArea += double(a.x) * b.z - double(b.x) * a.z;
    }
    // Cut and ForEdges take the inside to be where this sum is positive, so an outline running the
    // other way is reversed.
    if (twiceArea < 0)
        std::ranges::reverse(corners);
    _pieces.push_back({++_lastId, std::move(corners)});
    _isOld = true;
    return _lastId;
}

int WalkableArea::AddRectangle(Vec3 center, float width, float depth, float heading)
{
    const Quat turn = Quat::Euler({0, heading, 0});
    std::vector<Vec3> corners;
    // Width 4 and depth 2 put the corners at 2 and 1 to either side of the centre, before turning.
    for (const auto& [x, z] : {std::pair{-1, -1}, {1, -1}, {1, 1}, {-1, 1}})
        corners.push_back(center + turn * Vec3{float(x) * width / 2, 0, float(z) * depth / 2});
    return AddPiece(std::move(corners));
}

void WalkableArea::RemovePiece(int id)
{
    std::erase_if(_pieces, [id](const Piece& piece) { return piece.id == id; });
    _isOld = true;
}
void WalkableArea::Clear()
{
    // _lastId is kept, so an old id cannot remove a piece added later.
    _pieces.clear();
    _isOld = true;
}

// Returns the part of the line from a to b inside the piece, as fractions from 0 to 1. A positive
// margin shrinks the piece and a negative one widens it. Each edge in turn trims the span.
std::optional<WalkableArea::Span> WalkableArea::Piece::Cut(Point a, Point b, double margin) const
{
    Span span{0, 1};
    for (size_t i = 0; i < corners.size(); i++) {
        const Vec3 from = corners[i], to = corners[(i + 1) % corners.size()];
        const double x = double(to.x) - from.x, z = double(to.z) - from.z, length = std::sqrt(x * x + z * z);
        // Two equal corners in a row make an edge without direction, and dividing by its length
        // would fail.
        if (length == 0)
            continue;
        const auto depth = [&](Point p) { return (x * (p.z - from.z) - z * (p.x - from.x)) / length - margin; };
        const double atA = depth(a), atB = depth(b);
        if (atA < 0 && atB < 0)
            return std::nullopt;
        // Depths of -1 at a and 3 at b mean the line enters at -1 / -4 = 0.25. For a single point
        // both depths are equal, so neither division is reached.
        if (atA < 0)
            span.from = std::max(span.from, atA / (atA - atB));
        else if (atB < 0)
            span.to = std::min(span.to, atA / (atA - atB));
    }
    // The span is reversed when the line passes a corner outside, leaving one edge's inner side
    // before reaching another's.
    return span.from <= span.to ? std::optional(span) : std::nullopt;
}

// Takes the height from the plane through the first three corners. If those lie in one line seen
// from above, the plane has no single height there and the first corner's is used.
Vec3 WalkableArea::Piece::WithHeight(Point point) const
{
    const Vec3 first = corners[0], normal = Cross(corners[1] - first, corners[2] - first);
    const float x = float(point.x), z = float(point.z);
    const float rise = normal.y == 0 ? 0 : (normal.x * (x - first.x) + normal.z * (z - first.z)) / normal.y;
    return {x, first.y - rise, z};
}

std::vector<WalkableArea::Span> WalkableArea::Covered(Point a, Point b, double margin) const
{
    std::vector<Span> spans;
    for (const Piece& piece : _pieces)
        if (const auto span = piece.Cut(a, b, margin))
            spans.push_back(*span);
    // Sorted by start, each span can only join the last merged one: 0 to 0.4, 0.3 to 0.6 and 0.8
    // to 1 become 0 to 0.6 and 0.8 to 1.
    std::ranges::sort(spans, {}, &Span::from);
    std::vector<Span> merged;
    for (const Span& span : spans)
        if (merged.empty() || span.from > merged.back().to + 1e-9)
            merged.push_back(span);
        else
            merged.back().to = std::max(merged.back().to, span.to);
    return merged;
}

bool WalkableArea::CanSee(Point a, Point b) const
{
    double seen = 0;    // of the line, piece by piece
    // Pieces come in no useful order, so passes repeat until the end is reached or one adds
    // nothing. With 0.5 to 1 stored before 0 to 0.5, the first pass gets to 0.5 and the second to
    // 1.
    for (double before = -1; seen < 1 && seen > before;) {
        before = seen;
        for (const Piece& piece : _pieces)
            if (const auto span = piece.Cut(a, b, -slack); span && span->from <= seen + 1e-9)
                seen = std::max(seen, span->to);
    }
    return seen >= 1;
}

const WalkableArea::Piece* WalkableArea::FindPiece(Point point) const
{
    // A point is cut as a line without length. Where pieces overlap, the first stored one wins and
    // gives the height.
    const auto found =
        std::ranges::find_if(_pieces, [&](const Piece& piece) { return piece.Cut(point, point, -slack).has_value(); });
    return found == _pieces.end() ? nullptr : &*found;
}

// The parts of the pieces' edges behind which nothing is walkable, as visit(piece, from, to).
template<class F> void WalkableArea::ForEdges(F&& visit) const
{
    static constexpr double outside = 1e-3;
    for (const Piece& piece : _pieces)
        for (size_t i = 0; i < piece.corners.size(); i++) {
            const Vec3 from = piece.corners[i], to = piece.corners[(i + 1) % piece.corners.size()];
            const double x = double(to.x) - from.x, z = double(to.z) - from.z, length = std::sqrt(x * x + z * z);
            if (length == 0)
                continue;
            const auto at = [&](double t) { return Point{from.x + x * t, from.z + z * t}; };
            // Shifts the edge slightly outwards. The piece itself does not cover the shifted line,
            // so whatever does is a neighbour.
            const auto beyond = [&](Point p) { return Point{p.x + z / length * outside, p.z - x / length * outside}; };
            double start = 0;
            // The gaps between covered spans are the outer parts: cover from 0.2 to 0.5 leaves 0
            // to 0.2 and 0.5 to 1.
            for (const Span& span : Covered(beyond(at(0)), beyond(at(1)), 0)) {
                if (span.from > start)
                    visit(piece, at(start), at(span.from));
                start = span.to;
            }
            if (start < 1)
                visit(piece, at(start), at(1));
        }
}

std::optional<Vec3> WalkableArea::FindClosestEdge(Vec3 position) const
{
    double nearest = std::numeric_limits<double>::max();
    std::optional<Vec3> found;
    ForEdges([&](const Piece& piece, Point a, Point b) {
        const double x = b.x - a.x, z = b.z - a.z;
        // The clamp keeps the foot of the perpendicular on this stretch, so beyond its ends the
        // nearer end counts.
        const double t = std::clamp(((position.x - a.x) * x + (position.z - a.z) * z) / (x * x + z * z), 0.0, 1.0);
        const Point point{a.x + x * t, a.z + z * t};
        const double away = (point.x - position.x) * (point.x - position.x) + (point.z - position.z) * (point.z - position.z);
        if (away < nearest) {
            nearest = away;
            found = piece.WithHeight(point);
        }
    });
    return found;
}

std::optional<Vec3> WalkableArea::FindNearest(Vec3 position, float maxDistance) const
{
    // maxDistance matters only for positions off the pieces; over a piece, just the height is
    // replaced.
    if (const Piece* piece = FindPiece({position.x, position.z}))
        return piece->WithHeight({position.x, position.z});
    const auto edge = FindClosestEdge(position);
    return edge && (*edge - position).Flat().Length() <= maxDistance ? edge : std::nullopt;
}

// The outer corners: all places where two outer edges meet. A way around them never turns elsewhere.
void WalkableArea::FindTurns() const
{
    _isOld = false;
    _turns.clear();
    const auto add = [this](Point point) {
        const auto isHere = [&](Point other) { return std::abs(point.x - other.x) + std::abs(point.z - other.z) < slack; };
        // Neighbouring edges share their ends, so each place is kept once.
        if (std::ranges::none_of(_turns, isHere))
            _turns.push_back(point);
    };
    ForEdges([&](const Piece&, Point a, Point b) {
        add(a);
        add(b);
    });
    _seen.assign(_turns.size(), {});
    for (size_t i = 0; i < _turns.size(); i++)
        for (size_t j = 0; j < i; j++)
            if (CanSee(_turns[i], _turns[j])) {
                _seen[i].push_back(int(j));
                _seen[j].push_back(int(i));
            }
}

// From the point before the last to the last one; empty when they are not connected.
std::vector<int> WalkableArea::ShortestWay(const std::vector<Point>& points, const std::vector<std::vector<int>>& seen) const
{
    const size_t count = points.size(), start = count - 2, end = count - 1;
    std::vector<double> lengths(count, std::numeric_limits<double>::max());
    std::vector<int> from(count, -1);
    std::vector<bool> isDone(count);
    lengths[start] = 0;
    while (true) {
        size_t best = count;
        // Points not reached yet hold the maximum and are never picked. If none can be picked, the
        // end is cut off from the start.
        for (size_t i = 0; i < count; i++)
            if (!isDone[i] && lengths[i] < (best == count ? std::numeric_limits<double>::max() : lengths[best]))
                best = i;
        if (best == count)
            return {};
        // No remaining point has a shorter way, so the way to the end is final as soon as it is
        // picked.
        if (best == end)
            break;
        isDone[best] = true;
        for (const int next : seen[best]) {
            const double x = points[size_t(next)].x - points[best].x, z = points[size_t(next)].z - points[best].z;
            const double length = lengths[best] + std::sqrt(x * x + z * z);
            if (length < lengths[size_t(next)]) {
                lengths[size_t(next)] = length;
                from[size_t(next)] = int(best);
            }
        }
    }
    std::vector<int> way;
    // The start keeps -1 as its predecessor, which stops the walk back.
    for (int i = int(end); i >= 0; i = from[size_t(i)])
        way.insert(way.begin(), i);
    return way;
}

std::vector<Vec3> WalkableArea::FindPath(Vec3 from, Vec3 to) const
{
    constexpr float anywhere = std::numeric_limits<float>::max();
    // Without a distance limit, an end off the area moves to its closest outer edge. The way
    // therefore begins and ends at these places, not at the positions given.
    const auto start = FindNearest(from, anywhere), end = FindNearest(to, anywhere);
    if (!start || !end)
        return {};
    const Point a{start->x, start->z}, b{end->x, end->z};
    if (CanSee(a, b))
        return {*start, *end};
    if (_isOld)
        FindTurns();

    // Copies, because the two ends belong to this request only and the stored turning points serve
    // later ones.
    std::vector<Point> points = _turns;
    std::vector<std::vector<int>> seen = _seen;
    // The order matters: ShortestWay expects the start second to last and the end last. They need
    // no link to each other, as the straight line has already failed.
    for (const Point end : {a, b}) {
        const int index = int(points.size());
        std::vector<int>& own = seen.emplace_back();
        for (int i = 0; i < int(_turns.size()); i++)
            if (CanSee(end, _turns[size_t(i)])) {
                own.push_back(i);
                seen[size_t(i)].push_back(index);
            }
        points.push_back(end);
    }
    std::vector<Vec3> corners;
    for (const int i : ShortestWay(points, seen)) {
        const Piece* piece = FindPiece(points[size_t(i)]);
        corners.push_back(
            piece ? piece->WithHeight(points[size_t(i)]) : Vec3{float(points[size_t(i)].x), 0, float(points[size_t(i)].z)});
    }
    return corners;
}
