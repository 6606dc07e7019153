/*
 * Declares a popup that offers one package, with buttons to buy and to close. The screen's state
 * is its parameter; the fields are references to the controls that OnRefresh and OnInit fill.
 */
#pragma once
#include "Engine/Ui/UILabel.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/PackageShop/PackageShopParams.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// A package that is offered to this player alone, by somebody who stands beside it.
class CustomPackagePopupUi : public UiCtrlT<CustomPackagePopupParam> {
public:
    void OnClickCloseButton();
    void OnClickPurchaseButton();

    void OnTest() override;
    void OnInit() override;
    EscapeKey OnEscapeKey() override
    {
        // Goes through the button's handler, so a closing callback in the parameter also runs on
        // Escape. Taken is returned even if that callback leaves the popup open.
        OnClickCloseButton();
        return EscapeKey::Taken;
    }
    void OnRefresh(int flags) override;

private:
    // Both the label and the terms of the purchase use it, so they agree on the number left.
    std::optional<int> FindLeft() const;

    Ref<UILabel> titleLb, descriptionLb, mileageLb, buyCountLb;
    std::vector<Ref<RewardEntryUiCtrl>> _entries;
    Ref<Object> mileageGo, _dollPivot;
    Ref<UISmartButton> purchaseBt;    // with the price
    FIELDS_ON(
        CustomPackagePopupUi, UiCtrl, titleLb, descriptionLb, mileageLb, buyCountLb, _entries, mileageGo, _dollPivot, purchaseBt)
    METHODS(CustomPackagePopupUi, OnClickCloseButton, OnClickPurchaseButton)
};
