#pragma once
#include "Framework/Port.h"

#include <memory>

struct PlayerStatus;
struct ServerStatus;

// The player himself: his status and the server's settings. Without a player both are empty.
class IPlayerManager : public Port<IPlayerManager> {
public:
    virtual ~IPlayerManager() = default;

    virtual PlayerStatus& GetPlayerData();
    virtual ServerStatus& GetServerStatus();
    virtual void OnServerStatus(const std::shared_ptr<ServerStatus>&) {}

    // The portal hears of the player again once the present reply is done.
    virtual void SetNeedSendPlayerInfo() {}
};
