#pragma once
#include "DB/ShopDB.h"
#include "Entity/Shop.h"
#include "Entity/UnifiedChanged.h"
#include "Net/NetProtocolGeneric.h"

#include <optional>

// What shops offer, and buying it.

// ---- Looking ----

struct GetShopProductsParam : DefaultParam {
    int shopId = 0;
    int64_t itemNo = 0;    // the ticket that pays for other products, 0: the shop's currency does
    bool renew = false;    // offer other products
    FIELDS_ON(GetShopProductsParam, DefaultParam, shopId, itemNo, renew)
};

struct NetGetShopProducts : NetProtocolGeneric<GetShopProductsParam, GetShopProductsResult> {
    NetGetShopProducts(ShopProductType shop, int64_t itemNo, bool renew) : NetProtocolGeneric(RestUri2::GetShopProducts)
    {
        param.shopId = int(shop);
        param.itemNo = itemNo;
        param.renew = renew;
    }
    void DoRequestOffline() override;
};

struct GetLoginShopResult : DefaultResult {
    std::vector<GetShopProductsResult> loginShop;
    FIELDS_ON(GetLoginShopResult, DefaultResult, loginShop)
};

// Those shops that the client must know from the login on.
struct NetGetAllShopProducts : NetProtocolGeneric<DefaultParam, GetLoginShopResult> {
    NetGetAllShopProducts() : NetProtocolGeneric(RestUri2::GetAllShopProducts) {}
    void DoRequestOffline() override;
};

struct GetShopProductsIconParam : DefaultParam {
    int shopId = 0;
    FIELDS_ON(GetShopProductsIconParam, DefaultParam, shopId)
};

struct NetGetShopProductsIcon : NetProtocolGeneric<GetShopProductsIconParam, GetShopProductsIconResult> {
    explicit NetGetShopProductsIcon(int shopId) : NetProtocolGeneric(RestUri2::GetShopProductsIcon) { param.shopId = shopId; }
};

// ---- Buying with what the player has in the game ----

struct NetBuyShopProduct : NetProtocolGeneric<BuyShopProductParam, BuyShopProductResult> {
    NetBuyShopProduct(int productId, int slotIndex, int64_t itemNo, int count) : NetProtocolGeneric(RestUri2::BuyShopProduct)
    {
        param.productId = productId;
        param.productIndex = slotIndex;
        param.itemNo = itemNo;
        param.cnt = count;
    }
    void DoRequestOffline() override;
    void HandleResult() override;

    // Without a server: what the player was asked for. When the goods have changed meanwhile, nothing else is taken.
    std::optional<int> shownPrice;
};

// Without a server: takes the price of the product and answers what it gave.
std::vector<Reward> BuyProductOffline(UnifiedChanged& uc, int productId, int count = 1);

struct HeroGachaRenewResult : DefaultResult {
    int heroGachaCnt = 0;    // summons that count for the discount
    FIELDS_ON(HeroGachaRenewResult, DefaultResult, heroGachaCnt)
};

// The discount on summons begins anew.
struct NetHeroGachaRenew : NetProtocolGeneric<DefaultParam, HeroGachaRenewResult> {
    NetHeroGachaRenew() : NetProtocolGeneric(RestUri2::HeroGachaRenew) {}
    void DoRequestOffline() override;
};

struct RequestTradeRewardParam : DefaultParam {
    int shopId = 0;
    FIELDS_ON(RequestTradeRewardParam, DefaultParam, shopId)
};

// The reward for having bought everything in a shop.
struct NetAllTradeReward : NetProtocolGeneric<RequestTradeRewardParam, DefaultResult> {
    explicit NetAllTradeReward(ShopProductType shop) : NetProtocolGeneric(RestUri2::RequestTradeReward)
    {
        param.shopId = int(shop);
    }
    static NetErrorResult DefaultErrorProcess(const NetError& error);    // tells why there is none
};

// ---- Buying with money: the store or the portal has taken it, the server checks and gives ----

