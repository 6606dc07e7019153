/*
 * Fills one list row from an event: colour, text and rewards first, then the counter and buttons,
 * which follow from the mission's state.
 */
#include "View/GUI/OpenEvent/OEEventListViewItem.h"

#include "DB/I18N.h"
#include "Logic/Quest/QuestUtil.h"
#include "View/GUI/Quest/MissionRewards.h"

COMPONENT(OEEventListViewItem)

void OEEventListViewItem::UpdateWith(const OEEvt& event, Color back)
{
    _back->SetColor(back);
    const std::string desc = I18N::TranslateKeyArgs<QuestLocalDB>(event.desc);
    _evtDesc->SetText(event.mission ? QuestUtil::FormatQuestTextWithGoalArgs(desc, *event.mission) : desc);
    missionRewards::ShowIn(Rewards, event.rewards);
    UpdateStatus(event.mission.get());
}

// Rows are used again: one without a quest shows nothing of the last one's.
void OEEventListViewItem::UpdateStatus(const Quest* mission)
{
    // A missing mission gets -1, which keeps isOpen false, so the goals of a null pointer aren't
    // read below and all three objects are switched off.
    const int state = mission ? mission->state : -1;
    const bool isOpen = state == QuestState::NEW || state == QuestState::GOING || state == QuestState::SUSPEND;
    _count->SetText(
        isOpen && !mission->goals.empty() ? Format("{0}/{1}", mission->goals[0].done, mission->goals[0].cnt) : std::string());
    _gotoMission->SetActive(isOpen);
    _get->SetActive(state == QuestState::RESOLVED);
    _complete->SetActive(state == QuestState::DONE);
}
