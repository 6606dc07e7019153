#pragma once
#include "Framework/Fills.h"
#include "Logic/EntityDataManager.h"
#include "Ports/IPlayTimeEventManager.h"

// Counts how long the player plays while a play-time event runs. The device keeps it between two reports to the server.
class PlayTimeEventManager final : public EntityDataManager, public Fills<IPlayTimeEventManager> {
public:
    PlayTimeEventManager() : EntityDataManager(DataKeeper::PlayTimeEventManager) {}

    void OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status) override;
    void OnEverySeconds() override;

    bool IsEventActive() const override;
    int64_t GetPlayTime() const override;
    std::shared_ptr<TimedEvent> GetEvent() const override { return _event; }
    std::shared_ptr<PlayTimeStatus> GetStatus() const override { return _status; }
    std::vector<EventPlayTimeRewardInfo> GetRewardInfos() const override { return _rewardInfos; }
    bool HasRewardsToClaim() const override;
    void OnPlayTimeStatus(std::shared_ptr<PlayTimeStatus> status) override;

private:
    std::string GetBackupKey() const;
    void Report() const;

    std::shared_ptr<TimedEvent> _event;
    std::vector<EventPlayTimeRewardInfo> _rewardInfos;
    std::shared_ptr<PlayTimeStatus> _status;
    int64_t _lastAccumPlayTime = 0;    // at the moment when the status came
    int64_t _countedSince = 0;         // how long the game had been open then
    int _playTimeSendTimer = 0;        // seconds
};
