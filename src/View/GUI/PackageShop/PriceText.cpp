#include "View/GUI/PackageShop/PriceText.h"

#include "DB/CurrencyCodeDB.h"
#include "Framework/Session/QvUtilClient.h"
#include "Framework/Text/Format.h"

#include <algorithm>

std::string priceText::GetUnit()
{
    const auto currencies = CurrencyCodeDB::Inst().GetAllDefs();
    const auto own = std::ranges::find(currencies, QvUtil::GetCurrencyCode_ServerRegion(), &CurrencyCodeDef::code);
    return own == currencies.end() ? "" : (*own)->unit;
}

std::string priceText::Get(int won, float dollars)
{
    constexpr double tax = 1.1;
    return QvUtil::GetCurrencyCode_ServerRegion() == "KRW" ? Format("{0:N0}", won * tax) : Format("{0:F2}", dollars);
}

std::string priceText::GetWithUnit(int won, float dollars) { return GetUnit() + " " + Get(won, dollars); }
