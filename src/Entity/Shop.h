#pragma once
#include "Entity/Chat.h"
#include "Entity/DefaultParam.h"
#include "Entity/DefaultResult.h"
#include "Entity/Reward.h"

// What a shop offers.
struct ShopProduct {
    int _id = 0;
    int sortKey = 0, type = 0;
    std::string title;
    std::string codeGO, codeAP;    // its names in the stores of Android and Apple
    std::string illust, desc;
    int vipPnt = 0;
    int minLevel = 0, maxLevel = 0;
    int limit = 0;                                    // how many a player may buy at all
    int dailyLimit = 0, dailyLimit_RepeatTime = 0;    // how many in a period, and its length
    int packageResetTime = 0, packageResetType = 0;
    int nobility = 0;            // the rank in the guild that it takes
    std::string entProductId;    // its name at the payment platform
    std::vector<Reward> priceRewards;
    std::vector<Reward> origRewards;    // before discount or bonus
    std::vector<Reward> rewards, bonusRewards, nobleShopBonus;
    int price = 0, salePrice = 0;
    float price_us = 0, salePrice_us = 0;
    FIELDS(ShopProduct, _id, sortKey, type, title, codeGO, codeAP, illust, desc, vipPnt, minLevel, maxLevel, limit, dailyLimit,
        dailyLimit_RepeatTime, packageResetTime, packageResetType, nobility, entProductId, priceRewards, origRewards, rewards,
        bonusRewards, nobleShopBonus, price, salePrice, price_us, salePrice_us)
};
using ShopProducts = std::vector<std::shared_ptr<ShopProduct>>;

// What the player bought of a product.
struct ProductStatus {
    int productId = 0;
    int boughtCount = 0, boughtCountTotal = 0;    // in this period, and ever
    int64_t lastRenewTime = 0;
    FIELDS(ProductStatus, productId, boughtCount, boughtCountTotal, lastRenewTime)
};
using ProductStatuses = std::vector<std::shared_ptr<ProductStatus>>;

struct BeginnerPackageProductStatus : ProductStatus {
    int64_t validTime = 0;    // when the offer ends
    FIELDS_ON(BeginnerPackageProductStatus, ProductStatus, validTime)
};

struct CrystalBoosterStatus {
    int cnt = 0;    // bought
    FIELDS(CrystalBoosterStatus, cnt)
};

struct GetCrystalBoosterStatus : DefaultResult {
    std::shared_ptr<CrystalBoosterStatus> status;
    std::vector<std::shared_ptr<Chat>> chats;
    FIELDS_ON(GetCrystalBoosterStatus, DefaultResult, status, chats)
};

struct PrivateCrystalBoosterStatus : GetCrystalBoosterStatus {
    int64_t validTime = 0;
    FIELDS_ON(PrivateCrystalBoosterStatus, GetCrystalBoosterStatus, validTime)
};

struct BuyShopProductParam : DefaultParam {
    int productIndex = 0;    // its place in the shop, or -1
    int productId = 0;
    int64_t itemNo = 0;    // an item that the purchase is about
    int cnt = 0;
    FIELDS_ON(BuyShopProductParam, DefaultParam, productIndex, productId, itemNo, cnt)
};

struct BuyShopProductResult : DefaultResult {
    int productIndex = 0;
    std::vector<Reward> basicRewards, bonusRewards, extraRewards;
    std::shared_ptr<ProductStatus> productStatus;
    int heroGachaCnt = 0;
    FIELDS_ON(
        BuyShopProductResult, DefaultResult, productIndex, basicRewards, bonusRewards, extraRewards, productStatus, heroGachaCnt)
};

// What the player just did without success, or looked at: it decides which offer pops up.
namespace PopupConditionType {
    enum : int {
        LOGIN,
        EXPLORATION_FAIL,
        ARENA_FAIL,
        BOSSBATTLE_FAIL,
        GUILDWAR,
        LOSTTOWER_FAIL,
        ADVANCED_SUMMON10,
        ITEM_SUMMON10,
        SEAL_TOUCH,
        REDSTONE_TOUCH,
        GOLD_NOT_ENOUGH,
        FOOD_NOT_ENOUGH,
        PACKAGE_SHOP,
        SWEEPTICKET_NOT_ENOUGH,
        BOSSTICKET_NOT_ENOUGH
    };
}
// The price of a product with a discount.
namespace ResolveCash {
    constexpr int OriginalCash = 0, DiscountVar = 1, Length = 2;
}

// ---- What a shop is for this player ----

struct BannerInfo {
    int shopId = 0, productId = 0, bannerIdx = 0;
    FIELDS(BannerInfo, shopId, productId, bannerIdx)
};

struct ShopStatus {
    int shopId = 0;
    std::vector<int> visibleProductIds, boughtProductIds;
    std::vector<BannerInfo> banners;
    int renewCount = 0;    // how often he has paid for other products
    FIELDS(ShopStatus, shopId, visibleProductIds, boughtProductIds, banners, renewCount)
};

struct GetShopProductsResult : DefaultResult {
    int shopId = 0;
    ShopProducts products;
    std::shared_ptr<ShopStatus> shopStatus;
    ProductStatuses productStatuses;
    FIELDS_ON(GetShopProductsResult, DefaultResult, shopId, products, shopStatus, productStatuses)
};

// Marks on shops and products: something is new, sells well or comes with a bonus.
struct ShopIcon {
    int shopId = 0;
    bool newIcon = false;
    FIELDS(ShopIcon, shopId, newIcon)
};
struct ProductIcon {
    int productId = 0;
    bool newIcon = false, hotIcon = false;
    FIELDS(ProductIcon, productId, newIcon, hotIcon)
};
struct ShopBonusIcon {
    int shopId = 0;
    bool bonusEventIcon = false;
    FIELDS(ShopBonusIcon, shopId, bonusEventIcon)
};
struct ProductBonusIcon {
    int productId = 0;
    bool bonusEventIcon = false;
    FIELDS(ProductBonusIcon, productId, bonusEventIcon)
};
struct GetShopProductsIconResult : DefaultResult {
    int shopId = 0;
    std::vector<ShopIcon> shopIcon;
    std::vector<ProductIcon> productIcon;
    std::vector<ShopBonusIcon> shopBonusIcon;
    std::vector<ProductBonusIcon> productBonusIcon;
    FIELDS_ON(GetShopProductsIconResult, DefaultResult, shopId, shopIcon, productIcon, shopBonusIcon, productBonusIcon)
};
