#pragma once
#include "View/Effect/Sfx.h"

// On a particle system of an effect: follows an object, stops after a while or when the effect decays, and may be drawn at a
// place of its own among the panels.
class SfxParticleNode : public Component {
public:
    float _timeout = 0;    // seconds after which one that repeats sends out nothing new; 0: never

    void Decay();
    void AttachTarget(Ref<Object> target, SfxAttachType attachType);
    void ForceSetRenderQueue(int val);

    // A copy of a particle template below an object; it goes when it has burnt out. Also for those who make their copies
    // themselves.
    static Ref<SfxParticleNode> AddCopy(const std::string& path, Object& parent);
    static Ref<SfxParticleNode> AddToCopy(Object& copy);

    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    void Begin();
    Ref<Object> FindTarget() const;
    void FollowTarget();
    bool HasBurntOut() const;    // with all below it

    int m_paramSlotIdx = -1;    // the slot that holds the object to follow
    SfxAttachType m_attachType{};
    bool _useCustomRQ = false;
    int _customRQ = 5000;

    Ref<Particles> _ps;
    Ref<Sfx> _sfx;
    Ref<Object> _attachTarget;
    float _ownRate = 0, _localTime = 0;
    bool _hasBegun = false;
    bool _isCopy = false;    // and removes its object
    FIELDS_ON(SfxParticleNode, Component, _timeout, m_paramSlotIdx, m_attachType, _useCustomRQ, _customRQ)
};
