#pragma once
#include "Engine/Base/Vec.h"

// The light of the whole scene, as screens and scene managers read and change it.
struct SceneLight {
    int ambientMode = 0;
    Color ambient, equator, ground;    // the first tints buildings and floors; figures have a light of their own
    float ambientIntensity = 1;
    bool hasFog = false;
    Color fogColor = Color::Rgb(0x8fb4d8);
    float fogStart = 30, fogEnd = 120;
    Vec3 sun{-0.55f, 0.6f, -0.58f};    // where it stands
    bool hasSoftShadows = false;       // all that stands in it throws one; else only what the scene paints
    FIELDS(SceneLight, ambientMode, ambient, equator, ground, ambientIntensity, hasFog, fogColor, fogStart, fogEnd, sun,
        hasSoftShadows)
};
inline SceneLight sceneLight;
