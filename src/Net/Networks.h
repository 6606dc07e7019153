#pragma once

class NetManager;
class NetBehaviour;

enum class NetworkIndex { Main, War, Count };

// The request queue and the session of each network. Only the main one is in use.
namespace Networks {
    inline NetManager* netManagers[int(NetworkIndex::Count)] = {};
    inline NetBehaviour* netBehaviours[int(NetworkIndex::Count)] = {};

    NetManager& GetManager(int networkIndex);    // throws when there is none
    void CloseAll();                             // requests that wait are forgotten
}
