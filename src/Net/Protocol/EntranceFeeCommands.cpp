/*
 * Works out how many stamina purchases count at present, what the next one costs and, without a
 * server, what a purchase changes.
 */
#include "Net/Protocol/EntranceFeeCommands.h"

#include "DB/MiscDB.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Net/Entity/PlayerStatus.h"
#include "Net/Protocol/UnifiedChangedUtil.h"
#include "Ports/IPlayerManager.h"

#include <algorithm>

// Counting starts again with the reset on the day after the last exchange.
int NetChargeStamina::GetChargeCount()
{
    const auto& fees = IPlayerManager::Get().GetPlayerData().entranceFeeListStatus;
    if (!fees)
        return 0;
    const IntTimed& charges = fees->staminaChargeCnt;
    // With a reset hour of 4, a purchase on Monday at 15:00 counts until Tuesday 04:00; from that
    // moment on the count is 0.
    const DateTime reset = DateUtil::TimestampToServerDateTime(charges.lastUpdateTime).GetDate() + TimeSpanConst::OneDay
        + TimeSpan{MiscDB::Inst().staminaResetTime() * TimeSpan::hour};
    return DateUtil::TimestampToServerDateTime(ClockManager::serverTime()) >= reset ? 0 : charges.now;
}

int NetChargeStamina::GetPrice()
{
    const std::vector<int>& prices = MiscDB::Inst().staminaChargeGems();
    // The last price holds for all further purchases: with prices 50, 100 and 200, the third and
    // the tenth both cost 200.
    return prices.empty() ? 0 : prices[std::min(size_t(std::max(GetChargeCount(), 0)), prices.size() - 1)];
}

void NetChargeStamina::DoRequestOffline()
{
    // The stored count stays untouched here, so GetPrice below still gives the price of this
    // purchase.
    const int count = GetChargeCount() + 1;
    UnifiedChangedUtil::ModifyGem(*result.changed, -GetPrice());
    UnifiedChangedUtil::ModifyEnergy(*result.changed, EntranceFeeType::Food, MiscDB::Inst().staminaChargeQuantity());
    result.changed->staminaChargeCnt = IntTimed{count, ClockManager::serverTime()};
}
