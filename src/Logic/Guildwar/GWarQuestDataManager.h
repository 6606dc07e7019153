#pragma once
#include "Framework/Fills.h"
#include "Logic/EntityDataManager.h"
#include "Ports/IGuildwarSeasonManager.h"

// The daily missions of the guild war as its map shows them: the one that is next, and how far it has come.
class GWarQuestDataManager final : public EntityDataManager, public Fills<IGWarQuestDataManager> {
public:
    GWarQuestDataManager();

    void OnUnifiedChanged(const UnifiedChanged& changed) override;

    void DoProcessGWarQuest(Quests quests) override;
    std::shared_ptr<Quest> GetCurrentQuest() const override;
    const GwarDailyQuestDef* GetCurrentQuestDef() const override;
    int GetCurrentCoinCount() const override;

    static void SortQuests(Quests& quests);    // as the table orders them; those without a row last

private:
    Quests _quests;
};
