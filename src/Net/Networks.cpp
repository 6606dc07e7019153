/*
 * Looks up the manager registered under an index, which must lie within the table because only an
 * empty slot throws, and closes every registered socket.
 */
#include "Net/Networks.h"

#include "Framework/Log/ExceptionUtil.h"
#include "Net/NetManager.h"

NetManager& Networks::GetManager(int networkIndex)
{
    Require(netManagers[networkIndex], "There is no network {0}.", networkIndex);
    return *netManagers[networkIndex];
}

void Networks::CloseAll()
{
    for (NetManager* manager : netManagers)
        if (manager)
            manager->CloseSocket();
}
