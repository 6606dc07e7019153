#pragma once
#include "DB/ShopDB.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Shop/BannersUi.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// A package, or anything else that is sold for mileage.
class ShopPackageListItem : public UIListEntry {
public:
    void UpdateProductInfo(const ShopProduct& product, const ProductStatus* status);
    void UpdateBonusMark(int bonusCount) { _bonus->SetActive(bonusCount != 0); }
    void ShowTime();

private:
    void ShowPrice(const ShopProduct& product);

    Ref<UILabel> _productName, _timeLimit, _repeat, _amount, _originalAmount;
    Ref<UISprite> _mileage;
    Ref<UITexture> _productIcon;
    Ref<RewardEntryUiCtrl> _entry;    // in place of the icon, for single goods
    Ref<Object> _eventTag, _dimmer, _bonus;
    ShopProduct _product;
    FIELDS_ON(ShopPackageListItem, UIListEntry, _productName, _timeLimit, _repeat, _amount, _originalAmount, _mileage,
        _productIcon, _entry, _eventTag, _dimmer, _bonus)
};

// What the shop gives for mileage. Some of it can be bought once, or a few times in a period.
class ShopPackagePageUiCtrl : public UiCtrl {
public:
    void ShowShop(ShopProductType shopId);
    void OnClickToolTip();

    void OnEnableUI() override { SetNeedRefresh(); }    // with what the player has earned elsewhere
    void OnRefresh(int flags) override;
    void OnLazyUpdate(LazyUpdateType type) override;
    void OnDisableUI() override;

private:
    void RequestProducts();
    void OnClickProduct(size_t index);
    void Confirm(const std::shared_ptr<ShopProduct>& product, int slot);
    void Buy(const std::shared_ptr<ShopProduct>& product, int slot);
    std::vector<Reward> GetContent(const ShopProduct& product) const;

    Ref<UIListView> _productListView;
    Ref<BannersUi> _banner;
    Ref<UISprite> _imageUnit;
    Ref<UILabel> _amount;
    Ref<Object> _emptyMark;

    ShopProductType shopId = ShopProductType::None;
    GetShopProductsResult _shopInfo;    // as it shows
    ShopProducts displayProducts;       // those for the player's level
    FIELDS_ON(ShopPackagePageUiCtrl, UiCtrl, _productListView, _banner, _imageUnit, _amount, _emptyMark)
    METHODS(ShopPackagePageUiCtrl, OnClickToolTip)
};
