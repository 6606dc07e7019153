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
    return fees ? (fees.get()->*charges).now : 0;
}

void NetChargeStamina::DoRequestOffline()
{
    const int count = GetChargeCount() + 1;
    UnifiedChangedUtil::ModifyGem(*result.changed, -GetPrice());
    UnifiedChangedUtil::ModifyEnergy(*result.changed, EntranceFeeType::Food, MiscDB::Get().staminaChargeQuantity());
    result.changed->staminaChargeCnt = IntTimed{count, ClockManager::serverTime()};
}

void NetChargeArenaEnergy::DoRequestOffline()
{
    UnifiedChangedUtil::ModifyGem(*result.changed, -GetPrice());
    result.changed->entranceFeeStorage = EntranceFeeStorageStatus(
        EntranceFeeType::Arena, {IArenaDataManager::Get().GetEnterActiveCount() + 1, ClockManager::serverTime()});
    result.changed->arenaChargeCnt =
        IntTimed{GetChargeCount(&EntranceFeeListStatus::arenaChargeCnt) + 1, ClockManager::serverTime()};
}

void NetChargeGuildRaidEnergy::DoRequestOffline()
{
    UnifiedChangedUtil::ModifyGem(*result.changed, -GetPrice());
    result.changed->entranceFeeStorage = EntranceFeeStorageStatus(
        EntranceFeeType::GuildRaid, {IWorldRaidManager::Get().GetEnterActiveCount() + 1, ClockManager::serverTime()});
    result.changed->raidChargeCnt =
        IntTimed{GetChargeCount(&EntranceFeeListStatus::raidChargeCnt) + 1, ClockManager::serverTime()};
}
