/*
 * Works out what the next charge of stamina or of a fight costs. The number of charges already
 * made, taken from the player's data, is the index into a price list from MiscDB.
 */
#include "Protocol/EntranceFeeCommands.h"

#include "DB/MiscDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Framework/Time/PastTime.h"
#include "Ports/IPlayerManager.h"

#include <algorithm>

// Counting starts again with the reset on the day after the last exchange.
int NetChargeStamina::GetChargeCount()
{
    const auto& fees = IPlayerManager::Get().GetPlayerData().entranceFeeListStatus;
    if (!fees)
        return 0;
    const IntTimed& charges = fees->staminaChargeCnt;
    // With a reset hour of 5, a charge on Monday at 23:00 counts until Tuesday 05:00, and so does
    // one on Monday at 02:00.
    const DateTime reset = DateUtil::TimestampToServerDateTime(ToPast(charges.lastUpdateTime)).GetDate() + TimeSpanConst::OneDay
        + TimeSpan{MiscDB::Get().staminaResetTime() * TimeSpan::hour};
    return DateUtil::TimestampToServerDateTime(ClockManager::serverTime()) >= reset ? 0 : charges.now;
}

// The last price holds for all further charges.
static int GetPriceAt(const std::vector<int>& prices, int chargeCount)
{
    // With prices 10, 20 and 30, a count of 1 costs 20 and a count of 5 costs 30. A negative count
    // takes the first price, and an empty list costs nothing.
    return prices.empty() ? 0 : prices[std::min(size_t(std::max(chargeCount, 0)), prices.size() - 1)];
}

int NetChargeStamina::GetPrice() { return GetPriceAt(MiscDB::Get().staminaChargeGems(), GetChargeCount()); }

// ---- Fights ----

static int GetChargeCount(IntTimed EntranceFeeListStatus::*charges)
{
    // Unlike the stamina count, this one is taken as it stands, without a look at its time.
    const auto& fees = IPlayerManager::Get().GetPlayerData().entranceFeeListStatus;
    return fees ? (fees.get()->*charges).now : 0;
}

int NetChargeArenaEnergy::GetPrice()
{
    return GetPriceAt(MiscDB::Get().arenaEnergyChargeGem(), GetChargeCount(&EntranceFeeListStatus::arenaChargeCnt));
}

int NetChargeGuildRaidEnergy::GetPrice()
{
    return GetPriceAt(MiscDB::Get().raidEnergyChargeGems(), GetChargeCount(&EntranceFeeListStatus::raidChargeCnt));
}
