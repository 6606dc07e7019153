#pragma once
#include "Engine/Base/Vec.h"

class VertexBuffer;

// A corner of a model. An opacity of 0 in its colour marks the part that takes the team's colour.
struct MeshVertex {
    Vec3 position;
    Vec2 uv;
    uint32_t color = ~0u;    // r, g, b, a bytes
    Vec3 normal;
};

// A box along the axes.
struct Bounds {
    Vec3 min, max;
    Vec3 GetCenter() const { return (min + max) * 0.5f; }
    Vec3 GetSize() const { return max - min; }
    Vec3 GetCorner(int index) const;    // 0 to 7
    void Add(Vec3 point);
    // Around all eight corners after they are moved.
    Bounds Moved(const Mat4& place) const;
    bool operator==(const Bounds&) const = default;
};

// A shape of triangles. Without indices every four corners make a quad.
class Mesh {
public:
    std::vector<MeshVertex> vertices;
    std::vector<uint32_t> indices;

    void Clear();
    void MarkAsChanged() { _version++; }    // after writing to the lists
    uint32_t GetVersion() const { return _version; }
    const Bounds& GetBounds() const;    // worked out once after each change

    mutable std::shared_ptr<VertexBuffer> onCard;

private:
    uint32_t _version = 1;
    mutable Bounds _bounds;
    mutable uint32_t _boundsVersion = 0;
};
using MeshRef = std::shared_ptr<Mesh>;

uint32_t PackColor(Color color);    // clamped to bytes
