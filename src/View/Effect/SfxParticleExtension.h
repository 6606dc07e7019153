#pragma once
#include "Engine/Draw/Particles.h"

// Brakes the particles of its object near the end of their lives, draws them to a point and lets them burst there: coins that
// fly into the purse.
class SfxParticleExtension : public Component {
public:
    Vec2 m_tractionPos;    // in the world

    void OnAnimate() override;

private:
    bool Pull(Particles::Particle& particle, Vec3 goal, float seconds) const;

    float m_lifetimeToStartDeaccel = 0, m_lifetimeToStartTraction = 0;    // of the life that is left
    float m_deaccel = 0;                                                  // speed lost in a second
    float m_tractionSpeed = 1000;
    Ref<Particles> m_subParticleSystem;
    int m_subParticleEmitCount = 1;
    std::string m_spawnSound, m_decaySound;    // clips: when a particle appears, and when it bursts
    float m_spawnSoundTimer = 0, m_decaySoundTimer = 0;
    FIELDS_ON(SfxParticleExtension, Component, m_tractionPos, m_lifetimeToStartDeaccel, m_lifetimeToStartTraction, m_deaccel,
        m_tractionSpeed, m_subParticleSystem, m_subParticleEmitCount, m_spawnSound, m_decaySound)
};
