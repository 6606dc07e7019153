/*
 * Declares the requests around purchase events, the crystal booster and the time played, with
 * their parameters and results. Constructors fill param, and the answer arrives in result. Where
 * DoRequestOffline is declared, it fills result without a server, and HandleResult, where
 * declared, passes the result on to the managers. Requests without a HandleResult of their own
 * leave the result to their caller.
 */
#pragma once
#include "Entity/Shop.h"
#include "Net/NetProtocolGeneric.h"
#include "Ports/IPlayTimeEventManager.h"
#include "Protocol/ShopCommands.h"

// Events around purchases: packages by steps, rewards for levels, the crystal booster, the minutes played.

// ---- Packages by steps ----

struct GetStepByPackageStatus : DefaultResult {
    // Offline this comes from OfflineEvents. HandleResult hands the whole list to
    // IStepPackageManager.
    ProductStatuses completeStepPackage;
    FIELDS_ON(GetStepByPackageStatus, DefaultResult, completeStepPackage)
};

struct NetGetStepPackageStatus : NetProtocolGeneric<DefaultParam, GetStepByPackageStatus> {
    NetGetStepPackageStatus() : NetProtocolGeneric(RestUri2::GetStepByPackageStatus) {}
    void DoRequestOffline() override;
    void HandleResult() override;
};

// The productStatus of the answer is entered in purchaseBook under the productId that was sent, so
// param must stay as it was until the result is handled.
struct NetBuyStepPackageProduct : NetProtocolGeneric<BuyShopProductParam, BuyShopProductResult> {
    explicit NetBuyStepPackageProduct(int productId) : NetProtocolGeneric(RestUri2::BuyStepByPackageProudctResult)
    {
        param.productId = productId;
        param.productIndex = -1;
        param.cnt = 1;
    }
    void DoRequestOffline() override;
    void HandleResult() override;
};

// ---- Rewards for levels. The player buys them once, and takes them as he grows: see NetCompleteLevelInvestReward ----

struct BuyLevelInvestProductResult : BuyShopProductResult {
    // False unless the answer says otherwise. HandleResult of NetBuyLvInvestProduct passes it to
    // purchaseBook::EnterFund.
    bool buyWhether = false;    // the purchase was granted
    FIELDS_ON(BuyLevelInvestProductResult, BuyShopProductResult, buyWhether)
};

// For a build without a store.
struct NetBuyLvInvestProduct : NetProtocolGeneric<CheckPurchaseParam, BuyLevelInvestProductResult> {
    explicit NetBuyLvInvestProduct(int productId) : NetProtocolGeneric(RestUri2::BuyLevelInvestProduct)
    {
        param.productId = productId;
    }
    void DoRequestOffline() override;
    void HandleResult() override;
};

// The portal has taken the money.
struct NetChargeLevelInvestProduct : NetProtocolGeneric<ChargeProductParam, BuyLevelInvestProductResult> {
    // Identifies the purchase by its order and not by a product, so a caller who needs the product
    // must remember it.
    explicit NetChargeLevelInvestProduct(std::string orderId) : NetProtocolGeneric(RestUri2::ChargeLevelInvestProduct)
    {
        param.orderId = std::move(orderId);
    }
};

// ---- The crystal booster: everybody's, and the player's own ----

struct NetGetCrystalBoosterStatus : NetProtocolGeneric<DefaultParam, GetCrystalBoosterStatus> {
    // Offline the answer holds the number of pulls from OfflineBook and a list of winners.
    NetGetCrystalBoosterStatus() : NetProtocolGeneric(RestUri2::GetCrystalBoosterStatus) {}
    void DoRequestOffline() override;
};

// Has the same result type as the request above, but offline it fills just the status, from the
// count that ILobbyPopUpEventsManager holds.
struct NetGetPrivateCrystalBoosterStatus : NetProtocolGeneric<DefaultParam, GetCrystalBoosterStatus> {
    NetGetPrivateCrystalBoosterStatus() : NetProtocolGeneric(RestUri2::GetPrivateCrystalBoosterStatus) {}
    void DoRequestOffline() override;
};

struct CrystalBoosterActionResult : DefaultResult {
    // The prize alone: the price of the pull is not subtracted.
    std::string addCrystal;    // won, in digits
    FIELDS_ON(CrystalBoosterActionResult, DefaultResult, addCrystal)
};

// HandleResult raises the count in ILobbyPopUpEventsManager. Offline, the count in OfflineBook is
// raised as well, by DoRequestOffline.
struct NetGetCrystalBoosterAction : NetProtocolGeneric<DefaultParam, CrystalBoosterActionResult> {
    NetGetCrystalBoosterAction() : NetProtocolGeneric(RestUri2::CrystalBoosterActionResult) {}
    void HandleResult() override;
    void DoRequestOffline() override;
};

// Offline, HandleResult is what moves the count on. Without it the next pull would have the same
// price and limits again.
struct NetCrystalPrivateBoosterActionResult : NetProtocolGeneric<DefaultParam, CrystalBoosterActionResult> {
    NetCrystalPrivateBoosterActionResult() : NetProtocolGeneric(RestUri2::CrystalPrivateBoosterActionResult) {}
    void HandleResult() override;
    void DoRequestOffline() override;
};

// ---- Minutes played ----

struct PlayTimeStatusResult : DefaultResult {
    // Its rewardCheck has a place for each reward. The offline answer writes 1 for a reward taken
    // and -1 for one still to be had.
    std::shared_ptr<PlayTimeStatus> status;
    FIELDS_ON(PlayTimeStatusResult, DefaultResult, status)
};

struct NetGetPlayTimeStatus : NetProtocolGeneric<DefaultParam, PlayTimeStatusResult> {
    NetGetPlayTimeStatus() : NetProtocolGeneric(RestUri2::GetPlayTimeStatus) {}
    void DoRequestOffline() override;
    void HandleResult() override;
};

struct PlayTimeCheckParam : DefaultParam {
    // The total so far, not the time since the last report. Offline it is compared with the
    // minutes that a reward asks for.
    int64_t accPlayTime = 0;    // milliseconds
    FIELDS_ON(PlayTimeCheckParam, DefaultParam, accPlayTime)
};

// Tells the server how long the player has played.
struct NetPlayTimeCheck : NetProtocolGeneric<PlayTimeCheckParam, DefaultResult> {
    explicit NetPlayTimeCheck(int64_t accumPlayTime) : NetProtocolGeneric(RestUri2::PlayTimeCheck)
    {
        param.accPlayTime = accumPlayTime;
    }
};

// Carries the time played too, since the reward depends on it.
struct PlayTimeGetRewardParam : PlayTimeCheckParam {
    int idx = 0;    // of the reward
    FIELDS_ON(PlayTimeGetRewardParam, PlayTimeCheckParam, idx)
};
struct PlayTimeGetRewardResult : DefaultResult {
    // Offline it holds the index of the reward and 1, the same mark that the status uses for
    // taken.
    std::optional<IntChangeIndexed> rewardCheck;    // what became of it
    std::vector<Reward> basicRewards;
    FIELDS_ON(PlayTimeGetRewardResult, DefaultResult, rewardCheck, basicRewards)
};

struct NetGetPlayTimeRewards : NetProtocolGeneric<PlayTimeGetRewardParam, PlayTimeGetRewardResult> {
    NetGetPlayTimeRewards(int entryIdx, int64_t accumPlayTime) : NetProtocolGeneric(RestUri2::GetPlayTimeReward)
    {
        param.idx = entryIdx;
        param.accPlayTime = accumPlayTime;
    }
    void DoRequestOffline() override;
};
