#pragma once
#include "Framework/Port.h"
#include "Logic/Common/GreenIndicatorInfo.h"

struct ShopProduct;

// Knows the shops for what the player needs.
class IShopManager : public Port<IShopManager> {
public:
    virtual ~IShopManager() = default;

    // Whether heroes of the present party lack what the product gives, for a promotion or to refine what they wear.
    virtual GreenIndicatorInfo HaveToBuy(const ShopProduct&) const { return {}; }
};
