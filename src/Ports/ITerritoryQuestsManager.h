#pragma once
#include "Entity/Quest.h"
#include "Framework/Port.h"

#include <functional>

enum class BuildingType : int;

// The quests that the home's inhabitants give, and which buildings may grow because of them.
class ITerritoryQuestsManager : public Port<ITerritoryQuestsManager> {
public:
    virtual ~ITerritoryQuestsManager() = default;

    virtual const std::vector<int>& GetCompletedQuestIds() const;
    virtual std::shared_ptr<Quest> GetTopQuest() const { return nullptr; }    // the one that the home shows, or null
    virtual std::shared_ptr<Quest> FindQuest(const std::function<bool(const Quest&)>&) const { return nullptr; }
    std::shared_ptr<Quest> FindQuest(int questId) const
    {
        return FindQuest([questId](const Quest& quest) { return quest.sheetId == questId; });
    }
    virtual bool IsFirstQuestResolved() const { return false; }

    virtual bool CanBuildingLvUp(BuildingType) const { return false; }
    virtual bool HasLvUpCapableBuildings() const { return false; }
    virtual void RefreshBuildingLvUpCapableFlags() {}    // after a building has grown
};

inline const std::vector<int>& ITerritoryQuestsManager::GetCompletedQuestIds() const
{
    static const std::vector<int> none;
    return none;
}
