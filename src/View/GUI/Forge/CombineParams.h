#pragma once
#include "Entity/Item.h"
#include "Ports/UiParam.h"

ENUM(CombineItemSlotType, int, Invalid = -1, Main, Sub)

// Chooses a piece of gear for one of the two places of the combine page.
struct ItemSelectPopupUiResult : UiResult {
    std::shared_ptr<IItem> _selectedGearItem;    // null: cancelled
};
struct ItemSelectPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::ItemSelectPopupUi;
    using Result = ItemSelectPopupUiResult;
    CombineItemSlotType _slotType = CombineItemSlotType::Main;
    std::shared_ptr<IItem> _mainItem, _subItem;
};

// Asks whether to pay for another attempt.
struct ItemCombineRetryPopupUiResult : UiResult {
    bool _isRetry = false;
};
struct ItemCombineRetryPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::ItemCombineRetryPopupUi;
    using Result = ItemCombineRetryPopupUiResult;
    int _retryCnt = 0;    // attempts so far
    int _cash = 0;
};
