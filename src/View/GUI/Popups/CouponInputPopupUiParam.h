/*
 * Names the coupon popup's screen and adds no data of its own.
 */
#pragma once
#include "Ports/UiParam.h"

struct CouponInputPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::CouponPopupUi;
};
