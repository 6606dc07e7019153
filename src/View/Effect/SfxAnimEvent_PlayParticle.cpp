#include "View/Effect/SfxAnimEvent_PlayParticle.h"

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
    const Ref<Camera> camera = SfxManager::Get().FindCamera();
    if (const Ref<SfxParticleNode> node = SfxParticleNode::AddCopy(particle, camera ? camera->GetObject() : GetObject())) {
        node->GetObject().SetPosition(GetObject().GetPosition());
        node->_timeout = timeout;
    }
    world::Destroy(Ref<Object>(GetObject()));
}

void SfxAnimEvent::OnFirstFrame()
{
    QvDebug::Log("SfxAnimEvent - Start");
    OnStart();
}

void SfxAnimEvent::OnDestroyed() { QvDebug::Log("SfxAnimEvent gameObject has destroyed"); }
