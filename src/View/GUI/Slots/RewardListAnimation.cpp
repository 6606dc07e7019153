#include "View/GUI/Slots/RewardListAnimation.h"

#include "Engine/Ui/UIPanel.h"
#include "View/GUI/Controls/NumberTween.h"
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
    constexpr float speed = 1, maxTime = 0.3f;
    const auto tween = NumberTween::Start(0, 1, speed, maxTime);
    tween->onUpdate = [entry](const NumberTween::Event& event) {
        if (entry)
            SetAlpha(*entry, event.number);
    };
    tween->onComplete = [entry](const NumberTween::Event&) {
        const Ref<RewardEntryUiCtrl> reward = entry ? entry->FindDown<RewardEntryUiCtrl>(true) : nullptr;
        if (reward && reward->_fxObject)
            reward->_fxObject->SetActive(true);
    };
}

Routine UiUtil::PlayRewardListAnimation(Ref<UIVirtualList> list)
{
    constexpr double interval = 0.1;
    list->GetObject().Get<UIPanel>()->SetAlpha(1);
    for (size_t i = 0; list && i < list->GetListNodes().size(); i++) {
        FadeIn(list->GetListNodes()[i].target);
        co_await Seconds(interval);
    }
}
