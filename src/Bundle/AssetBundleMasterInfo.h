#pragma once
#include <map>
#include <string>
#include <string_view>

// One asset bundle, as the content server's master list tells of it.
struct AssetBundleFileInfo {
    std::string bundleDir, sourceName;    // "Assets/MyResources" and the folder or asset in it that the bundle holds: "DB"
    std::string bundleName;               // the file: "db.qvab"
    int crc = 0, size = 0;                // of that file
    int compressedSize = 0;               // as it is downloaded; 0 when the list does not say
    std::string hash;                     // of the build; may be empty

    int GetCompressedSize() const { return compressedSize ? compressedSize : size; }
    // Whether the saved file is there and, with its checksum, whole: that reads all of it. Tells what is wrong if asked.
    bool CheckFileConsistency(bool calcBundleCRC, std::string* retError = nullptr) const;
};

// A master list: a version and its bundles.
struct AssetBundleMasterInfo {
    std::string bundleVersion = "0";                                          // "0": no bundles at all
    std::map<std::string, AssetBundleFileInfo, std::less<>> bundleEntries;    // by "bundleDir/sourceName" in small letters

    // Throws when anything in it is wrong, also a file name that would lead out of the bundles' folder.
    static AssetBundleMasterInfo Read(std::string_view text);
};
