/*
 * The default answers are references to function-local statics, so they outlive the call.
 */
#include "Ports/IPlayerManager.h"

#include "Entity/PlayerStatus.h"
#include "Entity/ServerStatus.h"

PlayerStatus& IPlayerManager::GetPlayerData()
{
    // Shared and mutable: what one caller writes, later callers see.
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
