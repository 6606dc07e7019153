#pragma once
#include "Engine/Scene/World.h"

#include <functional>

// Finds, places and removes scene objects; one that is missing or destroyed is passed over.
namespace SceneHelper {
    using Creator = std::function<Ref<Object>()>;
    constexpr int parentsLayer = -1;

    inline Ref<Object> FindObject(std::string_view name) { return world::Find(name); }
    void SetActive(std::string_view pathName, bool state);
    void SetActive(Ref<Object> go, bool state);
    inline bool IsActive(Ref<Object> go) { return go && go->IsActive(); }
    inline bool IsInactive(Ref<Object> go) { return !IsActive(go); }

    // Below the parent at its very place. Layers beyond 0 to 31 leave the child's own; its descendants keep theirs.
    void AttachTo(Ref<Object> parent, Ref<Object> child, int layer = parentsLayer);
    void DetachTo(Ref<Object> go);
    Ref<Object> CreateAndAttachTo(
        Ref<Object> parent, std::string_view name, int layer = parentsLayer, const Creator& onCreator = {});
    Ref<Object> CreateObject(std::string_view name, const Creator& onCreator = {});

    inline void Destroy(Ref<Object> go) { world::Destroy(go); }
    // The object that has the component, on `go` or above; or that object's parent. Without one `go` itself.
    template<class T> void Destroy(Ref<Object> go, bool destroyParent = false);

    template<class T> T& GetOrAddComponent(Ref<Object> go) { return go->GetOrAdd<T>(); }
    template<class T> Ref<T> SearchedDownComponent(Ref<Object> parent) { return parent ? parent->FindDown<T>(true) : Ref<T>(); }
    template<class T> Ref<T> SearchedUpComponent(Ref<Object> go) { return go ? go->FindUp<T>() : Ref<T>(); }
    template<class T, class Collect> void CollectChildsComponent(Ref<Object> parent, Collect onCollect)
    {
        for (Object* child : std::vector(parent->GetChildren()))
            if (const Ref<T> found = child->Get<T>())
                onCollect(found);
    }
}

template<class T> void SceneHelper::Destroy(Ref<Object> go, bool destroyParent)
{
    const Ref<T> found = SearchedUpComponent<T>(go);
    Object* const owner = found ? &found->GetObject() : go.Get();
    world::Destroy(found && destroyParent && owner->GetParent() ? owner->GetParent() : owner);
}
