#pragma once
#include "DB/ShopDB.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Net/Entity/Shop.h"
#include "Ports/ButtonId.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// A product on the shelf.
class ShopGoodsListItem2 : public UIListEntry {
public:
    struct Look {
        bool isSoldOut = false, isNeeded = false;
        int nobility = 0;    // of the guild that it takes; 0: it is open to the player
    };
    void UpdateWith(const ShopProduct& product, const Look& look);

private:
    Ref<UILabel> _productName, _price, _originalPrice, _kingdomGrade;
    Ref<UISprite> _priceUnit;
    Ref<RewardEntryUiCtrl> _itemCtrl;
    Ref<Object> _soldout, _greenMark, _kingdomProduct;
    FIELDS_ON(ShopGoodsListItem2, UIListEntry, _productName, _price, _originalPrice, _kingdomGrade, _priceUnit, _itemCtrl,
        _soldout, _greenMark, _kingdomProduct)
};

// The goods of one shop. Some shops have new ones at fixed hours, or at once for a price.
class ShopProductPageUiCtrl : public UiCtrl {
public:
    void ShowShop(ShopProductType shopId, bool withNeighbours = true);    // guild, arena and lost tower are neighbours
    void ChangeTab(ShopProductType shopId);                               // among neighbours

    void OnClickRenewBt();

    void OnInit() override;
    void OnRefresh(int flags) override;
    void OnLazyUpdate(LazyUpdateType type) override;

private:
    void RequestProducts(bool renew = false);
    void OnClickProduct(size_t index);
    void Buy(const std::shared_ptr<ShopProduct>& product, int slot);
    bool IsBought(const ShopProduct& product) const;
    template<class Param> void OpenBox(Param param, std::function<void()> onOk)
    {
        Open(std::move(param), [onOk = std::move(onOk)](const UiResult& result) {
            if (result.btId == ButtonId::Ok)
                onOk();
        });
    }
    void ShowRenewal();

    Ref<UIListView> _productListView;
    Ref<TabCtrl> _contentsTab;
    Ref<UILabel> _resetTime, _amount, _renewPrice;
    Ref<UISprite> _unit, _renewUnit;
    Ref<Object> _balanceObj, _renewalObj, _emptyMark;

    ShopProductType shopId = ShopProductType::None;
    GetShopProductsResult _shopInfo;
    FIELDS_ON(ShopProductPageUiCtrl, UiCtrl, _productListView, _contentsTab, _resetTime, _amount, _renewPrice, _unit, _renewUnit,
        _balanceObj, _renewalObj, _emptyMark)
    METHODS(ShopProductPageUiCtrl, OnClickRenewBt)
};
