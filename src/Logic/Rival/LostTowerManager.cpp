#include "Logic/Rival/LostTowerManager.h"

#include "Logic/LogicEvents.h"
#include "Logic/Quest/QuestUtil.h"
#include "Net/Entity/PlayerStatus.h"
#include "Net/Entity/UnifiedChanged.h"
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

Quests LostTowerManager::GetQuestList() const { return QuestUtil::FilterOutSuspendQuests(_quests); }
