/*
 * Turns product prices into text. GetFor prefers the price from the phone's store and falls back
 * to the game's own figures, which GetWithUnit writes as won or as dollars, depending on the
 * currency of the server region. The tax on won is added here, so callers pass the amount without
 * it.
 */
#include "View/GUI/PackageShop/PriceText.h"

#include "DB/CurrencyCodeDB.h"
#include "DB/I18N.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Session/QvUtilClient.h"
#include "Framework/Text/Format.h"
#include "Ports/IInAppProductsManager.h"

#include <algorithm>

static std::string GetUnitOf(const std::string& currencyCode)
{
    const auto currencies = CurrencyCodeDB::Get().GetAllDefs();
    const auto currency = std::ranges::find(currencies, currencyCode, &CurrencyCodeDef::code);
    // A code that the table lacks gives an empty unit.
    return currency == currencies.end() ? "" : (*currency)->unit;
}

std::string priceText::GetUnit() { return GetUnitOf(QvUtil::GetCurrencyCode_ServerRegion()); }

static constexpr double tax = 1.1;    // on won

static std::string WriteWon(int won, priceText::HalfWon half)
{
    const float price = float(won * tax);
    if (half == priceText::HalfWon::Round)
        return Format("{0:N0}", price);
    // With 1005 won the tax gives 1105.5: Write keeps the half, Cut makes it 1105.
    return half == priceText::HalfWon::Write ? I18N::Number(price) : I18N::Number(int64_t(price));
}

std::string priceText::GetWithUnit(int won, float dollars, HalfWon half)
{
    const bool isWon = QvUtil::GetCurrencyCode_ServerRegion() == "KRW";
    return GetUnit() + " " + (isWon ? WriteWon(won, half) : Format("{0:F2}", dollars));
}

std::string priceText::GetInStore(const ShopProduct& product)
{
    constexpr double millionths = 1e6;
    const auto info = IInAppProductsManager::Get().FindProduct(product._id);
    if (!info || info->formattedString.empty())
        return {};
    // The text is built anew here to bring in the tax: 10000000000 micros are 10000 won, written
    // as 11000.
    if (QvApplication::IsMobileAndroid() && info->currencyCode == "KRW")
        return Format("{0} {1:N0}", GetUnitOf(info->currencyCode), info->amountMicros / millionths * tax);
    std::string text = info->formattedString;
    std::ranges::replace(text, '|', ' ');
    return text;
}

std::string priceText::GetFor(const ShopProduct& product)
{
    const std::string inStore = GetInStore(product);
    if (!inStore.empty())
        return inStore;
    // A sale price of 0 means none, and one that is not lower is ignored. The won prices decide
    // this for dollars too.
    const bool isReduced = product.salePrice > 0 && product.salePrice < product.price;
    return isReduced ? GetWithUnit(product.salePrice, product.salePrice_us) : GetWithUnit(product.price, product.price_us);
}
