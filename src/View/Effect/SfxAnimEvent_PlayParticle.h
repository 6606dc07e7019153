#pragma once
#include "Engine/Scene/Component.h"

#include <string>

// Leaves a copy of a particle system where it stands, in front of the effects' camera, and goes.
class SfxAnimEvent_PlayParticle : public Component {
public:
    void OnFirstFrame() override;

private:
    std::string particle;    // its path
    float timeout = 0;       // seconds after which it sends out nothing new; 0: never
    FIELDS_ON(SfxAnimEvent_PlayParticle, Component, particle, timeout)
};
