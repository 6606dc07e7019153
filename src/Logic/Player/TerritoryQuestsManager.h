#pragma once
#include "Framework/Fills.h"
#include "Logic/EntityDataManager.h"
#include "Ports/ITerritoryQuestsManager.h"

#include <array>

// Keeps the quests that the home's inhabitants give. Those that are done let the buildings grow.
class TerritoryQuestsManager final : public EntityDataManager, public Fills<ITerritoryQuestsManager> {
public:
    TerritoryQuestsManager() : EntityDataManager(DataKeeper::TerritoryQuestsManager) {}

    void OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status) override;
    void OnUnifiedChanged(const UnifiedChanged& changed) override;

    using ITerritoryQuestsManager::FindQuest;
    const std::vector<int>& GetCompletedQuestIds() const override { return _completedQuestIds; }
    std::shared_ptr<Quest> GetTopQuest() const override;
    std::shared_ptr<Quest> FindQuest(const std::function<bool(const Quest&)>& matches) const override;
    bool IsFirstQuestResolved() const override;
    bool CanBuildingLvUp(BuildingType type) const override { return _buildingCanLvUpFlags.at(size_t(type)); }
    bool HasLvUpCapableBuildings() const override;
    void RefreshBuildingLvUpCapableFlags() override;

private:
    void BeginWithoutServer(PlayerStatus& status);
    void Complete(int questId);
    bool MayGrow(BuildingType type) const;

    std::shared_ptr<QuestListStatus> _status =
        std::make_shared<QuestListStatus>();        // the player's own; the first is the top quest
    std::vector<int> _completedQuestIds;            // each once
    std::array<bool, 6> _buildingCanLvUpFlags{};    // by BuildingType
};
