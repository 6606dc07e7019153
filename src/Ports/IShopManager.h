#pragma once
#include "Framework/Port.h"
#include "Logic/Common/GreenIndicatorInfo.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

enum class ShopProductType : int;
struct GetShopProductsResult;
struct ProductStatus;
struct ShopProduct;

// A price as shops show it: the name of its currency, unless the price says it itself.
struct CurrencyPrice {
    std::string currencyText, price;
};

// Knows the shops: what they last offered, what their prices read like, what of it the player needs.
class IShopManager : public Port<IShopManager> {
public:
    virtual ~IShopManager() = default;

    // The store's own text of the price wins where there is one.
    virtual CurrencyPrice GetCurrencyPriceString(
        const std::string& formattedString, const std::string& /*currencyCode*/, double /*price*/) const
    {
        return {.price = formattedString};
    }

    // What a shop last answered, or none.
    virtual const GetShopProductsResult* GetShopInfo(ShopProductType) const { return nullptr; }
    virtual void SetShopProductsResult(const GetShopProductsResult&) {}
    virtual void RequestShopProducts(ShopProductType, std::function<void()> /*afterFunc*/ = {}) {}
    virtual void SetBoughtIds(ShopProductType, std::vector<int> /*productIds*/) {}
    virtual void OnBought(ShopProductType, std::shared_ptr<ProductStatus>) {}    // of one of its products

    // Whether heroes of the present party lack what the product gives, for a promotion or to refine what they wear.
    virtual GreenIndicatorInfo HaveToBuy(const ShopProduct&) const { return {}; }
};
