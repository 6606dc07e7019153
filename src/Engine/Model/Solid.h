#pragma once
#include "Engine/Draw/Mesh.h"

#include <functional>

// A simple body with one colour: what figures, tools, buildings and trees are made of. As text:
//
//   box 2x1x2 at=0,0.5,0 turn=0,45,0 c8b898
//
//   round     sphere, dot (a small one), dome, bell, gown, cylinder, stump, cone; with flat sides: pyramid, stone, crystal, hexagon
//   flat      box, roof, blade, shield, leaf, axe, bow, moon, star, spark, bolt, batwing
//   tubes     as thick as they are deep. horn and tail go up from `at`, bend to the right and end there, the horn in a point;
//             arc goes over `at` like a rainbow; ring lies around it and is as wide and as long as its first two numbers.
//
// Each stands with the middle of its foot where `at` says. `both` adds its mirror image at the other side. A colour is
// "rrggbb", "rrggbbaa" or a name that the owner knows; "team" takes the colour of the own side.
struct Solid {
    std::string shape;
    Vec3 size{1, 1, 1}, at, turn;
    std::string color;
    bool isPair = false;

    using Palette = std::function<std::optional<Color>(std::string_view name)>;
    static Solid Parse(std::string_view text);    // throws std::runtime_error with the reason
    void AddTo(Mesh& mesh, Color tint, bool isTeamColored = false) const;
};

// One mesh of many solids. A text with an error is left out and reported with `where`.
MeshRef BuildSolids(const std::vector<std::string>& texts, std::string_view where, const Solid::Palette& palette = {});
