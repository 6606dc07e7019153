#pragma once
#include "Engine/Scene/Component.h"

#include <string>

// Leaves a copy of a particle system where it stands, in front of the effects' camera, and goes.
class SfxAnimEvent_PlayParticle : public Component {
public:
    void OnFirstFrame() override;
    void OnDestroyed() override;

private:
    void LeaveCopy(Object& camera) const;

    std::string particle;    // its path
    float timeout = 0;       // seconds after which it sends out nothing new; 0: never
    FIELDS_ON(SfxAnimEvent_PlayParticle, Component, particle, timeout)
};

// Something that happens once, when its object appears. Override what.
class SfxAnimEvent : public Component {
public:
    void OnFirstFrame() override;
    void OnDestroyed() override;

protected:
    virtual void OnStart() {}

private:
    FIELDS_ON(SfxAnimEvent, Component)
};

// Carries a sound, which stays silent.
class SfxAnimEvent_PlaySound : public Component {
    std::string audioClip;    // its path
    float timeout = 0;
    FIELDS_ON(SfxAnimEvent_PlaySound, Component, audioClip, timeout)
};
