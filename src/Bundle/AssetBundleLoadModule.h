#pragma once
#include "Bundle/AssetBundleMasterInfo.h"
#include "Engine/Base/TextMap.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/Component.h"

#include <vector>

// Serves content out of the downloaded bundles, in front of the built-in one, once the title has found them complete. A bundle
// is opened when something in it is first wanted.
//
// A bundle is a zip whose files have their paths below content/: "GUI/Quest/QuestMainUi.ui". One of them is the manifest: it
// tells which other bundles each one needs.
class AssetBundleLoadModule : public Component, private assets::Source {
public:
    static inline Ref<AssetBundleLoadModule> Instance;
    static AssetBundleLoadModule& Get() { return *Instance; }
    static constexpr double EXPIRE_SECONDS = 60;

    bool GetUseBundle() const { return _useBundle; }
    void StartUsingBundle();        // without a manifest the player is told, and the game ends
    void UnLoadAllBundles();        // they are opened again when they are needed
    void UnloadExpiredBundles();    // only those that were wanted for themselves, and not of late
    void ResetContent();            // built-in content only, as at the start

    // What is open, and the bundle that needed it if it was not wanted for itself: "Assets/MyResources/GUI". For developers.
    std::vector<std::pair<std::string, std::string>> ListLoadedBundles() const;

    AssetBundleLoadModule();
    ~AssetBundleLoadModule() override;
    void OnCreated() override;
    void OnDestroyed() override { ResetContent(); }

private:
    struct BundleInfo;

    bool Has(std::string_view path) override;
    std::string Read(std::string_view path) override;
    std::vector<std::string> List(std::string_view folder) override;

    BundleInfo* FindBundle(std::string_view path);
    BundleInfo& LoadBundle(const std::string& bundleName);
    BundleInfo& LoadDependentBundle(const std::string& bundleName, const std::string& parentBundleKey);
    std::string ConvertBundleKeyToPathName(std::string_view bundleKey) const;

    bool _useBundle = false;
    AssetBundleMasterInfo _master;
    TextMap<std::vector<std::string>> m_AssetBundleManifest;                 // names of bundles by the one that needs them
    std::map<std::string, std::unique_ptr<BundleInfo>> m_LoadAssetBundle;    // by bundle name
    FIELDS_ON(AssetBundleLoadModule, Component)
};
