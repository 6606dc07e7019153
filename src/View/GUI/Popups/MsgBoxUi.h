#pragma once
#include "Engine/Ui/UILabel.h"
#include "Ports/MsgBoxType.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Popups/MsgBoxUiParam.h"

// Tells or asks the player something. The result's button is Ok, Cancel or Close.
class MsgBoxUi : public UiCtrlT<MsgBoxUiParam> {
public:
    bool HasType(MsgBoxType type) const { return Has(_uiParam->msgBoxType, type); }
    void SetAutoRetry(float timeout) { _autoRetryTimer = timeout; }    // OK presses itself after so many seconds; 0: never
    // Keeps a text up to date, such as a remaining time.
    std::function<void(LazyUpdateType, UILabel& msg)> onLazyUpdate;

    void OnClickOK() { DoOK(); }
    void OnClickCancel() { DoCancel(); }
    void DoOK() { Answer(ButtonId::Ok); }
    void DoCancel() { Answer(ButtonId::Cancel); }
    bool IsAnswered() const { return _isAnswered; }    // not when a change of scenes closed it

    void OnTest() override;
    void OnInit() override;
    void OnClose() override;
    void OnUpdate() override;
    void OnLazyUpdate(LazyUpdateType type) override;
    EscapeKey OnEscapeKey() override;

private:
    void ShowButtons();
    void Answer(const char* btId);

    Ref<Object> _okBt, _cancelBt, _okBt2, _closeBt;    // a row of two, or the second OK alone
    Ref<UILabel> _titleLb, _msgLb, _okLb, _cancelLb, _okLb2, _autoRetryMsg;
    float _autoRetryTimer = 0;
    bool _isAnswered = false;
    FIELDS_ON(MsgBoxUi, UiCtrl, _okBt, _cancelBt, _okBt2, _closeBt, _msgLb, _okLb, _cancelLb, _okLb2)
    MAYBE(MsgBoxUi, _titleLb, _autoRetryMsg)
    METHODS(MsgBoxUi, OnClickOK, OnClickCancel)
};
