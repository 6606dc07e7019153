#pragma once
#include "Engine/Ui/UILabel.h"
#include "Ports/MsgBoxType.h"
#include "View/GUI/Base/UiCtrl.h"

// Opens everything that screens are built from, to look at it and to try it.
class TestMainUi1 : public UiCtrl {
public:
    std::optional<DashboardModification> OnModifyDashboard() override;
    void OnClickMsgBox(MsgBoxType type);
    void OnClickRetryBox();
    void OnClickInputBox();
    void OnClickErrorBox(bool isException);
    void OnClickMaintenance();
    void OnClickToast(bool isPlain);
    void OnClickOverlay(bool isConnecting);
    void OnClickLoading(int uiType);
    void OnClickPopup(UiPush push);
    void OnClickMainUi();
    void OnClickHelp();
    void OnClickExchange();

private:
    void Show(const UiResult& result);

    Ref<UILabel> _result;
    FIELDS_ON(TestMainUi1, UiCtrl, _result)
    METHODS(TestMainUi1, OnClickMsgBox, OnClickRetryBox, OnClickInputBox, OnClickErrorBox, OnClickMaintenance, OnClickToast,
        OnClickOverlay, OnClickLoading, OnClickPopup, OnClickMainUi, OnClickHelp, OnClickExchange)
};
