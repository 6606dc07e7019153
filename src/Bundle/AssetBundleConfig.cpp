#include "Bundle/AssetBundleConfig.h"

#include "Engine/Web/WebRequest.h"
#include "Framework/Files/FileManager.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Session/QvUtilClient.h"

#include <optional>

static std::optional<AssetBundleMasterInfo> _masterFileInfo;

// What is no phone gets the bundles of Android ones.
std::string AssetBundleConfig::GetUrl(std::string_view version, std::string_view file)
{
    const std::string platform = QvUtil::GetPlatformName();
    const std::string folder = std::string(version) + "/" + (platform.empty() ? "android" : platform);
    return m_downloadRootUrl + web::EscapePath(folder + "/" + std::string(file));
}

std::string AssetBundleConfig::GetLocalPath() { return QvApplication::safeDataPath() + "/"; }

std::string AssetBundleConfig::GetBundleLocalSaveFilePath(std::string_view bundleName)
{
    return GetLocalPath() + "Assets/" + std::string(bundleName);
}

static std::string MasterFilePath() { return AssetBundleConfig::GetLocalPath() + "BundleMasterFileInfo.bundlelist"; }

static AssetBundleMasterInfo ReadMasterFile()
{
    try {
        if (const auto text = FileManager::LoadBytes(MasterFilePath()))
            return AssetBundleMasterInfo::Read(*text);
    } catch (const std::exception& failure) {
        QvDebug::Error(MasterFilePath() + ": " + failure.what());
    }
    return {};
}

const AssetBundleMasterInfo& AssetBundleConfig::GetMasterFileInfo()
{
    if (!_masterFileInfo)
        _masterFileInfo = ReadMasterFile();
    return *_masterFileInfo;
}

void AssetBundleConfig::SetMasterFile(std::string_view masterFile)
{
    FileManager::SaveBytes(MasterFilePath(), masterFile);
    _masterFileInfo = AssetBundleMasterInfo::Read(masterFile);
}

void AssetBundleConfig::ForgetMasterFile()
{
    FileManager::DeleteFile(MasterFilePath());
    ResetContent();
}

void AssetBundleConfig::ResetContent() { _masterFileInfo.reset(); }
