/*
 * Declares the maintenance notice: a time range, a detail text with a scroll view, and a way to
 * the community page.
 */
#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIScrollView.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Popups/MaintenanceMsgBoxUiParam.h"

// Says when the servers are back.
class MaintenanceMsgBoxUi : public UiCtrlT<MaintenanceMsgBoxUiParam> {
public:
    void OnClickShowCommunity();    // the players' community knows more

    void OnInit() override;
    void OnTest() override;

private:
    // OnInit fills these from the two times and from detailMsg.
    Ref<UILabel> _timeRange, _detailMsg;
    Ref<UIScrollView> _scrollView;
    FIELDS_ON(MaintenanceMsgBoxUi, UiCtrl, _timeRange, _detailMsg, _scrollView)
    METHODS(MaintenanceMsgBoxUi, OnClickShowCommunity)
};
