/*
 * Answers the shop requests locally. MakeShop turns the definitions of ShopDB into the products,
 * statuses and banners of an answer. A purchase runs through CheckLimits, then the payment, then
 * GiveProduct, and both its cost and its goods are written to the UnifiedChanged of the answer.
 * What was paid for in the store goes through GivePaid, which looks at the proof of payment in
 * place of price and limits. Counts that must outlast an answer lie in the player's data for
 * summons and in OfflineBook for claimed orders and the new hero's points and boxes.
 */
#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "Entity/GuildDaily.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/PastTime.h"
#include "Logic/Common/PriceUnitType.h"
#include "Logic/Common/RewardNames.h"
#include "Logic/Event/OfflineEvents.h"
#include "Logic/Item/CashItemManager.h"
#include "Logic/Option/OfflineBook.h"
#include "Logic/Shop/ShopProductUtil.h"
#include "Logic/Shop/ShopUtil.h"
#include "Ports/IGuildManager.h"
#include "Ports/IPlayerManager.h"
#include "Protocol/OfflineOpponents.h"
#include "Protocol/OfflineShops.h"
#include "Protocol/ShopCommands.h"
#include "Protocol/UnifiedChangedUtil.h"

#include <algorithm>

// Without a server: shops with the goods of the tables, and what the player has bought of them.

namespace {
    std::vector<ShopProductType> GetProductTypes(ShopProductType shop)
    {
        using enum ShopProductType;
        if (shop == Summon)
            return {Summon, Gem, Gold, Stock};
        Require((shop >= Gem && shop <= StepPackage) || (shop >= Package_Premium && shop <= Package_Costume), "Invalid shopId");
        return {shop};
    }

    std::vector<const ShopDef*> CollectProducts(ShopProductType shop)
    {
        std::vector<const ShopDef*> products;
        // A shop found in OfflineShops shows exactly its listed ids, in their order.
        // GetProductTypes and its range check come into play only for the others.
        if (const OfflineShop* offers = OfflineShops::Find(shop)) {
            for (int id : offers->productIds)
                products.push_back(&ShopDB::Get().GetDef(id));
            return products;
        }
        for (ShopProductType type : GetProductTypes(shop))
            std::ranges::copy(ShopDB::Get().GetAllShopDefsForProductType(type), std::back_inserter(products));
        return products;
    }

    // The price in won is worked out from the table's: 2 becomes 2200, and MakeProduct cuts off
    // any fraction.
    constexpr int wonForADollar = 1100;
    bool IsPackageShop(ShopProductType shop)
    {
        // The first test has no upper end: a type added behind Package_Premium gets limits and
        // periods in MakeProduct and banners in MakeShop, too.
        return shop >= ShopProductType::Package_Premium || shop == ShopProductType::Mileage;
    }

    // Some of what changes is cheaper for a while.
    std::vector<Reward> GetPrices(const ShopDef& def)
    {
        // Prices are negative quantities, so the sign is turned before and after the discount: for
        // -300 GetDiscounted is given 300, and if it answers 240, -240 is kept. Only the first
        // price is lowered.
        std::vector<Reward> prices = def.priceRewards();
        if (!prices.empty())
            prices[0].quantity = -ShopProductUtil::GetDiscounted(-prices[0].quantity, OfflineShops::GetDiscount(def));
        return prices;
    }

