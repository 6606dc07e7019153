/*
 * Spawns a particle copy for the effects' camera on the object's first frame and then removes that
 * object. The components deriving from SfxAnimEvent instead put their one action into OnStart,
 * which runs after a log line.
 */
#include "View/Effect/SfxAnimEvent_PlayParticle.h"

#include "Engine/Data/Assets.h"
#include "Engine/Draw/Camera.h"
#include "Engine/Scene/World.h"
#include "Framework/Log/QvDebug.h"
#include "View/Effect/SfxManager.h"
#include "View/Effect/SfxParticleNode.h"

COMPONENT(SfxAnimEvent_PlayParticle)
COMPONENT(SfxAnimEvent)
COMPONENT(SfxAnimEvent_PlaySound)

void SfxAnimEvent_PlayParticle::OnFirstFrame()
{
    const Ref<Object> templ = assets::LoadTemplate(particle);
    const Ref<Camera> camera = SfxManager::Get().FindCamera();
    if (!templ)
        QvDebug::Log("SfxAnimEvent_PlayParticle - no particle");
    else if (!templ->Get<Particles>())
        QvDebug::Log("SfxAnimEvent_PlayParticle - no particleSystem found");
    else if (camera)
        LeaveCopy(camera->GetObject());
    // Reached on each path above, so a missing template or camera still removes the object.
    world::Destroy(Ref<Object>(GetObject()));
}

void SfxAnimEvent_PlayParticle::LeaveCopy(Object& camera) const
{
    // Relies on OnFirstFrame having found Particles in the template.
    const Ref<SfxParticleNode> node = SfxParticleNode::AddCopy(particle, camera);
    // Only the position is taken over; this object's rotation and scale are not.
    node->GetObject().SetPosition(GetObject().GetPosition());
    node->_timeout = timeout;
}

void SfxAnimEvent_PlayParticle::OnDestroyed() { QvDebug::Log("Playparticle OnDestroy"); }

void SfxAnimEvent::OnFirstFrame()
{
    QvDebug::Log("SfxAnimEvent - Start");
    OnStart();
}

void SfxAnimEvent::OnDestroyed() { QvDebug::Log("SfxAnimEvent gameObject has destroyed"); }
