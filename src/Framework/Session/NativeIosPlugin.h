#pragma once
#include <string>

// What an iPhone's own code would tell. Builds come without it.
namespace NativeIosPlugin {
    inline std::string GetIsoCountryCode() { return {}; }
}
