/*
 * Works out what is left to buy of a product, what it costs and which bonus an event adds, and
 * keeps lists of statuses up to date. The functions hold no state: they work on the arguments, the
 * server's clock and the managers for the player and the bonus events. Limits of a day rest on
 * IsBoughtToday, which both GetLeftCount and CountOneMore use, so that counting and checking agree
 * on when a day ends.
 */
#include "Logic/Shop/ShopProductUtil.h"

#include "DB/MiscDB.h"
#include "DB/ShopDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IShopBonusEventsManager.h"

#include <algorithm>

static constexpr int dailyLimitBonusAbility = 9;

bool ShopProductUtil::IsBoughtToday(const ProductStatus& status)
{
    const int resetHour = MiscDB::Get().resetShopDailyLimitHour();
    // Both times are turned into day numbers with the same reset hour, so equal numbers mean the
    // same shop day.
    return DateUtil::GetDaySequenceForRenewTime(status.lastRenewTime, resetHour, 0)
        == DateUtil::GetDaySequenceForRenewTime(ClockManager::serverTime(), resetHour, 0);
}

std::optional<int> ShopProductUtil::GetLeftCount(const ShopProduct& product, const ProductStatus* status, float dailyLimitBonus)
{
    if (product.dailyLimit == 0 && product.limit == 0 && product.packageResetTime == 0)
        return std::nullopt;
    // If boughtCount is 0, the total stands in for it.
    const int total = status ? status->boughtCountTotal : 0, latest = status && status->boughtCount ? status->boughtCount : total;
    // The larger count is used, so that the stricter one decides: limit 5 with a total of 3 and a
    // boughtCount of 2 leaves 2.
    if (product.dailyLimit == 0)
        return std::max(0, product.limit - std::max(total, latest));
    // Purchases of an earlier day don't count. With a daily limit of 3, a bonus of 1.5 and 2
    // bought today, 3 + 1 - 2 = 2 are left; had they been bought yesterday, it would be 4.
    const int today = status && IsBoughtToday(*status) ? latest : 0;
    return std::max(0, product.dailyLimit + int(dailyLimitBonus) - today);
}

std::optional<int> ShopProductUtil::GetLeftCount(
    const ShopProduct& product, const ProductStatuses& statuses, float dailyLimitBonus)
{
    return GetLeftCount(product, FindStatus(statuses, product._id), dailyLimitBonus);
}

float ShopProductUtil::GetDailyLimitBonus()
{
    const auto& abilities = IPlayerManager::Get().GetPlayerData().abilityListStatus;
    if (abilities)
        for (const AbilityMemberStatus& ability : abilities->abilities)
            if (ability.abilityId == dailyLimitBonusAbility)
                return ability.accValue;
    return 0;
}

const ProductStatus* ShopProductUtil::FindStatus(const ProductStatuses& statuses, int productId)
{
    // The projection reaches through the pointers, so no entry may be null. The result points into
    // an object that the list owns and is valid only as long as that lives.
    const auto found = std::ranges::find(statuses, productId, &ProductStatus::productId);
    return found == statuses.end() ? nullptr : found->get();
}

void ShopProductUtil::SetStatus(ProductStatuses& statuses, std::shared_ptr<ProductStatus> status)
{
    const auto before = std::ranges::find(statuses, status->productId, &ProductStatus::productId);
    // A replaced status keeps its place in the list. Other holders of the old object don't see the
    // new one.
    if (before == statuses.end())
        statuses.push_back(std::move(status));
    else
        *before = std::move(status);
}

std::shared_ptr<ProductStatus> ShopProductUtil::CountOneMore(const ProductStatus* before, int productId)
{
    // Works on a copy, so the status passed in stays unchanged until the caller enters the new
    // one.
    const auto status = std::make_shared<ProductStatus>(before ? *before : ProductStatus{.productId = productId});
    // The daily count starts again at 1 on a new day, while the total goes on. From 2 today and 7
    // in all, another purchase gives 3 and 8; if the 2 were bought yesterday, 1 and 8.
    status->boughtCount = before && IsBoughtToday(*before) ? before->boughtCount + 1 : 1;
    status->boughtCountTotal++;
    status->lastRenewTime = ClockManager::serverTime();
    return status;
}

void ShopProductUtil::DropSoldOut(GetShopProductsResult& shop)
{
    constexpr int invisibleInBought = 1;    // a packageResetType
    std::erase_if(shop.products, [&](const std::shared_ptr<ShopProduct>& product) {
        // The check for a limit is needed because a total of 0 would already reach a limit of 0,
        // and unlimited products would vanish.
        if (product->packageResetType != invisibleInBought || product->limit <= 0)
            return false;
        const auto status = std::ranges::find(shop.productStatuses, product->_id, &ProductStatus::productId);
        if (status == shop.productStatuses.end() || (*status)->boughtCountTotal < product->limit)
            return false;
        // This is another list than the one being filtered, so the erasure doesn't disturb the
        // walk through the products.
        shop.productStatuses.erase(status);
        return true;
    });
}

void ShopProductUtil::DropIncomplete(GetShopProductsResult& shop)
{
    std::erase_if(shop.products, [](const std::shared_ptr<ShopProduct>& product) {
        const bool isIncomplete = product->priceRewards.empty() || product->rewards.empty();
        if (isIncomplete)
            QvDebug::Warning("A product without a price or goods: " + std::to_string(product->_id));
        return isIncomplete;
    });
}

std::optional<Reward> ShopProductUtil::GetBonus(int shopId, const ShopProduct& product)
{
    if (product.bonusRewards.empty())
        return std::nullopt;
    const IShopBonusEventsManager& events = IShopBonusEventsManager::Get();
    const auto shop = ShopProductType(shopId);
    // Only these three shops tie their bonus to a running event. In other shops the product's
    // bonus holds at all times.
    const bool isOff = (shop == ShopProductType::Gem && !events.HasRubyBonusEvent())
        || (shop == ShopProductType::Gold && !events.HasGoldBonusEvent())
        || (shop == ShopProductType::Mileage && !events.HasMileageBonusEvent());
    return isOff ? std::nullopt : std::optional(product.bonusRewards[0]);
}

int ShopProductUtil::CalcBonusQuantity(int shopId, const ShopProduct& product)
{
    const std::optional<Reward> bonus = GetBonus(shopId, product);
    // Type and sheetId must both match the first reward. A product of 100 with a bonus of 20 of
    // the same thing gives 20; a bonus of something else gives 0 and must be shown by itself.
    const bool isSameKind = bonus && !product.rewards.empty() && bonus->type == product.rewards[0].type
        && bonus->sheetId == product.rewards[0].sheetId;
    return isSameKind ? bonus->quantity : 0;
}

ShopProductUtil::Price ShopProductUtil::GetPrice(const ShopProduct& product)
{
    if (product.priceRewards.empty())
        return {};
    // Prices are stored as negative rewards, so a quantity of -300 becomes an amount of 300.
    return {product.priceRewards[0].sheetId, -product.priceRewards[0].quantity};
}

// Drops the fraction: 10 percent off 99 is 8910 * 0.01 = 89.1, thus 89. The multiplication is done
// in int, so the price times the remaining percent must fit into one.
int ShopProductUtil::GetDiscounted(int price, int percent) { return int(float((100 - percent) * price) * 0.01f); }
