#pragma once
#include "Engine/Ui/UIInput.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Popups/CouponInputPopupUiParam.h"

// Takes a coupon code and hands it to the portal, which delivers the reward itself.
class CouponInputPopupUiCtrl : public UiCtrlT<CouponInputPopupUiParam> {
public:
    void OnInit() override { _couponInput->SetValue(""); }
    void OnClickOkBt();

private:
    Ref<UIInput> _couponInput;
    FIELDS_ON(CouponInputPopupUiCtrl, UiCtrl, _couponInput)
    METHODS(CouponInputPopupUiCtrl, OnClickOkBt)
};
