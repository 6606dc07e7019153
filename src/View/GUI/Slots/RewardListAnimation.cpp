/*
 * Fades the entries of a filled reward list in, one after another. The first function hides the
 * panel and each entry; the routine then shows the panel at once and starts a tween per slot,
 * whose end turns on the shine.
 */
#include "View/GUI/Slots/RewardListAnimation.h"

#include "Engine/Scene/Tween.h"
#include "Engine/Ui/UIPanel.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

static void SetAlpha(const Object& entry, float alpha) { entry.FindDown<UIWidget>(true)->SetAlpha(alpha); }

void UiUtil::InitRewardListAnimation(UIVirtualList& list)
{
    list.GetObject().Get<UIPanel>()->SetAlpha(0);
    for (const UIVirtualList::Node& node : list.GetListNodes())
        SetAlpha(*node.target, 0);
}

static void FadeIn(const Ref<Object>& entry)
{
    const auto shine = [entry] {
        const Ref<RewardEntryUiCtrl> reward = entry->FindDown<RewardEntryUiCtrl>(true);
        if (reward && reward->_fxObject)
            reward->_fxObject->SetActive(true);
    };
    // A fade lasts 0.3 s but the next one starts after 0.1 s, so about three overlap.
    tweens::Number(entry, 0, 1, [entry](float alpha) { SetAlpha(*entry, alpha); },
        {.duration = 0.3f, .isUnscaled = true, .onComplete = shine});
}

Routine UiUtil::PlayRewardListAnimation(Ref<UIVirtualList> list)
{
    constexpr double interval = 0.1;
    list->GetObject().Get<UIPanel>()->SetAlpha(1);
    std::vector<Ref<Object>> slots;    // scrolling moves them to other places of the list
    for (const UIVirtualList::Node& node : list->GetListNodes())
        slots.emplace_back(node.target);
    for (const Ref<Object>& slot : slots) {
        // Tested only when its turn comes, since the routine sleeps in between; an empty slot
        // still costs its interval.
        if (slot)
            FadeIn(slot);
        co_await Seconds(interval);
    }
}
