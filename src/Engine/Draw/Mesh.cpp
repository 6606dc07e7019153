#include "Engine/Draw/Mesh.h"

#include <algorithm>

void Mesh::Clear()
{
    vertices.clear();
    indices.clear();
    MarkAsChanged();
}

Bounds Mesh::GetBounds() const
{
    if (vertices.empty())
        return {};
    Bounds bounds{vertices[0].position, vertices[0].position};
    for (const MeshVertex& vertex : vertices) {
        const Vec3 p = vertex.position;
        bounds.min = {std::min(bounds.min.x, p.x), std::min(bounds.min.y, p.y), std::min(bounds.min.z, p.z)};
        bounds.max = {std::max(bounds.max.x, p.x), std::max(bounds.max.y, p.y), std::max(bounds.max.z, p.z)};
    }
    return bounds;
}

uint32_t PackColor(Color color)
{
    const auto byte = [](float value) { return uint32_t(std::clamp(value, 0.f, 1.f) * 255 + 0.5f); };
    return byte(color.r) | byte(color.g) << 8 | byte(color.b) << 16 | byte(color.a) << 24;
}
