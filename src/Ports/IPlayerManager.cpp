#include "Ports/IPlayerManager.h"

#include "Net/Entity/PlayerStatus.h"
#include "Net/Entity/ServerStatus.h"

PlayerStatus& IPlayerManager::GetPlayerData()
{
    static PlayerStatus nobody;
    return nobody;
}

ServerStatus& IPlayerManager::GetServerStatus()
{
    static ServerStatus none;
    return none;
}

const std::vector<int>& IPlayerManager::GetBuildingBuff() const
{
    static const std::vector<int> none;
    return none;
}
