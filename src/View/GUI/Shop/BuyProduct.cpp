#include "View/GUI/Shop/BuyProduct.h"

#include "DB/I18N.h"
#include "Logic/Common/PriceUnitType.h"
#include "Logic/Common/ShortcutIndexer.h"
#include "Logic/Player/PlayerUtil.h"
#include "Logic/Shop/ShopProductUtil.h"
#include "Net/ErrorCode.h"
#include "Net/Protocol/ShopCommands.h"
#include "Ports/ILotteryManager.h"
#include "Ports/IPackageShopManager.h"
#include "View/GUI/Base/Screens.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/PackageShop/PackagePurchase.h"
#include "View/Sound/SoundManager.h"

#include <algorithm>

namespace {
    struct Currency {
        PriceUnitType unit;
        std::string_view sound;
        void (*offerMore)();    // none: it can't run out
    };
    constexpr Currency currencies[] = {
        {PriceUnitType::Cash, "sfx_gem_buy", nullptr},
        {PriceUnitType::Gem, "sfx_gem_buy", [] { IScreens::Get().GotoRubyShop(); }},
        {PriceUnitType::Mileage, "sfx_gem_buy", [] { talk::Toast(Tr("마일리지_부족")); }},
        {PriceUnitType::Gold, "sfx_coin_buy", [] { IScreens::Get().GoToGoldShop(); }},
        {PriceUnitType::GuildCoin, "sfx_coin_buy",
            [] { Screens::OfferWay(Tr("연맹_주화_부족") + "\n" + Tr("연맹전_이동"), ShortcutIndexer::conquestBattle); }},
        {PriceUnitType::ArenaCoin, "sfx_coin_buy",
            [] { Screens::OfferWay(Tr("결투장_주화_부족") + "\n" + Tr("결투장_이동"), ShortcutIndexer::battleField); }},
        {PriceUnitType::AncientCoin, "sfx_coin_buy",
            [] { Screens::OfferWay(Tr("시험_주화_부족") + "\n" + Tr("시험의던전_이동"), ShortcutIndexer::lostInAbyss); }},
    };

    const Currency* FindCurrency(int unit)
    {
        const auto found = std::ranges::find(currencies, PriceUnitType(unit), &Currency::unit);
        return found == std::end(currencies) ? nullptr : &*found;
    }

    int GetAmount(const ShopProduct& product, const ShopProductUtil::Price& price)
    {
        return price.unit == int(PriceUnitType::Gem) && shop::HasSummonDiscount(product)
            ? ShopProductUtil::GetDiscounted(price.amount, ILotteryManager::Get()._heroAdvancedSummonDiscountPercent())
            : price.amount;
    }
}

bool shop::HasSummonDiscount(const ShopProduct& product)
{
    return std::ranges::count(ILotteryManager::_advancedList, product._id) > 0
        && std::ranges::count(ILotteryManager::_tenthList, product._id) > 0
        && ILotteryManager::Get().IsHeroAdvancedSummonDiscountNow();
}

static bool HasEnough(const Currency* currency, int amount)
{
    return !currency || !currency->offerMore || PlayerUtil::GetPlayerAmount(currency->unit) >= amount;
}

bool shop::CheckBalance(int unit, int amount)
{
    const Currency* currency = FindCurrency(unit);
    const bool hasEnough = HasEnough(currency, amount);
    if (!hasEnough)
        currency->offerMore();
    return hasEnough;
}

// While summons have their discount, a chest of crystals is offered first.
static void OfferCrystalChest(UiCtrl& screen)
{
    static constexpr int crystalChest = 17094;
    talk::Ask(screen, Tr("루비상자_구매"), [&screen] {
        IPackageShopManager::Get().RequestShopInfo(
            ShopProductType::Package_Goods, [&screen, life = screen.Opening().GetLife()](ShopProductType shopId) {
                const ShopProducts products = IPackageShopManager::Get().GetDisplayList(shopId);
                const auto chest = std::ranges::find(products, crystalChest, &ShopProduct::_id);
                if (life.IsAlive() && chest != products.end())
                    packagePurchase::StartBuyProc(screen, shopId, *chest);
                else
                    IScreens::Get().GotoRubyShop();
            });
    });
}

void shop::TryBuyShopProduct(
    UiCtrl& screen, const ShopProduct& product, std::function<void(BuyShopProductResult&)> then, BuyOptions options)
{
    if (options.itemNo == 0) {
        if (product.priceRewards.empty())
            return;
        const ShopProductUtil::Price price = ShopProductUtil::GetPrice(product);
        const Currency* currency = FindCurrency(price.unit);
        if (!HasEnough(currency, GetAmount(product, price)))
            return price.unit == int(PriceUnitType::Gem) && ILotteryManager::Get().IsHeroAdvancedSummonEventTime()
                ? OfferCrystalChest(screen)
                : currency->offerMore();
        if (currency)
            SoundManager::Get().PlaySoundId(currency->sound);
    }
    talk::Send(screen, NetBuyShopProduct(product._id, options.slotIndex, options.itemNo, 1), std::move(then),
        {{ErrorCode::ERROR_DAILYLIMIT_REPEATTIME_PRODUCT, product.title + "\n" + Tr("무료_재구매_가능시간이_아닙니다.")}});
}
