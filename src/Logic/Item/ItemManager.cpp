/*
 * Keeps the player's items in two views that must agree: _byNo finds an item by its number, and
 * _lists holds the same shared objects by type. AddItem and RemoveItem change both views, and
 * SetItems empties both before it refills them through AddItem. The server sends either a full
 * status, which replaces everything, or changes, which OnUnifiedChanged applies one by one.
 * Attention marks live in a map of their own by item number. The offline methods use the same
 * paths.
 */
#include "Logic/Item/ItemManager.h"

#include "DB/CharacterDB.h"
#include "DB/InitialItemDB.h"
#include "DB/ItemDB.h"
#include "DB/SoulstoneDB.h"
#include "DB/StockItemDB.h"
#include "Engine/Base/AtStart.h"
#include "Engine/Scene/Loop.h"
#include "Entity/ServerStatus.h"
#include "Entity/UnifiedChanged.h"
#include "Logic/Common/LootingProgressStatus.h"
#include "Logic/Item/ItemSorting.h"
#include "Logic/Item/ItemUtil.h"
#include "Logic/LogicEvents.h"
#include "Logic/Option/GameStatusData.h"
#include "Logic/Player/OfflineItemNoGen.h"
#include "Ports/ICharacterManager.h"

#include <algorithm>

DATA_MANAGER(ItemManager)

AT_START([] { LootingProgressStatus::getItemCount = [](int itemId) { return IItemManager::Get().GetItemQuantity(itemId); }; })

static void TellItemsModified()
{
    LogicEvents::onItemsModified();
    ICharacterManager::Get().SetNeedToCheckRedmark();
}

// ---- Lists ----

static bool IsFree(const std::shared_ptr<Item>& item) { return item->flags == 0; }

const IItemManager::Items& ItemManager::ListOf(ItemType type) const
{
    static const Items none;
    // A type out of range, negative ones included, reads as an empty list, so callers can loop
    // without a check. The list is static because a reference to it is returned.
    return size_t(type) < std::size(_lists) ? _lists[size_t(type)] : none;
}

void ItemManager::AddItem(std::shared_ptr<Item> item)
{
    const ItemType type = ItemDB::GetItemType(item->itemId);
    // The type is checked here because it serves as the index into _lists below.
    const bool isValid = item->itemId > 0 && item->itemNo > 0 && size_t(type) < std::size(_lists);
    Require(isValid, "Invalid item (ItemNo:{0}, ItemId:{1})", item->itemNo, item->itemId);
    // Single pieces may come with a stack of 0 and count as one. Stackable items and siege items
    // get no such default and meet the assertion below.
    if (item->stack == 0 && !ItemUtil::IsStackType(type) && type != ItemType::Siege)
        item->stack = 1;
    QvDebug::Assert(item->stack > 0, "An item without a stack: " + std::to_string(item->itemId));
    // Checks for a duplicate and inserts in one step. It comes before the list is touched, so a
    // number that is already taken adds no second entry there.
    Require(_byNo.emplace(item->itemNo, item).second,
        "Cannot insert into the inventory because the item already exists. (ItemNo:{0}, ItemId:{1})", item->itemNo, item->itemId);
    _lists[size_t(type)].push_back(std::move(item));
}

void ItemManager::RemoveItem(int64_t itemNo)
{
    const auto item = GetItem(itemNo);
    // The list follows from the current itemId. That works after a change of the id too, because
    // TakeId allows only ids of the same type.
    Items& list = _lists[size_t(ItemDB::GetItemType(item->itemId))];
    list.erase(std::ranges::find(list, item));
    _byNo.erase(itemNo);
    RemoveItemAttentionFlags(itemNo);
}

