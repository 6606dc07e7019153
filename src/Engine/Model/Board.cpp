/*
 * Builds one mesh when created, a slab with thin strips as grid lines on it, so later changes to
 * the fields do not reshape it.
 */
#include "Engine/Model/Board.h"

#include "Engine/Model/Solid.h"

COMPONENT(Board)

static constexpr float lineWidth = 0.03f;
static constexpr float topLight = 1.2f;    // what lies flat is lit brighter than its colour

void Board::OnCreated()
{
    const auto mesh = std::make_shared<Mesh>();
    // Dividing by the light on flat faces beforehand lets the top appear in the chosen colour.
    const Color shade = color * Color{1 / topLight, 1 / topLight, 1 / topLight};
    const auto addBox = [&](Vec3 size, Vec3 at, Color tint) { Solid{"box", size, at, {}, {}}.AddTo(*mesh, tint); };
    addBox({width, thickness, depth}, {0, -thickness, 0}, shade);

    const Color line = Lerp(shade, {}, 0.07f);
    // A width of 16 with cells of 2 gives seven lines, from -6 to 6. Stopping a line's width early
    // keeps one off the outer edge.
    for (float x = cell - width / 2; x < width / 2 - lineWidth; x += cell)
        addBox({lineWidth, 0.004f, depth}, {x, 0, 0}, line);
    for (float z = cell - depth / 2; z < depth / 2 - lineWidth; z += cell)
        addBox({width, 0.004f, lineWidth}, {0, 0, z}, line);
    SetMesh(mesh);
    SetMaterial(materials::Plain("QV Model/BG_Uber_Mat"));
}
