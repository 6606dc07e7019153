#pragma once
#include "Engine/Base/Log.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIScrollView.h"
#include "View/GUI/Base/UiCtrl.h"

class UISmartButton;

struct ExceptionMsgBoxUiParam : UiParam {
    static constexpr UiId screen = UiId::ExceptionMsgBoxUi;
    enginelog::Type logType = enginelog::Type::Exception;
    std::string title, msg, stackTrace;
};

// Reports a failure. The player may look at where it happened, copy it, and silence errors that come again and again.
class ExceptionMsgBoxUi : public UiCtrlT<ExceptionMsgBoxUiParam> {
public:
    enginelog::Type GetLogType() const { return _uiParam->logType; }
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
