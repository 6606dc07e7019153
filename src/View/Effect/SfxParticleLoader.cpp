/*
 * Execute clones a particle object, places it at the original's world position plus an offset, and
 * hands timeout and target to a SfxParticleNode before waking it. The target comes from a slot of
 * the owning effect.
 */
#include "View/Effect/SfxParticleLoader.h"

#include "Engine/Scene/Layers.h"
#include "Engine/Scene/World.h"
#include "View/Effect/SfxManager.h"
#include "View/Effect/SfxParticleNode.h"
#include "View/Effect/SfxUtil.h"

COMPONENT(SfxParticleLoader)

Ref<Object> SfxParticleLoader::FindTarget() const
{
    const Ref<Sfx> owner = SfxUtil::GetOwnerSfx(GetObject());
    const auto* object = owner ? owner->GetParamSlot(m_paramSlotIdx).Get<Ref<Object>>() : nullptr;
    return object ? *object : nullptr;
}

void SfxParticleLoader::Execute()
{
    if (!m_particleSystem)
        return;
    const Ref<Object> target = m_attachType == SfxAttachType::None ? nullptr : FindTarget();
    // Every attach type but None needs a target; without one no copy is made.
    if (m_attachType != SfxAttachType::None && !target)
        return;
    // The child types get no root here, as AttachTarget is left to tie the copy to its target.
    const bool isOnItsOwn = m_attachType == SfxAttachType::AsChild || m_attachType == SfxAttachType::AsChildNoScale;
    const bool is2D = m_particleSystem->layer == layers::Find("UI");
    const Ref<Object> root = isOnItsOwn ? nullptr : SfxManager::Get().GetSfxRoot(is2D);
    const Ref<Object> copy = world::Clone(*m_particleSystem, root.Get());
    copy->SetPosition(m_particleSystem->GetPosition() + m_offset);
    const Ref<SfxParticleNode> node = SfxParticleNode::AddToCopy(*copy);
    node->_timeout = m_timeout;
    node->AttachTarget(target, m_attachType);
    copy->SetActive(true);
}
