#pragma once
#include "DB/ShopDB.h"
#include "Entity/Shop.h"

#include <functional>
#include <optional>

class UiCtrl;
struct MultiPriceBuyButtonCtx;
struct PackageDef;

// What the products of the package shops are, and how they are offered, by whatever screen shows them.
namespace packagePurchase {
    // Asks the player, lets him pay, and shows what he got. `onUpdateUis` comes after a purchase.
    void StartBuyProc(UiCtrl& screen, ShopProductType shopId, const std::shared_ptr<ShopProduct>& product,
        std::function<void()> onUpdateUis = {});

    // Its end, for screens that ask in their own way: shows what came.
    void FinishPurchase(UiCtrl& screen, ShopProductType shopId, const ShopProduct& product, const BuyShopProductResult& result,
        std::function<void()> onUpdateUis);

    // ---- What a package is ----

    const PackageDef* FindPackage(const ShopProduct& product);    // null for single goods
    std::vector<Reward> MakeRewardsInPackage(const ShopProduct& product, bool hasBonusPackage);
    // Its goods, and the mileage that comes with them.
    struct Content {
        std::vector<Reward> goods;
        int mileage = 0;
    };
    Content GetContent(const std::vector<Reward>& rewards);
    // How many the player may still buy; none: as many as he likes. What he bought before the last reset is forgotten first.
    std::optional<int> GetCurrentLeftCount(ShopProductType shopId, const ShopProduct& product);

    // ---- How it is shown ----

    std::string GetLimitText(const ShopProduct& product, int boughtCount);
    std::string GetTimeText(const ShopProduct& product);    // until the count begins anew; empty when it never does
    void ShowPrices(const MultiPriceBuyButtonCtx& button, const ShopProduct& product);
}
