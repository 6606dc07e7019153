/*
 * Turns the text of a master list into a map of bundles and checks saved files against its
 * entries. Read cuts the text into lines and ReadEntry cuts each line into fields; the first wrong
 * one throws, so a list is taken whole or not at all. The size and checksum read here are what
 * CheckFileConsistency later compares with the file on the device.
 */
#include "Bundle/AssetBundleMasterInfo.h"

#include "Bundle/AssetBundleConfig.h"
#include "Engine/Base/Numbers.h"
#include "Engine/Base/Utf.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/Paths.h"
#include "Framework/Compat/QvUtilData.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Math/CRC32.h"

#include <filesystem>
#include <vector>

bool AssetBundleFileInfo::CheckFileConsistency(bool calcBundleCRC, std::string* retError) const
{
    const auto fail = [&](const std::string& why) {
        if (retError)
            *retError = why;
        return false;
    };
    const std::string path = AssetBundleConfig::GetBundleLocalSaveFilePath(bundleName);
    if (!std::filesystem::exists(path))
        return fail(AssetBundleConfig::ErrorMsg_NoPatchFileExists);
    if (!calcBundleCRC)
        return true;
    const auto file = files::Read(path);
    // The size is compared first, which spares the checksum for a file that is cut short. No
    // message is given in this case.
    if (!file || file->size() != size_t(size))
        return fail("");
    return CRC32::GetHash(*file, 0) == crc || fail(AssetBundleConfig::ErrorMsg_HashMismatch);
}

static std::vector<std::string> Split(std::string_view text, std::string_view separators)
{
    std::vector<std::string> pieces;
    // Empty pieces are kept, so fields do not shift: "a", two tabs and "b" give three pieces.
    for (size_t start = 0, end = 0; end != text.npos; start = end + 1) {
        end = text.find_first_of(separators, start);
        pieces.emplace_back(text.substr(start, end == text.npos ? end : end - start));
    }
    return pieces;
}

static int ReadNumber(std::string_view text)
{
    // Spaces around the number are cut: in "  12 " the start is 2 and the length 4 - 2. Text of
    // spaces only becomes empty.
    const size_t start = std::min(text.find_first_not_of(' '), text.size());
    const auto number = ParseInt(text.substr(start, text.find_last_not_of(' ') + 1 - start));
    // A number that does not fit an int, such as 3000000000, is refused instead of being cut down.
    Require(number && *number == int(*number), "Not a number: {0}", text);
    return int(*number);
}

// Older lists say less: they lack the size of the download, or the hash as well.
static AssetBundleFileInfo ReadEntry(const std::string& line)
{
    const std::vector<std::string> fields = Split(line, "\t");
    Require(fields.size() >= 5 && fields.size() <= 7, "Invalid Bundle MasterFile: {0}", line);
    Require(paths::IsSafe(fields[1]), "Invalid bundle name: {0}", fields[1]);
    // The file name comes before the source name in the line. Five fields end with the size, six
    // add the hash, and seven have the download size in front of the hash.
    return {.bundleDir = fields[0],
        .sourceName = fields[2],
        .bundleName = fields[1],
        .crc = ReadNumber(fields[3]),
        .size = ReadNumber(fields[4]),
        .compressedSize = fields.size() == 7 ? ReadNumber(fields[5]) : 0,
        .hash = fields.size() > 5 ? fields.back() : ""};
}

AssetBundleMasterInfo AssetBundleMasterInfo::Read(std::string_view text)
{
    // Both line-end characters separate, so "\r\n" leaves an empty piece, which is removed along
    // with blank lines.
    std::vector<std::string> lines = Split(text.substr(QvUtil::HasBomUTF8(text) ? 3 : 0), "\r\n");
    std::erase(lines, "");
    Require(!lines.empty(), "Invalid Bundle MasterFile.");
    AssetBundleMasterInfo list{.bundleVersion = lines[0]};
    for (size_t i = 1; i < lines.size(); i++) {
        AssetBundleFileInfo bundle = ReadEntry(lines[i]);
        // Keys are in small letters, so two entries that differ only in case count as the same and
        // are refused. The key is made before the bundle is moved away.
        const std::string key = Lower(bundle.bundleDir + "/" + bundle.sourceName);
        Require(list.bundleEntries.try_emplace(key, std::move(bundle)).second, "Twice in the Bundle MasterFile: {0}", key);
    }
    return list;
}
