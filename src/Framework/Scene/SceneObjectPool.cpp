/*
 * Makes clones for the base pool and switches them on and off around its calls, while the lists
 * themselves stay the base's business.
 */
#include "Framework/Scene/SceneObjectPool.h"

#include "Engine/Scene/World.h"

Ref<Object> SceneObjectFactory::CreateObject()
{
    const Ref<Object> clone = world::Clone(*_template);
    if (_parentTransform) {
        clone->SetParent(_parentTransform.Get());
        // Set again after the parent, so that both hold the template's values relative to the new
        // parent.
        clone->SetLocalRotation(_template->GetLocalRotation());
        clone->SetLocalScale(_template->GetLocalScale());
    }
    return clone;
}

Ref<Object> SceneObjectPool::AcquireObject()
{
    const Ref<Object> go = QvObjectPool::AcquireObject();
    if (_autoActivateOnAcquire)
        go->SetActive(true);
    return go;
}

void SceneObjectPool::ReleaseObject(const Ref<Object>& go)
{
    go->SetActive(false);
    QvObjectPool::ReleaseObject(go);
}

void SceneObjectPool::Destroy()
{
    // Objects that are still handed out are not touched.
    for (const Ref<Object>& go : _freeList)
        world::Destroy(go);
}
