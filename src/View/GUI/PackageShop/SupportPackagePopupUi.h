#pragma once
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/PackageShop/ChargingEventsPackageListEntry.h"
#include "View/GUI/PackageShop/PackageShopParams.h"

// Packages that help the player on, as many as there are cards.
class SupportPackagePopupUi : public UiCtrlT<SupportPackagePopupParam> {
public:
    void OnClickCloseBt();

    void OnTest() override;
    void OnInit() override;
    EscapeKey OnEscapeKey() override
    {
        OnClickCloseBt();
        return EscapeKey::Taken;
    }

private:
    void Buy(const std::shared_ptr<ShopProduct>& product);

    std::vector<Ref<ChargingEventsPackageListEntry>> _packageEntries;
    ProductStatuses _bought;    // while it is open
    FIELDS_ON(SupportPackagePopupUi, UiCtrl, _packageEntries)
    METHODS(SupportPackagePopupUi, OnClickCloseBt)
};
