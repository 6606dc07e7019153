#pragma once
#include "Logic/Common/LootingItem.h"

#include <vector>

enum class StageType : int;
struct StageDef;

// The places where an item can be found: stages, shops and dungeons.
namespace UiUtil {
    std::vector<LootingItem> BuildLootingItemList(const std::vector<int>& locationIDs);    // open ones first
    bool IsContentsOpenByStageType(StageType type);    // whether what such stages belong to has opened for the player
    bool IsContentsOpenFor(const StageDef& stage);
}
