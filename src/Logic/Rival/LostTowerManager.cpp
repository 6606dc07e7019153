/*
 * Holds the state of the lost tower and its achievements, and keeps their red mark up to date.
 * Achievements come whole with the player's status and are then altered by unified changes; the
 * tower's own status comes separately. Without a server, InitForOffline puts fresh achievements
 * into the player's status, from where OnPlayerStatus has to fetch them.
 */
#include "Logic/Rival/LostTowerManager.h"

#include "DB/LostTowerAchievementDB.h"
#include "Entity/PlayerStatus.h"
#include "Entity/UnifiedChanged.h"
#include "Logic/LogicEvents.h"
#include "Logic/Option/GameStatusData.h"
#include "Logic/Quest/QuestUtil.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IRedMarkManagers.h"

DATA_MANAGER(LostTowerManager)

static void RefreshBadge(const Quests& quests)
{
    IQuestRedMarkManager::Get().UpdateRedmark(RedMarkIndex::quest_lostTower, quests);
}

void LostTowerManager::OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status)
{
    if (!status->lostTowerAchievementListStatus)
        return;
    _quests = status->lostTowerAchievementListStatus->quests;
    RefreshBadge(_quests);
}

void LostTowerManager::OnUnifiedChanged(const UnifiedChanged& changed)
{
    if (!changed.lostTowerAchievements)
        return;
    // The event depends on what ModifyQuestList returns; the red mark is refreshed either way.
    if (QuestUtil::ModifyQuestList(_quests, *changed.lostTowerAchievements))
        LogicEvents::onLostTowerQuestModified();
    RefreshBadge(_quests);
}

void LostTowerManager::SetLostTowerStatus(const std::shared_ptr<LostTowerStatus>& status)
{
    if (!status)
        return;
    _status = status;
    _hasStatusReceived = true;
    LogicEvents::onLostTowerStatusModified();
    RefreshBadge(_quests);
}

// ---- Without a server. The player's status keeps the achievements. ----

void LostTowerManager::InitForOffline()
{
    auto& list = IPlayerManager::Get().GetPlayerData().lostTowerAchievementListStatus;
    // Achievements that are already there keep their progress.
    if (list)
        return;
    list = std::make_shared<QuestListStatus>();
    for (const LostTowerAchievementDef* def : LostTowerAchievementDB::Get().GetAllDefs())
        list->quests.push_back(std::make_shared<Quest>(def->id, QuestState::GOING, def->value, 0));
}

void LostTowerManager::SaveForOffline(GameStatusData& data) const
{
    // Until a status has come, the saved data is left as it is.
    if (_hasStatusReceived)
        data.lostTower = _status;
}

void LostTowerManager::LoadForOffline(GameStatusData& data)
{
    // Without saved data the flag goes back to false, so a status still held here is not written
    // by the next save.
    _hasStatusReceived = data.lostTower != nullptr;
    if (data.lostTower)
        _status = data.lostTower;
}

Quests LostTowerManager::GetQuestList() const { return QuestUtil::FilterOutSuspendQuests(_quests); }
