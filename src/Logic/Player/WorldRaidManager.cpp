/*
 * Takes the raid's status out of the player's status, asks for a new one once the held raid has
 * ended in a game without a server, and works out how many entries the player has right now.
 */
#include "Logic/Player/WorldRaidManager.h"

#include "Entity/PlayerStatus.h"
#include "Entity/ServerStatus.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/TimeStepPntUtil.h"
#include "Ports/IPlayerManager.h"
#include "Protocol/RaidCommands.h"

DATA_MANAGER(WorldRaidManager)

void WorldRaidManager::OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status)
{
    if (status->guildRaid)
        _raidStatus = status->guildRaid;
    _dayNo = 0;    // until the arena's status comes
}

// A new day brings a new raid, and the reward for the one before.
void WorldRaidManager::OnEverySeconds()
{
    // Asks again at each call until a status with a later end replaces this one.
    if (FrontInfo::_offlineTest() && _raidStatus && _raidStatus->endTime <= ClockManager::serverTime())
        NetSend(NetGetWorldRaidStatus());
}

bool WorldRaidManager::canGetReward() const { return _raidStatus && _raidStatus->canGetReward; }

int WorldRaidManager::GetEnterActiveMaxCount() const { return _raidStatus ? 5 : 0; }

int WorldRaidManager::GetEnterActiveCount() const
{
    const auto& fees = IPlayerManager::Get().GetPlayerData().entranceFeeListStatus;
    const IntTimed* entries = fees ? fees->GetIntTimed(EntranceFeeType::GuildRaid) : nullptr;
    if (!entries)
        return 0;
    const int max = GetEnterActiveMaxCount();
    const int64_t step = IPlayerManager::Get().GetServerStatus().stamina5IncTime;
    // Only a count below the maximum grows with time: 3 of 5 is brought up to now, while 7 stays
    // 7. With no raid known the maximum is 0, so the stored count is returned.
    return entries->now < max ? TimeStepPntUtil::GetNormalized(*entries, max, step).now : entries->now;
}
