#pragma once
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/OpenEvent/OpenEventParams.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// What the selected treasure box gives. OK opens the box when it is ready.
class OERewardPopupCtrl : public UiCtrlT<OpenEventRewardUiParam> {
public:
    void OnTest() override;
    void OnInit() override;
    void OnOk();

private:
    std::vector<Ref<RewardEntryUiCtrl>> Rewards;
    FIELDS_ON(OERewardPopupCtrl, UiCtrl, Rewards)
    METHODS(OERewardPopupCtrl, OnOk)
};
