/*
 * Keeps an item's cached lookups in step with its definition, also when copying.
 */
#include "Entity/Item.h"

void Item::ResetItemDefCache(const ItemDef* def)
{
    _itemDefCache = def;
    // Belongs to the previous definition, so it must go whenever that is replaced.
    _skillModSpecCache = nullptr;
}

std::shared_ptr<Item> Item::clone() const
{
    // Copies every member, itemNo, battlePlayer and both caches included, so the caches have to be
    // emptied afterwards.
    const auto copy = std::make_shared<Item>(*this);
    copy->ResetItemDefCache(nullptr);
    return copy;
}
