/*
 * Keeps one shared scene object with pools of small widgets, so that screens borrow copies and
 * give them back. Get() instantiates the prefab on demand, and each accessor builds its pool at
 * the first request from a template that came with the prefab. A handler registered at start tears
 * down pools and object when the common pools are reset, after which the next Get() starts over.
 */
#include "View/GUI/Slots/CommonUiObjPools.h"

#include "Engine/Base/AtStart.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/ContentReset.h"
#include "Framework/Text/Format.h"
#include "View/GUI/Base/UiCtrl.h"

COMPONENT(CommonUiObjPools)

AT_START([] {
    ContentReset::parts[ContentReset::CommonPools].Add([] {
        // Get() would instantiate the prefab only to destroy it again, so a reset with nothing
        // made ends here.
        if (!CommonUiObjPools::Exists())
            return;
        // The pools go first, while the object that was handed to the diamond factory still
        // exists.
        CommonUiObjPools::Get().DestroyAllPools();
        world::DestroyNow(Ref<Object>(CommonUiObjPools::Get().GetObject()));
    });
})

CommonUiObjPools& CommonUiObjPools::Get()
{
    if (!_instance) {
        const Ref<Object> root = UiCtrl::rootUiCtrl ? Ref<Object>(UiCtrl::rootUiCtrl->GetObject()) : nullptr;
        _instance = QvUtil::InstantiatePrefab("GUI/Common/CommonUiObjPools", root, true)->Get<CommonUiObjPools>();
    }
    return *_instance;
}

void CommonUiObjPools::OnCreated() { _diamondTempl->SetActive(false); }    // its copies start hidden

SceneObjectPool& CommonUiObjPools::diamondPool()
{
    constexpr int initialSize = 30;
    if (!_diamondPool)
        _diamondPool = std::make_unique<SceneObjectPool>(
            std::make_shared<SceneObjectFactory>(_diamondTempl, Ref<Object>(GetObject())), initialSize, false);
    return *_diamondPool;
}

UiPrefabPool& CommonUiObjPools::heroWideListEntryUiPool()
{
    if (!_heroWideListEntryUiPool)
        _heroWideListEntryUiPool = std::make_unique<UiPrefabPool>(_heroWideListEntry4UiTempl);
    return *_heroWideListEntryUiPool;
}

UiPrefabPool& CommonUiObjPools::heroWideListEntryHolderPool()
{
    if (!_heroWideListEntryHolderPool)
        _heroWideListEntryHolderPool = std::make_unique<UiPrefabPool>(_heroWideListEntryHolderTempl);
    return *_heroWideListEntryHolderPool;
}

void CommonUiObjPools::DestroyAllPools()
{
    // The members are tested directly, because the accessors would build the very pools that are
    // to be destroyed.
    if (_diamondPool)
        _diamondPool->Destroy();
    if (_heroWideListEntryUiPool)
        _heroWideListEntryUiPool->Destroy();
    if (_heroWideListEntryHolderPool)
        _heroWideListEntryHolderPool->Destroy();
    _diamondPool = nullptr;
    _heroWideListEntryUiPool = nullptr;
    _heroWideListEntryHolderPool = nullptr;
}

void CommonUiObjPools::OnAppQuit()
{
    const SceneObjectPool& pool = diamondPool();
    QvDebug::Log(Format("<color=white>---------- ObjectPool Report({0}) ---------</color>", GetObject().name));
    QvDebug::Log(Format("[DiamondPool] initialSize:{0} currentSize:{1}", pool.GetInitialPoolSize(), pool.GetCurrrentPoolSize()));
    QvDebug::Log("");
}
