#pragma once
#include "Entity/Shop.h"
#include "Framework/Port.h"

// Packages that are sold step by step: each opens the next.
class IStepPackageManager : public Port<IStepPackageManager> {
public:
    virtual ~IStepPackageManager() = default;

    virtual std::shared_ptr<ShopProduct> GetProduct(int /*productId*/) const { return nullptr; }
    virtual ShopProducts GetAllProducts() const { return {}; }    // in the order of the steps
    virtual std::shared_ptr<ProductStatus> FindProductStatus(int /*productId*/) const { return nullptr; }
    virtual void SetProductStatus(std::shared_ptr<ProductStatus>) {}    // null: nothing
    virtual void SetProductStatuses(const ProductStatuses&) {}
};
