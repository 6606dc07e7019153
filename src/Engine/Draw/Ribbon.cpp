/*
 * Builds one quad for each pair of neighbouring points, widened at right angles to both the band
 * and the line of sight.
 */
#include "Engine/Draw/Ribbon.h"

void BuildRibbon(Mesh& mesh, std::span<const RibbonPoint> points, Vec3 eye)
{
    mesh.Clear();
    // Without points this wraps round to a huge number, but the loop below then never runs.
    const size_t last = points.size() - 1;
    const auto add = [&](size_t i, float side) {
        const Vec3 along = points[std::min(i + 1, last)].place - points[i > 0 ? i - 1 : 0].place;
        const Vec3 across = Cross(along, points[i].place - eye).Normalized() * (points[i].width / 2 * side);
        const Vec2 uv{float(i) / last, side * 0.5f + 0.5f};
        mesh.vertices.push_back({points[i].place + across, uv, PackColor(points[i].color), {}});
    };
    for (size_t i = 0; i + 1 < points.size(); i++) {
        add(i, -1);
        add(i, 1);
        add(i + 1, 1);
        add(i + 1, -1);
    }
}
