/*
 * Shows a reward box for a quest, or for plain values through the second UpdateWith, which the
 * first one uses as well. Only the quest version sets the stored quest and the red mark.
 */
#include "View/GUI/Quest/MissionRewardButtonUiCtrl.h"

COMPONENT(MissionRewardButtonUiCtrl)

void MissionRewardButtonUiCtrl::UpdateWith(const std::shared_ptr<Quest>& newQuest, ClickCallback onClick)
{
    quest = newQuest;
    const bool waits = quest->state == QuestState::RESOLVED;
    // The label is the count of the first goal, or 0 for a quest without goals.
    const int threshold = quest->goals.empty() ? 0 : quest->goals[0].cnt;
    UpdateWith(quest->state == QuestState::DONE, waits, std::to_string(threshold), std::move(onClick));
    _button->ShowRedMark(waits);
}

void MissionRewardButtonUiCtrl::UpdateWith(bool isOpen, bool blinks, std::string_view text, ClickCallback onClick)
{
    _clickCallback = std::move(onClick);
    _back->SetActive(blinks);
    _closedBox->SetActive(!isOpen);
    _openedBox->SetActive(isOpen);
    _point->SetText(text);
}

void MissionRewardButtonUiCtrl::OnClickBt()
{
    if (const ClickCallback callback = _clickCallback)    // a claim fills the box anew
        callback(quest);
}
