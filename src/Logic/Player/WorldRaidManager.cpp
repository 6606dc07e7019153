#include "Logic/Player/WorldRaidManager.h"

#include "Entity/PlayerStatus.h"
#include "Entity/ServerStatus.h"
#include "Framework/Time/TimeStepPntUtil.h"
#include "Ports/IPlayerManager.h"

DATA_MANAGER(WorldRaidManager)

void WorldRaidManager::OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status)
{
    if (status->guildRaid)
        _raidStatus = status->guildRaid;
    _dayNo = 0;    // until the arena's status comes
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
    return entries->now < max ? TimeStepPntUtil::GetNormalized(*entries, max, step).now : entries->now;
}
