#pragma once
#include "Ports/UiParam.h"

#include <memory>
#include <vector>

struct ArenaBattlePlayer;

// Another player's party in detail.
struct ArenaUserInfoUiParam : UiParam {
    static constexpr UiId screen = UiId::ArenaUserInfoUi;
    std::shared_ptr<ArenaBattlePlayer> player;
    std::vector<int> charPowers;    // by slot; where one lacks, the client computes it
};
