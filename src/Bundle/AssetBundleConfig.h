#pragma once
#include "Bundle/AssetBundleMasterInfo.h"

#include <vector>

// Where bundles come from, and which of them are on this device.
namespace AssetBundleConfig {
    // What is wrong with a saved bundle, in the player's language. The patch screen fills them in.
    inline std::string ErrorMsg_NoPatchFileExists, ErrorMsg_HashMismatch;

    inline std::string m_downloadRootUrl;    // ends in "/"; the version check names it
    // A file in the folder of a bundle version: "masterfile.txt" or a bundle.
    std::string GetUrl(std::string_view version, std::string_view file);

    std::string GetLocalPath();    // ends in "/"
    std::string GetBundleLocalSaveFilePath(std::string_view bundleName);
    // The list that was applied last, read from its file when it is first asked for. A damaged one counts as none, so that
    // the next download checks every bundle.
    const AssetBundleMasterInfo& GetMasterFileInfo();
    inline const std::string& BUNDLE_VERSION() { return GetMasterFileInfo().bundleVersion; }
    void SetMasterFile(std::string_view masterFile);                        // all its bundles are here
    void ForgetMasterFile();                                                // every bundle is to be checked again
    void ForgetBundles(const std::vector<AssetBundleFileInfo>& bundles);    // these are about to change
    void ResetContent();                                                    // reads the file again
}
