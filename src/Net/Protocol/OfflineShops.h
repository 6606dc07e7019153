#pragma once
#include "DB/ShopDB.h"
#include "Net/Entity/Shop.h"
#include "Net/Entity/UnifiedChanged.h"

// Without a server: a shop whose goods change. It has a few of its products at a time, some of them for less.
struct OfflineShop {
    int shopId = 0;
    std::vector<int> productIds, boughtIds;
    std::vector<int> discounts;    // percent, by product
    int64_t stockedTime = 0;
    int renewCount = 0;    // that day
    FIELDS(OfflineShop, shopId, productIds, boughtIds, discounts, stockedTime, renewCount)
};

namespace OfflineShops {
    const OfflineShop* Find(ShopProductType shop);    // none for a shop that always sells the same
    ShopStatus GetStatus(ShopProductType shop);
    int GetDiscount(const ShopDef& product);
    void OnBought(const ShopDef& product);
    void Renew(UnifiedChanged& uc, ShopProductType shop, int64_t ticketNo);    // 0: for the price of the day
}
