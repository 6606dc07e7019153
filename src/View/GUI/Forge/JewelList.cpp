/*
 * Two helpers for jewels: one fetches them in a fixed order and drops those the caller does not
 * want, the other matches a jewel colour to a socket.
 */
#include "View/GUI/Forge/JewelList.h"

#include "DB/ItemDB.h"
#include "Logic/Option/InventoryOption.h"

#include <algorithm>

IItemManager::Items GetSortedJewels(const std::function<bool(const ItemDef& jewel)>& isWanted)
{
    ItemSortOption order({{ItemSortType::Rarity}, {ItemSortType::JewelSlotType, true}, {ItemSortType::ItemMainOptVal}});
    IItemManager::Items jewels =
        IItemManager::Get().GetItemsSorted(ItemType::Jewel, true, IItemManager::allBattleTypes, ItemWearType::All, &order);
    // Filtering after the sort keeps the order. The caller's test sees the definition, not the
    // single item.
    std::erase_if(jewels, [&](const auto& jewel) { return !isWanted(ItemDB::Get().GetDef(jewel->itemId)); });
    return jewels;
}

bool FitsSocket(ItemWearType jewel, ItemOptType socket)
{
    using enum ItemOptType;
    static constexpr std::pair<ItemOptType, ItemWearType> sockets[] = {{RedHole, ItemWearType::RedJewel},
        {YellowHole, ItemWearType::YellowJewel}, {BlueHole, ItemWearType::BlueJewel}, {WhiteHole, ItemWearType::WhiteJewel},
        {GreenHole, ItemWearType::GreenJewel}, {PurpleHole, ItemWearType::PurpleJewel}, {SkyBlueHole, ItemWearType::SkyBlueJewel},
        {OrangeHole, ItemWearType::OrangeJewel}};
    // RedHole with RedJewel is in the table and fits, RedHole with BlueJewel is not. A type that
    // is no socket matches nothing.
    return socket == ColorHole || std::ranges::count(sockets, std::pair(socket, jewel)) > 0;
}
