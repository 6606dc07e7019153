#pragma once
#include "Entity/Shop.h"

// Enters what the player has bought wherever that is kept: in the shop that sells it, with its event, in the player's own record.
// The answers to purchases do it themselves, so that each counts, whether or not the screen that began it is still open.
namespace purchaseBook {
    // Without a status, which a store's answer may lack, the product was bought once more than before.
    void Enter(int productId, std::shared_ptr<ProductStatus> status);
    void EnterFund(int productId, bool isBought);    // whose rewards are then taken level by level; nothing for other products
}
