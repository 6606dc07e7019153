#pragma once
#include "Framework/Port.h"

#include <functional>
#include <string>
#include <vector>

// The phone's store as the publisher's platform reaches it. It hands out a receipt for what was paid, and again until the game says
// that the player has got it. Only phones have it.
class INimboStore : public Port<INimboStore> {
public:
    virtual ~INimboStore() = default;

    struct ReceiptData {
        std::string receipt, signature;
        std::string productId;    // the store's own name
        std::string currency;
        double price = 0;
    };
    virtual bool IsSignedIn() const { return true; }    // else it sells nothing
    using ReceiptDataCallback = std::function<void(const std::vector<ReceiptData>&)>;
    virtual void BuyInApp(const std::string& /*productId*/, int /*quantity*/, ReceiptDataCallback) {}
    virtual void RestoreInApp(ReceiptDataCallback) {}    // what was paid and never given
    virtual void FinishInApp(bool /*isPurchaseSuccess*/) {}
};
