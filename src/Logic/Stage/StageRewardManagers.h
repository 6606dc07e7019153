#pragma once
#include "Framework/Fills.h"
#include "Logic/EntityDataManager.h"
#include "Ports/IStageRewardManagers.h"

#include <map>

// Keeps the quests for the stars of the chapters.
class StageAccDataManager final : public EntityDataManager, public Fills<IStageAccDataManager> {
public:
    StageAccDataManager();

    void OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status) override;
    void OnUnifiedChanged(const UnifiedChanged& changed) override;

    Quests GetChapterAccRewardsList(int chapterNo) const override;
    std::shared_ptr<Quest> GetCurrentStageQuest(int sheetId) const override;
    int GetAllStar() const override;

private:
    void GroupByChapter();

    std::shared_ptr<QuestListStatus> _rewards;    // the player's own record
    std::map<int, Quests> _chapterRewards;        // without suspended ones, by id
};

// Keeps the quests for the first clears of stages.
class StageClearDataManager final : public EntityDataManager, public Fills<IStageClearDataManager> {
public:
    StageClearDataManager();

    void OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status) override;
    void OnUnifiedChanged(const UnifiedChanged& changed) override;

    std::shared_ptr<Quest> GetClearStageQuest(int sheetId) const override;

private:
    std::shared_ptr<QuestListStatus> _rewards;    // the player's own record
};
