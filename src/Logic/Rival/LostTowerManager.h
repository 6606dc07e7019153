/*
 * Holds a single tower status and a quest list and hands both out through ILostTowerManager. An
 * empty status stands there from construction, so a status that is not null proves nothing;
 * HasStatusReceived is the separate answer to that.
 */
#pragma once
#include "Framework/Fills.h"
#include "Logic/EntityDataManager.h"
#include "Ports/ILostTowerManager.h"

// Keeps the tower as the last of its commands told it, and the tower's achievements.
class LostTowerManager final : public EntityDataManager, public Fills<ILostTowerManager> {
public:
    LostTowerManager() : EntityDataManager(DataKeeper::LostTowerManager) {}

    void OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status) override;
    void OnUnifiedChanged(const UnifiedChanged& changed) override;
    void InitForOffline() override;
    void SaveForOffline(GameStatusData& data) const override;
    void LoadForOffline(GameStatusData& data) override;

    std::shared_ptr<LostTowerStatus> GetLostTowerStatus() const override { return _status; }
    void SetLostTowerStatus(const std::shared_ptr<LostTowerStatus>& status) override;
    bool HasStatusReceived() const override { return _hasStatusReceived; }
    Quests GetQuestList() const override;

private:
    // GetLostTowerStatus shares this very object, so a change made in place shows to everybody who
    // holds it.
    std::shared_ptr<LostTowerStatus> _status = std::make_shared<LostTowerStatus>();
    Quests _quests;
    bool _hasStatusReceived = false;
};
