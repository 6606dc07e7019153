#pragma once
#include "Entity/Shop.h"
#include "Framework/Fills.h"
#include "Logic/EntityDataManager.h"
#include "Ports/IShopManager.h"

#include <map>

// Keeps what the shops last offered, and compares it with what the party lacks. After the login it asks for the shops that the
// client must know from the start.
class ShopManager final : public EntityDataManager, public Fills<IShopManager> {
public:
    ShopManager() : EntityDataManager(DataKeeper::ShopManager) {}

    void OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status) override;

    CurrencyPrice GetCurrencyPriceString(
        const std::string& formattedString, const std::string& currencyCode, double price) const override;
    const GetShopProductsResult* GetShopInfo(ShopProductType shop) const override;
    void SetShopProductsResult(const GetShopProductsResult& result) override;
    void RequestShopProducts(ShopProductType shop, std::function<void()> afterFunc) override;
    void SetBoughtIds(ShopProductType shop, std::vector<int> productIds) override;
    void OnBought(ShopProductType shop, std::shared_ptr<ProductStatus> status) override;
    GreenIndicatorInfo HaveToBuy(const ShopProduct& product) const override;

private:
    static void RequestAllShopProducts();

    std::map<int, GetShopProductsResult> _shopInfos;
    bool _hasAsked = false;
};
