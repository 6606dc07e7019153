#pragma once
#include "Engine/Base/Delegate.h"
#include "Engine/Base/Vec.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/Routine.h"
#include "Engine/Scene/Tween.h"
#include "Engine/Scene/World.h"

// Creates, finds and moves scene objects, and calls back later.
namespace QvUtil {
    // ---- Creating from templates ----

    // Told of every object that AddChild made, so that screens can get ready.
    inline Event<Object&> onChildAdded;

    Ref<Object> InstantiatePrefab(std::string_view path, Ref<Object> parentT = {}, bool resetLocalPosAndRot = false);
    Ref<Object> InstantiatePrefabByName(std::string_view name, Ref<Object> parentT = {});      // from "Prefabs/"
    Ref<Object> InstantiateSettingsByName(std::string_view name, Ref<Object> parentT = {});    // from "Settings/"
    Ref<Object> AddChild(Ref<Object> parent, std::string_view name = {});                      // takes the parent's layer
    Ref<Object> AddChild(Ref<Object> parent, const Object& original);
    template<class T> Ref<T> AddChild(Ref<Object> parent, std::string_view name = {})
    {
        return AddChild(parent, name.empty() ? TypeName<T>() : name)->template Add<T>();
    }
    template<class T> T& AddOrGetComponent(Ref<Object> go) { return go->GetOrAdd<T>(); }

    // ---- Finding ----

    Ref<Object> FindChildRecursively(Ref<Object> parent, std::string_view name);
    template<class T> Ref<T> FindInParents(Ref<Object> go) { return go->FindUp<T>(); }
    template<class T> Ref<T> FindTypeInScene(std::string_view name)
    {
        for (const Ref<T>& found : world::All<T>())
            if (found->GetObject().name == name)
                return found;
        return {};
    }
    // "/A/B/C", from below `root` or from the top of the scene.
    std::string GetPathInScene(Ref<Object> root, Ref<Object> go, bool slashAtFirst);
    inline std::string GetPathInScene(Ref<Object> go, bool slashAtFirst) { return GetPathInScene({}, go, slashAtFirst); }
    std::string GetRelPathInScene(Ref<Object> rootGo, Ref<Object> go, bool includeRootGoName);
    inline bool IsSameOrSubclass(const ClassInfo& baseType, const ClassInfo& testType) { return testType.Is(baseType); }
    inline bool IsAncestor(Ref<Object> child, Ref<Object> ancestorTest) { return child->IsBelow(*ancestorTest); }

    // ---- Placing ----

    void ResetLocalTransform(Ref<Object> go, bool resetScale = true);
    void CopyTransform(Ref<Object> dst, Ref<Object> src);
    inline void ChangeObjectLayersRecursively(Ref<Object> go, int layer) { go->SetLayerDeep(layer); }
    void SetActive(Ref<Object> go, bool value);    // nothing for a missing one
    void SetActive(Ref<Component> component, bool value);
    Rect RectClamp(const Rect& rc, const Rect& clamper);    // what both share; negative sizes when nothing
    void ClearScene();

    // ---- Tweens ----

    inline void RemoveNulls(std::vector<tweens::Id>& list) { std::erase(list, tweens::Id()); }
    void SafeKill(std::vector<tweens::Id>& list);    // stops and forgets
    void SafeKill(tweens::Id& tween);

    // ---- Later ----
    // On the main frame without an owner. Dropped when the owner is disabled or destroyed before.

    routines::Id WaitForSeconds(float waitTime, std::function<void()> cb);
    inline routines::Id WaitForSeconds(Component* mb, float waitTime, std::function<void()> cb)
    {
        return routines::After(mb, waitTime, std::move(cb));
    }
    inline routines::Id WaitForEndOfFrame(Component* mb, std::function<void()> cb)
    {
        return routines::EndOfFrame(mb, std::move(cb));
    }

    constexpr int SIZE_KB = 1024, SIZE_MB = 1'048'576;
}
