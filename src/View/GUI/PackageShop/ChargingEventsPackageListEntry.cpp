/*
 * Fills one package entry with its rewards, its mileage and its price, and keeps the callback for
 * the buy button. UpdateData must run before the button is clicked, as the click calls that
 * callback without testing it.
 */
#include "View/GUI/PackageShop/ChargingEventsPackageListEntry.h"

#include "View/GUI/PackageShop/PackagePurchase.h"
#include "View/GUI/PackageShop/PriceText.h"
#include "View/GUI/Quest/MissionRewards.h"

COMPONENT(ChargingEventsPackageListEntry)

void ChargingEventsPackageListEntry::UpdateData(const ShopProduct& product, std::function<void()> onBuy)
{
    _onBuy = std::move(onBuy);
    if (_title)
        _title->SetText(product.title);
    const packagePurchase::Content content = packagePurchase::GetContent(product.rewards);
    missionRewards::ShowIn(_entries, content.goods);
    _mileageGo->SetActive(content.mileage > 0);
    _vipPointReward->SetText("+" + std::to_string(content.mileage));

    const std::string price = priceText::GetWithUnit(product.price, product.price_us);
    // With price 5500 and salePrice 3300 the old price stands between the [s] tags and the button
    // shows 3300. A salePrice of 0, or one not below the price, leaves the button with the
    // ordinary price.
    const bool isReduced = product.salePrice > 0 && product.salePrice < product.price;
    _costPrice->SetText(isReduced ? "[s]" + price + "[/s]" : "");
    _buyBt->SetText(isReduced ? priceText::GetWithUnit(product.salePrice, product.salePrice_us) : price);
}

// Call it after UpdateData, which writes both labels anew.
void ChargingEventsPackageListEntry::ShowPrice(std::string_view price)
{
    _costPrice->SetText("");
    _buyBt->SetText(price);
}
