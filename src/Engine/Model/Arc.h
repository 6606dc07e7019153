#pragma once
#include "Engine/Base/Value.h"
#include "Engine/Draw/Renderer.h"

// A flat band around a point: a ring, an arc, a crescent, a disc, a pie. It lies on the floor; a turn of -90,0,0 stands it up.
// Clips may move every number: {"Arc.to": [0, 0, 0.2, 180]}.
class Arc : public MeshRenderer {
public:
    float radius = 1;            // outside
    float thickness = 0.1f;      // inwards; as much as the radius fills it
    float from = 0, to = 360;    // degrees, from ahead to the right
    float taper = 0;             // 1: its ends run to points, as a crescent's
    Color color;
    std::string blend = "alpha";    // or "add"

    const Mesh* GetMesh(const Camera& camera) override;
    void OnCreated() override;

private:
    Bounds GetLocalBounds() const override { return {{-radius, 0, -radius}, {radius, 0, radius}}; }

    Mesh _mesh;
    FIELDS_ON(Arc, MeshRenderer, radius, thickness, from, to, taper, color, blend)
};
