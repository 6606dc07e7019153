#pragma once
#include "Engine/Base/Vec.h"

// How a figure holds itself at one moment. Places are in figure heights, turns in degrees.
struct Pose {
    float lift = 0, ahead = 0;             // up and forward
    float lean = 0, roll = 0, spin = 0;    // forward, sideways, about the axis
    float stretch = 1;                     // taller and thinner
    float nod = 0;                         // of the head
    float swing = 0, left = 0;             // of the right and the left hand with what they hold
    float flap = 0;                        // of the wings, up
    float base = 1;                        // size of the coin and its shadow
    FIELDS(Pose, lift, ahead, lean, roll, spin, stretch, nod, swing, left, flap, base)

    // `time` from 0 to 1 through the pose clip of content/Figures/Poses.json. "Attack2" moves like "Attack" unless it has
    // a clip of its own; an unknown clip stands still.
    static Pose At(std::string_view clip, float time);
};
