/*
 * Lays the cell centres of a turned grid out in the world, and turns world positions back into
 * cells. Scan fixes both the node positions and the turn that lookups undo, so a changed size,
 * centre or rotation needs a new Scan before the next lookup.
 */
#include "Engine/Path/GridGraph.h"

#include <algorithm>

void GridGraph::Scan()
{
    // A negative size counts as zero, and without nodes the divisions by width below never run.
    _nodes.assign(size_t(std::max(width, 0)) * size_t(std::max(depth, 0)), {});
    _turn = Quat::Euler(rotation);
    for (size_t i = 0; i < _nodes.size(); i++) {
        // Width 4 and size 1 give centres at -1.5, -0.5, 0.5 and 1.5.
        const float x = (float(i % size_t(width)) + 0.5f - float(width) / 2) * nodeSize;
        const float z = (float(i / size_t(width)) + 0.5f - float(depth) / 2) * nodeSize;
        const Vec3 place = center + _turn * Vec3{x, 0, z};
        _nodes[i].x = int(std::lround(place.x * 1000));
        _nodes[i].y = int(std::lround(place.y * 1000));
        _nodes[i].z = int(std::lround(place.z * 1000));
    }
}

Vec2 GridGraph::ToCells(Vec3 position) const
{
    const Vec3 local = _turn.Inverse() * (position - center);
    return {local.x / nodeSize + float(width) / 2, local.z / nodeSize + float(depth) / 2};
}

GridNode* GridGraph::FindNearest(Vec3 position)
{
    const Vec2 cell = ToCells(position);
    const bool isOff = cell.x < -1 || cell.y < -1 || cell.x > float(width + 1) || cell.y > float(depth + 1);
    return isOff ? nullptr : FindNearestInside(position);
}

GridNode* GridGraph::FindNearestInside(Vec3 position)
{
    if (_nodes.empty())
        return nullptr;
    const Vec2 cell = ToCells(position);
    // With width 4, cell 2.7 becomes 2, while 3.7 is first clamped to 3 and so stays in its row.
    const int x = int(std::clamp(cell.x, 0.0f, float(width - 1))), z = int(std::clamp(cell.y, 0.0f, float(depth - 1)));
    return &_nodes[size_t(z * width + x)];
}
