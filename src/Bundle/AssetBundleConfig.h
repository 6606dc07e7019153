#pragma once
#include <string>

namespace AssetBundleConfig {
    inline std::string BUNDLE_VERSION = "0";        // of the bundles on this device; "0" before the first download
}