    std::shared_ptr<ShopProduct> MakeProduct(const ShopDef& def)
    {
        const auto product = std::make_shared<ShopProduct>();
        product->_id = def.id;
        product->rewards = def.rewards();
        // Without a title the first reward gives the name; at(0) throws if there is no reward
        // either.
        product->title = def.title.empty() ? GameViewUtil::GetRewardName(product->rewards.at(0)) : Tr(def.title);
        product->type = int(def.type);
        product->codeGO = product->entProductId = def.codeGO;
        product->codeAP = def.codeAP;
        product->illust = def.illust;
        product->desc = Tr(def.desc);
        product->vipPnt = def.vipPnt;
        product->price_us = def.price;
        product->price = int(def.price * wonForADollar);
        product->bonusRewards = def.bonusRewards();
        product->priceRewards = GetPrices(def);
        if (OfflineShops::GetDiscount(def) > 0)
            product->origRewards = def.priceRewards();
        // The price after the discount decides. With a repeat time the daily limit is 3, without
        // one it is 1. CheckLimits builds a product to read these limits, so they matter beyond
        // the display.
        if (!product->priceRewards.empty() && product->priceRewards[0].quantity == 0) {    // free: now and then, or once a day
            product->dailyLimit_RepeatTime = def.dailyLimit_RepeatTime;
            product->dailyLimit = def.dailyLimit_RepeatTime > 0 ? 3 : 1;
        }
        if (IsPackageShop(def.type)) {
            product->sortKey = def.sortKey;
            product->limit = OfflineEvents::GetPackageLimit(def);
            product->packageResetTime = int(OfflineEvents::GetPackagePeriod(def));
        }
        return product;
    }

    ProductStatuses& GetSummonStatuses() { return IPlayerManager::Get().GetPlayerData().productStatusesInSummonShop; }

    std::shared_ptr<ProductStatus> CountPurchase(int productId, int count)
    {
        // Makes a new status and leaves the stored one alone; the caller puts it back with
        // SetStatus. The daily count starts again when the last purchase wasn't today, the total
        // runs on: after 2 yesterday and 7 in all, buying 1 gives 1 and 8.
        const ProductStatus* before = ShopProductUtil::FindStatus(GetSummonStatuses(), productId);
        const auto status = std::make_shared<ProductStatus>(ProductStatus{.productId = productId});
        if (before) {
            status->boughtCount = ShopProductUtil::IsBoughtToday(*before) ? before->boughtCount : 0;
            status->boughtCountTotal = before->boughtCountTotal;
        }
        status->boughtCount += count;
        status->boughtCountTotal += count;
        status->lastRenewTime = ClockManager::serverTime();
        return status;
    }

    void Pay(UnifiedChanged& uc, const Reward& price, int count)    // quantities below 0
    {
        const auto unit = PriceUnitType(price.sheetId);
        if (price.quantity == 0 || unit == PriceUnitType::Cash)
            return;
        // The callee wants a positive amount: a price of -300 for 10 pieces is passed on as 3000.
        UnifiedChangedUtil::Pay(uc, price.sheetId, -price.quantity * count);
    }

    std::vector<Reward> GiveProduct(UnifiedChanged& uc, const ShopDef& product, int count)
    {
        // A copy, so that the table keeps the amounts for one piece: a reward of 50 bought 3 times
        // is handed out as 150.
        std::vector<Reward> rewards = product.rewards();
        for (Reward& reward : rewards)
            reward.quantity *= count;
        return UnifiedChangedUtil::CreateRewards(uc, rewards);
    }

    int GetTicketsFor(const ShopDef& product)
    {
        // This is the number for one purchase; the caller multiplies it by the count.
        const int once = 1017, tenth = 1018;    // the summons of materials
        return product.id == once ? CashItemManager::GetGearGachaFree1NeedCount()
            : product.id == tenth ? CashItemManager::GetGearGachaFree10NeedCount()
                                  : 1;
    }
}

static GetShopProductsResult MakeShop(ShopProductType shop)
{
    GetShopProductsResult result;
    result.shopId = int(shop);
    for (const ShopDef* def : CollectProducts(shop))
        result.products.push_back(MakeProduct(*def));
    if (shop == ShopProductType::Summon) {
        result.productStatuses = GetSummonStatuses();
        result.shopStatus = std::make_shared<ShopStatus>(ShopStatus{.shopId = int(shop), .banners = OfflineEvents::GetBanners()});
    } else {
        result.shopStatus = std::make_shared<ShopStatus>(OfflineShops::GetStatus(shop));
    }
    // Both branches above have set shopStatus, so it can be written to here. The statuses of the
    // packages replace any that were set before.
    if (IsPackageShop(shop)) {
        result.productStatuses = OfflineEvents::GetPackageStatuses();
        result.shopStatus->banners = OfflineEvents::GetBanners();
    }
    return result;
}

