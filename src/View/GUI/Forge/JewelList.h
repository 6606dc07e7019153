#pragma once
#include "DB/BattleVocabulary.h"
#include "Ports/IItemManager.h"

#include <functional>

// The player's free jewels as the forge lists them: the rarest first, then by colour, then the strongest.
IItemManager::Items GetSortedJewels(const std::function<bool(const ItemDef& jewel)>& isWanted);

// Whether a jewel of that colour goes into the socket. A prismatic one takes all.
bool FitsSocket(ItemWearType jewel, ItemOptType socket);