// Replaces all items. One that is no good doesn't keep the others away.
void ItemManager::SetItems(const std::vector<const Items*>& lists)
{
    // The lists passed in must not be those of this manager, since they would be emptied here
    // before they are read.
    for (Items& list : _lists)
        list.clear();
    _byNo.clear();
    // How the caller groups the items doesn't matter: AddItem picks the list by each item's own
    // type.
    for (const Items* list : lists)
        for (const auto& item : *list)
            loop::Guard("ItemManager", [&] { AddItem(item); });
    ICharacterManager::Get().SetNeedToCheckRedmark();
}

std::shared_ptr<Item> ItemManager::FindItem(int64_t itemNo) const
{
    const auto found = _byNo.find(itemNo);
    return found == _byNo.end() ? nullptr : found->second;
}

std::shared_ptr<Item> ItemManager::FindItem(ItemType type, int64_t itemNo) const { return IItemManager::FindItem(type, itemNo); }

std::shared_ptr<Item> ItemManager::FindStackItem(int itemId) const
{
    const Items& list = ListOf(ItemDB::GetItemType(itemId));
    const auto found = std::ranges::find(list, itemId, &Item::itemId);
    return found == list.end() ? nullptr : *found;
}

std::shared_ptr<Item> ItemManager::FindStackItem(StockItemUseType useType) const
{
    // Stock items without a definition are passed over, and the first match wins.
    for (const auto& item : ListOf(ItemType::Stock))
        if (const StockItemDef* def = StockItemDB::Get().FindDef(item->itemId); def && def->useType == useType)
            return item;
    return nullptr;
}

std::shared_ptr<Item> ItemManager::GetAnyItemById(int itemId) const
{
    // Only an item of level 0 will do. Whether it is equipped isn't looked at.
    for (const auto& item : ListOf(ItemDB::GetItemType(itemId)))
        if (item->itemId == itemId && item->lv == 0)
            return item;
    return nullptr;
}

// The ways of fighting, as bits, of those who can use the item. Soul stones belong to one hero.
static int GetBattleMask(const Item& item)
{
    // A single bit for the hero's way of fighting: a battle value of 2 gives 1 << 2 = 4.
    if (const SoulstoneDef* soulstone = SoulstoneDB::Get().FindDef(item.itemId))
        return 1 << int(CharacterDB::Get().GetDef(soulstone->baseCharId).battle);
    // An item without a definition gets no bits and so matches no particular way of fighting.
    return item.itemDefCache() ? int(item.itemDefCache()->battleMask) : 0;
}

IItemManager::Items ItemManager::GetItems(ItemType type, bool onlyUnequipped, int battleType, ItemWearType wear) const
{
    Items items;
    std::ranges::copy_if(ListOf(type), std::back_inserter(items), [&](const std::shared_ptr<Item>& item) {
        // The shift binds tighter than the &: mask 5 (binary 101) passes for type 2, as 5 >> 2 & 1
        // is 1, but not for type 1. allBattleTypes is tested first, so it is never used as a
        // shift. Items without a definition pass the last test only for ItemWearType::All.
        return (!onlyUnequipped || IsFree(item)) && (battleType == allBattleTypes || GetBattleMask(*item) >> battleType & 1)
            && (wear == ItemWearType::All || (item->itemDefCache() && item->itemDefCache()->wear == wear));
    });
    return items;
}

IItemManager::Items ItemManager::GetItemsSorted(
    ItemType type, bool onlyUnequipped, int battleType, ItemWearType wear, ItemSortOption* option) const
{
    return SortItems(GetItems(type, onlyUnequipped, battleType, wear), type, option);
}

// ---- Numbers ----

int ItemManager::GetItemQuantity(int itemId) const
{
    // Stackable items count by units, the others by pieces, and of those only the ones with no
    // flags set.
    if (ItemUtil::IsStackType(itemId))
        return GetStackItemQuantity(itemId);
    return int(std::ranges::count_if(ListOf(ItemDB::GetItemType(itemId)),
        [&](const std::shared_ptr<Item>& item) { return item->itemId == itemId && IsFree(item); }));
}

