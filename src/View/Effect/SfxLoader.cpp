/*
 * Loads a second effect on behalf of the one it sits in, attaches it, registers it there as a
 * child and hands slots over. OnFrame does this at most once per enabling, while a direct call to
 * Execute works each time.
 */
#include "View/Effect/SfxLoader.h"

#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/UIWidget.h"
#include "View/Effect/SfxManager.h"
#include "View/Effect/SfxUtil.h"
#include "View/Model/CharacterAgent.h"
#include "View/Model/CharacterModel.h"

COMPONENT(SfxLoader)

void SfxLoader::OnEnabled()
{
    m_localTime = 0;
    m_executionCnt = 0;
}

void SfxLoader::OnFrame()
{
    m_localTime += clocks.gameDelta;
    // A call from elsewhere before the delay is over also counts and cancels the automatic start.
    if (m_playOnStart && m_executionCnt == 0 && (m_delayTime == 0 || m_localTime > m_delayTime))
        Execute();
}

void SfxLoader::Execute()
{
    // Counted before the checks, so a failed start is not repeated each frame.
    m_executionCnt++;
    const Ref<Sfx> owner = SfxUtil::GetOwnerSfx(GetObject());
    if (!owner)
        return;
    Ref<Object> target;
    // When a target is wanted but not found, nothing is loaded.
    if (m_attachType != SfxAttachType::None && !(target = SfxUtil::FindTargetTransform(owner, m_targetByActorName)))
        return;
    const Ref<Sfx> child = SfxManager::Get().LoadSfxById(m_overridedSfxId.empty() ? m_sfxId : m_overridedSfxId);
    if (!child)
        return;
    // Must come before attaching, because Attach places the effect at once.
    if (m_posOffset != Vec3{} || m_rotOffset != Vec3{})
        child->SetAttachOffset({.position = m_posOffset, .rotation = Quat::Euler(m_rotOffset)});
    if (target)
        AttachTo(*child, target);
    child->isChild = true;
    owner->AddChildContainer(*child);
    // With {2, -1} the child's slot 0 takes what the owner's slot 2 holds, and its slot 1 is left
    // alone.
    for (size_t i = 0; i < m_paramSlots.size(); i++)
        if (m_paramSlots[i] >= 0)
            child->SetParam(int(i), owner->GetParamSlot(m_paramSlots[i]));
    if (m_timeout != 0)
        child->SetDecayTime(m_timeout);
}

Ref<Object> SfxLoader::CloneWidget(const Object& target, int depthOffset) const
{
    const Ref<Object> copy = world::Clone(target, target.GetParent());
    // The added 1 puts the copy above its original even with an offset of 0.
    if (const Ref<UIWidget> widget = copy->Get<UIWidget>())
        widget->SetDepth(target.Get<UIWidget>()->GetDepth() + depthOffset + 1);
    const Ref<Sfx> owner = SfxUtil::GetOwnerSfx(GetObject());
    copy->name += (owner ? owner->GetObject().name : "") + " SfxLoader";
    return copy;
}

void SfxLoader::AttachTo(Sfx& child, Ref<Object> target) const
{
    Ref<CharacterModel> model = target->Get<CharacterModel>();
    if (const Ref<CharacterAgent> agent = target->Get<CharacterAgent>(); agent && !model)
        model = agent->GetModel();
    // Without a model or a site the target itself serves as base and as site.
    if (model && m_attachSite != AttachmentSite::None)
        child.Attach(
            model->GetAttachSiteTransform(AttachmentSite::Base), model->GetAttachSiteTransform(m_attachSite), m_attachType);
    else
        child.Attach(target, target, m_attachType);
}
