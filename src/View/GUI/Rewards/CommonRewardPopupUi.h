#pragma once
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Rewards/RewardParams.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// One row of rewards: what a quest, a stage or an event will give.
class CommonRewardPopupUi : public UiCtrlT<CommonRewardPopupUiParam> {
public:
    void OnTest() override;
    void OnInit() override;

private:
    Ref<RewardEntryUiCtrl> _reward;    // the entries are its copies
    Ref<Object> _effect;
    std::vector<Ref<Object>> _entries;
    float PopupWidth = 200, PopupHeight = 5;    // units from one to the next; above the middle
    FIELDS_ON(CommonRewardPopupUi, UiCtrl, _reward, PopupWidth, PopupHeight)
    MAYBE(CommonRewardPopupUi, _effect)
};
