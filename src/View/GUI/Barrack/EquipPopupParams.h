#pragma once
#include "Logic/Common/PriceUnitType.h"
#include "Ports/UiParam.h"

struct Item;

ENUM(ItemEqipChangePopUpType, int, Manual, Auto)
ENUM(ItemUnequipType, int, None, Gear, Colleague, Jewel)

// What taking worn gear off costs.
struct UnequipCost {
    PriceUnitType unit = PriceUnitType::Gold;
    int count = 0;
    int64_t liftItemNo = 0;    // the stones that pay for it

    // Stones if the player has enough of them, else gold.
    static UnequipCost Of(const std::vector<std::shared_ptr<Item>>& items);
};

struct ItemEquipChangePopupUiParam : UiParam {
    static constexpr UiId screen = UiId::ItemEquipChangePopupUi;
    std::vector<std::shared_ptr<Item>> newItems, oldItems;    // side by side; none: the slot was empty
    UnequipCost cost;
    ItemEqipChangePopUpType type{};
};

struct ItemUnequipPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::ItemUnequipPopupUi;
    PriceUnitType costType{};
    int costCnt = 0;
    ItemUnequipType unequipType{};
};
