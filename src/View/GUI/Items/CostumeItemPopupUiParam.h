#pragma once
#include "Net/Entity/Item.h"
#include "Ports/UiParam.h"

struct CostumeItemDef;

// A costume on its hero: an owned one, or just to look at it.
struct CostumeItemPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::CostumeItemPopupUi;
    std::shared_ptr<IItem> item;
    const CostumeItemDef* costumeItemDef = nullptr;    // without an item
};
