#include "View/GUI/Shop/BuyProduct.h"

#include "DB/I18N.h"
#include "Logic/Common/PriceUnitType.h"
#include "Logic/Player/PlayerUtil.h"
#include "Logic/Shop/ShopProductUtil.h"
#include "Net/ErrorCode.h"
#include "Net/Protocol/ShopCommands.h"
#include "Ports/ILotteryManager.h"
#include "Ports/IScreens.h"
#include "View/GUI/Base/Talk.h"
#include "View/Sound/SoundManager.h"

#include <algorithm>

namespace {
    struct Currency {
        PriceUnitType unit;
        std::string_view sound, shortage;
        void (IScreens::*offerMore)() = nullptr;    // where a shop sells it
    };
    constexpr Currency currencies[] = {
        {PriceUnitType::Cash, "sfx_gem_buy", ""},
        {PriceUnitType::Gem, "sfx_gem_buy", "크리스탈_부족", &IScreens::GotoRubyShop},
        {PriceUnitType::Mileage, "sfx_gem_buy", "마일리지_부족"},
        {PriceUnitType::Gold, "sfx_coin_buy", "골드가_부족합니다", &IScreens::GoToGoldShop},
        {PriceUnitType::GuildCoin, "sfx_coin_buy", "연맹_주화_부족"},
        {PriceUnitType::ArenaCoin, "sfx_coin_buy", "결투장_주화_부족"},
        {PriceUnitType::AncientCoin, "sfx_coin_buy", "시험_주화_부족"},
    };

    const Currency* FindCurrency(int unit)
    {
        const auto found = std::ranges::find(currencies, PriceUnitType(unit), &Currency::unit);
        return found == std::end(currencies) ? nullptr : &*found;
    }

    // The discount on summons is for those ten at once that show it.
    int GetAmount(const ShopProduct& product, const ShopProductUtil::Price& price)
    {
        const ILotteryManager& lotteries = ILotteryManager::Get();
        const bool hasDiscount = std::ranges::count(ILotteryManager::_advancedList, product._id)
            && std::ranges::count(ILotteryManager::_tenthList, product._id) && price.unit == int(PriceUnitType::Gem)
            && lotteries.IsHeroAdvancedSummonDiscountNow();
        return hasDiscount ? ShopProductUtil::GetDiscounted(price.amount, lotteries._heroAdvancedSummonDiscountPercent())
                           : price.amount;
    }
}

bool shop::CheckBalance(int unit, int amount)
{
    const Currency* currency = FindCurrency(unit);
    if (!currency || currency->shortage.empty() || PlayerUtil::GetPlayerAmount(currency->unit) >= amount)
        return true;
    if (currency->offerMore)
        (IScreens::Get().*currency->offerMore)();
    else
        talk::Toast(Tr(currency->shortage));
    return false;
}

void shop::TryBuyShopProduct(
    UiCtrl& screen, const ShopProduct& product, std::function<void(BuyShopProductResult&)> then, BuyOptions options)
{
    if (options.itemNo == 0) {
        if (product.priceRewards.empty())
            return;
        const ShopProductUtil::Price price = ShopProductUtil::GetPrice(product);
        if (!CheckBalance(price.unit, GetAmount(product, price)))
            return;
        if (const Currency* currency = FindCurrency(price.unit))
            SoundManager::Instance()->PlaySoundId(currency->sound);
    }
    talk::Send(screen, NetBuyShopProduct(product._id, options.slotIndex, options.itemNo, 1), std::move(then),
        {{ErrorCode::ERROR_DAILYLIMIT_REPEATTIME_PRODUCT, product.title + Tr("무료_재구매_가능시간이_아닙니다.")}});
}
