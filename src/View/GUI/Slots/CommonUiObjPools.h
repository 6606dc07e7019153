#pragma once
#include "Framework/Scene/SceneObjectPool.h"
#include "View/GUI/Base/UiPrefabPool.h"

// Small pieces of many screens that are used again instead of being made anew: gems of slots, rows of the list of heroes.
class CommonUiObjPools : public Component {
public:
    static CommonUiObjPools& Get();    // made at its first use, also after a reset
    static CommonUiObjPools& Instance() { return Get(); }
    static bool Exists() { return bool(_instance); }

    SceneObjectPool& diamondPool();
    UiPrefabPool& heroWideListEntryUiPool();
    UiPrefabPool& heroWideListEntryHolderPool();
    void DestroyAllPools();    // what widgets hold stays theirs

    void OnCreated() override;
    void OnAppQuit() override;

private:
    static inline Ref<CommonUiObjPools> _instance;

    Ref<Object> _diamondTempl, _heroWideListEntry4UiTempl, _heroWideListEntryHolderTempl;
    std::unique_ptr<SceneObjectPool> _diamondPool;
    std::unique_ptr<UiPrefabPool> _heroWideListEntryUiPool, _heroWideListEntryHolderPool;
    FIELDS_ON(CommonUiObjPools, Component, _diamondTempl, _heroWideListEntry4UiTempl, _heroWideListEntryHolderTempl)
};
