#pragma once
#include "View/GUI/Item/ItemPopupUiParam.h"

struct CostumeItemDef;

// A costume on its hero: an owned one, or just to look at it.
struct CostumeItemPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::CostumeItemPopupUi;
    using Result = ItemPopupUiResult;
    std::shared_ptr<IItem> item;
    const CostumeItemDef* costumeItemDef = nullptr;    // without an item
    ItemPopupUsage usage{};
};
