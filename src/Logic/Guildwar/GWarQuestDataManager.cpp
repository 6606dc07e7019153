#include "Logic/Guildwar/GWarQuestDataManager.h"

#include "DB/GwarDailyQuestDB.h"
#include "Logic/Quest/QuestUtil.h"
#include "Net/Entity/UnifiedChanged.h"

#include <algorithm>
#include <limits>

DATA_MANAGER(GWarQuestDataManager)

GWarQuestDataManager::GWarQuestDataManager() : EntityDataManager(DataKeeper::GWarQuestDataManager) {}

void GWarQuestDataManager::SortQuests(Quests& quests)
{
    std::ranges::stable_sort(quests, {}, [](const std::shared_ptr<Quest>& quest) {
        const GwarDailyQuestDef* def = GwarDailyQuestDB::Get().FindDef(quest->sheetId);
        return def ? def->Sequence : std::numeric_limits<int>::max();
    });
}

void GWarQuestDataManager::DoProcessGWarQuest(Quests quests)
{
    _quests = std::move(quests);
    SortQuests(_quests);
}

void GWarQuestDataManager::OnUnifiedChanged(const UnifiedChanged& changed)
{
    if (!changed.gwarDailyQuests)
        return;
    QuestUtil::ModifyQuestList(_quests, *changed.gwarDailyQuests);
    SortQuests(_quests);
}

std::shared_ptr<Quest> GWarQuestDataManager::GetCurrentQuest() const
{
    for (const int state : {QuestState::RESOLVED, QuestState::GOING})
        if (const auto found = std::ranges::find(_quests, state, [](const auto& quest) { return quest->state; });
            found != _quests.end())
            return *found;
    return _quests.empty() || _quests.back()->state == QuestState::SUSPEND ? nullptr : _quests.back();
}

const GwarDailyQuestDef* GWarQuestDataManager::GetCurrentQuestDef() const
{
    const auto quest = GetCurrentQuest();
    return quest ? GwarDailyQuestDB::Get().FindDef(quest->sheetId) : nullptr;
}

int GWarQuestDataManager::GetCurrentCoinCount() const
{
    return _quests.empty() || _quests.back()->goals.empty() ? 0 : _quests.back()->goals.front().done;
}
