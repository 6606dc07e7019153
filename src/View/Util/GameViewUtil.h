#pragma once
#include "Logic/Common/PriceUnitType.h"

#include <functional>

// Names and pictures of the game's things, as all screens show them.
namespace GameViewUtil {
    std::string_view GetPriceIconSpriteName(PriceUnitType unit);    // throws for a unit without an icon
    void ShowMsg_NotImplemented(std::function<void()> onClosed = {});
}
