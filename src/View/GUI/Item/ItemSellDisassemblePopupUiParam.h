#pragma once
#include "DB/BattleVocabulary.h"
#include "Ports/UiParam.h"
#include "Protocol/ItemCommands.h"

// Sells or breaks everything of a kind that meets conditions.
struct ItemSellDisassemblePopupUiParam : UiParam {
    static constexpr UiId screen = UiId::ItemSellDisassemblePopupUi;
    RemoveType _removeType = RemoveType::SELL;
    ItemType _itemType = ItemType::Gear;    // or jewels
};
