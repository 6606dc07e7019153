#pragma once
#include "DB/BattleVocabulary.h"
#include "Entity/Item.h"
#include "Framework/Port.h"

class ItemSortOption;
struct ServerStatus;
enum class StockItemUseType : int;

// What an item wants to tell the player until he has looked at it.
ENUM(AttentionFlags, int, New = 1, CanEvolve = 2, CanPromote = 4, CanSkillUp = 8, RedMarkMask = 14)
FLAGS(AttentionFlags)

// The player's items.
class IItemManager : public Port<IItemManager> {
public:
    using Items = std::vector<std::shared_ptr<Item>>;
    static constexpr int allBattleTypes = -1;    // of heroes that could wear an item

    virtual ~IItemManager() = default;

    // ---- One item, or none ----

    virtual std::shared_ptr<Item> FindItem(int64_t /*itemNo*/) const { return nullptr; }
    virtual std::shared_ptr<Item> FindItem(ItemType type, int64_t itemNo) const;
    virtual std::shared_ptr<Item> FindStackItem(int /*itemId*/) const { return nullptr; }
    virtual std::shared_ptr<Item> FindStackItem(StockItemUseType) const { return nullptr; }
    virtual std::shared_ptr<Item> GetAnyItemById(int /*itemId*/) const { return nullptr; }    // one that was never enhanced
    std::shared_ptr<Item> GetItem(int64_t itemNo) const;                                      // throws when he has no such item

    // ---- Lists. Unequipped items are those that no hero wears and, of jewels, no gear holds. ----

    virtual Items GetItems(
        ItemType, bool /*onlyUnequipped*/ = false, int /*battleType*/ = allBattleTypes, ItemWearType = ItemWearType::All) const
    {
        return {};
    }
    // Sorted as the option says, or as the player chose for such items.
    virtual Items GetItemsSorted(ItemType, bool /*onlyUnequipped*/ = false, int /*battleType*/ = allBattleTypes,
        ItemWearType = ItemWearType::All, ItemSortOption* = nullptr) const
    {
        return {};
    }

    // ---- Numbers ----

    virtual int GetStackItemQuantity(int itemId) const;
    virtual int GetItemQuantity(int itemId) const { return GetStackItemQuantity(itemId); }    // of single pieces the unequipped
    virtual int GetInventoryItemCnt(ItemType, bool /*includeEquipped*/) const { return 0; }
    virtual int GetGearInventorySize() const { return 0; }
    virtual int GetJewelInventorySize() const { return 0; }
    virtual int GetCostumeInventorySize() const { return 0; }

    // ---- Marks, by the items' numbers ----

    virtual AttentionFlags GetItemAttentionFlags(int64_t /*itemNo*/) const { return {}; }
    virtual bool HasItemAttentionFlags() const { return false; }    // any item
    bool HasItemAttentionFlags(int64_t itemNo, AttentionFlags flags) const { return Has(GetItemAttentionFlags(itemNo), flags); }
    virtual void AddItemAttentionFlags(int64_t /*itemNo*/, AttentionFlags) {}
    virtual void ClearItemAttentionFlagsForItemType(AttentionFlags, ItemType) {}
    virtual void RemoveItemAttentionFlags(int64_t /*itemNo*/) {}

    // ---- The game without a server ----

    // Number 0 takes the next free one. Worn items can get the best values of their kind.
    virtual std::shared_ptr<Item> CreateItem(const ItemDef&, int64_t /*itemNo*/, bool /*withStats*/) { return nullptr; }

    virtual void OnServerStatus(const ServerStatus&) {}    // says how much the inventories hold
};
