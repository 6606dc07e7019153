#pragma once
#include "Framework/Settings/SettingsObject.h"
#include "Logic/Option/GameOption.h"
#include "Net/Entity/PlayerStatus.h"
#include "Net/Entity/RewardTables.h"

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

// What the player has done in this round, as far as his own status has no place for it.
struct EventDeeds {
    int64_t beginTime = 0;                             // of the round
    std::vector<int> playTimeRewards, newHeroBoxes;    // taken, by their places
    int newHeroPoints = 0;
    int boosterCount = 0;
    std::vector<ProductStatus> packages;    // bought by steps, or in the package shops
    FIELDS(EventDeeds, beginTime, playTimeRewards, newHeroBoxes, newHeroPoints, boosterCount, packages)
};

class OfflineEventOption : public GameOptionBase<OfflineEventOption> {
public:
    EventDeeds deeds;

private:
    FIELDS_ON(OfflineEventOption, GameOption, deeds)
};

namespace OfflineEvents {
    // Gives the player the events of the present round. What he has done stays.
    void Renew(PlayerStatus& player);

    // The count of a purchase, and what else follows from it. None for products that no event sells.
    std::shared_ptr<ProductStatus> OnBought(UnifiedChanged& uc, int productId);
    ProductStatuses GetPackageStatuses();    // of this week
    std::vector<BannerInfo> GetBanners();
}
