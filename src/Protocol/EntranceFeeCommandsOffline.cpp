/*
 * Answers the three charge requests without a server. Each one books the price in gems, then what
 * was bought, and then the raised count with the current time, all into result.changed. The raised
 * count makes the next GetPrice move on in the price list.
 */
#include "DB/MiscDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Time/ClockManager.h"
#include "Ports/IArenaDataManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IWorldRaidManager.h"
#include "Protocol/EntranceFeeCommands.h"
#include "Protocol/UnifiedChangedUtil.h"

static int GetChargeCount(IntTimed EntranceFeeListStatus::*charges)
{
    const auto& fees = IPlayerManager::Get().GetPlayerData().entranceFeeListStatus;
    // Without a fee list the charge is recorded as the first.
    return fees ? (fees.get()->*charges).now : 0;
}

void NetChargeStamina::DoRequestOffline()
{
    // Here the name means the class's own function, not the one above. It gives 0 after the daily
    // reset, so the count starts again at 1.
    const int count = GetChargeCount() + 1;
    UnifiedChangedUtil::ModifyGem(*result.changed, -GetPrice());
    UnifiedChangedUtil::ModifyStamina(*result.changed, EntranceFeeType::Food, MiscDB::Get().staminaChargeQuantity());
    result.changed->staminaChargeCnt = IntTimed{count, ClockManager::serverTime()};
}

void NetChargeArenaEnergy::DoRequestOffline()
{
    UnifiedChangedUtil::ModifyGem(*result.changed, -GetPrice());
    UnifiedChangedUtil::ModifyEntries(
        *result.changed, EntranceFeeType::Arena, IArenaDataManager::Get().GetEnterActiveMaxCount(), 1);
    result.changed->arenaChargeCnt =
        IntTimed{GetChargeCount(&EntranceFeeListStatus::arenaChargeCnt) + 1, ClockManager::serverTime()};
}

void NetChargeGuildRaidEnergy::DoRequestOffline()
{
    UnifiedChangedUtil::ModifyGem(*result.changed, -GetPrice());
    UnifiedChangedUtil::ModifyEntries(
        *result.changed, EntranceFeeType::GuildRaid, IWorldRaidManager::Get().GetEnterActiveMaxCount(), 1);
    result.changed->raidChargeCnt =
        IntTimed{GetChargeCount(&EntranceFeeListStatus::raidChargeCnt) + 1, ClockManager::serverTime()};
}
