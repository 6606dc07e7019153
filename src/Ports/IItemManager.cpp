/*
 * Builds typed, throwing and counting lookups on the virtual finders, so overriding those changes
 * these too.
 */
#include "Ports/IItemManager.h"

#include "DB/ItemDB.h"
#include "Framework/Log/ExceptionUtil.h"

std::shared_ptr<Item> IItemManager::FindItem(ItemType type, int64_t itemNo) const
{
    const auto item = FindItem(itemNo);
    // An item of another type gives null, just like an unknown number.
    return item && ItemDB::GetItemType(item->itemId) == type ? item : nullptr;
}

std::shared_ptr<Item> IItemManager::GetItem(int64_t itemNo) const
{
    const auto item = FindItem(itemNo);
    Require(item, "ItemManager has not the itemNo: {0}", itemNo);
    return item;
}

int IItemManager::GetStackItemQuantity(int itemId) const
{
    const auto item = FindStackItem(itemId);
    // Owning no such stack counts as 0.
    return item ? item->stack : 0;
}
