/*
 * Asks about buying a package and shows one price in money. The parameter's constructor takes unit
 * and amount from the product, and OnInit lets the base screen set itself up before it writes the
 * currency and the price into their own labels.
 */
#include "View/GUI/Shop/ShopPackageBuyPopUpUiCtrl.h"

#include "Framework/Session/QvUtilClient.h"
#include "Logic/Shop/ShopProductUtil.h"
#include "Ports/IShopManager.h"
#include "View/GUI/PackageShop/PriceText.h"

COMPONENT(ShopPackageBuyPopUpUiCtrl)

ShopPackageBuyPopUpUiCtrlParam::ShopPackageBuyPopUpUiCtrlParam(
    ShopProduct product, ProductStatus status, std::string currencyCode, std::string currencyText, std::string formattedString)
    : PackageShopBuyPopUpUiParam{.product = std::move(product), .status = std::move(status)},
      _fmttedString(std::move(formattedString)),
      _currencyCode(std::move(currencyCode)),
      _currencyText(std::move(currencyText))
{
    // The argument has been moved into the base by now, so the product must be read through
    // `this`.
    const auto [unit, amount] = ShopProductUtil::GetPrice(this->product);
    _unit = PriceUnitType(unit);
    // For cash the currency code decides: "KRW" takes price, any other code takes price_us.
    _price = _unit != PriceUnitType::Cash ? amount : _currencyCode == "KRW" ? this->product.price : this->product.price_us;
}

void ShopPackageBuyPopUpUiCtrl::OnTest()
{
    // The base goes first, because its parameter supplies the product used below.
    PackageShopBuyPopUpUi::OnTest();
    SetUiParam(ShopPackageBuyPopUpUiCtrlParam(GetUiParam().As<PackageShopBuyPopUpUiParam>()->product, {},
        QvUtil::GetCurrencyCode_ServerRegion(), priceText::GetUnit(), ""));
}

void ShopPackageBuyPopUpUiCtrl::OnInit()
{
    PackageShopBuyPopUpUi::OnInit();
    const auto* param = GetUiParam().As<ShopPackageBuyPopUpUiCtrlParam>();
    // With another kind of parameter, or a price in game currency, the labels stay as the base
    // left them.
    if (!param || param->_unit != PriceUnitType::Cash)
        return;
    const CurrencyPrice price =
        IShopManager::Get().GetCurrencyPriceString(param->_fmttedString, param->_currencyCode, param->_price);
    _currency->SetText(price.currencyText);
    _price->SetText(price.price);
}
