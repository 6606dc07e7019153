#pragma once
#include "DB/DBBase.h"
#include "DB/ItemDef.h"

#include <unordered_set>

// Every item by its id, whatever table it stands in. It has no file: it asks the table of the item's kind.
class ItemDB : public DictionaryDB<ItemDB, ItemDef> {
public:
    static constexpr DbId dbId = DbId::InvalidId;

    // Gear and costumes are given as the GearItemDef and CostumeItemDef that they are.
    const ItemDef* FindDef(int id) override;
    // An unknown id is reported once and gives an item with the name "(null)".
    const ItemDef& GetDef(int id) override { return GetDefOr(id, "Invalid ItemId: ", true); }
    const ItemDef& GetDef2(int id) { return GetDefOr(id, "ItemDB - Invalid id: ", false); }

    static ItemType GetItemType(int id) { return ItemType(id / 100000); }
    static std::string GetLocalizedItemName(int id);
    static std::string GetLocalizedItemDesc(int id);
    static std::string GetLocalizedItemDesc2(int id);

private:
    const ItemDef& GetDefOr(int id, const char* report, bool showsBox);
    template<class KindDB> const ItemDef* FindView(int id, ItemType type);

    std::unordered_set<int> _invalidIdList;
};
