/*
 * Fills one day's row from its reward and two flags, whether it can be ticked and whether it is
 * done. The reward's slot hands its touch up to the list entry around it, so the list's handler
 * decides what a touch does.
 */
#include "View/GUI/Attention/DailyAttentionEntryUi.h"

#include "DB/I18N.h"
#include "Engine/Scene/Member.h"
#include "Framework/Compat/QvUtilScene.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Controls/UISmartButton.h"

COMPONENT(DailyAttentionEntryUi)

void DailyAttentionEntryUi::UpdateWith(const AttentionRewardInfo& day, bool isActive, bool isDone)
{
    _reward->SetActive(!day.rewards.empty());
    // One slot shows the first reward alone; a day without rewards hides it and skips the setup.
    if (!day.rewards.empty())
        _reward->Setup(day.rewards[0]);
    _reward->SetCustomClickHandler([this] {
        if (const Ref<UIListEntry> entry = GetObject().FindUp<UIListEntry>())
            entry->OnClickBt();
    });
    if (const Ref<UISmartButton> button = _reward->GetObject().FindDown<UISmartButton>()) {
        button->DoLighten();    // without a tween it would stay as the touch has left it
        Member::Find(button, "darkenTween")->set(isActive ? DarkenTweenOp::General : DarkenTweenOp::None);
    }
    // The label is optional. The last three digits of the id give the day: 5012 shows 12.
    if (_day)
        _day->SetText(Tr("출석부_일_보상", day._id % 1000));
    _activeReward->SetActive(isActive);
    QvUtil::SetActive(_redMark, isActive);
    _doneReward->SetActive(isDone);
    _Dimmer->SetActive(isDone);
    ShowVipBonus(day);
}

void DailyAttentionEntryUi::ShowVipBonus(const AttentionRewardInfo& day) const
{
    // The bonus needs both a level of at least 1 and a ratio above 0; the texts are set even while
    // it is hidden.
    _VipSprite->SetActive(day.vipLv >= 1 && day.vipRatio > 0);
    _VipLevel->SetText(std::to_string(day.vipLv));
    _VipRatio->SetText(Format("X {0}", day.vipRatio));
}
