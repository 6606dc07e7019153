/*
 * Fills one list row from a quest and its definition; without either, the row stays as it was.
 */
#include "View/GUI/Guildwar/GwarNpcMissionEntryUi.h"

#include "DB/DailyMissionDB.h"
#include "DB/FetchObject.h"
#include "DB/I18N.h"
#include "Ports/IMissionManager.h"
#include "View/GUI/Quest/MissionRewards.h"

COMPONENT(GwarNpcMissionEntryUi)

void GwarNpcMissionEntryUi::UpdateWith(const std::shared_ptr<Quest>& quest)
{
    const DailyMissionDef* def = quest ? DailyMissionDB::Get().FindDef(quest->sheetId) : nullptr;
    if (!def)
        return;
    const std::vector<Reward> rewards = FetchRewards(def->reward);
    // Stands before the first label is written, so a wrong count is noticed while the row is
    // untouched.
    Require(rewards.size() == 2, "mission rewards count is invalid : {0}", rewards.size());
    // Only the first goal is shown; without goals a default one stands in.
    const QuestGoal goal = quest->goals.empty() ? QuestGoal() : quest->goals[0];
    _point->SetText("+" + std::to_string(def->clearPnt));
    _questName->SetText(def->Title());
    _questDesc->SetText(IMissionManager::Get().GetDailyMissionDesc(*def));
    missionRewards::ShowIn(_entryRewards, rewards);
    _currPerformCount->SetText(Format("{0}({1}/{2})", Tr("진행"), goal.done, goal.cnt));
}
