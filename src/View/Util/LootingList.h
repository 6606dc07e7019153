#pragma once
#include "Logic/Common/LootingItem.h"

#include <vector>

// The places where an item can be found: stages, shops and dungeons.
namespace UiUtil {
    std::vector<LootingItem> BuildLootingItemList(const std::vector<int>& locationIDs);    // open ones first
}
