/*
 * Puts rewards into the slots of a row and opens the popups for previews, taken rewards and
 * failures. The quest's state decides how a popup looks.
 */
#include "View/GUI/Quest/MissionRewards.h"

#include "DB/I18N.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Rewards/RewardParams.h"

// "+2" in the slot's corner.
static void ShowOthers(RewardEntryUiCtrl& slot, size_t count)
{
    // The part is optional: a slot without it shows no number.
    const Ref<Object> others = slot.GetObject().FindDeep("Others");
    if (!others)
        return;
    others->SetActive(count > 0);
    others->Get<UILabel>()->SetText(Format("+{0}", count));
}

void missionRewards::ShowIn(const std::vector<Ref<RewardEntryUiCtrl>>& slots, const std::vector<Reward>& rewards)
{
    // With 2 rewards and 3 slots, the third slot hides and is not set up.
    for (size_t i = 0; i < slots.size(); i++) {
        slots[i]->SetActive(i < rewards.size());
        if (i < rewards.size())
            slots[i]->Setup(rewards[i]);
    }
    if (slots.empty())
        return;
    const bool isFull = rewards.size() > slots.size();
    // With 5 rewards in 3 slots, the last slot keeps the third reward and adds "+2".
    ShowOthers(*slots.back(), isFull ? rewards.size() - slots.size() : 0);
    // The handler holds a copy of the whole list, because the touch comes long after the caller's
    // vector may be gone.
    if (isFull)
        slots.back()->SetCustomClickHandler(
            [rewards] { GuiManager::Get().ShowPopup(CommonRewardPopupUiParam{.rewardArray = rewards}); });
}

void missionRewards::Preview(const Quest& quest, std::vector<Reward> rewards)
{
    if (quest.state == QuestState::DONE)
        GuiManager::Get().ShowPopup(
            RewardPopupUiParam{.rewardArray = std::move(rewards), .effect = false, .title = Tr("보상결과")});
    else
        GuiManager::Get().ShowPopup(CommonRewardPopupUiParam{.rewardArray = std::move(rewards)});
}

void missionRewards::ShowTaken(const Quest& quest, std::vector<Reward> rewards)
{
    GuiManager::Get().ShowPopup(
        RewardPopupUiParam{.rewardArray = std::move(rewards), .title = quest.state == QuestState::DONE ? Tr("획득") : ""});
}

void missionRewards::TellFailure() { talk::Tell(Tr("정상적으로_처리되지_못했습니다."), Tr("미션_보상")); }
