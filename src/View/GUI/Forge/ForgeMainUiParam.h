#pragma once
#include "Entity/Item.h"
#include "Ports/UiParam.h"

// The forge with one item. Open it with a push, at the tab that an item popup names.
struct ForgeMainUiParam : UiParam {
    static constexpr UiId screen = UiId::ForgeMainUi;
    int mainTabIdx = 0;
    std::shared_ptr<IItem> item;
};
