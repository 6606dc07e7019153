/*
 * Declares the starter popup, which holds one product and its status from OnInit on. The button
 * and the escape key share OnClickCloseBt, and GetLeft supplies both the shown count and the limit
 * of the purchase.
 */
#pragma once
#include "Engine/Ui/UILabel.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/PackageShop/ChargingEventsPackageListEntry.h"
#include "View/GUI/PackageShop/PackageShopParams.h"

// The box for new players. It can be bought once, and only for a few days.
class StarterPackagePopupUi : public UiCtrlT<StarterPackagePopupUiParam> {
public:
    void OnClickCloseBt();

    void OnInit() override;
    void OnRefresh(int flags) override;
    void OnLazyUpdate(LazyUpdateType type) override;
    EscapeKey OnEscapeKey() override;

private:
    void Buy();
    void ShowTime();
    int GetLeft() const;

    Ref<UILabel> _dayLb, _remainingTimeLb, _buyCountLb, _descLb, _warningLb;
    Ref<ChargingEventsPackageListEntry> _card;
    std::shared_ptr<ShopProduct> _product;
    // Null when there is no such offer; GetLeft then gives 0.
    std::shared_ptr<BeginnerPackageProductStatus> _productStatus;
    FIELDS_ON(StarterPackagePopupUi, UiCtrl, _dayLb, _remainingTimeLb, _buyCountLb, _descLb, _warningLb, _card)
    METHODS(StarterPackagePopupUi, OnClickCloseBt)
};
