/*
 * Orders items by up to four steps, of which a later one counts only when the earlier ones tie.
 * Each item first gets a node with one key for each step, then the nodes are sorted, and at last
 * the items are moved back into the list. The keys are worked out beforehand because a sort
 * compares an item many times, and powers and option sums would be added up anew each time.
 */
#include "Logic/Item/ItemSorting.h"

#include "DB/CharacterDB.h"
#include "DB/ItemDef.h"
#include "DB/SoulstoneDB.h"
#include "Framework/Text/QvUtilText.h"
#include "Logic/Item/ItemUtil.h"
#include "Logic/Option/InventoryOption.h"

#include <algorithm>

namespace {
    constexpr size_t maxSteps = 4;

    // What an item is compared by, worked out once.
    struct SortNode {
        std::shared_ptr<Item> item;
        struct Key {
            int number = 0;
            std::string text;
        } keys[maxSteps];
    };

    int GetNumber(const Item& item, ItemSortType type)
    {
        using enum ItemSortType;
        // Used for items without a cached definition, which then sort by its default values
        // instead of reading through a null pointer.
        static const ItemDef unknown;
        const ItemDef& def = item.itemDefCache() ? *item.itemDefCache() : unknown;
        const SoulstoneDef* soulstone = def.type == ItemType::Soulstone ? SoulstoneDB::Get().FindDef(item.itemId) : nullptr;
        switch (type) {
        case Level: return item.lv;
        case Rarity: return soulstone ? soulstone->maxRarity : def.rarity;
        case Power: return ItemUtil::GetTotalPower(item);
        case Atk: return ItemUtil::GetSumItemOptVal(item, ItemOptType::AtkPower);
        case Def: return ItemUtil::GetSumItemOptVal(item, ItemOptType::DefPower);
        case Hp: return ItemUtil::GetSumItemOptVal(item, ItemOptType::Hp);
        case Crit: return ItemUtil::GetSumItemOptVal(item, ItemOptType::CriticalRate);
        case AtkSpeed: return 0;
        case JewelSlotType: return int(def.wear);
        case ItemMainOptVal: return item.mainOptValWithLv();
        case BirthGrade:
            return soulstone ? CharacterDB::Get().GetDef(CharacterDB::CharIdToMinRarityCharId(soulstone->baseCharId)).birthGrade
                             : def.rarity;
        default: QvDebug::Error(Format("Unhandled sortType found:{0}", type)); return 0;
        }
    }

    std::vector<ItemSortOP> StepsOf(ItemSortOption& option)
    {
        std::vector<ItemSortOP> steps = option.ops();
        // Cuts from the first None to the end: Power, None, Level leaves only Power. Without a
        // None, find returns the end and nothing is erased.
        steps.erase(std::ranges::find(steps, ItemSortType::None, &ItemSortOP::sortType), steps.end());
        // The keys of a node have room for maxSteps, so a longer list would write past them.
        steps.resize(std::min(steps.size(), maxSteps));
        return steps;
    }
}

IItemManager::Items SortItems(IItemManager::Items items, ItemType type, ItemSortOption* option)
{
    InventoryOption& chosen = InventoryOption::Get();
    const std::vector<ItemSortOP> steps = StepsOf(option ? *option
            : type == ItemType::Gear                     ? chosen.equipItemSortOption
                                                         : chosen.normItemSortOption);

    std::vector<SortNode> nodes(items.size());
    for (size_t i = 0; i < items.size(); i++) {
        nodes[i].item = std::move(items[i]);
        // Taken from the node, because items[i] is empty after the move.
        const Item& item = *nodes[i].item;
        for (size_t step = 0; step < steps.size(); step++)
            if (steps[step].sortType != ItemSortType::Name)
                nodes[i].keys[step].number = GetNumber(item, steps[step].sortType);
            else if (item.itemDefCache())
                nodes[i].keys[step].text = item.itemDefCache()->Name();
    }
    std::ranges::stable_sort(nodes, [&](const SortNode& a, const SortNode& b) {
        for (size_t i = 0; i < steps.size(); i++) {
            const auto order = steps[i].sortType == ItemSortType::Name ? TextUtil::CompareNames(a.keys[i].text, b.keys[i].text)
                                                                       : a.keys[i].number <=> b.keys[i].number;
            // Descending order swaps the test and not the items. Items that tie in every step fall
            // through to false both ways, as a strict order requires, and the stable sort then
            // leaves them as they came.
            if (order != 0)
                return steps[i].ascending ? order < 0 : order > 0;
        }
        return false;
    });
    // There is one node for each place in the list, so this fills it exactly.
    std::ranges::transform(nodes, items.begin(), [](SortNode& node) { return std::move(node.item); });
    return items;
}
