#pragma once
#include "DB/BattleVocabulary.h"
#include "Net/Protocol/ItemCommands.h"
#include "Ports/UiParam.h"

// Sells or breaks everything of a kind that meets conditions.
struct ItemSellDisassemblePopupUiParam : UiParam {
    static constexpr UiId screen = UiId::ItemSellDisassemblePopupUi;
    RemoveType _removeType = RemoveType::SELL;
    ItemType _itemType = ItemType::Gear;    // or jewels
};
