#pragma once
#include "Entity/Character.h"
#include "Entity/Item.h"
#include "Ports/UiParam.h"

struct ItemDef;

ENUM(ItemPopupUsage, int, Normal, ForInven /* neither puts on nor takes off */, ForJustView /* no actions */)
ENUM(ItemPopupAct, int, None, Forge, Sold /* or broken down */, Equip, Unequip)

// What the player wants with one of the items that the popup showed. Selling is done already, the rest is up to the opener.
struct ItemPopupUiResult : UiResult {
    ItemPopupAct act{};
    std::shared_ptr<IItem> item;
    int forgeTab = 0;
};

// An item and what can be done with it: one of the player's, one of another player's, or just what such items are like. The
// one that a hero wears now can stand beside it.
//
//   Open(ItemPopupUiParam{.item = chosen, .character = hero, .wornItem = worn}, [this](const ItemPopupUiResult& result) {
//       if (result.act == ItemPopupAct::Equip) …
//   });
struct ItemPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::ItemPopupUi;
    using Result = ItemPopupUiResult;

    std::shared_ptr<IItem> item;
    const ItemDef* itemDef = nullptr;         // without an item
    std::shared_ptr<ICharacter> character;    // whose set of gear counts
    std::shared_ptr<IItem> wornItem;          // to compare with
    ItemPopupUsage usage{};
};
