/*
 * Fills one row of a mission list from a quest and the record of its kind. Each of the three
 * update methods calls Begin, which stores the quest and the callbacks and hides the content, then
 * looks up the record and hands its texts and rewards to Show. Show makes the content visible
 * again and ends with ShowProgress, which picks the button. Without a record the row keeps its
 * background and stays blank.
 */
#include "View/GUI/Quest/MissionEntryUiCtrl.h"

#include "DB/AchievementDB.h"
#include "DB/DailyMissionDB.h"
#include "DB/FetchObject.h"
#include "DB/GwarDailyQuestDB.h"
#include "Logic/Quest/QuestUtil.h"
#include "Ports/IMissionManager.h"

COMPONENT(MissionEntryUiCtrl)

void MissionEntryUiCtrl::UpdateWithDailyMission(
    const std::shared_ptr<Quest>& newQuest, QuestCallback onReward, QuestCallback onGoto, Color back)
{
    Begin(newQuest, std::move(onReward), std::move(onGoto), back);
    if (const DailyMissionDef* def = DailyMissionDB::Get().FindDef(quest->sheetId))
        Show(*def, def->Title(), IMissionManager::Get().GetDailyMissionDesc(*def), FetchRewards(def->reward), def->shortCut != 0);
}

void MissionEntryUiCtrl::UpdateWithAchievement(
    const std::shared_ptr<Quest>& newQuest, QuestCallback onReward, QuestCallback onGoto, Color back)
{
    Begin(newQuest, std::move(onReward), std::move(onGoto), back);
    // Achievements can always offer the way to their goal, while a daily mission does so only if
    // its shortCut is not 0.
    if (const AchievementDef* def = AchievementDB::Get().FindDef(quest->sheetId))
        Show(*def, def->title, QuestUtil::FormatQuestTextWithGoalArgs(def->desc, *quest), FetchRewards(def->reward), true);
}

void MissionEntryUiCtrl::UpdateWithGuildwarMission(const std::shared_ptr<Quest>& newQuest, QuestCallback onReward, Color back)
{
    // There is nowhere to go from these rows: the callback is empty, and Show gets false, which
    // keeps the goto button hidden.
    Begin(newQuest, std::move(onReward), {}, back);
    if (const GwarDailyQuestDef* def = GwarDailyQuestDB::Get().FindDef(quest->sheetId))
        Show(*def, def->Title(), QuestUtil::FormatQuestTextWithGoalArgs(def->Desc(), *quest), def->rewards(), false);
}

// Rows are used again: what the last quest showed is hidden until this one has a record.
void MissionEntryUiCtrl::Begin(const std::shared_ptr<Quest>& newQuest, QuestCallback onReward, QuestCallback onGoto, Color back)
{
    quest = newQuest;
    rewardCallback = std::move(onReward);
    gotoCallback = std::move(onGoto);
    _bgFrame->SetColor(back);
    _content->SetActive(false);
}

template<class Def> void MissionEntryUiCtrl::Show(
    const Def& def, std::string_view name, std::string_view desc, const std::vector<Reward>& rewards, bool canGo)
{
    _content->SetActive(true);
    _icon->SetSpriteName(def.icon);
    _point->SetText("+" + std::to_string(def.clearPnt));
    _name->SetText(name);
    _desc->SetText(desc);
    missionRewards::ShowIn(_entryRewards, rewards);
    ShowProgress(canGo);
}

void MissionEntryUiCtrl::ShowProgress(bool canGo)
{
    // Only the first goal counts for the row, even if the quest has more.
    const QuestGoal goal = quest->goals.empty() ? QuestGoal() : quest->goals[0];
    const bool isReached = goal.done >= goal.cnt, isDone = quest->state == QuestState::DONE;
    _currPerformCount->SetText(Format("{0}({1}/{2})", Tr("진행"), goal.done, goal.cnt));
    // With 3 of 10 done the bar stands at 0.3. A goal that asks for 0 gives a full bar and avoids
    // a division by zero.
    _progress->SetValue(goal.cnt > 0 ? float(goal.done) / float(goal.cnt) : 1);
    if (const Ref<UISprite> bar = _progress->foreground->GetObject().Get<UISprite>())
        bar->SetSpriteName(isReached ? "bar_green" : "bar_blue");
    // Reward and complete both need the goal reached and differ by the state, so they never show
    // together, and goto needs it unreached. The dimmer follows the state alone.
    _entryRewardBt->SetActive(isReached && !isDone);
    _entryComplete->SetActive(isReached && isDone);
    _entryGotoBt->SetActive(!isReached && canGo);
    _dimmer->SetActive(isDone);
}

void MissionEntryUiCtrl::OnClickEntryRewardButton()
{
    // The copy keeps the function alive while it runs, as Begin may replace the member during the
    // call.
    if (const QuestCallback callback = rewardCallback)    // a claim fills the row anew
        callback(quest);
}

void MissionEntryUiCtrl::OnClickEntryGotoButton()
{
    // Empty for rows without a way to go, and then a click does nothing.
    if (const QuestCallback callback = gotoCallback)
        callback(quest);
}
