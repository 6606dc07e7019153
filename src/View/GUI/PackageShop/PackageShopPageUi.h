/*
 * Pairs a page that holds one shop's products with the list entries that draw them. The page hands
 * a shop id and a product to UpdateProductInfo, and later calls ShowTime alone on the visible
 * entries, which work from the product they kept. _products and the list must stay in step, as a
 * click brings back only an index.
 */
#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/MultiPriceBuyButtonCtx.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/PackageShop/PackageShopParams.h"
#include "View/GUI/Shop/BannersUi.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// A package in its shop.
class PackageShopProductListItem : public UIListEntry {
public:
    void UpdateProductInfo(ShopProductType shopId, std::shared_ptr<ShopProduct> product);
    // Needs an earlier UpdateProductInfo, since it reads _product without a check.
    void ShowTime();

private:
    Ref<UILabel> _productName, _timeLimit, _repeat;
    Ref<UITexture> _productIcon;
    Ref<RewardEntryUiCtrl> _entry;    // in place of the icon, for single goods
    Ref<Object> _newRibbon, _hot, _bonus, _limitPeriod, _dimmer;
    MultiPriceBuyButtonCtx _priceBtCtx;
    // Shared with the page's list, so it stays alive here even after the page has taken a new
    // list.
    std::shared_ptr<ShopProduct> _product;
    FIELDS_ON(PackageShopProductListItem, UIListEntry, _productName, _timeLimit, _repeat, _productIcon, _entry, _newRibbon, _hot,
        _bonus, _limitPeriod, _dimmer, _priceBtCtx)
};

// What one package shop sells.
class PackageShopPageUi : public UiCtrl {
public:
    void UpdatePageData(ShopProductType shopId);

    void OnRefresh(int flags) override;
    void OnLazyUpdate(LazyUpdateType type) override;

private:
    void OnClickProduct(size_t index);

    Ref<UIListView> _productListView;
    Ref<Object> _balanceObj, _emptyMark;
    Ref<UILabel> _amountLb;
    Ref<BannersUi> _bannersUi;
    ShopProductType _shopId = ShopProductType::None;
    ShopProducts _products;        // in the order of the list
    bool _isAnotherShop = true;    // than the list shows
    FIELDS_ON(PackageShopPageUi, UiCtrl, _productListView, _balanceObj, _emptyMark, _amountLb, _bannersUi)
};
