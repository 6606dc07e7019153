#pragma once
#include "Engine/Base/Registry.h"

// A box that a monster of the stage is to drop.
struct DropItem {
    int charId = 0;     // the monster that should carry it
    int boxType = 0;    // 0 wood, 1 silver, 2 gold
    FIELDS(DropItem, charId, boxType)
};
