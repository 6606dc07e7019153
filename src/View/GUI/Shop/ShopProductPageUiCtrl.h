#pragma once
#include "DB/ShopDB.h"
#include "Framework/Time/DateTime.h"
#include "Ports/ButtonId.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Shop/BannersUi.h"
#include "View/GUI/Shop/ShopGoodsListItem2.h"

enum class PriceUnitType : int;

// The goods of one shop. Some shops have new ones at fixed hours, or at once for a price.
class ShopProductPageUiCtrl : public UiCtrl {
public:
    std::function<void()> onUpdateRedMark;    // the shop has been seen: its marks may have changed

    void ShowShop(ShopProductType shopId, bool withNeighbours = true);    // guild, arena and lost tower are neighbours
    void ChangeTab(ShopProductType shopId);                               // among neighbours

    void OnClickRenewBt();
    void OnClickToolTip();

    void OnEnableUI() override;
    void OnRefresh(int flags) override;
    void OnLazyUpdate(LazyUpdateType type) override;
    void OnDisableUI() override;

private:
    void OpenShop(ShopProductType shop);
    void RequestProducts(int64_t itemNo = 0, bool renew = false);
    const GetShopProductsResult& GetShop() const;    // as it last answered
    void OnClickProduct(size_t index);
    void Buy(const std::shared_ptr<ShopProduct>& product, int slot);
    bool IsBought(const ShopProduct& product) const;
    bool IsTooNoble(const ShopProduct& product) const;
    int GetShownBonus(const ShopProduct& product) const;
    template<class Param> void OpenBox(Param param, std::function<void()> onOk)
    {
        Open(std::move(param), [onOk = std::move(onOk)](const UiResult& result) {
            if (result.btId == ButtonId::Ok)
                onOk();
        });
    }
    void ShowBalance();
    void ShowRedMarks();
    void ShowRenewal();
    int GetRenewCount() const;    // those of today
    void Renew(int payment, PriceUnitType unit);

    Ref<UIListView> _productListView;
    Ref<TabCtrl> _contentsTab;
    Ref<BannersUi> _banner;
    Ref<UILabel> _title, _resetTime, _amount, _renewPrice, _kingdomGrade;
    Ref<UISprite> _unit, _renewUnit;
    Ref<Object> _balanceObj, _renewalObj, _emptyMark;

    ShopProductType shopId = ShopProductType::None;
    ShopProducts _products;    // in the order of the list
    DateTime _renewTime;       // when the shop has new goods
    FIELDS_ON(ShopProductPageUiCtrl, UiCtrl, _productListView, _contentsTab, _banner, _title, _resetTime, _amount, _renewPrice,
        _kingdomGrade, _unit, _renewUnit, _balanceObj, _renewalObj, _emptyMark)
    METHODS(ShopProductPageUiCtrl, OnClickRenewBt, OnClickToolTip)
};
