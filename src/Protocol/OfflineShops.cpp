/*
 * Keeps the goods of the changing shops in OfflineBook and tells from there what is on sale, at
 * what discount, and what has been bought. The calls go through FindOpen, which returns a shop's
 * saved record and stocks it anew first if that is due, so even a mere question can change the
 * record. Restock draws the goods at random, and Renew does so on demand after payment. Shops of
 * other types have no record: their products count as offered, not bought and without discount.
 */
#include "Protocol/OfflineShops.h"

#include "DB/GachaDB.h"
#include "DB/MiscDB.h"
#include "Framework/Math/ArrayUtil.h"
#include "Framework/Math/Random.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Framework/Time/PastTime.h"
#include "Logic/Common/GameRules.h"
#include "Logic/Common/PriceUnitType.h"
#include "Logic/Event/OfflineEvents.h"
#include "Protocol/OfflineSummons.h"
#include "Protocol/UnifiedChangedUtil.h"

#include <algorithm>

using enum ShopProductType;

namespace {
    DateTime ToDate(int64_t time) { return DateUtil::TimestampToServerDateTime(time); }

    // The material summon offers rows of GachaDB, the other shops rows of ShopDB, so an id means
    // something only together with its shop.
    std::vector<int> GetAllGoods(ShopProductType shop)
    {
        if (shop == GearGacha)
            return OfflineSummons::GetIdsOfGroup(OfflineSummons::materialGroup);
        std::vector<int> ids;
        for (const ShopDef* def : ShopDB::Get().GetAllShopDefsForProductType(shop))
            ids.push_back(def->id);
        return ids;
    }

    void Restock(OfflineShop& shop)
    {
        const size_t goodsAtATime = shop.shopId == int(GearGacha) ? 12 : 8;
        shop.productIds = GetAllGoods(ShopProductType(shop.shopId));
        // Shuffling before cutting gives a random choice that takes no row twice. A shop with
        // fewer goods than places shows them all.
        ArrayUtil::Shuffle(shop.productIds);
        shop.productIds.resize(std::min(shop.productIds.size(), goodsAtATime));
        shop.boughtIds.clear();
        // Runs parallel to productIds, and GetDiscount relies on that, so the two must be refilled
        // together. 0 is the full price, otherwise it is 10, 20 or 30.
        shop.discounts.clear();
        for (size_t i = 0; i < shop.productIds.size(); i++)    // one in three
            shop.discounts.push_back(Random::Below(3) == 0 ? 10 * (1 + Random::Below(3)) : 0);
        shop.stockedTime = ClockManager::serverTime();
    }

    // The game may have been saved when the tables still had others.
    bool HasAllGoods(const OfflineShop& shop)
    {
        return std::ranges::all_of(shop.productIds, [&](int id) {
            return shop.shopId == int(GearGacha) ? GachaDB::Get().FindDef(id) != nullptr : ShopDB::Get().FindDef(id) != nullptr;
        });
    }

    // With new goods when their hour has come since the last ones.
    OfflineShop* FindOpen(ShopProductType id)
    {
        if (id != Stock && id != Guild && id != Arena && id != LostTower && id != GearGacha)
            return nullptr;
        std::vector<OfflineShop>& shops = OfflineBook::Get().shops;
        auto shop = std::ranges::find(shops, int(id), &OfflineShop::shopId);
        // Inserting can move the vector's elements, so don't keep a pointer from an earlier call
        // across a call for another shop.
        if (shop == shops.end())
            shop = shops.insert(shop, {.shopId = int(id)});
        const int64_t stockedTime = ToPast(shop->stockedTime);
        const DateTime now = ToDate(ClockManager::serverTime()), stocked = ToDate(stockedTime);
        if (stockedTime != 0 && UiUtil::GetRenewTime(stocked) > now && HasAllGoods(*shop))
            return &*shop;
        // Only a new day resets the count. A restock within the day keeps it, so the price of
        // renewals goes on from where it stood.
        if (stocked.GetDate() != now.GetDate())
            shop->renewCount = 0;
        Restock(*shop);
        return &*shop;
    }

    void PayRenewal(UnifiedChanged& uc, const OfflineShop& shop)
    {
        const auto id = ShopProductType(shop.shopId);
        if (id != GearGacha)
            return UnifiedChangedUtil::ModifyCurrency(
                uc, int(UiUtil::GetRenewPriceUnitType(id)), -UiUtil::GetRenewPayment(shop.renewCount, id));
        // Beyond the end of the list its last price holds: with three prices, renewCount 4 takes
        // index 2. With an empty list nothing is paid.
        const std::vector<int>& prices = MiscDB::Get().gearGachaRenewGold();
        if (!prices.empty())
            UnifiedChangedUtil::ModifyCurrency(
                uc, MiscDB::Get().gearGachaRenewUnitType(), -prices[std::min(size_t(shop.renewCount), prices.size() - 1)]);
    }
}

// Materials get null although they have a stock. GetStatus, GetDiscount and Renew ask FindOpen
// directly and so do reach it.
const OfflineShop* OfflineShops::Find(ShopProductType shop) { return shop == GearGacha ? nullptr : FindOpen(shop); }

ShopStatus OfflineShops::GetStatus(ShopProductType shop)
{
    ShopStatus status{.shopId = int(shop)};
    if (const OfflineShop* open = FindOpen(shop)) {
        status.visibleProductIds = open->productIds;
        status.boughtProductIds = open->boughtIds;
        status.renewCount = open->renewCount;
    }
    if (shop == Stock)
        status.banners = OfflineEvents::GetBanners();
    return status;
}

int OfflineShops::GetDiscount(const ShopDef& product)
{
    const OfflineShop* shop = FindOpen(product.type);
    const auto found = shop ? std::ranges::find(shop->productIds, product.id) : std::vector<int>::const_iterator();
    return shop && found != shop->productIds.end() ? shop->discounts[size_t(found - shop->productIds.begin())] : 0;
}

bool OfflineShops::IsOffered(const ShopDef& product)
{
    const OfflineShop* shop = Find(product.type);
    return !shop || std::ranges::count(shop->productIds, product.id) > 0;
}

bool OfflineShops::IsBought(const ShopDef& product)
{
    const OfflineShop* shop = Find(product.type);
    return shop && std::ranges::count(shop->boughtIds, product.id) > 0;
}

void OfflineShops::OnBought(const ShopDef& product)
{
    if (OfflineShop* shop = product.type == GearGacha ? nullptr : FindOpen(product.type))
        shop->boughtIds.push_back(product.id);
}

void OfflineShops::Renew(UnifiedChanged& uc, ShopProductType id, int64_t ticketNo)
{
    OfflineShop* shop = FindOpen(id);
    if (!shop)
        return;
    if (ticketNo != 0)
        UnifiedChangedUtil::RemoveItem(uc, ticketNo, 1);
    else
        PayRenewal(uc, *shop);
    // Counted after paying, so the day's first renewal has the price for count 0. Renewals by
    // ticket count as well.
    shop->renewCount++;
    Restock(*shop);
}
