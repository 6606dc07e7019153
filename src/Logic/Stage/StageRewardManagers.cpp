/*
 * Keeps two lists of the player's quests, one for chapter stars and one for first clears. Each
 * manager adopts the list inside the player status, so both then hold the same objects, and later
 * changes are worked into that list in place. The star side also groups its quests by chapter and
 * has to rebuild the groups when the list is replaced or gains or loses quests. Until a status
 * brings a list, both answer from an empty one.
 */
#include "Logic/Stage/StageRewardManagers.h"

#include "DB/StageAccRewardDB.h"
#include "DB/StageClearRewardDB.h"
#include "Entity/PlayerStatus.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Session/FrontInfo.h"
#include "Logic/Quest/QuestUtil.h"

#include <algorithm>

DATA_MANAGER(StageAccDataManager)
DATA_MANAGER(StageClearDataManager)

static std::shared_ptr<Quest> FindActive(const Quests& quests, int sheetId)
{
    const auto found = std::ranges::find(quests, sheetId, &Quest::sheetId);
    // A missing quest and a suspended one both give null, so callers need a single test. The end
    // check stands first because the iterator is dereferenced after it.
    return found == quests.end() || (*found)->state == QuestState::SUSPEND ? nullptr : *found;
}

// Without a server every reward has its quest from the start. A saved game may be older than some of them.
static void AddQuest(std::shared_ptr<QuestListStatus>& list, int sheetId, int goalCnt)
{
    if (!list)
        list = std::make_shared<QuestListStatus>();
    // A quest that is already there keeps its state and progress, so running this at each login
    // adds nothing twice.
    if (std::ranges::count(list->quests, sheetId, &Quest::sheetId) == 0)
        list->quests.push_back(std::make_shared<Quest>(sheetId, QuestState::GOING, goalCnt, 0));
}

// ---- Stars ----

StageAccDataManager::StageAccDataManager()
    : EntityDataManager(DataKeeper::StageAccDataManager),
      _rewards(std::make_shared<QuestListStatus>())
{
}

void StageAccDataManager::OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status)
{
    if (FrontInfo::_offlineTest()) {
        auto rows = StageAccRewardDB::Get().GetAllDefs();
        // This order decides only where new quests stand in the player's list; GroupByChapter
        // sorts by id.
        std::ranges::stable_sort(rows, {}, &StageAccRewardDef::Sequence);
        for (const StageAccRewardDef* row : rows)
            AddQuest(status->stageAccRewardListStatus, row->id, row->completePnt);
    }
    if (!status->stageAccRewardListStatus)
        return;
    _rewards = status->stageAccRewardListStatus;
    GroupByChapter();
}

// A quest that is suspended or resumed moves at the next of these, not by itself.
void StageAccDataManager::OnUnifiedChanged(const UnifiedChanged& changed)
{
    if (!changed.stageAccRewards)
        return;
    QuestUtil::ModifyQuestList(_rewards->quests, *changed.stageAccRewards);
    // The groups point to the same quests as the list, so progress written into a quest shows in
    // both without regrouping.
    if (!changed.stageAccRewards->add.empty() || !changed.stageAccRewards->remove.empty())
        GroupByChapter();
}

void StageAccDataManager::GroupByChapter()
{
    _chapterRewards.clear();
    for (const auto& quest : _rewards->quests)
        if (quest->state != QuestState::SUSPEND)
            _chapterRewards[(quest->sheetId - STAGE_ACC_QUEST_ID_PRE) / 100].push_back(quest);
    // GetAllStar reads the third quest by its index, so the order by id must hold.
    for (auto& [chapterNo, quests] : _chapterRewards)
        std::ranges::stable_sort(quests, {}, &Quest::sheetId);
}

Quests StageAccDataManager::GetChapterAccRewardsList(int chapterNo) const
{
    const auto found = _chapterRewards.find(chapterNo);
    return found == _chapterRewards.end() ? Quests() : found->second;
}

std::shared_ptr<Quest> StageAccDataManager::GetCurrentStageQuest(int sheetId) const
{
    return FindActive(_rewards->quests, sheetId);
}

// The last reward of a chapter counts all its stars.
int StageAccDataManager::GetAllStar() const
{
    int stars = 0;
    // A chapter with fewer than three active quests adds nothing. Third quests with 30 and 12 done
    // make 42.
    for (const auto& [chapterNo, quests] : _chapterRewards)
        if (quests.size() >= 3 && !quests[2]->goals.empty())
            stars += quests[2]->goals[0].done;
    return stars;
}

// ---- First clears ----

StageClearDataManager::StageClearDataManager()
    : EntityDataManager(DataKeeper::StageClearDataManager),
      _rewards(std::make_shared<QuestListStatus>())
{
}

void StageClearDataManager::OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status)
{
    if (FrontInfo::_offlineTest())
        for (const StageClearRewardDef* row : StageClearRewardDB::Get().GetAllDefs())
            AddQuest(status->stageClearRewardListStatus, row->id, 1);
    if (status->stageClearRewardListStatus)
        _rewards = status->stageClearRewardListStatus;
}

void StageClearDataManager::OnUnifiedChanged(const UnifiedChanged& changed)
{
    if (changed.stageClearRewards)
        QuestUtil::ModifyQuestList(_rewards->quests, *changed.stageClearRewards);
}

std::shared_ptr<Quest> StageClearDataManager::GetClearStageQuest(int sheetId) const
{
    // HasRedMarkStageClearRewards passes a stage id divided by 100 here, not the stage id itself.
    return FindActive(_rewards->quests, sheetId);
}
