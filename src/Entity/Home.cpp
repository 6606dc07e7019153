/*
 * Finds a fee's entry by its type with a linear search; the first match wins.
 */
#include "Entity/Home.h"

#include <algorithm>

EntranceFeeStorageStatus* EntranceFeeListStatus::GetIntTimed(int entranceFeeType)
{
    const auto found = std::ranges::find(storages, entranceFeeType, &EntranceFeeStorageStatus::entranceFeeType);
    // Points into storages itself, so writes reach the list, and adding or removing entries can
    // invalidate the pointer.
    return found == storages.end() ? nullptr : &*found;
}
