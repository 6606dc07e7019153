#pragma once

enum class ShopMenuIndex : int;

// Whether a page of the shop sells for less at the moment.
namespace GameViewUtil {
    bool IsShopSaleEventTime(ShopMenuIndex shopMenuIndex);
    bool IsShopSaleEvent();    // any page where one pays with what is earned in the game
}
