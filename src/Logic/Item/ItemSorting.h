#pragma once
#include "Ports/IItemManager.h"

// Items of one kind in the order of the option, or in that which the player chose for them. Equal ones keep their order.
IItemManager::Items SortItems(IItemManager::Items items, ItemType type, ItemSortOption* option);
