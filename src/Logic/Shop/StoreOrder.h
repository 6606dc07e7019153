#pragma once
#include "Entity/Shop.h"
#include "Net/NetError.h"

#include <functional>

struct ChargeProductResult;

// Buys for money in the phone's store. What was paid is claimed from the server once and entered where it is kept, whether or not the
// screen that began it still stands; an order that a lost connection or the end of the game left unclaimed is claimed after the next
// login. Screens take shop::TryBuyShopProduct, which comes here when money is to be paid.
namespace StoreOrder {
    // Tells the player why he can't, or why the store didn't. `onError` hears of the errors of the claim first.
    void Buy(const ShopProduct& product, std::function<void(ChargeProductResult&)> then = {}, IResponseErrorProcess onError = {});

    void ClaimUnclaimed();    // after a login
}
