#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIScrollView.h"
#include "Framework/Log/LogType.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Popups/ExceptionMsgBoxUiParam.h"

class UISmartButton;

// Reports a failure. The player may look at where it happened, copy it, and silence errors that come again and again.
class ExceptionMsgBoxUi : public UiCtrlT<ExceptionMsgBoxUiParam> {
public:
    LogType GetLogType() const { return _uiParam->logType; }
    void OnClickDetailBt();
    void OnClickCopy();
    void OnClickSupressMsg();

    void OnInit() override;
    void OnTest() override;

private:
    Ref<UIWidget> _smallFrameRoot, _bigFrameRoot;
    Ref<UILabel> _title, _title2, _msg, _msg2, _stackTrace;
    Ref<UIScrollView> _scrollView;
    std::vector<Ref<UISmartButton>> _supressMsgBt;    // one in each frame
    FIELDS_ON(ExceptionMsgBoxUi, UiCtrl, _smallFrameRoot, _bigFrameRoot, _title, _title2, _msg, _msg2, _stackTrace, _scrollView,
        _supressMsgBt)
    METHODS(ExceptionMsgBoxUi, OnClickDetailBt, OnClickCopy, OnClickSupressMsg)
};
