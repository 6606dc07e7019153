#pragma once
#include "Net/Entity/Shop.h"
#include "Net/NetError.h"

#include <functional>

struct ChargeProductResult;

// Buys for money in the phone's store. What was paid is claimed from the server once, whether or not the screen that began it still
// stands; an order that a lost connection or the end of the game left unclaimed is claimed after the next login.
namespace StoreOrder {
    using Step = std::function<void(ChargeProductResult&)>;

    // Tells the player why he can't, or why the store didn't. `book` enters the answer where its state is kept and must not need a
    // screen; `then` shows it: see shop::BuyWithMoney.
    // `onError` hears of the errors of the claim first.
    void Buy(const ShopProduct& product, Step book, Step then = {}, IResponseErrorProcess onError = {});

    void ClaimUnclaimed();    // after a login
}
