#pragma once
#include "DB/BattleVocabulary.h"

// The rules of items.
namespace ItemUtil {
    bool IsStackType(ItemType type);    // one item for all pieces of a kind
}
