#pragma once
#include "Ports/UiParam.h"

// The board of the hero that ILikesHeroManager keeps.
struct LikesHeroBoardUiParam : UiParam {
    static constexpr UiId screen = UiId::LikesHeroBoardCtrl;
    bool grademark = false;    // the player may still rate the hero
    float everagePnt = 0;      // 0 to 5
};
