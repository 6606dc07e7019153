#pragma once
#include "Engine/Base/Registry.h"

// Rankings among the members of a guild.

struct GuildTowerDonationRank {
    int rank = 0, portrait = 0, badge = 0, nobility = 0, lv = 0;
    std::string name;
    int64_t uid = 0;
    int64_t gold = 0, cash = 0, pnt = 0;    // given to the towers, and the points for it
    FIELDS(GuildTowerDonationRank, rank, portrait, badge, nobility, lv, name, uid, gold, cash, pnt)
};

struct GuildNobilityShopRank {
    int64_t uid = 0;
    int rank = 0, portrait = 0, badge = 0;
    std::string name;
    int lv = 0, nobility = 0, buyCnt = 0;
    FIELDS(GuildNobilityShopRank, uid, rank, portrait, badge, name, lv, nobility, buyCnt)
};

// What the client knows of a product's bonus in the noble shop.
struct NobleShopBonusInfo {
    int productID = 0;
    int remainCount = 0;
    int64_t remainTime = 0;    // when the player last took one
    FIELDS(NobleShopBonusInfo, productID, remainCount, remainTime)
};
