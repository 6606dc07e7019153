/*
 * Answers requests for content by turning a path into a key of the master list, finding the bundle
 * that holds it and opening that zip on first use. StartUsingBundle has to come first: it takes a
 * copy of the applied list, reads the manifest and registers the module as the source of
 * downloaded content. Open zips stay in m_LoadAssetBundle with the time of their last use and the
 * bundle that needed them, and UnloadExpiredBundles goes by these two. ResetContent takes all of
 * this back.
 */
#include "Bundle/AssetBundleLoadModule.h"

#include "Bundle/AssetBundleConfig.h"
#include "Bundle/ZipArchive.h"
#include "Engine/Base/Json.h"
#include "Engine/Base/Utf.h"
#include "Engine/Data/Paths.h"
#include "Engine/Scene/Clocks.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/ContentReset.h"
#include "Framework/Session/MainFrameFacility.h"
#include "Ports/IPatchScreens.h"

#include <algorithm>
#include <filesystem>

COMPONENT(AssetBundleLoadModule)

struct AssetBundleLoadModule::BundleInfo {
    explicit BundleInfo(const std::string& path) : bundle(path)
    {
        // Lookups ignore case, but the zip must be read with the name exactly as it is written
        // there.
        for (const std::string& name : bundle.GetNames())
            names.emplace(Lower(name), name);
    }

    ZipArchive bundle;
    std::map<std::string, std::string> names;    // as the zip writes them, by those in small letters
    std::string parentBundleKey;                 // the bundle that needed it; empty when it was wanted for itself
    double loadTime = 0;                         // of its last use

    // Last used at second 100, a bundle is expired once the clock is past 160.
    bool IsExpired() const { return loadTime + EXPIRE_SECONDS < clocks.RealSinceStart(); }
};

// Both are defined here because the map's unique_ptr needs the complete BundleInfo to destroy it.
AssetBundleLoadModule::AssetBundleLoadModule() = default;
AssetBundleLoadModule::~AssetBundleLoadModule() = default;

void AssetBundleLoadModule::OnCreated()
{
    Require(!Instance, "{0}: Instance alreay exists.", GetTypeName());
    Instance = this;
    ContentReset::parts[ContentReset::Bundles].Add<&AssetBundleLoadModule::ResetContent>(this);
    MainFrameLink::onFacilityCreated(MainFrameFacilityFlags::AssetBundleLoadModule);
}

// ---- On and off ----

void AssetBundleLoadModule::StartUsingBundle()
{
    // A copy, so that names taken from it stay valid when LoadDependentBundle makes the config
    // forget its own list.
    _master = AssetBundleConfig::GetMasterFileInfo();
    try {
        // The manifest is itself a bundle in the list. A missing entry, an unreadable zip and bad
        // JSON all end in the same message, and _useBundle stays false.
        const AssetBundleFileInfo& manifest = _master.bundleEntries.at("assets/assetbundlemanifest");
        ReadJson(ZipArchive(AssetBundleConfig::GetBundleLocalSaveFilePath(manifest.bundleName)).Read(manifest.sourceName),
            m_AssetBundleManifest);
    } catch (const std::exception& failure) {
        QvDebug::Error(std::string("The manifest of the bundles: ") + failure.what());
        return IPatchScreens::Get().ShowNoManifest();
    }
    _useBundle = true;
    assets::SetDownloaded(this);
}

void AssetBundleLoadModule::UnLoadAllBundles() { m_LoadAssetBundle.clear(); }

void AssetBundleLoadModule::UnloadExpiredBundles()
{
    std::erase_if(m_LoadAssetBundle, [](const auto& entry) {
        const auto& [name, info] = entry;
        // A bundle opened for another one stays open however old it is, until UnLoadAllBundles or
        // ResetContent, since the one that needs it may still be in use.
        const bool isExpired = info->parentBundleKey.empty() && info->IsExpired();
        if (isExpired)
            QvDebug::Log("Unload Expired Bundle: " + name, LogColorTag::white);
        return isExpired;
    });
}

void AssetBundleLoadModule::ResetContent()
{
    // The source is withdrawn only if it was registered, so a second call does no harm to another
    // one set since. It goes before the bundles are closed.
    if (std::exchange(_useBundle, false))
        assets::SetDownloaded(nullptr);
    UnLoadAllBundles();
    m_AssetBundleManifest = {};
    _master = {};
    AssetBundleConfig::ResetContent();
}

// ---- Content ----

// The master list has other roots than the content folder.
static std::string KeyOf(std::string_view path)
{
    // "GUI/Quest/A.ui" becomes "assets/myresources/gui/quest/a.ui", and "Scenes/A.ui" becomes
    // "assets/_scenes/a.ui".
    const std::string lower = Lower(path);
    return (lower.starts_with("scenes/") ? "assets/_" : "assets/myresources/") + lower;
}

