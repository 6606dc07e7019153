#pragma once
#include "Engine/Ui/UISprite.h"
#include "Entity/RewardTables.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// A day in the attendance book: its reward, and whether it has been ticked or can be now.
class DailyAttentionEntryUi : public Component {
public:
    void UpdateWith(const AttentionRewardInfo& day, bool isActive, bool isDone);    // a touch is the list entry's
    void ShowToolTip() const { _reward->ShowToolTip(); }

private:
    void ShowVipBonus(const AttentionRewardInfo& day) const;

    Ref<RewardEntryUiCtrl> _reward;
    Ref<UISprite> _activeReward, _doneReward, _Dimmer, _redMark, _VipSprite;
    Ref<UILabel> _VipLevel, _VipRatio, _day;
    FIELDS_ON(DailyAttentionEntryUi, Component, _reward, _activeReward, _doneReward, _Dimmer, _VipSprite, _VipLevel, _VipRatio)
    MAYBE(DailyAttentionEntryUi, _redMark, _day)
};
