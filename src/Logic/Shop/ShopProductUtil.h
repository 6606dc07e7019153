#pragma once
#include "Entity/Shop.h"

#include <optional>

// What a product of a shop costs, and how often it may still be bought.
namespace ShopProductUtil {
    // The purchases left, or none for a product without a limit. A bonus raises the limit of a day.
    std::optional<int> GetLeftCount(const ShopProduct& product, const ProductStatus* status, float dailyLimitBonus = 0);
    std::optional<int> GetLeftCount(const ShopProduct& product, const ProductStatuses& statuses, float dailyLimitBonus = 0);
    float GetDailyLimitBonus();    // that the player has earned

    const ProductStatus* FindStatus(const ProductStatuses& statuses, int productId);            // or none
    void SetStatus(ProductStatuses& statuses, std::shared_ptr<ProductStatus> status);           // in place of the one it had
    std::shared_ptr<ProductStatus> CountOneMore(const ProductStatus* before, int productId);    // that was bought just now
    bool IsBoughtToday(const ProductStatus& status);                                            // on the present day of the shops

    // Takes out the products that are sold once and that the player has, with their statuses.
    void DropSoldOut(GetShopProductsResult& shop);

    // Takes out what can't be sold: products without a price or without anything to give. The log names them.
    void DropIncomplete(GetShopProductsResult& shop);

    // What an event adds to the product now, in that shop; none for other times.
    std::optional<Reward> GetBonus(int shopId, const ShopProduct& product);

    int CalcBonusQuantity(int shopId, const ShopProduct& product);    // how much more of the same it gives

    // The currency and the amount of its price. Amount 0: it is free, or has no price at all.
    struct Price {
        int unit = 0;    // a PriceUnitType
        int amount = 0;
    };
    Price GetPrice(const ShopProduct& product);
    int GetDiscounted(int price, int percent);
}
