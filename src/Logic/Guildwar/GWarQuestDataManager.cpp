/*
 * Keeps the guild war's daily missions in the table's order and picks the one to show. Full lists
 * and later changes are both sorted on arrival, because the getters rely on that order.
 */
#include "Logic/Guildwar/GWarQuestDataManager.h"

#include "DB/GwarDailyQuestDB.h"
#include "Entity/UnifiedChanged.h"
#include "Logic/Quest/QuestUtil.h"

#include <algorithm>
#include <limits>

DATA_MANAGER(GWarQuestDataManager)

GWarQuestDataManager::GWarQuestDataManager() : EntityDataManager(DataKeeper::GWarQuestDataManager) {}

void GWarQuestDataManager::SortQuests(Quests& quests)
{
    // Stable, so missions without a row keep their order among themselves at the end.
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
    // No missions in the change means no news of them, not an empty list.
    if (!changed.gwarDailyQuests)
        return;
    QuestUtil::ModifyQuestList(_quests, *changed.gwarDailyQuests);
    SortQuests(_quests);
}

// A login tells the season alone what the day's missions are.
std::shared_ptr<Quest> GWarQuestDataManager::GetCurrentQuest() const
{
    const Quests quests = _quests.empty() ? IGuildwarSeasonManager::Get().GetGwarMissonQuests() : _quests;
    // Looks through the whole list for a RESOLVED mission before any GOING one, so a later
    // RESOLVED one wins over an earlier GOING one.
    for (const int state : {QuestState::RESOLVED, QuestState::GOING})
        if (const auto found = std::ranges::find(quests, state, [](const auto& quest) { return quest->state; });
            found != quests.end())
            return *found;
    // With neither, the last mission stands for the day, unless it is suspended.
    return quests.empty() || quests.back()->state == QuestState::SUSPEND ? nullptr : quests.back();
}

const GwarDailyQuestDef* GWarQuestDataManager::GetCurrentQuestDef() const
{
    const auto quest = GetCurrentQuest();
    return quest ? GwarDailyQuestDB::Get().FindDef(quest->sheetId) : nullptr;
}

int GWarQuestDataManager::GetCurrentCoinCount() const
{
    // Reads the first goal of the last mission, whichever is current, and gives 0 while only the
    // season knows the missions.
    return _quests.empty() || _quests.back()->goals.empty() ? 0 : _quests.back()->goals.front().done;
}
