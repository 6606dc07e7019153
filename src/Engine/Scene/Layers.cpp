/*
 * Translates between layer names and numbers, where a layer's number is its position in the table.
 */
#include "Engine/Scene/Layers.h"

#include <algorithm>

static constexpr std::string_view layerNames[32] = {"Default", "TransparentFX", "Ignore Raycast", "", "", "UI", "", "", "UI3D",
    "Ground", "Obstacles", "Buildings", "Characters", "Beacons", "NoMove", "SkillActionFocus", "SkillActionDimmer", "Doll",
    "HeroView", "Minimap"};

int layers::Find(std::string_view name)
{
    const auto found = std::ranges::find(layerNames, name);
    // An empty name would match the first unnamed place, 3, so it is refused.
    return name.empty() || found == std::end(layerNames) ? -1 : int(found - layerNames);
}

std::string_view layers::NameOf(int layer) { return layer >= 0 && layer < 32 ? layerNames[layer] : ""; }