// A bundle holds a whole folder or a single asset.
AssetBundleLoadModule::BundleInfo* AssetBundleLoadModule::FindBundle(std::string_view path)
{
    // For "DB/Item.json" the keys tried are "db", "db/item/item" and "db/item", each below
    // "assets/myresources/". The first one in the list wins, without a look at whether the file is
    // really in that bundle; Has tests that.
    const std::filesystem::path asset = std::filesystem::path(KeyOf(path)).replace_extension();
    for (const std::filesystem::path& key : {asset.parent_path(), asset / asset.filename(), asset})
        if (const auto found = _master.bundleEntries.find(key.native()); found != _master.bundleEntries.end())
            return &LoadBundle(found->second.bundleName);
    return nullptr;
}

bool AssetBundleLoadModule::Has(std::string_view path)
{
    // Even this question opens the bundle, so it can throw when the zip cannot be opened.
    const BundleInfo* info = FindBundle(path);
    return info && info->names.contains(Lower(path));
}

std::string AssetBundleLoadModule::Read(std::string_view path)
{
    // Call it only for a path that Has confirmed: the pointer is not tested, and an unknown name
    // makes at() throw.
    const BundleInfo& info = *FindBundle(path);
    return info.bundle.Read(info.names.at(Lower(path)));
}

std::vector<std::string> AssetBundleLoadModule::List(std::string_view folder)
{
    std::vector<std::string> names;
    // The map is sorted, so all keys beginning with the folder's stand together. For "DB" that
    // includes a neighbour such as "db2"; its files are then left out because they do not begin
    // with "db/".
    const std::string start = Lower(folder) + "/", key = KeyOf(folder);
    for (auto bundle = _master.bundleEntries.lower_bound(key);
         bundle != _master.bundleEntries.end() && bundle->first.starts_with(key); ++bundle)
        for (const auto& [lower, name] : LoadBundle(bundle->second.bundleName).names)
            if (lower.starts_with(start))
                names.push_back(name);
    return names;
}

// ---- Bundles ----

AssetBundleLoadModule::BundleInfo& AssetBundleLoadModule::LoadBundle(const std::string& bundleName)
{
    const auto found = m_LoadAssetBundle.find(bundleName);
    if (found != m_LoadAssetBundle.end()) {
        // For an open bundle only the time is renewed; its parent and the bundles it needs are
        // left as they are.
        found->second->loadTime = clocks.RealSinceStart();
        return *found->second;
    }
    // Needed bundles are opened first, but only those named directly in the manifest entry: their
    // own entries are not followed. One that was already open gets this bundle as its parent and
    // no longer expires.
    if (const auto* needed = m_AssetBundleManifest.Find(bundleName))
        for (const std::string& name : *needed)
            LoadDependentBundle(name, bundleName);
    return LoadDependentBundle(bundleName, {});
}

// One that cannot be opened is fetched again at the next start: without the list of what is here, every bundle is checked.
AssetBundleLoadModule::BundleInfo& AssetBundleLoadModule::LoadDependentBundle(
    const std::string& bundleName, const std::string& parentBundleKey)
{
    auto found = m_LoadAssetBundle.find(bundleName);
    if (found == m_LoadAssetBundle.end()) {
        try {
            // Names from the manifest have not passed the check that AssetBundleMasterInfo::Read
            // makes, so the path is tested here too.
            Require(paths::IsSafe(bundleName), "Invalid bundle name");
            auto info = std::make_unique<BundleInfo>(AssetBundleConfig::GetBundleLocalSaveFilePath(bundleName));
            // Entered only after the zip was opened, so a failure leaves no half-made entry
            // behind.
            found = m_LoadAssetBundle.emplace(bundleName, std::move(info)).first;
        } catch (const std::exception& failure) {
            AssetBundleConfig::ForgetMasterFile();
            ExceptionUtil::Throw("Failed To Load:{0} ({1})", bundleName, failure.what());
        }
    }
    found->second->parentBundleKey = parentBundleKey;
    found->second->loadTime = clocks.RealSinceStart();
    return *found->second;
}

// ---- For developers ----

std::string AssetBundleLoadModule::ConvertBundleKeyToPathName(std::string_view bundleKey) const
{
    for (const auto& [key, bundle] : _master.bundleEntries)
        if (bundle.bundleName == bundleKey)
            return bundle.bundleDir + "/" + bundle.sourceName;
    // An unknown name gives an empty text, and so does the empty parent of a bundle that was
    // wanted for itself.
    return {};
}

std::vector<std::pair<std::string, std::string>> AssetBundleLoadModule::ListLoadedBundles() const
{
    std::vector<std::pair<std::string, std::string>> list;
    for (const auto& [name, info] : m_LoadAssetBundle)
        list.emplace_back(ConvertBundleKeyToPathName(name), ConvertBundleKeyToPathName(info->parentBundleKey));
    return list;
}
