/*
 * Tells by the server's clock whether a page of the shop is on sale, from the list of sales in
 * MiscDB. IsShopSaleEvent puts the same question for four pages and stops at the first yes.
 */
#include "View/Util/ShopSale.h"

#include "DB/MiscDB.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"

#include <algorithm>
#include <stdexcept>

// The first sale that names the page decides, even when its time is over.
bool GameViewUtil::IsShopSaleEventTime(ShopMenuIndex shopMenuIndex)
{
    const std::vector<ShopSaleEventData>& sales = MiscDB::Get().GetShopSaleEventDataList();
    const auto sale = std::ranges::find_if(sales, [&](const ShopSaleEventData& one) {
        return std::ranges::find(one.shopMenuIndexList, shopMenuIndex) != one.shopMenuIndexList.end();
    });
    if (sale == sales.end())
        return false;
    try {
        const DateTime now = DateTime::FromMilliseconds(ClockManager::serverTime());
        // Both ends belong to the sale: one from 10:00 to 12:00 still runs at exactly 12:00. A
        // std::invalid_argument is logged and counts as no sale.
        return DateUtil::ParseDateTime(sale->startTime) <= now && now <= DateUtil::ParseDateTime(sale->endTime);
    } catch (const std::invalid_argument& failure) {
        QvDebug::Error(failure.what());
        return false;
    }
}

bool GameViewUtil::IsShopSaleEvent()
{
    using enum ShopMenuIndex;
    return std::ranges::any_of(std::initializer_list{MiscellaneousGoods, Gold, Contents, Mileage}, IsShopSaleEventTime);
}