void NetGetShopProducts::DoRequestOffline()
{
    const auto shop = ShopProductType(param.shopId);
    // Renewing comes first, so that the list made below is built from the state after it.
    if (param.renew)
        OfflineShops::Renew(*result.changed, shop, param.itemNo);
    // The assignment replaces the whole result. The record that Renew has written to is held aside
    // and put back, or its changes would be lost.
    const auto changed = result.changed;
    result = MakeShop(shop);
    result.changed = changed;
}

void NetGetAllShopProducts::DoRequestOffline()
{
    for (int shopId : MiscDB::Get().loginShopIds())
        result.loginShop.push_back(MakeShop(ShopProductType(shopId)));
}

// What is free comes now and then; of everything else there is so much a day, a week or for good.
static void CheckLimits(const ShopDef& product, int count)
{
    // Refuse doesn't return, so the first test that fails decides the error. Nothing is paid or
    // counted here; buyers call this before they take anything.
    if (!OfflineShops::IsOffered(product) || OfflineEvents::IsAboveLevel(product.id))
        Refuse(ErrorCode::InvalidShopProduct);
    if (OfflineShops::IsBought(product))
        Refuse(ErrorCode::ERROR_ALREADY_PURCHASED_PRODUCT);
    if (OfflineEvents::IsSoldOut(product))
        Refuse(ErrorCode::ERROR_OVER_LIMIT_BOUGHT_COUNT);
    // The statuses used below are kept for summons alone; other goods are done with the tests
    // above.
    if (product.type != ShopProductType::Summon)
        return;
    const std::shared_ptr<ShopProduct> offer = MakeProduct(product);
    const ProductStatus* bought = ShopProductUtil::FindStatus(GetSummonStatuses(), product.id);
    const std::optional<int> left = ShopProductUtil::GetLeftCount(*offer, bought);
    // Even with some left, the next one has to wait until the repeat time has passed since
    // lastRenewTime, which CountPurchase sets anew at each purchase. Without a status there is
    // nothing to wait for.
    const bool isTooEarly = bought && ClockManager::serverTime() - ToPast(bought->lastRenewTime) < offer->dailyLimit_RepeatTime;
    if ((left && *left < count) || isTooEarly)
        Refuse(ErrorCode::ERROR_DAILYLIMIT_REPEATTIME_PRODUCT);
}

std::vector<Reward> BuyProductOffline(UnifiedChanged& uc, int productId, int count)
{
    // Checks, takes the price and hands out, but doesn't count the purchase: the callers do that
    // afterwards, as NetBuyShopProduct and NetNewMercenaryBuyProduct show.
    const ShopDef& product = ShopDB::Get().GetDef(productId);
    CheckLimits(product, count);
    for (const Reward& price : GetPrices(product))
        Pay(uc, price, count);
    return GiveProduct(uc, product, count);
}

// Every member gets a gift when somebody buys in the noble shop, the buyer, too.
static void ShareWithGuild(UnifiedChanged& uc, int productId)
{
    // The change carries the new number, not the difference: with 2 gifts left it says 3, without
    // an entry for the product it says 1.
    const auto& shares = IGuildManager::Get().GetNobleShopBonusInfos();
    const auto share = shares.find(productId);
    const int left = share == shares.end() ? 0 : share->second.remainCount;
    UnifiedChangedUtil::ModifyGuild(uc).nobilityBonus =
        GuildNobilityBonusChange{.productId = productId, .remainCnt = IntChange{left + 1}};
}

