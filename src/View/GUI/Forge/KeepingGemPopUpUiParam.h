#pragma once
#include "Entity/Item.h"
#include "Ports/UiParam.h"

// Which sockets stay as they are when a piece of gear turns into another. Each takes more protection stones than the one before.
struct KeepingGemPopUpUiResult : UiResult {
    std::optional<std::vector<int>> protectHoleIdx;    // by socket: 1 to keep it
    int64_t protectItemNo = 0;                         // of the stones
};
struct KeepingGemPopUpUiParam : UiParam {
    static constexpr UiId screen = UiId::ItemJewelKeepPopupUi;
    using Result = KeepingGemPopUpUiResult;
    std::shared_ptr<IItem> _gearItem;
    int64_t _slotProtectItemNo = 0;
    int _slotProtectItemCnt = 0;
};
