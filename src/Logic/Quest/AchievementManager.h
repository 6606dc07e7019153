/*
 * Holds both lists of achievements by shared pointer. They start as empty lists, not null, so the
 * getters and changes work before the first player status, which then replaces them with the
 * player's own.
 */
#pragma once
#include "Framework/Fills.h"
#include "Logic/EntityDataManager.h"
#include "Ports/IMissionManager.h"

// Keeps the achievements, and those of single heroes.
class AchievementManager final : public EntityDataManager, public Fills<IAchievementManager> {
public:
    AchievementManager() : EntityDataManager(DataKeeper::AchievementManager) {}

    void OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status) override;
    void OnUnifiedChanged(const UnifiedChanged& changed) override;

    Quests GetQuests() const override;
    Quests GetHeroQuests() const override;

private:
    void UpdateRedMark() const;
    void UpdateHeroRedMark() const;

    // The player's own records
    std::shared_ptr<QuestListStatus> _status = std::make_shared<QuestListStatus>(),
                                     _heroStatus = std::make_shared<QuestListStatus>();
};