void NetBuyShopProduct::DoRequestOffline()
{
    // A count of zero or below buys one piece, so that neither price nor rewards can change their
    // sign.
    const int count = std::max(1, param.cnt);
    const ShopDef& product = ShopDB::Get().GetDef(param.productId);
    // If the price has changed since it was shown, the purchase is refused rather than charged
    // differently. The shown price is compared as it is stored, with its negative sign.
    if (shownPrice && OfflineShops::Find(product.type) && GetPrices(product).at(0).quantity != *shownPrice)
        Refuse(ErrorCode::InvalidShopProduct);
    result.productIndex = param.productIndex;
    // With an item number, tickets pay in place of the price. This way goes past
    // BuyProductOffline, so it has to check the limits itself.
    if (param.itemNo != 0) {
        CheckLimits(product, count);
        UnifiedChangedUtil::RemoveItem(*result.changed, param.itemNo, GetTicketsFor(product) * count);
        result.basicRewards = GiveProduct(*result.changed, product, count);
    } else {
        result.basicRewards = BuyProductOffline(*result.changed, param.productId, count);
    }
    // Counting waits until payment and rewards have gone through, so a refusal above leaves the
    // statuses as they were. The new status goes to the answer and to the player's data.
    if (product.type == ShopProductType::Summon) {
        result.productStatus = CountPurchase(param.productId, count);
        ShopProductUtil::SetStatus(GetSummonStatuses(), result.productStatus);
    } else {
        OfflineShops::OnBought(product);
        if (product.type == ShopProductType::Nobility)
            ShareWithGuild(*result.changed, product.id);
        result.productStatus = OfflineEvents::OnBought(*result.changed, param.productId, result.basicRewards);
    }
}

void NetHeroGachaRenew::DoRequestOffline()
{
    result.changed = nullptr;
    result.heroGachaCnt = 1;
}

// What was paid for in the store comes, also when its offer has ended meanwhile. Each proof of a payment counts once: whoever has not
// heard the answer claims it again.
static std::shared_ptr<ProductStatus> GivePaid(
    UnifiedChanged& uc, int productId, const std::string& proof, std::vector<Reward>& given)
{
    // It is a reference, so the proof added below stays in the book. The refusals come before
    // that, and a proof that was turned down by them can be claimed later.
    std::vector<std::string>& claimed = OfflineBook::Get().claimedOrders;
    if (std::ranges::count(claimed, proof) > 0)
        Refuse(ErrorCode::ERROR_ALREADY_USED_RECEIPT);
    const ShopDef& product = ShopDB::Get().GetDef(productId);
    if (product.codeGO.empty())    // no store sells it
        Refuse(ErrorCode::ERROR_CHECK_RECEIPT_FAIL);
    if (OfflineEvents::IsHeld(product))    // it is claimed again when that has ended
        Refuse(ErrorCode::ERROR_OVER_LIMIT_BOUGHT_COUNT);
    // One piece for each proof, and no call of Pay, as the store has settled the price.
    given = GiveProduct(uc, product, 1);
    if (!proof.empty())    // a dummy store has none
        claimed.push_back(proof);
    return OfflineEvents::OnBought(uc, productId, given);
}

void NetCheckPurchase::DoRequestOffline()
{
    std::vector<Reward> given;
    GivePaid(*result.changed, param.productId, param.receipt, given);
}

// An order's name ends in the product's number and its name at the portal.
static int FindOrdered(const std::string& orderId)
{
    // A name ending in 12gem_a fits product 12 with the code gem_a. Products without a code are
    // left out, or the bare number at the end would be enough.
    for (const ShopDef* def : ShopDB::Get().GetAllDefs())
        if (!def->codeGO.empty() && orderId.ends_with(std::to_string(def->id) + def->codeGO))
            return def->id;
    Refuse(ErrorCode::ERROR_CHECK_RECEIPT_FAIL);
}

void NetChargeProduct::DoRequestOffline()
{
    // The order's name serves as the proof and is kept in the same list as the receipts of
    // NetCheckPurchase.
    result.productStatus = GivePaid(*result.changed, FindOrdered(param.orderId), param.orderId, result.basicRewards);
    result.buyWhether = true;
}

