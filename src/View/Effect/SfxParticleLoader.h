#pragma once
#include "DB/BattleVocabulary.h"
#include "Engine/Scene/Object.h"

// Sends out a copy of a particle system each time the effect's clip calls its object by name.
class SfxParticleLoader : public Component {
public:
    void Execute();

private:
    Ref<Object> FindTarget() const;

    Ref<Object> m_particleSystem;    // sleeps in the effect
    SfxAttachType m_attachType{};
    int m_paramSlotIdx = -1;    // the slot that holds the object to follow
    float m_timeout = 0;
    Vec3 m_offset;
    FIELDS_ON(SfxParticleLoader, Component, m_particleSystem, m_attachType, m_paramSlotIdx, m_timeout, m_offset)
};
