/*
 * Takes a purchase from the question to the answer. Offer checks the terms and asks,
 * TryBuyShopProduct checks the mailbox if needed, and Buy picks the way to pay: real money on a
 * phone goes through its store, the rest through an order to the server. Unless a ticket pays,
 * what the player has is compared with the prices before that order. One table of currencies
 * serves this check, the sounds and the server's refusals, so a shortage leads to the same offer
 * wherever it is noticed.
 */
#include "View/GUI/Shop/BuyProduct.h"

#include "DB/I18N.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/Common/PriceUnitType.h"
#include "Logic/Common/RewardNames.h"
#include "Logic/Common/ShortcutIndexer.h"
#include "Logic/Item/RewardUtil.h"
#include "Logic/Player/PlayerUtil.h"
#include "Logic/Shop/ShopProductUtil.h"
#include "Logic/Shop/StoreOrder.h"
#include "Logic/Shop/StoreReceipts.h"
#include "Ports/ILobbyPopUpEventsManager.h"
#include "Ports/ILotteryManager.h"
#include "Ports/IMailManager.h"
#include "Ports/IPackageShopManager.h"
#include "Protocol/ShopCommands.h"
#include "View/GUI/Base/Screens.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/PackageShop/PackagePurchase.h"
#include "View/GUI/PackageShop/PriceText.h"
#include "View/Sound/SoundManager.h"

#include <algorithm>

using shop::Purchase;

// ---- Currencies ----

namespace {
    // What sets one currency apart when paying. A new one needs a row in the table below to get a
    // sound, a refusal and a way to more.
    struct Currency {
        PriceUnitType unit;
        std::string_view sound;
        int refusal;            // the server's, for who has too little
        void (*offerMore)();    // none: it can't run out
    };
    // Cash has neither a refusal nor an offer, so CanPay doesn't compare it with an amount and
    // GetRefusals adds nothing for it.
    constexpr Currency currencies[] = {
        {PriceUnitType::Cash, "sfx_gem_buy", 0, nullptr},
        {PriceUnitType::Gem, "sfx_gem_buy", ErrorCode::NotEnoughCash, [] { IScreens::Get().GotoRubyShop(); }},
        {PriceUnitType::Mileage, "sfx_gem_buy", ErrorCode::NotEnoughMileage, [] { talk::Toast(Tr("마일리지_부족")); }},
        {PriceUnitType::Gold, "sfx_coin_buy", ErrorCode::NotEnoughMoney, [] { IScreens::Get().GoToGoldShop(); }},
        {PriceUnitType::GuildCoin, "sfx_coin_buy", ErrorCode::NotEnoughGuildMoney,
            [] { Screens::OfferWay(Tr("연맹_주화_부족") + "\n" + Tr("연맹전_이동"), ShortcutIndexer::conquestBattle); }},
        {PriceUnitType::ArenaCoin, "sfx_coin_buy", ErrorCode::NotEnoughArenaMoney,
            [] { Screens::OfferWay(Tr("결투장_주화_부족") + "\n" + Tr("결투장_이동"), ShortcutIndexer::battleField); }},
        {PriceUnitType::AncientCoin, "sfx_coin_buy", ErrorCode::NotEnoughAncientCoin,
            [] { Screens::OfferWay(Tr("시험_주화_부족") + "\n" + Tr("시험의던전_이동"), ShortcutIndexer::lostInAbyss); }},
    };

    // Null for a unit without a row, which callers must expect.
    const Currency* FindCurrency(PriceUnitType unit)
    {
        const auto found = std::ranges::find(currencies, unit, &Currency::unit);
        return found == std::end(currencies) ? nullptr : &*found;
    }

