#pragma once
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UISmartButton.h"

struct TermsPopupUiResult : UiResult {
    bool _isAllAccept = false;
};

// Asks for the player's consent to the terms of service and to the use of his data.
class TermsPopupUi : public UiCtrlT<UiParam, TermsPopupUiResult> {
public:
    void OnClick_AcceptTerms() { btnTerms->Select(!btnTerms->IsSelected()); }
    void OnClick_AcceptPrivacy() { btnPrivacy->Select(!btnPrivacy->IsSelected()); }
    void OnClick_ShowTerms();
    void OnClick_ShowPrivacy();
    void OnClick_AcceptAll();
    void OnClick_Cancel();

    void OnInit() override;

private:
    Ref<UISmartButton> btnTerms, btnPrivacy;
    FIELDS_ON(TermsPopupUi, UiCtrl, btnTerms, btnPrivacy)
    METHODS(TermsPopupUi, OnClick_AcceptTerms, OnClick_AcceptPrivacy, OnClick_ShowTerms, OnClick_ShowPrivacy, OnClick_AcceptAll,
        OnClick_Cancel)
};