struct CheckPurchaseParam : DefaultParam {
    int productId = 0;
    std::string receipt, signature;    // as the store returned them
    std::string currency;
    double price = 0;
    FIELDS_ON(CheckPurchaseParam, DefaultParam, productId, receipt, signature, currency, price)
};

struct NetCheckPurchase : NetProtocolGeneric<CheckPurchaseParam, DefaultResult> {
    NetCheckPurchase(int productId, std::string receipt, std::string signature, std::string currency, double price);
    void DoRequestOffline() override;
    void HandleResult() override;
};

struct ChargeProductParam : DefaultParam {
    std::string orderId;
    FIELDS_ON(ChargeProductParam, DefaultParam, orderId)
};
struct ChargeProductResult : DefaultResult {
    std::shared_ptr<ProductStatus> productStatus;
    bool buyWhether = false;             // the purchase was granted
    std::vector<Reward> basicRewards;    // what came. Not every server tells
    FIELDS_ON(ChargeProductResult, DefaultResult, productStatus, buyWhether, basicRewards)
};

struct NetChargeProduct : NetProtocolGeneric<ChargeProductParam, ChargeProductResult> {
    explicit NetChargeProduct(std::string orderId) : NetProtocolGeneric(RestUri2::ChargeProduct)
    {
        param.orderId = std::move(orderId);
    }
    void DoRequestOffline() override;
};

// ---- The event of the new hero: purchases give points, points give boxes and a rank ----

struct NewMercenaryRankingData {
    int rank = 0;
    std::string name;
    int point = 0;
    FIELDS(NewMercenaryRankingData, rank, name, point)
};
struct NewMercenaryStatus {
    std::vector<NewMercenaryRankingData> rankings;
    int myRanking = 0;
    std::vector<int> accPntReward;    // the state of each box
    int accPoint = 0;
    FIELDS(NewMercenaryStatus, rankings, myRanking, accPntReward, accPoint)
};
struct GetNewMercenaryStatus : DefaultResult {
    std::shared_ptr<NewMercenaryStatus> status;
    FIELDS_ON(GetNewMercenaryStatus, DefaultResult, status)
};

struct NetGetNewMercenaryStatus : NetProtocolGeneric<DefaultParam, GetNewMercenaryStatus> {
    NetGetNewMercenaryStatus() : NetProtocolGeneric(RestUri2::GetNewMercenaryStatus) {}
    void DoRequestOffline() override;
};

struct BuyNewMercenaryProductResult : BuyShopProductResult {
    int accPoint = 0, myRanking = 0;
    std::vector<NewMercenaryRankingData> rankings;
    FIELDS_ON(BuyNewMercenaryProductResult, BuyShopProductResult, accPoint, myRanking, rankings)
};

struct NetNewMercenaryBuyProduct : NetProtocolGeneric<BuyShopProductParam, BuyNewMercenaryProductResult> {
    explicit NetNewMercenaryBuyProduct(int productId) : NetProtocolGeneric(RestUri2::BuyNewMercenaryProduct)
    {
        param.productId = productId;
        param.productIndex = -1;
        param.cnt = 1;
    }
    void DoRequestOffline() override;
    void HandleResult() override;
};

struct NewMercenaryBoxRewardParam : DefaultParam {
    int index = 0;
    FIELDS_ON(NewMercenaryBoxRewardParam, DefaultParam, index)
};
struct NewMercenaryBoxRewardResult : DefaultResult {
    std::optional<IntChangeIndexed> accPntReward;    // the box that was opened
    FIELDS_ON(NewMercenaryBoxRewardResult, DefaultResult, accPntReward)
};

struct NetNewMercenaryCheck : NetProtocolGeneric<NewMercenaryBoxRewardParam, NewMercenaryBoxRewardResult> {
    explicit NetNewMercenaryCheck(int productIndex) : NetProtocolGeneric(RestUri2::NewMercenaryCheck)
    {
        param.index = productIndex;
    }
    void DoRequestOffline() override;
};
