#pragma once
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Rewards/RewardParams.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// A row of rewards, or two for many: what a quest, a stage or an event will give.
class CommonRewardPopupUi : public UiCtrlT<CommonRewardPopupUiParam> {
public:
    void OnTest() override;
    void OnInit() override;

private:
    Ref<RewardEntryUiCtrl> _reward;    // the entries are its copies
    Ref<Object> _effect, _secondRow;
    std::vector<Ref<Object>> _entries;
    float PopupWidth = 200, PopupHeight = 5;    // units from one to the next; above the middle
    FIELDS_ON(CommonRewardPopupUi, UiCtrl, _reward, _secondRow, PopupWidth, PopupHeight)
    MAYBE(CommonRewardPopupUi, _effect)
};
