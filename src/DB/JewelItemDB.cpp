/*
 * Counts the sockets of a piece of gear from the types of its three holes.
 */
#include "DB/JewelItemDB.h"

#include "DB/OpenTable.h"

TABLE(JewelItemDB)

static bool IsHole(ItemOptType type)
{
    using enum ItemOptType;
    // Relies on the order of ItemOptType: a value added within either range counts as a socket.
    return (type >= RandHole && type <= BlueHole) || (type >= WhiteHole && type <= OrangeHole);
}

int JewelItemDB::GetHoleCount(const ItemDef& gear)
{
    return IsHole(gear.hole1Type) + IsHole(gear.hole2Type) + IsHole(gear.hole3Type);
}
