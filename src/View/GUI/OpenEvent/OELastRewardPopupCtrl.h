#pragma once
#include "Ports/IOpenEventsManager.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/OpenEvent/OpenEventParams.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// How much of the open event is done, what that gives and what would come next. It can be taken once the missions are over.
class OELastRewardPopupCtrl : public UiCtrlT<OpenEventFinalRewardUiParam> {
public:
    void OnInit() override;
    void OnUpdate() override;
    void OnReceive();
    void OnRules();

private:
    const OEFinalReward* GetReached() const;
    void ShowTiers();
    void Take(const OEFinalReward& tier);

    Ref<RewardEntryUiCtrl> _icon;
    Ref<UILabel> _currAchievementRate, _currRewards, _currRewardsRate, _nextRewards, _nextRewardsRate, _receiptTime;
    Ref<UISmartButton> _bt;

    int _currRewardIndex = -1;    // of what has been reached
    FIELDS_ON(OELastRewardPopupCtrl, UiCtrl, _icon, _currAchievementRate, _currRewards, _currRewardsRate, _nextRewards,
        _nextRewardsRate, _receiptTime, _bt)
    METHODS(OELastRewardPopupCtrl, OnReceive, OnRules)
};
