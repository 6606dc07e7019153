#pragma once
#include <string_view>

// Named layers, the same numbers everywhere. Cameras and touches choose by them.
namespace layers {
    int Find(std::string_view name);    // -1 when unknown
    std::string_view NameOf(int layer);
}
