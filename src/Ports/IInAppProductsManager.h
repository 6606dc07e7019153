#pragma once
#include "Entity/Shop.h"
#include "Framework/Port.h"

#include <memory>
#include <string>
#include <vector>

// A product as the phone's store knows it.
struct InAppProductInfo {
    int id = 0;                             // in the game
    std::string enterId, apCode, goCode;    // at the payment platform and in the two stores
    double amountMicros = 0;
    std::string currencyCode, formattedString;    // the store's own text of the price

    void MergeAndroidProductInfo(int64_t amount, std::string currency, std::string formatted)
    {
        amountMicros = double(amount);
        currencyCode = std::move(currency);
        formattedString = std::move(formatted);
    }
};

// The catalogue of what is sold for money.
class IInAppProductsManager : public Port<IInAppProductsManager> {
public:
    virtual ~IInAppProductsManager() = default;

    virtual void AddProducts(const ShopProducts&) {}    // those that it has already stay as they are
    virtual std::vector<std::shared_ptr<InAppProductInfo>> GetProducts() const { return {}; }
    virtual std::shared_ptr<InAppProductInfo> FindProduct(int /*productId*/) const { return nullptr; }
    virtual bool CompleteAsyncLoad() const { return false; }
    virtual void FinishGameItemInfo() {}    // asks the store for the prices
    // What it says of one product, as JSON; at last nothing more, and `ended`.
    virtual void FillGameItemInfo(std::string_view /*jsonObj*/, bool /*ended*/) {}
};
