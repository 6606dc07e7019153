/*
 * Holds the requests around a guild's daily life, each with the param it sends and, where more
 * than the common change comes back, a result of its own. Donations, tower building and siege
 * weapons derive from GuildCommand, so the guild's screens look again after them. Attendance, the
 * shop's bonuses and the rankings derive from NetProtocolGeneric directly and do without that.
 * Constructors only copy their arguments; checks such as limits and repeated claims are made where
 * the request is answered.
 */
#pragma once
#include "Entity/GuildDaily.h"
#include "Entity/Reward.h"
#include "Protocol/GuildCommands.h"

// What members do for their guild every day, and what they get for it: donations, attendance, the noble shop, siege weapons.

// ---- Donations ----

struct DonateGuildConstructionParam : DefaultParam {
    // A list, although NetGuildDonate puts just one entry of gold in it.
    std::vector<GuildConstruction> constructions;
    FIELDS_ON(DonateGuildConstructionParam, DefaultParam, constructions)
};

struct NetGuildDonate : GuildCommand<DonateGuildConstructionParam> {
    explicit NetGuildDonate(int gold);
    void DoRequestOffline() override;
    void DoUnitTest() override;
};

struct BuildGuildTowerParam : DefaultParam {
    // The constructor sets only towerId, so idx goes out as 0.
    int idx = 0, towerId = 0;
    FIELDS_ON(BuildGuildTowerParam, DefaultParam, idx, towerId)
};

struct NetGuildTower : GuildCommand<BuildGuildTowerParam> {
    explicit NetGuildTower(int towerId) : GuildCommand(RestUri2::BuildGuildTower) { param.towerId = towerId; }
    void DoRequestOffline() override;
    void DoUnitTest() override;
};

// An amount of one currency. The stack is the amount itself, and the number of gifts is worked out
// from it when the request is answered.
struct DonateItem {
    int itemId = 0, stack = 0;
    FIELDS(DonateItem, itemId, stack)
};

struct DonateGuildTowerResourceParam : DefaultParam {
    // Both are needed: the type finds the guild's tower and its level, while the id is the row
    // from which it grows.
    int towerId = 0, towerType = 0;    // a row of TowerDB, and a GuildTowerType
    std::vector<DonateItem> items;
    FIELDS_ON(DonateGuildTowerResourceParam, DefaultParam, towerId, towerType, items)
};

struct NetDonateGuildTower : GuildCommand<DonateGuildTowerResourceParam> {
    NetDonateGuildTower(int towerID, int towerType, std::vector<DonateItem> items)
        : GuildCommand(RestUri2::DonateGuildTowerResource)
    {
        param.towerId = towerID;
        param.towerType = towerType;
        param.items = std::move(items);
    }
    void DoRequestOffline() override;
};

// Rows arrive sorted, and their ranks count from 0 in the offline answer.
struct GetTowerDonationRankingResult : DefaultResult {
    std::vector<GuildTowerDonationRank> rankings;
    FIELDS_ON(GetTowerDonationRankingResult, DefaultResult, rankings)
};

struct NetConstructionRanking : NetProtocolGeneric<DefaultParam, GetTowerDonationRankingResult> {
    NetConstructionRanking() : NetProtocolGeneric(RestUri2::GetGuildTowerDonationRanking) {}
    void DoRequestOffline() override;
};

// ---- Attendance ----

struct NetGuildAttention : NetProtocolGeneric<DefaultParam, DefaultResult> {
    // Needs no param of its own, since the day comes from the guild manager when it is answered
    // offline.
    NetGuildAttention() : NetProtocolGeneric(RestUri2::CheckGuildAttention) {}
    void DoRequestOffline() override;
};

struct AcceptGuildAttentionParam : DefaultParam {
    // The place of the reward in the list of attendance rewards, from 0. The same index is used
    // for the days needed and for the marks of what was taken.
    int idx = 0;
    FIELDS_ON(AcceptGuildAttentionParam, DefaultParam, idx)
};

struct AcceptGuildAttentionResult : DefaultResult {
    // What was handed out, for showing; the goods themselves come with the change.
    std::vector<Reward> rewards;
    FIELDS_ON(AcceptGuildAttentionResult, DefaultResult, rewards)
};

struct NetGetGuildAttentionReward : NetProtocolGeneric<AcceptGuildAttentionParam, AcceptGuildAttentionResult> {
    explicit NetGetGuildAttentionReward(int rewardIdx) : NetProtocolGeneric(RestUri2::AcceptGuildAttention)
    {
        param.idx = rewardIdx;
    }
    void DoRequestOffline() override;
};

// ---- The noble shop ----

struct AcceptGuildNobilityBonusParam : DefaultParam {
    // The product that was bought, which is also the key of its remaining bonuses.
    int productId = 0;
    FIELDS_ON(AcceptGuildNobilityBonusParam, DefaultParam, productId)
};

// Takes a share of what another member bought.
struct NetGetGuildNobleShopBonus : NetProtocolGeneric<AcceptGuildNobilityBonusParam, DefaultResult> {
    explicit NetGetGuildNobleShopBonus(int productID) : NetProtocolGeneric(RestUri2::AcceptGuildNobilityBonus)
    {
        param.productId = productID;
    }
    void DoRequestOffline() override;
};

// The same, and says so when nothing is left.
struct NetGetNobleShopBonus : NetGetGuildNobleShopBonus {
    using NetGetGuildNobleShopBonus::NetGetGuildNobleShopBonus;
    // Differs from the base only in how a refusal is met; request and offline answer are
    // inherited.
    NetErrorResult OnNetError(const NetError& error) override;
};

struct GetGuildNobilityShopRankingResult : DefaultResult {
    std::vector<GuildNobilityShopRank> rankings;
    FIELDS_ON(GetGuildNobilityShopRankingResult, DefaultResult, rankings)
};

struct NetGetGuildNobilityShopRanking : NetProtocolGeneric<DefaultParam, GetGuildNobilityShopRankingResult> {
    // The player is not named in the request; offline his purchases are read from his own data.
    NetGetGuildNobilityShopRanking() : NetProtocolGeneric(RestUri2::GetGuildNobilityShopRanking) {}
    void DoRequestOffline() override;
};

// ---- Siege weapons ----

struct CraftSiegeParam : DefaultParam {
    // The quantity multiplies the gold, the materials, the weapons made and the nobility earned
    // alike.
    int siegeId = 0, quantity = 0;
    FIELDS_ON(CraftSiegeParam, DefaultParam, siegeId, quantity)
};

struct NetCraftGuildSiege : GuildCommand<CraftSiegeParam> {
    NetCraftGuildSiege(int siegeId, int quantity) : GuildCommand(RestUri2::SummonSiege)
    {
        param.siegeId = siegeId;
        param.quantity = quantity;
    }
    void DoRequestOffline() override;
};
