#pragma once
#include "Engine/Base/Vec.h"

// One square cell of the grid. Its position is kept in whole thousandths of a unit, so that it is the same everywhere.
struct GridNode {
    int x = 0, y = 0, z = 0;
    bool isWalkable = true;
    uint8_t tag = 0;

    Vec3 GetPosition() const { return Vec3{float(x), float(y), float(z)} / 1000; }
};

// The cells of one room, laid around its centre and turned with it. Set the sizes, then Scan.
class GridGraph {
public:
    int width = 0, depth = 0;    // in cells
    float nodeSize = 1;
    Vec3 center, rotation;    // degrees

    void Scan();                                            // makes all nodes anew, walkable and without tags
    std::vector<GridNode>& GetNodes() { return _nodes; }    // rows along the width
    const std::vector<GridNode>& GetNodes() const { return _nodes; }

    // The node at the position. None when it lies more than one node size off the grid.
    GridNode* FindNearest(Vec3 position);
    // The same, however far off. None only for an empty grid.
    GridNode* FindNearestInside(Vec3 position);
    // Up to eight, always in the order north (the grid's +z), east, south, west, north-east, south-east, south-west,
    // north-west. A diagonal needs a walkable node beside it.
    template<class F> void ForNeighbours(const GridNode& node, F&& visit)
    {
        const int index = int(&node - _nodes.data()), x = index % width, z = index / width;
        for (int i = 0; i < 8; i++) {
            const int nextX = x + _steps[i].x, nextZ = z + _steps[i].z;
            if (nextX < 0 || nextZ < 0 || nextX >= width || nextZ >= depth)
                continue;
            if (i >= 4 && !_nodes[size_t(z * width + nextX)].isWalkable && !_nodes[size_t(nextZ * width + x)].isWalkable)
                continue;
            visit(_nodes[size_t(nextZ * width + nextX)], i >= 4);
        }
    }

private:
    Vec2 ToCells(Vec3 position) const;

    struct Step {
        int x, z;
    };
    static constexpr Step _steps[8] = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}, {1, 1}, {1, -1}, {-1, -1}, {-1, 1}};
    std::vector<GridNode> _nodes;
    Quat _turn;    // as of the last scan
};
