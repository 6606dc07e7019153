#pragma once
#include "Framework/Fills.h"
#include "Logic/EntityDataManager.h"
#include "Logic/Player/BuildingBuffCache.h"
#include "Ports/IPlayerManager.h"

struct EntranceFeeStorageStatus;

// Keeps the player's own record and the server's settings. It is the first to hear of every change: everybody else reads the
// player through it.
class PlayerManager final : public EntityDataManager, public Fills<IPlayerManager> {
public:
    PlayerManager();
    ~PlayerManager() override;

    void OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status) override;
    void OnUnifiedChanged(const UnifiedChanged& changed) override;

    PlayerStatus& GetPlayerData() override { return *_player; }
    ServerStatus& GetServerStatus() override { return *_serverStatus; }
    void OnServerStatus(const std::shared_ptr<ServerStatus>& status) override { _serverStatus = status; }
    const std::vector<int>& GetBuildingBuff() const override { return _buildingBuffCache.itemOpts(); }
    void ChangePlayerName(const std::string& newName) override;
    void OnChangePortraitIcon(int charId) override;
    void SetNeedSendPlayerInfo() override { _needSendPlayerInfo = true; }
    void TrySendPlayerInfo() override;

    void InitForOffline() override;
    void SaveForOffline(GameStatusData& data) const override;
    void LoadForOffline(GameStatusData& data) override;

private:
    bool TakeLevelAndMoney(const UnifiedChanged& changed);    // these answer whether there was something to take
    bool TakeEntranceFees(const UnifiedChanged& changed);
    void TakeHome(const UnifiedChanged& changed);
    void RaiseLevel(int lv);
    void StoreEntranceFee(const EntranceFeeStorageStatus& storage);
    void RefillWithArena(int changedType);
    void CompleteForOffline();

    std::shared_ptr<PlayerStatus> _player;
    std::shared_ptr<ServerStatus> _serverStatus;
    BuildingBuffCache _buildingBuffCache;
    bool _needSendPlayerInfo = false;    // the portal knows an older player
};
