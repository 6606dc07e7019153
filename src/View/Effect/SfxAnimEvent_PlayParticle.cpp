#include "View/Effect/SfxAnimEvent_PlayParticle.h"

#include "Engine/Draw/Camera.h"
#include "Engine/Scene/World.h"
#include "View/Effect/SfxManager.h"
#include "View/Effect/SfxParticleNode.h"

COMPONENT(SfxAnimEvent_PlayParticle)

void SfxAnimEvent_PlayParticle::OnFirstFrame()
{
    const Ref<Camera> camera = SfxManager::Get().FindCamera();
    if (const Ref<SfxParticleNode> node = SfxParticleNode::AddCopy(particle, camera ? camera->GetObject() : GetObject())) {
        node->GetObject().SetPosition(GetObject().GetPosition());
        node->_timeout = timeout;
    }
    world::Destroy(Ref<Object>(GetObject()));
}
