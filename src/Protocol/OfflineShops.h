#pragma once
#include "DB/ShopDB.h"
#include "Entity/UnifiedChanged.h"
#include "Logic/Option/OfflineBook.h"

// Without a server: the shops whose goods change, and the summon of materials, which also has a few at a time.
namespace OfflineShops {
    const OfflineShop* Find(ShopProductType shop);    // none for a shop that always sells the same
    ShopStatus GetStatus(ShopProductType shop);
    int GetDiscount(const ShopDef& product);
    bool IsOffered(const ShopDef& product);    // now
    bool IsBought(const ShopDef& product);     // each product is there once
    void OnBought(const ShopDef& product);
    void Renew(UnifiedChanged& uc, ShopProductType shop, int64_t ticketNo);    // 0: for the price of the day
}
