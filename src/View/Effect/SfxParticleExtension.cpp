/*
 * Particles of one system are braked, pulled to a goal and turned into a burst of a second system,
 * all in OnAnimate. Each step depends on the life a particle has left, and the two sound timers
 * are shared by all particles of the object.
 */
#include "View/Effect/SfxParticleExtension.h"

#include "Engine/Scene/Clocks.h"
#include "View/Sound/SoundManager.h"

COMPONENT(SfxParticleExtension)

static float Brake(float speed, float step) { return speed > 0 ? std::max(speed - step, 0.0f) : std::min(speed + step, 0.0f); }

// Many that appear or burst at once are heard as a few.
static void PlaySound(const std::string& clip, float& timer)
{
    constexpr float leastPause = 0.05f;
    if (clip.empty() || timer > 0)
        return;
    // Ten particles that appear in one frame make one sound, since the timer runs down only once
    // per OnAnimate.
    timer = leastPause;
    SoundManager::Get().PlaySoundClip(audioclips::Load(clip));
}

// True when it had arrived.
bool SfxParticleExtension::Pull(Particles::Particle& particle, Vec3 goal, float seconds) const
{
    constexpr float slowWithin = 40, arrivedWithin = 5;
    const Vec3 way = goal - particle.position;
    const float distance = way.Length();
    // At a distance of 20 the pull is halved: 1000 * 0.02 seconds * 0.5 moves the particle by 10.
    particle.position += way.Normalized() * (m_tractionSpeed * seconds * std::min(distance / slowWithin, 1.0f));
    return distance < arrivedWithin;
}

void SfxParticleExtension::OnAnimate()
{
    const Ref<Particles> system = GetObject().Get<Particles>();
    if (!system)
        return;
    const Vec3 worldGoal{m_tractionPos.x, m_tractionPos.y, 0};
    const Vec3 goal = system->isInWorld ? worldGoal : GetObject().ToLocal(worldGoal);
    const float seconds = clocks.gameDelta;
    m_spawnSoundTimer -= seconds;
    m_decaySoundTimer -= seconds;
    for (Particles::Particle& particle : system->GetParticles()) {
        if (particle.life == particle.startLife)
            PlaySound(m_spawnSound, m_spawnSoundTimer);
        if (particle.life < m_lifetimeToStartDeaccel)
            for (float* speed : {&particle.velocity.x, &particle.velocity.y, &particle.velocity.z})
                *speed = Brake(*speed, m_deaccel * seconds);
        // Pull stands in the condition after the life check, so particles are drawn even without a
        // sub system. A life of 0 marks one that has burst already and must not burst twice.
        if (particle.life >= m_lifetimeToStartTraction || !Pull(particle, goal, seconds) || particle.life == 0
            || !m_subParticleSystem)
            continue;
        particle.life = 0;
        m_subParticleSystem->GetObject().SetPosition(worldGoal);
        m_subParticleSystem->Emit(m_subParticleEmitCount);
        PlaySound(m_decaySound, m_decaySoundTimer);
    }
}
