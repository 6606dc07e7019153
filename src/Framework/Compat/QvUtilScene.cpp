/*
 * Makes scene objects from templates or copies, works out their paths, places them and stops their
 * tweens. The variants by name only put a folder in front and leave the work to InstantiatePrefab.
 * SetActive, FindChildRecursively and GetPathInScene put up with a missing object, while the
 * transform functions need a live one.
 */
#include "Framework/Compat/QvUtilScene.h"

#include "Engine/Scene/Scenes.h"
#include "Framework/Compat/QvUtilData.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/MainFrameFacility.h"

#include <algorithm>

Ref<Object> QvUtil::InstantiatePrefab(std::string_view path, Ref<Object> parentT, bool resetLocalPosAndRot)
{
    QvDebug::Assert(!path.empty(), "The path of a template is empty.");
    const Ref<Object> prefab = assets::LoadTemplate(path);
    Require(prefab, "Failed to load the template: {0}", path);
    const Ref<Object> copy = world::Clone(*prefab);
    if (parentT)
        copy->SetParent(parentT.Get(), !resetLocalPosAndRot);
    // The variants by name put "Prefabs/" or "Settings/" in front, so their copies keep the
    // template's layers.
    if (parentT && path.starts_with("GUI/"))
        copy->SetLayerDeep(parentT->layer);    // else no finger finds it
    if (resetLocalPosAndRot)
        copy->ResetLocalPlace();
    // Happens in every case, so a scale set on the template's root is lost even when its place is
    // kept.
    copy->SetLocalScale({1, 1, 1});
    return copy;
}

Ref<Object> QvUtil::InstantiatePrefabByName(std::string_view name, Ref<Object> parentT)
{
    return InstantiatePrefab("Prefabs/" + std::string(name), parentT, true);
}
Ref<Object> QvUtil::InstantiateSettingsByName(std::string_view name, Ref<Object> parentT)
{
    return InstantiatePrefab(GetSettingsPath(name), parentT, true);
}

Ref<Object> QvUtil::AddChild(Ref<Object> parent, std::string_view name) { return world::Create(name, parent.Get()); }

Ref<Object> QvUtil::AddChild(Ref<Object> parent, const Object& original)
{
    const Ref<Object> child = world::Clone(original, parent.Get());
    child->ResetLocalPlace();
    if (parent)
        child->SetLayerDeep(parent->layer);
    // Comes last, so that listeners find the child placed and on its final layer.
    onChildAdded(*child);
    return child;
}

Ref<Object> QvUtil::FindChildRecursively(Ref<Object> parent, std::string_view name)
{
    return parent ? parent->FindDeep(name) : nullptr;
}

std::string QvUtil::GetPathInScene(Ref<Object> root, Ref<Object> go, bool slashAtFirst)
{
    if (!go)
        return {};
    std::string path;
    // Climbs from `go` and puts each name in front, leaving out `root`: for C in B in A with root
    // A, "/C" becomes "/B/C". If `root` is not above `go`, the climb ends at the top of the scene.
    for (const Object* object = go.Get(); object && object != root.Get(); object = object->GetParent())
        path = "/" + object->name + path;
    // `go` is the root itself. Without the first slash this gives an empty path, which
    // GetRelPathInScene relies on.
    if (path.empty())
        path = "/";
    return slashAtFirst ? path : path.substr(1);
}

std::string QvUtil::GetRelPathInScene(Ref<Object> rootGo, Ref<Object> go, bool includeRootGoName)
{
    const std::string path = GetPathInScene(rootGo, go, false);
    if (!includeRootGoName)
        return path;
    return path.empty() ? rootGo->name : rootGo->name + "/" + path;
}

void QvUtil::ResetLocalTransform(Ref<Object> go, bool resetScale)
{
    go->SetLocalPosition({});
    go->SetLocalRotation({});
    if (resetScale)
        go->SetLocalScale({1, 1, 1});
}

void QvUtil::CopyTransform(Ref<Object> dst, Ref<Object> src)
{
    // Copies local values, so under different parents the two can still end up in different
    // places.
    dst->SetLocalPosition(src->GetLocalPosition());
    dst->SetLocalRotation(src->GetLocalRotation());
    dst->SetLocalScale(src->GetLocalScale());
}

void QvUtil::SetActive(Ref<Object> go, bool value)
{
    if (go)
        go->SetActive(value);
}
void QvUtil::SetActive(Ref<Component> component, bool value)
{
    if (component)
        component->SetActive(value);
}

Rect QvUtil::RectClamp(const Rect& rc, const Rect& clamper)
{
    const float left = std::max(rc.x, clamper.x), bottom = std::max(rc.y, clamper.y);
    const float right = std::min(rc.x + rc.width, clamper.x + clamper.width);
    const float top = std::min(rc.y + rc.height, clamper.y + clamper.height);
    // Spans 0 to 10 and 5 to 20 share 5 to 10, a width of 5. Spans 0 to 10 and 15 to 20 give 10 -
    // 15 = -5.
    return {left, bottom, right - left, top - bottom};
}

void QvUtil::ClearScene() { scenes::Load("EmptyScene"); }

void QvUtil::SafeKill(std::vector<tweens::Id>& list)
{
    std::ranges::for_each(list, tweens::Kill);
    // Forgets the ids, so that a second call does not kill them again.
    list.clear();
}
// The id is already 0 when Kill runs, so code called from there sees it as forgotten.
void QvUtil::SafeKill(tweens::Id& tween) { tweens::Kill(std::exchange(tween, 0)); }

routines::Id QvUtil::WaitForSeconds(float waitTime, std::function<void()> cb)
{
    return routines::After(MainFrameLink::mainFrame.Get(), waitTime, std::move(cb));
}
