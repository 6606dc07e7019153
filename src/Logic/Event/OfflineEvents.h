#pragma once
#include "Entity/PlayerStatus.h"
#include "Entity/RewardTables.h"
#include "Framework/Settings/SettingsObject.h"
#include "Logic/Shop/ShopUtil.h"

// What runs in a game without a server: one event of each kind, with its products. Times are days from the beginning of a round,
// texts are keys. Products have their rewards, prices and names from the shop's table.
struct DemoEvents : SettingsObject<DemoEvents> {
    int roundDays = 0;
    std::shared_ptr<PlayerStatus> player;    // only what belongs to events
    std::vector<EventPlayTimeRewardInfo> playTimeRewards;
    std::vector<NewMercenaryRankingRewardInfo> newHeroRewards;
    std::vector<BannerInfo> banners;    // in all package shops
    FIELDS(DemoEvents, roundDays, player, playTimeRewards, newHeroRewards, banners)
};

struct ShopDef;

namespace OfflineEvents {
    constexpr int newHeroRivals[] = {140, 120, 100, 80, 60, 40, 20};    // points of the others who summon the new hero

    // Gives the player the events of the present round. What he has done stays, and what he bought for longer.
    void Renew(PlayerStatus& player);
    bool IsRoundOver();    // the next one waits for Renew

    // Subscriptions whose days are over can be bought again.
    void EndSubscriptions(UnifiedChanged& uc);

    bool IsSoldOut(const ShopDef& product);    // for this player, and for now
    bool IsHeld(const ShopDef& product);       // a fund or a subscription: a second one would bring nothing before it ends
    bool IsAboveLevel(int productId);          // the player: it is for beginners

    // Of each package so many, and how long that counts. A costume is sold once.
    int GetPackageLimit(const ShopDef& package);
    PackageResetTime GetPackagePeriod(const ShopDef& package);

    // The count of a purchase, and what else follows from it: gifts are added to what was given. None for products that no event sells.
    std::shared_ptr<ProductStatus> OnBought(UnifiedChanged& uc, int productId, std::vector<Reward>& given);
    ProductStatuses GetPackageStatuses();    // of this week
    std::vector<BannerInfo> GetBanners();
}
