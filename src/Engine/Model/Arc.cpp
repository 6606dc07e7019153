/*
 * Rebuilds the band at each request as a row of quads between an inner and an outer edge, so
 * changed numbers show at once.
 */
#include "Engine/Model/Arc.h"

#include <numbers>

COMPONENT(Arc)

static constexpr float degreesPerStep = 7.5f;

void Arc::OnCreated() { ChooseMaterial(blend == "add" ? "QV Unlit/Additive" : "QV Unlit/Alpha Blended"); }

const Mesh* Arc::GetMesh(const Camera&)
{
    _mesh.vertices.clear();
    _mesh.indices.clear();
    // A full circle takes 360 / 7.5 = 48 steps; at least one keeps the division by steps valid
    // when from equals to.
    const int steps = std::max(1, int(std::ceil(std::abs(to - from) / degreesPerStep)));
    const uint32_t packed = PackColor(color);
    for (int step = 0; step <= steps; step++) {
        const float way = float(step) / steps, angle = (from + (to - from) * way) * std::numbers::pi_v<float> / 180;
        // This is 0 at both ends and 1 in the middle, so a taper of 1 closes the band at its ends
        // and leaves the full thickness halfway.
        const float pointed = std::sin(way * std::numbers::pi_v<float>);
        const float inside = radius - thickness * (1 + (pointed - 1) * taper);
        for (const float distance : {std::max(inside, 0.f), radius})
            _mesh.vertices.push_back({{std::sin(angle) * distance, 0, std::cos(angle) * distance},
                {way, distance == radius ? 1.f : 0.f}, packed, {0, 1, 0}});
        // Counted back from the end, 4 and 3 are the inner and outer corner of the last step, 2
        // and 1 those of this one.
        if (step > 0)
            for (const uint32_t back : {4, 3, 1, 4, 1, 2})
                _mesh.indices.push_back(uint32_t(_mesh.vertices.size()) - back);
    }
    _mesh.MarkAsChanged();
    return &_mesh;
}
