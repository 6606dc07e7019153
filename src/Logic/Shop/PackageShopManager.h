#pragma once
#include "Framework/Fills.h"
#include "Logic/EntityDataManager.h"
#include "Ports/IPackageShopManager.h"

#include <array>
#include <map>

// Keeps what the package shops offer, in the order in which their tabs show it, and which of them have something new. A look at a
// tab hides its mark until the next day of the server.
class PackageShopManager final : public EntityDataManager, public Fills<IPackageShopManager> {
public:
    PackageShopManager() : EntityDataManager(DataKeeper::PackageShopManager) {}

    void OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status) override;

    const GetShopProductsResult* GetShopInfo(ShopProductType shop) const override;
    ShopProducts GetDisplayList(ShopProductType shop) const override;
    void RequestShopInfo(ShopProductType shop, CallbackShopIdType onUpdateUis, bool forceRequest) override;
    void SetShopProductsResult(const GetShopProductsResult& result) override;
    void SetProductStatus(ShopProductType shop, std::shared_ptr<ProductStatus> status) override;
    void AddBoughtProductId(ShopProductType shop, int productId) override;

    void RequestProductIcons(ShopProductType shop, std::function<void()> onUpdateIcons) override;
    void SetProductIcons(const GetShopProductsIconResult& result) override;
    void SaveNewProductViewTime(ShopProductType shop) override;
    bool HasNew_LobbyButton() const override { return _hasNewPackageShop_Client; }
    bool HasNew_SideMenuButton(ShopProductType shop) const override;
    bool HasHot_Product(ShopProductType shop, int productId) const override;
    bool HasNew_Product(ShopProductType shop, int productId) const override;
    bool HasBonusShop(ShopProductType shop) const override;
    bool HasBonusPackage(ShopProductType shop, int productId) const override;

    bool CanBuyCostume(int productId) const override;

private:
    struct Shelf {
        GetShopProductsResult info;
        ShopProducts display;
    };
    Shelf* FindShelf(ShopProductType shop);
    void SortDisplayProducts(ShopProductType shop);
    const ProductIcon* FindIcon(int productId) const;    // or none

    static constexpr int tabs = 9;
    std::map<ShopProductType, Shelf> _shelves;
    GetShopProductsIconResult _icon;    // of the shop that was asked last
    bool _hasNewPackageShop_Server = false, _hasNewPackageShop_Client = false;
    std::array<bool, tabs> _hasNewPackageShopSideMenu{};
};
