#include "Logic/Item/ItemUtil.h"

bool ItemUtil::IsStackType(ItemType type)
{
    using enum ItemType;
    return type == Material || type == Soulstone || type == Stock || type == Construction;
}
