#pragma once
#include "Engine/Ui/UILabel.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Forge/MaxEnhancePopUpUiParam.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// How far a piece of gear can be enhanced now, and what that takes.
class MaxEnhancePopUpUiCtrl : public UiCtrlT<MaxEnhancePopUpUiParam> {
public:
    void OnTest() override;
    void OnInit() override;

private:
    Ref<UILabel> _currItemLv, _enhanceItemLv, _materialItemCntLb, _goldLb;
    Ref<RewardEntryUiCtrl> _materialItemUi;
    FIELDS_ON(MaxEnhancePopUpUiCtrl, UiCtrl, _currItemLv, _enhanceItemLv, _materialItemCntLb, _goldLb, _materialItemUi)
};
