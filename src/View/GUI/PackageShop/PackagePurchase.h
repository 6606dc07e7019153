#pragma once
#include "DB/ShopDB.h"
#include "Net/Entity/Shop.h"

#include <functional>
#include <optional>

class UiCtrl;
struct MultiPriceBuyButtonCtx;
struct PackageDef;

// How the products of the package shops are bought, by whatever screen shows them.
namespace packagePurchase {
    // Asks the player, lets him pay, and shows what he got. `onUpdateUis` comes after a purchase.
    void StartBuyProc(UiCtrl& screen, ShopProductType shopId, const std::shared_ptr<ShopProduct>& product,
        std::function<void()> onUpdateUis = {});

    // Its parts, for screens that ask in their own way.
    void Book(ShopProductType shopId, const std::shared_ptr<ProductStatus>& status);
    void FinishPurchase(UiCtrl& screen, ShopProductType shopId, const ShopProduct& product, const std::vector<Reward>& given,
        std::function<void()> onUpdateUis);

    // ---- What a package is ----

    const PackageDef* FindPackage(const ShopProduct& product);    // null for single goods
    std::vector<Reward> MakeRewardsInPackage(const ShopProduct& product, bool hasBonusPackage);
    // How many the player may still buy; none: as many as he likes. What he bought before the last reset is forgotten first.
    std::optional<int> GetCurrentLeftCount(ShopProductType shopId, const ShopProduct& product);

    // ---- How it is shown ----

    std::string GetLimitText(const ShopProduct& product, int boughtCount);
    std::string GetTimeText(const ShopProduct& product);    // until the count begins anew; empty when it never does
    void ShowPrices(const MultiPriceBuyButtonCtx& button, const ShopProduct& product);
}
