#pragma once
#include "Entity/Item.h"
#include "Ports/UiParam.h"

// Asks whether to enhance a piece of gear as far as the player can pay for.
struct MaxEnhancePopUpUiParam : UiParam {
    static constexpr UiId screen = UiId::MaxEnhancePopUpUi;
    std::shared_ptr<IItem> _item;
};
