#pragma once
#include "View/GUI/PackageShop/PackageShopBuyPopUpUi.h"

// A package whose price the phone's store has written. `_price` is what the game knows of it.
struct ShopPackageBuyPopUpUiCtrlParam : PackageShopBuyPopUpUiParam {
    std::string _fmttedString, _currencyCode, _currencyText;
    PriceUnitType _unit{};
    double _price = 0;

    ShopPackageBuyPopUpUiCtrlParam() = default;
    ShopPackageBuyPopUpUiCtrlParam(ShopProduct product, ProductStatus status, std::string currencyCode, std::string currencyText,
        std::string formattedString);
};

// The same question as that of the package shops, with one price in money.
class ShopPackageBuyPopUpUiCtrl : public PackageShopBuyPopUpUi {
public:
    void OnTest() override;
    void OnInit() override;

private:
    Ref<UILabel> _currency, _price;
    FIELDS_ON(ShopPackageBuyPopUpUiCtrl, PackageShopBuyPopUpUi, _currency, _price)
};