int ItemManager::GetInventoryItemCnt(ItemType type, bool includeEquipped) const
{
    // Counts entries and not units: a stack of 20 is one.
    return int(includeEquipped ? std::ssize(ListOf(type)) : std::ranges::count_if(ListOf(type), IsFree));
}

// ---- Marks ----

AttentionFlags ItemManager::GetItemAttentionFlags(int64_t itemNo) const
{
    // Looks the number up with find, as asking must not create an entry.
    const auto found = _attentionFlags.find(itemNo);
    return found == _attentionFlags.end() ? AttentionFlags{} : found->second;
}

void ItemManager::AddItemAttentionFlags(int64_t itemNo, AttentionFlags flags)
{
    // Creates the entry if there is none, and adds to the flags that are already set.
    _attentionFlags[itemNo] |= flags;
    TellItemsModified();
}

void ItemManager::ClearItemAttentionFlagsForItemType(AttentionFlags flags, ItemType type)
{
    // The loop head has no increment, because erase itself returns the next entry.
    for (auto entry = _attentionFlags.begin(); entry != _attentionFlags.end();) {
        const auto item = FindItem(entry->first);
        if (item && ItemDB::GetItemType(item->itemId) == type)
            entry->second &= ~flags;
        // Entries whose item is gone go too, whatever type was asked for. One that still has
        // another flag stays.
        const bool isDone = !item || entry->second == AttentionFlags{};
        entry = isDone ? _attentionFlags.erase(entry) : std::next(entry);
    }
    TellItemsModified();
}

// ---- What the server says ----

void ItemManager::OnServerStatus(const ServerStatus& status)
{
    // Pairs each size in the message with the field that keeps it. A size that is missing leaves
    // the old limit in force.
    for (const auto& [size, own] : {std::pair(status.gearInventorySize, &_gearInventorySize),
             {status.jewelInventorySize, &_jewelInventorySize}, {status.costumeInventorySize, &_costumeInventorySize}})
        if (size)
            *own = size->max;
}

void ItemManager::OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status)
{
    // These point into the status, which the caller's shared_ptr keeps alive until SetItems is
    // through. An inventory missing from the status ends up empty, since SetItems replaces all
    // items.
    std::vector<const Items*> lists;
    // Each inventory struct names its list differently, so the member pointer says which one to
    // take.
    const auto add = [&](const auto& inventory, auto list) {
        if (inventory)
            lists.push_back(&((*inventory).*list));
    };
    add(status->gearInventoryStatus, &GearInventoryStatus::gears);
    add(status->stockInventoryStatus, &StockInventoryStatus::stocks);
    add(status->reelInventoryStatus, &ReelInventoryStatus::reels);
    add(status->soulInventoryStatus, &SoulInventoryStatus::souls);
    add(status->materialInventoryStatus, &MaterialInventoryStatus::materials);
    add(status->constructionInventoryStatus, &ConstructionInventoryStatus::constructions);
    add(status->jewelInventoryStatus, &JewelInventoryStatus::jewels);
    add(status->statueInventoryStatus, &StatueInventoryStatus::statues);
    add(status->costumeInventoryStatus, &CostumeInventoryStatus::costumes);
    add(status->siegeInventoryStatus, &SiegeInventoryStatus::sieges);
    SetItems(lists);
}

namespace {
    // Changes name items that the player should have. What doesn't fit is logged, and the rest of the reply still counts.
    template<class T, class Apply> bool ForEach(const std::optional<std::vector<T>>& changes, Apply&& apply)
    {
        if (changes)
            for (const T& change : *changes)
                loop::Guard("ItemManager", [&] { apply(change); });
        // Tells whether the list was sent at all; it is true even for an empty list or when each
        // change failed.
        return changes.has_value();
    }

