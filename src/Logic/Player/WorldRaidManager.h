/*
 * Answers for the raid from one shared status, which the player's status or SetRaidStatus replaces
 * as a whole. Until one arrives the pointer is null, so callers of raidStatus() must check it,
 * while the maximum of entries is 0 and canGetReward() is false. The day number is set separately.
 */
#pragma once
#include "Framework/Fills.h"
#include "Logic/EntityDataManager.h"
#include "Ports/IWorldRaidManager.h"

// Keeps the raid's last status. The player's entries stand in his own record.
class WorldRaidManager final : public EntityDataManager, public Fills<IWorldRaidManager> {
public:
    WorldRaidManager() : EntityDataManager(DataKeeper::WorldRaidManager) {}

    void OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status) override;
    void OnEverySeconds() override;

    std::shared_ptr<WorldRaidStatus> raidStatus() const override { return _raidStatus; }
    void SetRaidStatus(std::shared_ptr<WorldRaidStatus> status) override { _raidStatus = std::move(status); }
    bool canGetReward() const override;
    int dayNo() const override { return _dayNo; }
    void SetDayNoWithArenaDayNo(int dayNo) override { _dayNo = dayNo; }
    int GetEnterActiveCount() const override;
    int GetEnterActiveMaxCount() const override;

private:
    std::shared_ptr<WorldRaidStatus> _raidStatus;    // none: not known yet
    int _dayNo = 0;
};
