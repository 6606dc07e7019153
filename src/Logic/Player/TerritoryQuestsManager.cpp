/*
 * Keeps the list of territory quests and the ids of the completed ones, and derives from those ids
 * which buildings may grow. A player's status sets up both; later changes edit the list and add to
 * the ids, which are never taken away again. The flags for the buildings are a cache that
 * CanBuildingLvUp and HasLvUpCapableBuildings only read, so RefreshBuildingLvUpCapableFlags has to
 * run after each completion.
 */
#include "Logic/Player/TerritoryQuestsManager.h"

#include "DB/BuildingDB.h"
#include "DB/BuildingQuestDB.h"
#include "DB/TutorialTaskDB.h"
#include "Entity/PlayerStatus.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Text/Format.h"
#include "Logic/LogicEvents.h"
#include "Logic/Player/BuildingUtil.h"
#include "Logic/Quest/QuestUtil.h"
#include "Ports/IHomeEventBroker.h"
#include "Ports/IPortal.h"

#include <algorithm>

DATA_MANAGER(TerritoryQuestsManager)

static bool IsFirstOfItsLine(int questId)
{
    // An id that the table does not know counts as not the first.
    const BuildingQuestDef* def = BuildingQuestDB::Get().FindDef(questId);
    return def && def->seq == 1;
}

// A tutorial explains the first quest whose reward waits.
static void OnQuestResolved(int questId)
{
    if (IsFirstOfItsLine(questId))
        IHomeEventBroker::Get().OnTutorialCustomCondition(TutorialCustomConditionType::NpcQuestResolved);
}

void TerritoryQuestsManager::OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status)
{
    // Has to come first, because it may create the quest list that is picked up below.
    if (FrontInfo::_offlineTest())
        BeginWithoutServer(*status);
    // The list is shared with the player's record, so the filtering here and all later changes
    // show there as well. Without one in the status, the present list stays.
    if (status->buildingQuestListStatus) {
        _status = status->buildingQuestListStatus;
        _status->quests = QuestUtil::FilterOutSuspendQuests(_status->quests);
    }
    if (status->buildingListStatus)
        for (int questId : status->buildingListStatus->completedQuestSheetIds)
            Complete(questId);
    // Needs all completed ids in place, since MayGrow tests against them.
    RefreshBuildingLvUpCapableFlags();
    if (const auto top = GetTopQuest(); top && top->state == QuestState::RESOLVED)
        OnQuestResolved(top->sheetId);
}

// The quests come one after the other: those before the present one are done.
void TerritoryQuestsManager::BeginWithoutServer(PlayerStatus& status)
{
    if (!status.buildingQuestListStatus)
        status.buildingQuestListStatus =
            std::make_shared<QuestListStatus>(QuestListStatus{{QuestUtil::MakeTerritoryQuestAfter(0)}});
    const Quests& quests = status.buildingQuestListStatus->quests;
    // Relies on ids that rise in the order of the quests: if quest 5 is the present one, those
    // below 5 are done. An empty list means that all of them are.
    for (const BuildingQuestDef* def : BuildingQuestDB::Get().GetAllDefs())
        if (quests.empty() || def->id < quests[0]->sheetId)
            Complete(def->id);
}

void TerritoryQuestsManager::OnUnifiedChanged(const UnifiedChanged& changed)
{
    if (!changed.buildingQuests)
        return;
    // A copy, because the additions are filtered and the change itself is const.
    UnifiedChanged_Quest quests = *changed.buildingQuests;
    quests.add = QuestUtil::FilterOutSuspendQuests(quests.add);
    // A removed quest counts as done only if it was RESOLVED in the held list. This must therefore
    // happen before ModifyQuestList, which applies the removals.
    for (const auto& removed : quests.remove)
        if (const auto held = FindQuest(removed->sheetId); held && held->state == QuestState::RESOLVED) {
            Complete(removed->sheetId);
            RefreshBuildingLvUpCapableFlags();
        }
    for (const QuestChange& change : quests.changed) {
        if (!change.state)
            continue;
        if (change.state->now == QuestState::RESOLVED) {
            IPortal::Get().SendCustomTracking(Format("Quest_Clear_id_{0}", change.sheetId));
            OnQuestResolved(change.sheetId);
        } else if (change.state->now == QuestState::GOING) {
            IPortal::Get().SendCustomTracking(Format("Quest_Start_id_{0}", change.sheetId));
        }
    }
    QuestUtil::ModifyQuestList(_status->quests, quests);
    LogicEvents::onTerritoryQuestModified();
}

// ---- Quests ----

void TerritoryQuestsManager::Complete(int questId)
{
    if (std::ranges::find(_completedQuestIds, questId) == _completedQuestIds.end())
        _completedQuestIds.push_back(questId);
}

std::shared_ptr<Quest> TerritoryQuestsManager::GetTopQuest() const
{
    return _status->quests.empty() ? nullptr : _status->quests.front();
}

std::shared_ptr<Quest> TerritoryQuestsManager::FindQuest(const std::function<bool(const Quest&)>& matches) const
{
    const auto found = std::ranges::find_if(_status->quests, [&](const auto& quest) { return matches(*quest); });
    return found == _status->quests.end() ? nullptr : *found;
}

bool TerritoryQuestsManager::IsFirstQuestResolved() const
{
    return FindQuest([](const Quest& quest) { return quest.state == QuestState::RESOLVED && IsFirstOfItsLine(quest.sheetId); })
        != nullptr;
}

// ---- Buildings ----

bool TerritoryQuestsManager::HasLvUpCapableBuildings() const
{
    return std::ranges::find(_buildingCanLvUpFlags, true) != _buildingCanLvUpFlags.end();
}

void TerritoryQuestsManager::RefreshBuildingLvUpCapableFlags()
{
    // Types begin at 1, so flag 0 stays false. Before the first completed quest no building may
    // grow, not even one whose next level asks for no quest.
    for (int type = 1; type < int(_buildingCanLvUpFlags.size()); type++)
        _buildingCanLvUpFlags[size_t(type)] = !_completedQuestIds.empty() && MayGrow(BuildingType(type));
}

bool TerritoryQuestsManager::MayGrow(BuildingType type) const
{
    // A building that the player lacks, or one without a further level in the table, has no next
    // level and may not grow.
    const BuildingStatus* building = BuildingUtil::FindBuildingStatus(type);
    const BuildingDef* next = building ? BuildingDB::Get().FindDefByTypeAndLv(type, building->level + 1) : nullptr;
    return next && std::ranges::all_of(next->requestQuest, [this](int questId) {
        return std::ranges::find(_completedQuestIds, questId) != _completedQuestIds.end();
    });
}
