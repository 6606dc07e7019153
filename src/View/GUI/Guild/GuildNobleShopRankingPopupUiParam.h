/*
 * Hands the ranking's rows to the popup that its screen id names.
 */
#pragma once
#include "Entity/GuildDaily.h"
#include "Ports/UiParam.h"

struct GuildNobleShopRankingPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::GuildNobleShopRankingPopupUi;
    std::vector<GuildNobilityShopRank> rankings;
};
