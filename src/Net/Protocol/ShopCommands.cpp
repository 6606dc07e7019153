/*
 * Packs the purchase check, reports refused trade rewards and answers shop commands when no server
 * is there. The offline answers read the product tables, fill result and book currency and items
 * in result.changed through UnifiedChangedUtil. A listing runs from GetProductTypes through
 * CollectProducts to MakeProduct, while both buying commands share BuyProductOffline.
 */
#include "Net/Protocol/ShopCommands.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "Framework/Math/ArrayUtil.h"
#include "Net/NetLog.h"
#include "Net/Protocol/UnifiedChangedUtil.h"
#include "Ports/INetScreens.h"

NetCheckPurchase::NetCheckPurchase(int productId, std::string receipt, std::string signature, std::string currency, double price)
    : NetProtocolGeneric(RestUri2::CheckPurchase)
{
    param.productId = productId;
    param.receipt = std::move(receipt);
    param.signature = std::move(signature);
    param.currency = std::move(currency);
    param.price = price;
    timeout = 15;    // the server asks the store
}

// Looks the code up in a short table. A listed code gets a message box and Discard; any other is
// logged and returns None.
NetErrorResult NetAllTradeReward::DefaultErrorProcess(const NetError& error)
{
    static constexpr std::pair<int, std::string_view> reasons[] = {
        {ErrorCode::ERROR_TRADE_REWARD_NOT_ENOUGH_BOUGHT_COUNT, "보상은_모든_상품을"},
        {ErrorCode::ERROR_TRADE_REWARD_TIME_OVER, "이미_보상을_받았습니다"}};
    for (const auto& [code, text] : reasons)
        if (code == error.code) {
            INetScreens::Get().ShowSystemMsgBox({.title = Tr("거래_완료_보상"), .text = Tr(text)});
            return NetErrorResult::Discard;
        }
    NetLog::Warn(error.description);
    return NetErrorResult::None;
}

// ---- Without a server ----

namespace {
    constexpr size_t guildShopSize = 6;    // random products fill it up

    std::vector<ShopProductType> GetProductTypes(ShopProductType shop)
    {
        using enum ShopProductType;
        if (shop == Summon)
            return {Summon, Gem, Gold, Stock};
        // The shop id was cast from a plain int, so it may match no enumerator. Summon has already
        // returned and need not lie in this range.
        Require(shop >= Gem && shop <= LevelInvest, "Invalid shopId");
        return {shop};
    }

    // Sets random products apart for the guild shop only. For other shops random stays empty, and
    // the table's order is kept.
    std::vector<const ShopDef*> CollectProducts(ShopProductType shop)
    {
        std::vector<const ShopDef*> products, random;
        for (ShopProductType type : GetProductTypes(shop))
            for (const ShopDef* def : ShopDB::Inst().GetAllShopDefsForProductType(type))
                (type == ShopProductType::Guild && def->isRandom ? random : products).push_back(def);
        // Must come before the loop, which picks by index and would otherwise offer the same
        // products each time.
        ArrayUtil::Shuffle(random);
        for (size_t i = products.size(); i < std::min(guildShopSize, random.size()); i++)
            products.push_back(random[i]);
        return products;
    }

    std::shared_ptr<ShopProduct> MakeProduct(const ShopDef& def)
    {
        const auto product = std::make_shared<ShopProduct>();
        product->_id = def.id;
        product->title = def.title;
        product->type = int(def.type);
        product->illust = def.illust;
        product->desc = def.desc;
        product->vipPnt = def.vipPnt;
        product->rewards = def.rewards();
        product->priceRewards = def.priceRewards();
        return product;
    }
}

void NetGetShopProducts::DoRequestOffline()
{
    for (const ShopDef* def : CollectProducts(ShopProductType(param.shopId)))
        result.products.push_back(MakeProduct(*def));
    result.shopStatus = std::make_shared<ShopStatus>();
    // The fee is due only for a renewal. It is negated because ModifyGuildCoin takes a change, not
    // a new balance.
    if (param.renew)
        UnifiedChangedUtil::ModifyGuildCoin(*result.changed, -MiscDB::Inst().guildShopRenewGolds().at(0));
}

// Charges only the first price, and only if it is in one of the three currencies. Prices are
// negative, so they are added: -50 with a count of 2 books -100. The rewards are a copy, so
// multiplying them leaves the table alone.
std::vector<Reward> BuyProductOffline(UnifiedChanged& uc, int productId, int count)
{
    const ShopDef& product = ShopDB::Inst().GetDef(productId);
    const std::vector<Reward> prices = product.priceRewards();    // quantities below 0
    if (!prices.empty())
        for (int currency : {PredefinedItemId::Gem, PredefinedItemId::Gold, PredefinedItemId::GuildCoin})
            if (prices[0].sheetId == currency)
                UnifiedChangedUtil::ModifyCurrency(uc, currency, prices[0].quantity * count);
    std::vector<Reward> rewards = product.rewards();
    for (Reward& reward : rewards)
        reward.quantity *= count;
    return UnifiedChangedUtil::CreateRewards(uc, rewards);
}

void NetBuyShopProduct::DoRequestOffline()
{
    // A count of 0 or less buys one.
    result.basicRewards = BuyProductOffline(*result.changed, param.productId, std::max(1, param.cnt));
}

void NetHeroGachaRenew::DoRequestOffline()
{
    // There is nothing to book, so readers of this result must allow for a null changed.
    result.changed = nullptr;
    result.heroGachaCnt = 1;
}

void NetCheckPurchase::DoRequestOffline()
{
    const std::vector<Reward> rewards = ShopDB::Inst().GetDef(param.productId).rewards();
    // Takes the first reward's quantity as gems; at(0) throws if the product has no rewards.
    UnifiedChangedUtil::ModifyGem(*result.changed, rewards.at(0).quantity);
}

void NetGetNewMercenaryStatus::DoRequestOffline()
{
    result.status = std::make_shared<NewMercenaryStatus>(
        NewMercenaryStatus{.myRanking = 1, .accPntReward = {0, 1, 2, 3, 4, 5, 6}, .accPoint = 50});
    for (int i = 0; i < 7; i++)
        result.status->rankings.push_back({i, "name" + std::to_string(i), i});
}

void NetNewMercenaryBuyProduct::DoRequestOffline()
{
    result.basicRewards = BuyProductOffline(*result.changed, param.productId);
    result.accPoint = 1000;
}

void NetNewMercenaryCheck::DoRequestOffline() { result.accPntReward = IntChangeIndexed{0, 1000}; }
