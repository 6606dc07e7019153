#pragma once
#include "Engine/Ui/UILabel.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Mail/MailParams.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// An open letter: what it says, what it brings, and what can be done with it. The page that opened it does that.
class MailContextPopupUi : public UiCtrlT<MailContextPopupUiParam> {
public:
    void OnClickItemRecvBt();
    void OnClickAcceptBt();
    void OnClickRejectBt();
    void OnClickRemoveBt();

    void OnTest() override;
    void OnInit() override;

private:
    Ref<UILabel> _title, _normalMailBody;
    std::vector<Ref<RewardEntryUiCtrl>> _rewardEntries;
    Ref<Object> _itemRecvBt, _acceptBt, _removeBt, _rejectBt;
    FIELDS_ON(MailContextPopupUi, UiCtrl, _title, _normalMailBody, _itemRecvBt, _acceptBt, _removeBt, _rejectBt)
    MAYBE(MailContextPopupUi, _rewardEntries)
    METHODS(MailContextPopupUi, OnClickItemRecvBt, OnClickAcceptBt, OnClickRejectBt, OnClickRemoveBt)
};
