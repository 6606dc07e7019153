/*
 * Switches, attaches, detaches and creates scene objects, with CreateAndAttachTo joining
 * CreateObject and AttachTo.
 */
#include "Framework/Compat/SceneHelper.h"

void SceneHelper::SetActive(std::string_view pathName, bool state) { SetActive(world::Find(pathName), state); }
void SceneHelper::SetActive(Ref<Object> go, bool state)
{
    if (go)
        go->SetActive(state);
}

void SceneHelper::AttachTo(Ref<Object> parent, Ref<Object> child, int layer)
{
    // Without a parent the child stays where it is, so CreateAndAttachTo still returns an object,
    // only unattached.
    if (!parent)
        return;
    child->SetParent(parent.Get());
    // After SetParent, because the local place is relative to the new parent.
    child->ResetLocalPlace();
    if (layer == parentsLayer)
        child->layer = parent->layer;
    else if (layer >= 0 && layer < 32)
        child->layer = layer;
}

void SceneHelper::DetachTo(Ref<Object> go)
{
    go->SetParent(nullptr);
    go->ResetLocalPlace();
}

Ref<Object> SceneHelper::CreateObject(std::string_view name, const Creator& onCreator)
{
    if (!onCreator)
        return world::Create(name);
    const Ref<Object> go = onCreator();
    // The creator has to return a live object, as its name is overwritten at once.
    go->name = name;
    return go;
}

Ref<Object> SceneHelper::CreateAndAttachTo(Ref<Object> parent, std::string_view name, int layer, const Creator& onCreator)
{
    const Ref<Object> go = CreateObject(name, onCreator);
    AttachTo(parent, go, layer);
    return go;
}
