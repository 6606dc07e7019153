#pragma once
#include "Engine/Base/Vec.h"

// Where one can walk: a union of flat convex pieces, which are connected where they touch or overlap. Everything is
// measured from above; answers take their height from the piece they lie on.
class WalkableArea {
public:
    static WalkableArea& Current();    // of the loaded scenes
    // The number of a kind of ground, -1 when unknown. There is one: "Walkable".
    static int FindKind(std::string_view name) { return name == "Walkable" ? 0 : -1; }

    int AddPiece(std::vector<Vec3> corners);    // three or more in either turn; answers its id
    int AddRectangle(Vec3 center, float width, float depth, float heading = 0);
    void RemovePiece(int id);
    void Clear();
    bool IsEmpty() const { return _pieces.empty(); }

    // The walkable point nearest to the position, none beyond the distance.
    std::optional<Vec3> FindNearest(Vec3 position, float maxDistance) const;
    // The nearest point of the area's outer edge.
    std::optional<Vec3> FindClosestEdge(Vec3 position) const;
    // The corners of the shortest way; the first one is the start. Empty when there is none. Both ends are taken to the
    // nearest walkable points first.
    std::vector<Vec3> FindPath(Vec3 from, Vec3 to) const;

private:
    struct Point {
        double x, z;
    };
    struct Span {
        double from, to;
    };    // of a line whose ends are 0 and 1
    struct Piece {
        int id;
        std::vector<Vec3> corners;    // against the clock, seen from above

        // The part of the line that lies at least this far inside; a negative margin reaches out over the edges.
        std::optional<Span> Cut(Point a, Point b, double margin) const;
        Vec3 WithHeight(Point point) const;
    };

    std::vector<Span> Covered(Point a, Point b, double margin) const;    // in order, without overlaps
    bool CanSee(Point a, Point b) const;
    const Piece* FindPiece(Point point) const;
    template<class F> void ForEdges(F&& visit) const;
    void FindTurns() const;
    std::vector<int> ShortestWay(const std::vector<Point>& points, const std::vector<std::vector<int>>& seen) const;

    std::vector<Piece> _pieces;
    int _lastId = 0;
    // Where a shortest way can turn, and which of these places see each other. Worked out at the first path after a change.
    mutable std::vector<Point> _turns;
    mutable std::vector<std::vector<int>> _seen;
    mutable bool _isOld = true;
};
