/*
 * Names the chapter intro's screen and carries the chapter number to it.
 */
#pragma once
#include "Ports/UiParam.h"

struct ChapterIntroMainUiParam : UiParam {
    static constexpr UiId screen = UiId::ChapterIntroMainUi;
    int chapterNo = 0;
};
