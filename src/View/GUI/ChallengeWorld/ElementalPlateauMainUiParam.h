/*
 * Ties an otherwise empty parameter type to its screen's id.
 */
#pragma once
#include "Ports/UiParam.h"

struct ElementalPlateauMainUiParam : UiParam {
    static constexpr UiId screen = UiId::ElementalPlateauMainUi;
};
