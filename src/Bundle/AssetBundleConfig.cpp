/*
 * Says where bundles are fetched from and stored, and keeps the list of them both in a file and in
 * memory. The list is read at the first request; SetMasterFile() replaces both copies, and
 * ForgetBundles() goes through it with a shortened text.
 */
#include "Bundle/AssetBundleConfig.h"

#include "Engine/Web/WebRequest.h"
#include "Framework/Files/FileManager.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Session/QvUtilClient.h"

#include <algorithm>
#include <optional>
#include <ranges>

// Empty means not read yet. A list without entries means that the file was read and gave nothing.
static std::optional<AssetBundleMasterInfo> _masterFileInfo;

// Desktops take the bundles of Android phones.
std::string AssetBundleConfig::GetUrl(std::string_view version, std::string_view file)
{
    const std::string platform = QvUtil::GetPlatformName();
    const std::string folder = std::string(version) + "/" + (platform.empty() ? "android" : platform);
    // The root address is left as it is; only what follows it is escaped.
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
    // A missing or broken file counts as an empty list, which is then kept until the next reset.
    return {};
}

const AssetBundleMasterInfo& AssetBundleConfig::GetMasterFileInfo()
{
    if (!_masterFileInfo)
        _masterFileInfo = ReadMasterFile();
    // The reference ends with ResetContent(), so callers shouldn't hold on to it.
    return *_masterFileInfo;
}

void AssetBundleConfig::SetMasterFile(std::string_view masterFile)
{
    FileManager::SaveBytes(MasterFilePath(), masterFile);
    // Unlike in ReadMasterFile(), a failure to read the text reaches the caller, and by then the
    // file has been written.
    _masterFileInfo = AssetBundleMasterInfo::Read(masterFile);
}

void AssetBundleConfig::ForgetMasterFile()
{
    FileManager::DeleteFile(MasterFilePath());
    ResetContent();
}

// Takes them off the saved list, so that the next start fetches them again. The others stay.
void AssetBundleConfig::ForgetBundles(const std::vector<AssetBundleFileInfo>& bundles)
{
    const auto isForgotten = [&](std::string_view line) {
        // The name is the second column: in "7\tcommon\t120" it starts at 2 and ends before the
        // next tab. In a line without tabs npos + 1 wraps to 0, and such a line is kept.
        const size_t start = line.find('\t') + 1;
        const std::string_view name = line.substr(start, line.find('\t', start) - start);
        return start > 0 && std::ranges::count(bundles, name, &AssetBundleFileInfo::bundleName) > 0;
    };
    if (GetMasterFileInfo().bundleEntries.empty())
        return;
    const std::string list = FileManager::LoadBytes(MasterFilePath()).value_or("");
    std::string kept;
    for (const auto line : std::views::split(list, '\n'))
        if (const std::string_view text(line.begin(), line.end()); !isForgotten(text))
            kept.append(text) += '\n';
    SetMasterFile(kept);
}

void AssetBundleConfig::ResetContent() { _masterFileInfo.reset(); }
