#pragma once
#include "Engine/Base/Registry.h"
#include "Ports/UiParam.h"

ENUM(StaminaResultPopupType, int, None, MsgBox, RewardPopup)

// Stamina for gems. The answer's button is "Ok" after a purchase.
struct ChargeStaminaUiParam : UiParam {
    static constexpr UiId screen = UiId::PurchaseStaminaPopUpUi;
    std::string customTitle, customMsg;    // none: the usual ones
    StaminaResultPopupType resultPopupType{};
};
