#pragma once
#include "Engine/Base/Registry.h"

ENUM(DashboardLayoutType, int, None /* hidden */, Home, Worldmap, Inventory, Guildwar, BattleScene, Talk, TitleOnly)
ENUM(DashboardOpacity, int, Hide, SemiAlpha, Opaque)
ENUM(DashboardGoodsType, int, None, Food, BloodCrystal, EvilCrystal, GwarSupply, Crystal, Gold, GuildCoin, AncientCoin, Gem,
    BossTicket)

// How a screen wants the bar at the top.
struct DashboardModification {
    std::string title;    // empty: as it is
    DashboardLayoutType layout = DashboardLayoutType::None;
    DashboardOpacity backFrameType = DashboardOpacity::Opaque;
    DashboardGoodsType goodsTypeA = DashboardGoodsType::Gold, goodsTypeC = DashboardGoodsType::Food;
};
