/*
 * Reads texts and settings from the resources, hashes bytes, searches folders and cuts paths.
 * FindTextFile picks the source and drops the UTF-8 mark, and LoadTextFile adds the error for a
 * missing text. ReadSettings asks loadResource itself and fills a record whose type is known only
 * at run time. loadResource is the one piece of shared state.
 */
#include "Framework/Compat/QvUtilData.h"

#include "Engine/Base/Log.h"
#include "Engine/Data/ContentJson.h"
#include "Framework/Files/CryptUtil.h"
#include "Framework/Log/ExceptionUtil.h"

#include <algorithm>
#include <filesystem>
#include <fnmatch.h>

namespace fs = std::filesystem;

bool QvUtil::HasBomUTF8(std::string_view bytes) { return bytes.size() > 2 && bytes.starts_with("\xEF\xBB\xBF"); }

// The result points into the given bytes and must not outlive them.
static std::string_view WithoutBom(std::string_view bytes) { return bytes.substr(QvUtil::HasBomUTF8(bytes) ? 3 : 0); }

std::optional<std::string> QvUtil::FindTextFile(std::string_view path, bool forceNonBundle)
{
    // With forceNonBundle a loader that was put into loadResource is not asked.
    const assets::Bytes bytes = forceNonBundle ? assets::LoadBuiltIn(path) : loadResource(path);
    // Copies the text, because the bytes end with this call.
    return bytes ? std::optional<std::string>(WithoutBom(*bytes)) : std::nullopt;
}

std::string QvUtil::LoadTextFile(std::string_view path, bool forceNonBundle)
{
    auto text = FindTextFile(path, forceNonBundle);
    Require(text.has_value(), "Failed load Text : {0}", path);
    return *std::move(text);
}

std::string QvUtil::GetSettingsPath(std::string_view name) { return "Settings/" + std::string(name); }

// Reports to the engine's log: the settings of the game's own log are read here too.
bool QvUtil::ReadSettings(std::string_view name, const TypeInfo& type, void* settings)
{
    const std::string path = GetSettingsPath(name);
    const assets::Bytes bytes = loadResource(path);
    // The record stays untouched, and LoadSettingsByName turns the false into a null pointer.
    if (!bytes)
        return false;
    ReadContentJson(path + ".json", {{}, WithoutBom(*bytes), 1}, type, settings);
    return true;
}

std::string QvUtil::GetMD5HashString(std::string_view bytes)
{
    std::string hash = CryptUtil::GetMD5Hash(bytes);
    // toupper is undefined for negative values, hence the unsigned char.
    std::ranges::transform(hash, hash.begin(), [](unsigned char c) { return char(std::toupper(c)); });
    return hash;
}

std::vector<std::string> QvUtil::FindAllFiles(const std::string& fileNamePattern, const std::vector<std::string>& rootDirs)
{
    std::vector<std::string> files;
    // Roots that overlap yield the same file more than once.
    for (const std::string& root : rootDirs)
        FindAllFilesRecursively(fileNamePattern, files, root);
    return files;
}

void QvUtil::FindAllFilesRecursively(
    const std::string& fileNamePattern, std::vector<std::string>& fileInfoes, const std::string& dirInfo)
{
    // The pattern is held against the file name alone, not its folders. A folder that does not
    // exist throws.
    for (const auto& entry : fs::recursive_directory_iterator(dirInfo))
        if (entry.is_regular_file() && fnmatch(fileNamePattern.c_str(), entry.path().filename().c_str(), 0) == 0)
            fileInfoes.push_back(entry.path());
}

std::string QvUtil::ExtractResPath(std::string_view assetPath)
{
    constexpr std::string_view root = "assets";
    // Must be longer than the root's name, since seven characters are removed below: the six of
    // the name and one separator.
    const bool hasRoot = assetPath.size() > root.size()
        && std::ranges::equal(assetPath.substr(0, root.size()), root, {}, [](unsigned char c) { return char(std::tolower(c)); });
    if (hasRoot)
        assetPath.remove_prefix(root.size() + 1);
    // Without a dot rfind gives npos, and the whole path is kept.
    return std::string(assetPath.substr(0, assetPath.rfind('.')));
}

std::string QvUtil::GetAssetPathFromFullPath(std::string_view fullPath)
{
    size_t start = fullPath.find("Assets/");
    if (start == fullPath.npos)
        start = fullPath.find("Assets\\");
    if (start == fullPath.npos)
        return {};
    std::string path(fullPath.substr(start));
    std::ranges::replace(path, '\\', '/');
    // Asks the disk, so only a folder that exists gets the closing slash.
    if (!path.ends_with('/') && fs::is_directory(fullPath))
        path += '/';
    return path;
}

std::string QvUtil::GetLastSegmentFromPath(std::string_view path)
{
    if (path.ends_with('/'))
        path.remove_suffix(1);
    // Without a slash npos + 1 wraps to 0, which keeps the whole path.
    return std::string(path.substr(path.rfind('/') + 1));
}
