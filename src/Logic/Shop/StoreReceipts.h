#pragma once
#include <functional>

struct ShopProduct;

// Purchases whose receipts the phone's store hands to the game. The server checks each and gives what was paid for.
namespace StoreReceipts {
    // `then` runs after each that the server has accepted, with the purchase entered where it is kept.
    using Then = std::function<void()>;

    void Buy(const ShopProduct& product, Then then);
    bool CanRestore();          // on phones whose player is known to the store
    void Restore(Then then);    // those that were paid and never given, whatever they bought
}
