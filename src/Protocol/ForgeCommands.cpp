/*
 * Fills in the forge requests from items: the item's type picks the gear or the costume endpoint
 * and decides which parameters are set. Where a constructor gets only a number, it looks the item
 * up through IItemManager and uses it at once, so the number must belong to an item that the
 * manager finds.
 */
#include "Protocol/ForgeCommands.h"

#include "DB/ItemDB.h"
#include "Ports/IItemManager.h"

#include <utility>

static std::shared_ptr<Item> GetItem(int64_t itemNo) { return IItemManager::Get().GetItem(itemNo); }
static bool IsGear(const Item& item) { return ItemDB::GetItemType(item.itemId) == ItemType::Gear; }
static bool IsCostume(const Item& item) { return ItemDB::GetItemType(item.itemId) == ItemType::Costume; }

NetItemEnhance::NetItemEnhance(int64_t baseItemNo, const std::vector<int64_t>& mtrlItemNos, bool maxEnhance)
    : NetProtocolGeneric(IsCostume(*GetItem(baseItemNo)) ? RestUri2::EnhanceCostume : RestUri2::EnhanceGear)
{
    param.itemNo = baseItemNo;
    // The item id travels with each number, because the offline answer compares it with the gear's
    // own stone to tell stones from experience.
    for (int64_t itemNo : mtrlItemNos)
        param.matItems.push_back({itemNo, GetItem(itemNo)->itemId});
    param.maxEnhance = maxEnhance;
}

NetItemCraft::NetItemCraft(const Item& item, HoleIdx holeIdx, int64_t itemNo) : NetProtocolGeneric(RestUri2::CraftGear)
{
    if (!IsGear(item))
        return;
    param.gearNo = item.itemNo;
    param.holeIdx = std::move(holeIdx);
    param.itemNo = itemNo;
}

NetItemEvolve::NetItemEvolve(const Item& item, HoleIdx holeIdx, int64_t itemNo)
    : NetProtocolGeneric(IsCostume(item) ? RestUri2::EvolveCostume : RestUri2::EvolveGear)
{
    param.gearNo = item.itemNo;
    // Costumes send only their number; the sockets and the stone that protects them are for gear.
    if (IsCostume(item))
        return;
    param.holeIdx = std::move(holeIdx);
    param.itemNo = itemNo;
}

NetRenewOptionGear::NetRenewOptionGear(const Item& item, int64_t ticketNo) : NetProtocolGeneric(RestUri2::RenewOptionGear)
{
    param.gearNo = IsGear(item) ? item.itemNo : 0;
    param.optionRenewNo = ticketNo;
}

NetItemCarve::NetItemCarve(int64_t gearNo, std::vector<EquipToolItem> items)
    : NetProtocolGeneric(IsCostume(*GetItem(gearNo)) ? RestUri2::EquipCostumeJewel : RestUri2::EquipToolJewel)
{
    param.toolNo = gearNo;
    param.items = std::move(items);
}
