/*
 * Keeps a particle system at the place of an object, ends it after a time and clears away copies
 * that have burnt out. The first frame after each enabling runs Begin, so a target given to
 * AttachTarget before that frame is kept, and the parameter slot is read only when there is none.
 * A copy destroys its own object once it is disabled or burnt out. A node that belongs to the
 * effect forgets its target instead and can be enabled again.
 */
#include "View/Effect/SfxParticleNode.h"

#include "Engine/Data/Assets.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/World.h"
#include "Framework/Log/QvDebug.h"
#include "View/Effect/SfxUtil.h"

#include <utility>

COMPONENT(SfxParticleNode)

Ref<SfxParticleNode> SfxParticleNode::AddCopy(const std::string& path, Object& parent)
{
    const Ref<Object> templ = assets::LoadTemplate(path);
    if (!templ || !templ->Get<Particles>())
        QvDebug::Log("no particle to play");
    // A template without Particles on its own object is logged but still copied, as its children
    // may have some; only a missing template ends here.
    if (!templ)
        return {};
    const Ref<Object> copy = world::Clone(*templ, &parent);
    copy->SetLocalPosition({});
    return AddToCopy(*copy);
}

Ref<SfxParticleNode> SfxParticleNode::AddToCopy(Object& copy)
{
    SfxParticleNode& node = copy.GetOrAdd<SfxParticleNode>();
    node._isCopy = true;
    return node;
}

void SfxParticleNode::OnCreated()
{
    _ps = GetObject().Get<Particles>();
    _ownRate = _ps ? _ps->rate : 0;
    _sfx = SfxUtil::GetOwnerSfx(GetObject());
    if (_sfx)
        _sfx->AddParticleNode(*this);
}

void SfxParticleNode::OnEnabled()
{
    // Decay may have set the rate to 0 in the last use, so the rate read at creation is put back
    // along with the clock.
    _hasBegun = false;
    _localTime = 0;
    if (_ps)
        _ps->rate = _ownRate;
}

// The effect's next use has a target of its own, and no copies of this one.
void SfxParticleNode::OnDisabled()
{
    if (_isCopy)
        world::Destroy(Ref<Object>(GetObject()));
    else
        _attachTarget = nullptr;
}

void SfxParticleNode::Begin()
{
    if (!_attachTarget && m_attachType != SfxAttachType::None)
        _attachTarget = FindTarget();
    if (_useCustomRQ)
        ForceSetRenderQueue(_customRQ);
    FollowTarget();    // also where the particles are those of its children
}

Ref<Object> SfxParticleNode::FindTarget() const
{
    const auto* object = _sfx ? _sfx->GetParamSlot(m_paramSlotIdx).Get<Ref<Object>>() : nullptr;
    return object ? *object : nullptr;
}

void SfxParticleNode::AttachTarget(Ref<Object> target, SfxAttachType attachType)
{
    _attachTarget = target;
    m_attachType = attachType;
}

void SfxParticleNode::OnFrame()
{
    if (!std::exchange(_hasBegun, true))
        Begin();
    if (_isCopy && HasBurntOut())
        return world::Destroy(Ref<Object>(GetObject()));
    if (!_ps)
        return;
    _localTime += clocks.gameDelta * (_sfx ? _sfx->GetPlaybackSpeed() : 1);
    // Game time is scaled by the effect's speed: at speed 2, a _timeout of 3 is reached after 1.5
    // seconds.
    if (_ps->loop && _timeout != 0 && _localTime >= _timeout)
        _isCopy ? _ps->Stop() : Decay();
    FollowTarget();
}

bool SfxParticleNode::HasBurntOut() const
{
    // With no particle systems at all this is true, so such a copy goes in its first frame.
    return std::ranges::none_of(
        GetObject().FindAllDown<Particles>(), [](const Ref<Particles>& particles) { return particles->IsPlaying(); });
}

void SfxParticleNode::FollowTarget()
{
    if (_attachTarget)
        GetObject().SetPosition(SfxUtil::GetGameObjectCenter(*_attachTarget));
}

void SfxParticleNode::Decay()
{
    if (_ps)
        _ps->rate = 0;
}

void SfxParticleNode::ForceSetRenderQueue(int val)
{
    _customRQ = val;
    const MaterialRef own = _ps ? _ps->GetMaterial() : nullptr;
    QvDebug::Assert(bool(own), "renderer.sharedMaterial is null - SFX[" + GetObject().name + "]");
    if (own)
        own->renderQueue = val;
}
