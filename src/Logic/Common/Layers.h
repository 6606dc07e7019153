/*
 * Gives each layer a number and a mask with that one bit, both made from the list FOR_LAYERS, so a
 * new layer is added there once.
 */
#pragma once
#include "Engine/Draw/Camera.h"

namespace Tags {
    constexpr char Untagged[] = "Untagged", Beacon[] = "Beacon", MainCamera[] = "MainCamera";
}

// Layers of scene objects, and cameras' masks of them.
#define FOR_LAYERS(with)                                                                                                         \
    with(Default) with(UI) with(UI3D) with(Ground) with(Obstacles) with(Buildings) with(Characters) with(TransparentFX)          \
        with(Beacons) with(NoMove) with(SkillActionFocus) with(SkillActionDimmer) with(Doll) with(HeroView)

namespace Layers {
// The spelling in the list is the very text that is looked up.
#define LAYER_(name) inline const int name = layers::Find(#name);
    FOR_LAYERS(LAYER_)
#undef LAYER_
    inline const int IgnoreRaycast = layers::Find("Ignore Raycast");
}
namespace LayerMasks {
// The numbers must be defined above the masks, to be set first, and must lie in 0 to 31 for the
// shift.
#define LAYER_MASK_(name) inline const uint32_t name = 1u << Layers::name;
    FOR_LAYERS(LAYER_MASK_)
#undef LAYER_MASK_
    inline const uint32_t IgnoreRaycast = 1u << Layers::IgnoreRaycast;
    inline const uint32_t MainCameraEventMask = Ground | Characters | Obstacles | NoMove;    // what touches in the scene hit
}
#undef FOR_LAYERS
