#pragma once
#include "DB/ShopDB.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"
#include "Entity/Shop.h"
#include "View/GUI/Base/TabBaseUiCtrl.h"
#include "View/GUI/Controls/UIListView.h"

enum class PriceUnitType : int;

struct ShopPageUiParam : TabPageUiParam {
    ShopProductType productType = ShopProductType::Stock;
    GetShopProductsResult shopProductsResult;
};

// A product in one line.
class ProductEntryUiCtrl : public UIListEntry {
public:
    struct Look {
        std::string_view frame;
        int bonus = 0;
        std::optional<int> left;    // that may be bought today
    };
    void Setup(const ShopProduct& product, const Look& look);
    // Sold for money, so many times.
    void SetupPremium(std::string_view title, int cntLeft, std::string_view illustName, std::string_view desc, int price);
    // Sold for the coins of the guild.
    void SetupGuildProduct(std::string_view title, const Reward& reward, int price);

private:
    void ShowPlain(std::string_view title, std::string_view desc, PriceUnitType unit);

    Ref<UISprite> _frame, _priceIcon;
    Ref<UITexture> _illust;
    Ref<UILabel> _title, _desc, _cntDesc, _price, _bonusQuantity;
    Ref<Object> _bonusFrame, _soldOut;
    FIELDS_ON(ProductEntryUiCtrl, UIListEntry, _frame, _priceIcon, _illust, _title, _desc, _cntDesc, _price, _bonusQuantity,
        _bonusFrame, _soldOut)
};

// A page for a screen with tabs: the products of one type, in lines. What can be bought anew each day says how often.
class ShopPageUi : public TabPageUiCtrlT<ShopPageUiParam> {
public:
    static int GetVipPoint(int level);    // the points that it takes to reach the level; 0 for one that doesn't exist

    void OnTest() override;
    void OnInit() override;
    void OnRefresh(int flags) override;

private:
    std::optional<int> GetCurrentLeftCount(const ShopProduct& product) const;
    void ConfirmAndBuyProduct(const std::shared_ptr<ShopProduct>& product);
    void TryBuyShopProduct(const std::shared_ptr<ShopProduct>& product);
    void ShowPurchase(const std::shared_ptr<ShopProduct>& product, const BuyShopProductResult& result);
    void PayWithDummyStore(const ShopProduct& product);

    Ref<UIListView> _productListView;
    Ref<UILabel> _desc;
    ShopProducts _shopProducts;
    ProductStatuses _productsStatuses;
    FIELDS_ON(ShopPageUi, UiCtrl, _productListView, _desc)
};