    // While summons have their discount, a chest of crystals is offered first.
    void OfferCrystalChest(UiCtrl& screen)
    {
        static constexpr int crystalChest = 17094;
        talk::Ask(screen, Tr("루비상자_구매"), [&screen] {
            // The answer may come after the screen has closed, so its life is captured by value
            // and asked before the reference is used.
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
}

void shop::OfferMore(UiCtrl& screen, PriceUnitType unit)
{
    // The chest goes before the table, whose row for gems would lead straight to the ruby shop.
    if (unit == PriceUnitType::Gem && ILotteryManager::Get().IsHeroAdvancedSummonEventTime())
        return OfferCrystalChest(screen);
    if (const Currency* currency = FindCurrency(unit); currency && currency->offerMore)
        currency->offerMore();
}

bool shop::HasSummonDiscount(const ShopProduct& product)
{
    // The product must be in both lists, the advanced summons and the tenfold ones; being in one
    // is not enough.
    return std::ranges::count(ILotteryManager::_advancedList, product._id) > 0
        && std::ranges::count(ILotteryManager::_tenthList, product._id) > 0
        && ILotteryManager::Get().IsHeroAdvancedSummonDiscountNow();
}

// ---- What the player has in the game ----

static void TellShort(UiCtrl& screen, const Purchase& purchase, PriceUnitType unit)
{
    // The screen's own handler replaces the shared offer, and doesn't run in addition to it.
    purchase.onShort ? purchase.onShort(unit) : shop::OfferMore(screen, unit);
}

// Each of its prices must be there.
static bool CanPay(UiCtrl& screen, const Purchase& purchase)
{
    // Stops at the first price that the player can't pay, so he hears of one shortage at a time.
    for (const Reward& price : purchase.product->priceRewards) {
        const auto unit = PriceUnitType(price.sheetId);
        const bool isReduced = unit == PriceUnitType::Gem && shop::HasSummonDiscount(*purchase.product);
        // Prices are stored as negative quantities: -300 bought twice gives 600.
        const int whole = -price.quantity * purchase.count;
        // The discount is taken off the total for all pieces, and just from a price in gems.
        const int amount = isReduced
            ? ShopProductUtil::GetDiscounted(whole, ILotteryManager::Get()._heroAdvancedSummonDiscountPercent())
            : whole;
        const Currency* currency = FindCurrency(unit);
        // A currency from the table is compared if there is a way to more of it. One without a row
        // is compared just when the screen handles shortages itself; otherwise the server decides.
        const bool isCounted = currency ? bool(currency->offerMore) : bool(purchase.onShort);
        if (isCounted && PlayerUtil::GetPlayerAmount(unit) < amount) {
            TellShort(screen, purchase, unit);
            return false;
        }
        if (currency && !purchase.isSilent)
            SoundManager::Get().PlaySoundId(currency->sound);
    }
    return true;
}

// What the server may refuse, in the words that all shops share. The screen's own come first.
static std::vector<talk::OnError> GetRefusals(UiCtrl& screen, const Purchase& purchase)
{
    std::vector<talk::OnError> refusals = purchase.errors;
    for (const int code : {ErrorCode::ERROR_ALREADY_PURCHASED_PRODUCT, ErrorCode::ERROR_OVER_LIMIT_BOUGHT_COUNT})
        refusals.emplace_back(code, Tr("이미_구매한_상품입니다."));
    refusals.emplace_back(ErrorCode::InvalidShopProduct, Tr("이벤트_상품_정보가_없습니다."));
    refusals.emplace_back(
        ErrorCode::ERROR_DAILYLIMIT_REPEATTIME_PRODUCT, purchase.product->title + "\n" + Tr("무료_재구매_가능시간이_아닙니다."));
    // The server can still find too little after CanPay has agreed, for instance when the amount
    // shown here is out of date. The purchase is copied into the handler, which outlives this
    // call.
    for (const Currency& currency : currencies)
        if (currency.refusal)
            refusals.emplace_back(
                currency.refusal, [&screen, purchase, unit = currency.unit] { TellShort(screen, purchase, unit); });
    return refusals;
}

// ---- Money ----

// What came with the first purchase, if this was it.
static std::vector<Reward> GetFirstGift(const std::shared_ptr<FirstChargingQuestStatus>& before)
{
    // The event was there before the purchase and is gone after it, so this purchase used it up
    // and its rewards were given. If it is still there, or was missing before, the list is empty.
    return before && !ILobbyPopUpEventsManager::Get().GetFirstChargingEvent() ? before->rewards : std::vector<Reward>();
}

static void BuyInStore(UiCtrl& screen, const Purchase& purchase)
{
    // This way ends here: neither `then` nor the purchase's own errors are used, and the screen is
    // just marked for a refresh.
    if (purchase.isPaidByReceipt && QvApplication::IsMobileIPhone())
        return StoreReceipts::Buy(*purchase.product, screen.IfOpen([&screen] { screen.SetNeedRefresh(); }));
    // Shared, so that copies of the callback hold the same waiting state, which ends when the
    // store has answered.
    const auto waiting = std::make_shared<UiCtrl::Waiting>(screen);
    StoreOrder::Buy(
        *purchase.product,
        [life = screen.Opening().GetLife(), waiting, then = purchase.then,
            gift = ILobbyPopUpEventsManager::Get().GetFirstChargingEvent()](const ChargeProductResult& result) {
            SoundManager::Get().PlaySoundId("sfx_gem_buy");
            waiting->End();
            // The sound and the end of the waiting don't depend on the screen, but `then` usually
            // refers to it and is skipped once it has closed.
            if (then && life.IsAlive())
                then(BuyShopProductResult{.basicRewards = result.basicRewards,
                    .extraRewards = result.basicRewards.empty() ? GetFirstGift(gift) : std::vector<Reward>(),
                    .productStatus = result.productStatus});
        },
        talk::HandleErrors(screen, GetRefusals(screen, purchase)));
}

// ---- Buying ----

static void Buy(UiCtrl& screen, const Purchase& purchase)
{
    const ShopProduct& product = *purchase.product;
    // A ticket replaces the price altogether: neither the store nor the check of the player's
    // amounts applies.
    const bool isTicket = purchase.ticketNo != 0;
    const bool isMoney = !isTicket && ShopProductUtil::GetPrice(product).unit == int(PriceUnitType::Cash);
    // Comes before CanPay, as the store handles the payment itself. Off a phone, a price in cash
    // goes on to the server's command.
    if (isMoney && QvApplication::IsMobile())
        return BuyInStore(screen, purchase);
    if (!isTicket && !CanPay(screen, purchase))
        return;
    NetBuyShopProduct command(product._id, purchase.slotIndex, purchase.ticketNo, purchase.count);
    // Sent as it is stored, with its sign and without count or discount.
    if (!isTicket && !product.priceRewards.empty())
        command.shownPrice = product.priceRewards[0].quantity;
    // An order given by the screen takes the place of the command built above, which is then
    // dropped.
    const shop::Order order = purchase.order ? purchase.order : shop::By(std::move(command));
    order(
        screen,
        [then = purchase.then](const BuyShopProductResult& result) {
            if (then)
                then(result);
        },
        GetRefusals(screen, purchase));
}

void shop::TryBuyShopProduct(UiCtrl& screen, Purchase purchase)
{
    if (!purchase.comesByMail)
        return Buy(screen, purchase);
    // The purchase moves into the callback, since the answer about the mailbox may come after this
    // call has returned.
    IMailManager::Get().CheckMailCntLimitForPurchase(screen.IfOpen([&screen, purchase = std::move(purchase)](bool hasRoom) {
        if (hasRoom)
            Buy(screen, purchase);
        else
            talk::Tell(Tr("우편_최대개수_초과_에러"));
    }));
}

static std::string DescribePrice(const ShopProduct& product, bool isPaidByTicket)
{
    const auto [unit, amount] = ShopProductUtil::GetPrice(product);
    // Looked at before the ticket, so a free product is called free even if a ticket could pay for
    // it.
    if (amount == 0)
        return Tr("무료");
    if (isPaidByTicket)
        return Tr("이용권_1장_사용");
    const auto currency = PriceUnitType(unit);
    if (currency == PriceUnitType::Cash)
        return priceText::GetFor(product);
    // Units outside the known range have no name to show. GetQuestion then leaves out the line
    // with the price.
    if (currency <= PriceUnitType::Cash || currency > PriceUnitType::AncientCoin)
        return {};
    // Without the discount the percentage is 0, so one call serves both cases.
    const int percent = shop::HasSummonDiscount(product) ? ILotteryManager::Get()._heroAdvancedSummonDiscountPercent() : 0;
    return Tr(
        "가격_{0}_{1}", GameViewUtil::GetPriceUnitName(currency), I18N::Number(ShopProductUtil::GetDiscounted(amount, percent)));
}

std::string shop::GetQuestion(const ShopProduct& product, bool isPaidByTicket)
{
    const std::string question = Tr("{0}을_구매하시겠습니까", product.title), price = DescribePrice(product, isPaidByTicket);
    return price.empty() ? question : question + "\n" + price;
}

void shop::Offer(UiCtrl& screen, Purchase purchase, Terms terms)
{
    // This test must stay first, as the question below reads the product. The others tell of an
    // offer that has ended before one that is used up.
    if (!purchase.product)
        return talk::Tell(Tr("이벤트_상품_정보가_없습니다."));
    if (terms.until > 0 && ClockManager::serverTime() > terms.until)
        return talk::Tell(Tr("이벤트_종료됨"));
    if (terms.left < 1)
        return talk::Tell(Tr("정해진_횟수를_초과하였습니다."));
    // Must be made before the next line moves the purchase away; after that its product pointer is
    // empty.
    const std::string question = GetQuestion(*purchase.product);
    const auto buy = [&screen, purchase = std::move(purchase)] { TryBuyShopProduct(screen, purchase); };
    if (terms.storeAsks && QvApplication::IsMobile())
        buy();
    else
        talk::Ask(screen, question, buy);
}

std::vector<Reward> shop::GetGiven(const BuyShopProductResult& result, const std::vector<Reward>& content)
{
    // Bonus rewards alone also count as an answer. With both lists empty the content stands in:
    // content of 10 gems and an extra of 5 gold give both.
    const bool isSaid = !result.basicRewards.empty() || !result.bonusRewards.empty();
    return RewardUtil::MergeRewards({isSaid ? result.basicRewards : content, result.bonusRewards, result.extraRewards});
}
