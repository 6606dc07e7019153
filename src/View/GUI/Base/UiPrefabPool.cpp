/*
 * Clones a template ahead of need and lends the copies last in, first out; between uses they hang
 * under disabledUisRoot.
 */
#include "View/GUI/Base/UiPrefabPool.h"

#include "Engine/Scene/World.h"
#include "Engine/Ui/Layout/Layouts.h"
#include "View/GUI/Base/UiCtrl.h"

UiPrefabPool::UiPrefabPool(std::string_view prefabPath) : _template(layouts::Load(prefabPath)) {}

void UiPrefabPool::Create(int size)
{
    if (_objects.empty())
        for (int i = 0; i < size; i++)
            ReleaseObj(world::Clone(*_template, UiCtrl::disabledUisRoot()));
}

// A pooled copy still hangs under disabledUisRoot, so the caller must give it a parent.
Ref<Object> UiPrefabPool::AcquireObj()
{
    if (_objects.empty())
        return world::Clone(*_template);
    const Ref<Object> obj = _objects.back();
    _objects.pop_back();
    return obj;
}

void UiPrefabPool::ReleaseObj(const Ref<Object>& obj)
{
    obj->SetParent(UiCtrl::disabledUisRoot(), false);
    obj->ResetLocalPlace();
    _objects.push_back(obj);
}

// Copies that are lent out are not tracked and stay.
void UiPrefabPool::Destroy()
{
    for (const Ref<Object>& obj : _objects)
        world::Destroy(obj);
    _objects.clear();
}
