#pragma once
#include "Framework/Fills.h"
#include "Logic/EntityDataManager.h"
#include "Ports/IMissionManager.h"

// Keeps the daily and weekly missions. Some can only be done at certain hours, so their red marks follow the clock.
class MissionManager final : public EntityDataManager, public Fills<IMissionManager> {
public:
    MissionManager() : EntityDataManager(DataKeeper::MissionManager) {}

    void OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status) override;
    void OnUnifiedChanged(const UnifiedChanged& changed) override;
    void OnEverySeconds() override;

    Quests GetQuests() const override;
    std::string GetDailyMissionDesc(const DailyMissionDef& def) const override;
    bool IsExistRewardable(int missionType) const;

private:
    void UpdateRedMarks() const;
    void ShowQuestPopup(const std::vector<QuestChange>& changes) const;

    std::shared_ptr<QuestListStatus> _status = std::make_shared<QuestListStatus>();    // the player's own record
    int64_t _checkedMinute = 0;
};