    template<class Value, class Change> void Take(Value& value, const std::optional<Change>& change)
    {
        // Takes the server's resulting value and not the difference. The cast fits the number to
        // the field's own type, and a missing change keeps the old value.
        if (change)
            value = Value(change->now);
    }
    // A list keeps its length; only an item that has none yet takes the whole one.
    template<class T> void Take(std::vector<T>& values, const std::optional<std::vector<T>>& change)
    {
        if (!change)
            return;
        // With four stored values and two sent, only the first two are overwritten. After taking
        // the whole list here, the copy below merely repeats it.
        if (values.empty())
            values = *change;
        QvDebug::Assert(change->size() <= values.size(), "A list of an item's values is too long.");
        // Bounded by the shorter list, so surplus values are cut off.
        std::copy_n(change->begin(), std::min(change->size(), values.size()), values.begin());
    }
    void TakeId(Item& item, const std::optional<IntChange>& change)
    {
        if (!change || change->now == item.itemId)
            return;
        // The type decides in which of the _lists an item is. Another type would leave it in the
        // wrong one, where RemoveItem doesn't look.
        const bool isSameKind = ItemDB::GetItemType(change->now) == ItemDB::GetItemType(item.itemId);
        Require(isSameKind, "The item {0} cannot turn into {1}", item.itemId, change->now);
        item.itemId = change->now;
        // The cached definition belongs to the old id.
        item.ResetItemDefCache(nullptr);
    }
}

static bool IsSoulstone(const std::shared_ptr<Item>& item)
{
    // Accepts null, because a stack change may just have removed the item.
    return item && ItemDB::GetItemType(item->itemId) == ItemType::Soulstone;
}

void ItemManager::OnUnifiedChanged(const UnifiedChanged& changed)
{
    bool hasNewSoulstones = false;
    // Additions run first, so that the later changes of the same reply can refer to the new items.
    bool isModified = ForEach(changed.addItems, [&](const std::shared_ptr<Item>& item) {
        AddItem(item);
        // Comes after AddItem, so an item that is refused gets no mark.
        _attentionFlags[item->itemNo] |= AttentionFlags::New;
        hasNewSoulstones |= IsSoulstone(item);
    });
    isModified |= ForEach(changed.removeItemNos, [&](int64_t itemNo) { RemoveItem(itemNo); });
    isModified |= ForEach(changed.stackItems, [&](const ItemChange& change) {
        // ApplyStack reads the stack without a check of its own, so it has to be there.
        Require(change.stack, "'ItemChange' has Invalid values.");
        ApplyStack(change);
        // FindItem and not a stored pointer, as the item is gone if its stack ran out.
        hasNewSoulstones |= IsSoulstone(FindItem(change.itemNo));
    });
    isModified |= ForEach(changed.sieges, [&](const SiegeChange& change) {
        if (change.stack)
            ApplyStack(change);
        if (change.itemId)
            TakeId(*GetItem(change.itemNo), change.itemId);
    });
    isModified |= ForEach(changed.equipItems, [&](const GearChange& change) { ApplyGear(change); });
    isModified |= ForEach(changed.equipJewels, [&](const JewelChange& change) {
        Item& jewel = *GetItem(change.itemNo);
        Take(jewel.flags, change.flags);
        TakeId(jewel, change.itemId);
        Take(jewel.mainOptVal0, change.mainOptVal0);
    });
    // New inventory sizes alone don't count as a change of items and trigger no check of the
    // marks.
    Take(_gearInventorySize, changed.gearInventorySize);
    Take(_jewelInventorySize, changed.JewelInventorySize);
    Take(_costumeInventorySize, changed.costumeInventorySize);
    // Waits until all changes are in, so that one reply asks for a single check.
    if (isModified)
        ICharacterManager::Get().SetNeedToCheckRedmark();
    if (hasNewSoulstones)
        ICharacterManager::Get().CheckSummonMarks();
}

