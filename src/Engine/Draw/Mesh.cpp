/*
 * Holds the lists of corners and triangles and the boxes around them. The version, raised by
 * MarkAsChanged, tells GetBounds when its stored box is out of date.
 */
#include "Engine/Draw/Mesh.h"

#include <algorithm>

void Mesh::Clear()
{
    vertices.clear();
    indices.clear();
    MarkAsChanged();
}

Vec3 Bounds::GetCorner(int index) const
{
    // Each bit picks one axis: 5 is 1 + 4, so max x, min y, max z.
    return {index & 1 ? max.x : min.x, index & 2 ? max.y : min.y, index & 4 ? max.z : min.z};
}

void Bounds::Add(Vec3 point)
{
    min = {std::min(min.x, point.x), std::min(min.y, point.y), std::min(min.z, point.z)};
    max = {std::max(max.x, point.x), std::max(max.y, point.y), std::max(max.z, point.z)};
}

Bounds Bounds::Moved(const Mat4& place) const
{
    const Vec3 first = place.Point(min);
    Bounds moved{first, first};
    for (int corner = 1; corner < 8; corner++)
        moved.Add(place.Point(GetCorner(corner)));
    return moved;
}

const Bounds& Mesh::GetBounds() const
{
    // Writing to vertices without MarkAsChanged leaves the old box in use.
    if (_boundsVersion == _version || vertices.empty())
        return _bounds;
    _boundsVersion = _version;
    _bounds = {vertices[0].position, vertices[0].position};
    for (const MeshVertex& vertex : vertices)
        _bounds.Add(vertex.position);
    return _bounds;
}

uint32_t PackColor(Color color)
{
    // Adding 0.5 rounds to the nearest byte: 0.5 becomes 128.
    const auto byte = [](float value) { return uint32_t(std::clamp(value, 0.f, 1.f) * 255 + 0.5f); };
    return byte(color.r) | byte(color.g) << 8 | byte(color.b) << 16 | byte(color.a) << 24;
}
