#pragma once
#include "Framework/Fills.h"
#include "Logic/DataManager.h"
#include "Ports/IShopManager.h"

// Compares what shops offer with what the party lacks.
class ShopManager final : public DataManager, public Fills<IShopManager> {
public:
    GreenIndicatorInfo HaveToBuy(const ShopProduct& product) const override;
};
