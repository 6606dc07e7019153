#pragma once
#include "Engine/Base/Registry.h"

#include <map>

// Sizes that texts of one purpose share.
ENUM(FontSizeType, int32_t, None = 0, NormalText = 1000, ButtonLabel = 5000, MsgBoxTitle = 6000, MsgBoxMsg = 7000)

struct FontSizeMap {
    static const std::map<FontSizeType, int> map;
    static constexpr int defaultSize = 16;

    static int GetFontSize(FontSizeType type);
};
