#pragma once
#include "Net/Entity/Shop.h"

#include <functional>

class UiCtrl;

// Buys one piece of a product for what the player has in the game. Says why when he can't; `then` only hears of a purchase.
//   shop::TryBuyShopProduct(*this, *product, [this](BuyShopProductResult& result) { … });
namespace shop {
    struct BuyOptions {
        int slotIndex = -1;    // its place in a shop whose goods change
        int64_t itemNo = 0;    // of a ticket that pays for it
    };
    void TryBuyShopProduct(
        UiCtrl& screen, const ShopProduct& product, std::function<void(BuyShopProductResult&)> then, BuyOptions options = {});

    // Whether it is cheaper now because the player has summoned so often. Only ten high summons at once are.
    bool HasSummonDiscount(const ShopProduct& product);

    // Whether the player can pay; says so when not.
    bool CheckBalance(int unit, int amount);
}
