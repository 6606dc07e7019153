#pragma once
#include <functional>
#include <string_view>

// The sounds of touches. Silent until the sound manager is there.
namespace uisound {
    inline std::function<void(std::string_view soundId)> play;
}