// ---- The new hero ----

static void ShowRanking(std::vector<NewMercenaryRankingData>& rankings, int& myRanking)
{
    const int points = OfflineBook::Get().events.newHeroPoints;
    rankings.clear();
    // Names go by position: the first rival gets number 1, the second 2. The rank of 0 is a filler
    // until the list is sorted.
    for (const int rival : OfflineEvents::newHeroRivals)
        rankings.push_back({0, OfflineOpponents::GetName(std::ssize(rankings) + 1), rival});
    rankings.push_back({0, IPlayerManager::Get().GetPlayerData().name, points});
    // The player was added last and the sort is stable, so rivals with equal points stay in front:
    // against 500 and 300, a player with 300 gets rank 2, as ranks start at 0.
    std::ranges::stable_sort(rankings, std::greater(), &NewMercenaryRankingData::point);
    for (int rank = 0; NewMercenaryRankingData & player : rankings) {
        player.rank = rank++;
        if (player.name == IPlayerManager::Get().GetPlayerData().name)
            myRanking = player.rank;
    }
}

void NetGetNewMercenaryStatus::DoRequestOffline()
{
    const EventDeeds& deeds = OfflineBook::Get().events;
    result.status = std::make_shared<NewMercenaryStatus>();
    result.status->accPoint = deeds.newHeroPoints;
    result.status->accPntReward.resize(MiscDB::Get().newMercenaryBoxRewardPnt().size());
    // Each opened box is marked with 1. Saved numbers outside the table are passed over, also
    // negative ones, which the cast makes huge.
    for (int opened : deeds.newHeroBoxes)
        if (size_t(opened) < result.status->accPntReward.size())
            result.status->accPntReward[size_t(opened)] = 1;
    ShowRanking(result.status->rankings, result.status->myRanking);
}

void NetNewMercenaryBuyProduct::DoRequestOffline()
{
    constexpr int pointsOfASummon = 10;
    EventDeeds& deeds = OfflineBook::Get().events;
    result.basicRewards = BuyProductOffline(*result.changed, param.productId);
    result.productStatus = OfflineEvents::OnBought(*result.changed, param.productId, result.basicRewards);
    // Each entry of the rewards scores, and at least one is counted: ten entries make 100 points,
    // none still makes 10. A refused purchase doesn't get this far, and ShowRanking below reads
    // the new total from the book.
    deeds.newHeroPoints += pointsOfASummon * int(std::max<size_t>(1, result.basicRewards.size()));
    result.accPoint = deeds.newHeroPoints;
    ShowRanking(result.rankings, result.myRanking);
}

void NetNewMercenaryCheck::DoRequestOffline()
{
    EventDeeds& deeds = OfflineBook::Get().events;
    const auto& boxes = MiscDB::Get().newMercenaryBoxReward();
    const std::vector<int>& needed = MiscDB::Get().newMercenaryBoxRewardPnt();
    // The index is used in both tables, so the shorter one sets the limit. A negative index
    // becomes huge by the cast and is refused as well.
    if (size_t(param.index) >= std::min(boxes.size(), needed.size()))
        Refuse(ErrorCode::InvalidIndex);
    if (std::ranges::count(deeds.newHeroBoxes, param.index) > 0)
        Refuse(ErrorCode::AlreadyAccepted);
    // Points are compared, not spent: 300 of them open a box that needs 100 and another that needs
    // 300.
    if (deeds.newHeroPoints < needed[size_t(param.index)])
        Refuse(ErrorCode::ERROR_NOT_ENOUGH_ACC_TREASURE);
    deeds.newHeroBoxes.push_back(param.index);
    result.accPntReward = IntChangeIndexed{param.index, 1};
    UnifiedChangedUtil::CreateRewards(*result.changed, boxes[size_t(param.index)]);
}
