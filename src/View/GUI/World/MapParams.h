#pragma once
#include "Ports/UiParam.h"

// What the maps are opened with. A chapter below 0 lets the map choose.

struct ChapterMapMainUiParam : UiParam {
    static constexpr UiId screen = UiId::ChapterMapMainUi;
    int goChapter = -1;
};

struct WorldMapMainUiParam : UiParam {
    static constexpr UiId screen = UiId::WorldMapMainUi;
    int _goChapter = -1;
};

struct BossMapMainUiParam : UiParam {
    static constexpr UiId screen = UiId::BossMapMainUi;
};
