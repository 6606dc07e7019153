#pragma once
#include "DB/ShopDB.h"
#include "Entity/Shop.h"
#include "Framework/Port.h"

#include <functional>

// The shops that sell packages, Package_Premium to Package_Costume: a tab for each.
class IPackageShopManager : public Port<IPackageShopManager> {
public:
    virtual ~IPackageShopManager() = default;

    // ---- What a shop last answered; none, or empty, before it is asked ----

    virtual const GetShopProductsResult* GetShopInfo(ShopProductType) const { return nullptr; }
    virtual ShopProducts GetDisplayList(ShopProductType) const
    {
        return {};
    }    // for the player's level, in the order of the tab
    ProductStatuses GetProductStatuses(ShopProductType shop) const
    {
        const GetShopProductsResult* info = GetShopInfo(shop);
        return info ? info->productStatuses : ProductStatuses();
    }
    std::shared_ptr<ProductStatus> FindProductStatusById(ShopProductType shop, int productId) const
    {
        for (const std::shared_ptr<ProductStatus>& status : GetProductStatuses(shop))
            if (status->productId == productId)
                return status;
        return nullptr;
    }

    // Asks the shop unless it is known already, then calls back.
    using CallbackShopIdType = std::function<void(ShopProductType)>;
    virtual void RequestShopInfo(ShopProductType, CallbackShopIdType /*onUpdateUis*/ = {}, bool /*forceRequest*/ = false) {}
    virtual void SetShopProductsResult(const GetShopProductsResult&) {}

    // After a purchase.
    virtual void SetProductStatus(ShopProductType, std::shared_ptr<ProductStatus>) {
    }    // in place of the one it had; none: nothing
    virtual void AddBoughtProductId(ShopProductType, int /*productId*/) {}

    // ---- Marks ----

    virtual void RequestProductIcons(ShopProductType, std::function<void()> /*onUpdateIcons*/ = {}) {}
    virtual void SetProductIcons(const GetShopProductsIconResult&) {}
    virtual void SaveNewProductViewTime(ShopProductType) {}    // the player looks at the tab: nothing is new till tomorrow
    virtual bool HasNew_LobbyButton() const { return false; }
    virtual bool HasNew_SideMenuButton(ShopProductType) const { return false; }
    virtual bool HasHot_Product(ShopProductType, int /*productId*/) const { return false; }
    virtual bool HasNew_Product(ShopProductType, int /*productId*/) const { return false; }    // None: in whichever shop
    virtual bool HasBonusShop(ShopProductType) const { return false; }
    virtual bool HasBonusPackage(ShopProductType, int /*productId*/) const { return false; }

    virtual bool CanBuyCostume(int /*productId*/) const { return false; }    // the player has a hero whom it fits
};