void ItemManager::ApplyStack(const ItemChange& change)
{
    const auto item = GetItem(change.itemNo);
    const auto& [delta, now] = std::pair(change.stack->delta, change.stack->now);
    // delta is the difference and now the count that results. A stack of 3 with delta -3 and now 0
    // is removed; a stack of 5 with delta -2 and now 3 is set to 3.
    if (now == 0 && delta < 0) {
        QvDebug::Assert(item->stack == -delta, "The server had another count of the item " + std::to_string(item->itemId));
        return RemoveItem(change.itemNo);
    }
    QvDebug::Assert(now > 0, "An empty stack stays: " + std::to_string(item->itemId));
    // The server's count is taken as it is, without adding delta, so a wrong local count corrects
    // itself.
    item->stack = now;
}

void ItemManager::ApplyGear(const GearChange& change)
{
    if (change.stack) {
        // Gear doesn't stack, so the one change of a stack that makes sense is the loss of the
        // piece: from 1 to 0, with delta -1.
        const bool isGone = change.stack->now == 0 && change.stack->delta == -1;
        Require(isGone, "'GearChanged' has Invalid values.");
        return RemoveItem(change.itemNo);
    }
    Item& item = *GetItem(change.itemNo);
    // The id comes first: if the new one is of another type, the remaining values are not touched.
    TakeId(item, change.itemId);
    Take(item.flags, change.flags);
    Take(item.lv, change.lv);
    Take(item.exp, change.exp);
    Take(item.jewelIds, change.jewelIds);
    Take(item.mainOptVal0, change.mainOptVal0);
    Take(item.holes, change.holes);
    Take(item.optTypes, change.optTypes);
    Take(item.optVals, change.optVals);
    Take(item.skillVal, change.skillVal);
}

// ---- The game without a server ----

void ItemManager::InitForOffline()
{
    SetItems({});
    for (const InitialItemDef* def : InitialItemDB::Get().GetAllDefs()) {
        // CreateItem has already stored the item. The lines below change that same shared object,
        // so nothing needs to be added again.
        const auto item = CreateItem(ItemDB::Get().GetDef(def->itemId), 0, true);
        // A stack of 0 in the table leaves the 1 that CreateItem has set.
        if (def->stack > 0)
            item->stack = def->stack;
        // Only gear gets rolled options here; costumes don't.
        if (ItemDB::GetItemType(def->itemId) == ItemType::Gear)
            ItemUtil::RollSubOptions(*item);
    }
}

// Copies the lists but not the items: the data shares the Item objects with this manager, so later
// changes show there too. Attention marks are not put into the data.
void ItemManager::SaveForOffline(GameStatusData& data) const { data.itemLists.assign(std::begin(_lists), std::end(_lists)); }

void ItemManager::LoadForOffline(GameStatusData& data)
{
    // Points into data, which has to stay unchanged until SetItems returns.
    std::vector<const Items*> lists;
    for (const Items& list : data.itemLists)
        lists.push_back(&list);
    SetItems(lists);
}

std::shared_ptr<Item> ItemManager::CreateItem(const ItemDef& def, int64_t itemNo, bool withStats)
{
    const auto item = std::make_shared<Item>();
    // 0 asks for the next free number of the offline counter. Another number is used as given, and
    // AddItem refuses it if it is taken.
    item->itemNo = itemNo ? itemNo : OfflineItemNoGen::GetNextItemNo();
    item->itemId = def.id;
    item->stack = 1;
    const bool isWorn = def.type == ItemType::Gear || def.type == ItemType::Costume;
    if (withStats && isWorn)
        ItemUtil::AddWornParts(*item);
    // Takes the last value of the range: {10, 15} gives 15. The range is tested for being empty
    // because back() needs an element.
    if (withStats && (isWorn || def.type == ItemType::Jewel) && !def.mainOptValRange.empty())
        item->mainOptVal0 = def.mainOptValRange.back();
    // Stored last, when number, id and stack are set, since AddItem checks all three.
    AddItem(item);
    return item;
}
