#pragma once
#include "Engine/Ui/UILabel.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// What the running event gives for enough summons, and how far the player is.
class AdvancedSummonBonusEventUi : public UiCtrl {
public:
    void Init(std::function<void()> onShowAdvancedSummonBonusEventUi);
    void LiftPosition(bool lift);    // makes room below it
    void OnClickAcceptBt();

    void OnEnableUI() override { UpdateUis(); }
    void OnClose() override { onShowAdvancedSummonBonusEventUi = {}; }

private:
    void UpdateUis();

    Ref<Object> _content;    // moves within the panel, which stays where the shape of the screen puts it
    Ref<RewardEntryUiCtrl> _rewardEntryUi;
    Ref<UILabel> _title, _countLb;
    Ref<UISmartButton> _acceptBt;
    std::function<void()> onShowAdvancedSummonBonusEventUi;
    int sheetId = 0;    // of the quest
    bool _lifted = false;
    FIELDS_ON(AdvancedSummonBonusEventUi, UiCtrl, _content, _rewardEntryUi, _title, _countLb, _acceptBt)
    METHODS(AdvancedSummonBonusEventUi, OnClickAcceptBt)
};
