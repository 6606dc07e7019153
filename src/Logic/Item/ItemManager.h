/*
 * Holds the player's items in two ways, as one list for each kind and as an index by item number,
 * both through shared pointers. Server status, player status and change messages come in through
 * the three handlers, and the private helpers add, remove or replace items. Lookups and counts are
 * const and leave the store as it is. Attention flags live in a map of their own, keyed by item
 * number and not tied to the item object.
 */
#pragma once
#include "Framework/Fills.h"
#include "Logic/EntityDataManager.h"
#include "Ports/IItemManager.h"

#include <unordered_map>

struct GearChange;
struct ItemChange;

// Keeps the player's items, a list for each kind, and the marks of those that he has not looked at.
class ItemManager final : public EntityDataManager, public Fills<IItemManager> {
public:
    ItemManager() : EntityDataManager(DataKeeper::ItemManager) {}

    void OnServerStatus(const ServerStatus& status) override;
    void OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status) override;
    void OnUnifiedChanged(const UnifiedChanged& changed) override;

    std::shared_ptr<Item> FindItem(int64_t itemNo) const override;
    std::shared_ptr<Item> FindItem(ItemType type, int64_t itemNo) const override;
    std::shared_ptr<Item> FindStackItem(int itemId) const override;
    std::shared_ptr<Item> FindStackItem(StockItemUseType useType) const override;
    std::shared_ptr<Item> GetAnyItemById(int itemId) const override;
    Items GetItems(ItemType type, bool onlyUnequipped, int battleType, ItemWearType wear) const override;
    Items GetItemsSorted(
        ItemType type, bool onlyUnequipped, int battleType, ItemWearType wear, ItemSortOption* option) const override;

    int GetItemQuantity(int itemId) const override;
    int GetInventoryItemCnt(ItemType type, bool includeEquipped) const override;
    int GetGearInventorySize() const override { return _gearInventorySize; }
    int GetJewelInventorySize() const override { return _jewelInventorySize; }
    int GetCostumeInventorySize() const override { return _costumeInventorySize; }

    AttentionFlags GetItemAttentionFlags(int64_t itemNo) const override;
    // Asks only whether the map has entries, so an entry with no flag set would still count.
    // Taking the last mark away means erasing the entry.
    bool HasItemAttentionFlags() const override { return !_attentionFlags.empty(); }
    void AddItemAttentionFlags(int64_t itemNo, AttentionFlags flags) override;
    void ClearItemAttentionFlagsForItemType(AttentionFlags flags, ItemType type) override;
    // Erasing a number that has no entry does nothing, so callers needn't ask first.
    void RemoveItemAttentionFlags(int64_t itemNo) override { _attentionFlags.erase(itemNo); }

    void InitForOffline() override;
    void SaveForOffline(GameStatusData& data) const override;
    void LoadForOffline(GameStatusData& data) override;
    std::shared_ptr<Item> CreateItem(const ItemDef& def, int64_t itemNo, bool withStats) override;

private:
    // Returns a reference and not a copy, so a loop over it must not add or remove items.
    const Items& ListOf(ItemType type) const;
    void AddItem(std::shared_ptr<Item> item);
    void RemoveItem(int64_t itemNo);
    void SetItems(const std::vector<const Items*>& lists);

    void ApplyStack(const ItemChange& change);
    void ApplyGear(const GearChange& change);

    // Indexed by the numeric value of ItemType, which therefore has to be below NumOfTypes_.
    Items _lists[size_t(ItemType::NumOfTypes_)];
    std::unordered_map<int64_t, std::shared_ptr<Item>> _byNo;
    std::unordered_map<int64_t, AttentionFlags> _attentionFlags;
    int _gearInventorySize = 200, _jewelInventorySize = 200, _costumeInventorySize = 200;
};
