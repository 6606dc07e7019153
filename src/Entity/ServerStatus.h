/*
 * Describes what the server tells the client at login: its clock, the pace of stamina, size
 * limits, shop renewal and reporting periods.
 */
#pragma once
#include "Entity/Reward.h"

struct SizeExpand : Reward {
    int num = 0;
    FIELDS_ON(SizeExpand, Reward, num)
};

struct InventorySize {
    // The underscore is needed because default is a C++ keyword.
    int _default = 0, max = 0;
    std::shared_ptr<SizeExpand> expand;
    FIELDS(InventorySize, _default, max, expand)
};

// Settings and clock of the server, sent with the login. Times are milliseconds unless they say otherwise.
struct ServerStatus {
    int64_t stamina1IncTime = 0, stamina2IncTime = 0, stamina3IncTime = 0, stamina4IncTime = 0,
            stamina5IncTime = 0;    // for one point
    // The guild and the friend list use the same shape of limit as the inventories: a starting
    // size, a maximum and an optional expansion, null if there is none.
    std::shared_ptr<InventorySize> gearInventorySize, costumeInventorySize, siegeInventorySize, jewelInventorySize, guildSize,
        friendListSize;
    std::shared_ptr<Reward> continueStage;
    std::string svId;
    int shopRenewCost = 0;
    int64_t curServerTime = 0;
    // Offsets in seconds, unlike curServerTime, so multiply by 1000 before combining them. Guild
    // war has an offset of its own.
    int timeZoneSeconds = 0, gwarTimeZoneSeconds = 0;
    // Either list may be missing, which is not the same as empty; check before reading.
    std::optional<std::vector<int>> guildShopRenewGold, guildShopRenewTime;
    int resetAttentionHour = 0;
    int chatChannelCnt = 0;
    int raidSendPeriodSec = 0, gwarSendPeriodSec = 0;    // how often battles report their progress
    int maxAutoRetry = 0, pingPeriodSec = 0;             // 0: as it was
    FIELDS(ServerStatus, stamina1IncTime, stamina2IncTime, stamina3IncTime, stamina4IncTime, stamina5IncTime, gearInventorySize,
        costumeInventorySize, siegeInventorySize, jewelInventorySize, guildSize, friendListSize, continueStage, svId,
        shopRenewCost, curServerTime, timeZoneSeconds, gwarTimeZoneSeconds, guildShopRenewGold, guildShopRenewTime,
        resetAttentionHour, chatChannelCnt, raidSendPeriodSec, gwarSendPeriodSec, maxAutoRetry, pingPeriodSec)
};
