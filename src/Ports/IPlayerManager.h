#pragma once
#include "Framework/Port.h"

#include <memory>
#include <string>
#include <vector>

struct PlayerStatus;
struct ServerStatus;

// The player himself: his status and the server's settings. Without a player both are empty. Each login brings another record
// of the player, so keep no reference to it.
class IPlayerManager : public Port<IPlayerManager> {
public:
    virtual ~IPlayerManager() = default;

    virtual PlayerStatus& GetPlayerData();
    virtual ServerStatus& GetServerStatus();
    virtual void OnServerStatus(const std::shared_ptr<ServerStatus>&) {}

    // What the home's buildings add to the heroes' stats in battle, by ItemOptType.
    virtual const std::vector<int>& GetBuildingBuff() const;

    virtual void ChangePlayerName(const std::string& /*newName*/) {}
    virtual void OnChangePortraitIcon(int /*charId*/) {}

    // The portal hears of the player again once the present reply is done.
    virtual void SetNeedSendPlayerInfo() {}
    virtual void TrySendPlayerInfo() {}
};
