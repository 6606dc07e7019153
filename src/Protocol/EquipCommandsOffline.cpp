/*
 * Answers the requests to put on and take off gear or costumes without a server. Both go through
 * Answer, which finds what is in the slots now, destroys it or takes payment for its removal, and
 * has Wear record the new state. The results are gathered in one UnifiedChanged.
 */
#include "Protocol/EquipCommands.h"

#include "DB/ItemBreakDB.h"
#include "DB/ItemDB.h"
#include "DB/MiscDB.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IItemManager.h"
#include "Protocol/ItemCommands.h"
#include "Protocol/UnifiedChangedUtil.h"

#include <algorithm>
#include <utility>

// ---- Without a server ----

using Items = std::vector<std::shared_ptr<Item>>;

static Items FindReplaced(const EquipCharacterItemParam& param)
{
    const auto hero = ICharacterManager::Get().GetCharacter(param.charNo);
    Items replaced;
    for (const EquipCharacterItem& slot : param.items)
        if (size_t(slot.idx) < hero->equipItems.size())
            if (const auto item = IItemManager::Get().FindItem(hero->equipItems[size_t(slot.idx)]))
                replaced.push_back(item);
    return replaced;
}

// In release stones, or in gold.
static void PayForTakingOff(UnifiedChanged& uc, const Items& items, int64_t stoneNo)
{
    // Both sums are made, but one at most is paid. Two items at 100 gold and 2 stones each cost
    // 200 gold, or 4 stones if a stone was named. If the stones come to 0, taking off is free.
    int gold = 0, stones = 0;
    for (const auto& item : items) {
        const size_t rarity = size_t(ItemDB::Get().GetDef(item->itemId).rarity);
        gold += MiscDB::Get().unequipGearGold().at(rarity);
        stones += MiscDB::Get().unequipGearItem().at(rarity);
    }
    if (stoneNo == 0)
        UnifiedChangedUtil::ModifyGold(uc, -gold);
    else if (stones > 0)
        UnifiedChangedUtil::RemoveItem(uc, stoneNo, stones);
}

static void Break(UnifiedChanged& uc, const Items& items)
{
    for (const auto& item : items) {
        // An item without a break definition yields nothing here but is removed all the same.
        if (ItemBreakDB::Get().FindDef(item->itemId))
            BreakOffline(uc, *item);
        UnifiedChangedUtil::FreeJewels(uc, *item);
        UnifiedChangedUtil::RemoveItem(uc, item->itemNo, 1);
    }
}

// What was in the slots is free before the new items are worn: it may be the same item.
static void Wear(UnifiedChanged& uc, const EquipCharacterItemParam& param, const Items& free)
{
    // characters is started afresh, while equipItems is created just when no earlier step has
    // filled it.
    CharacterChange& change = uc.characters.emplace().emplace_back();
    change.charNo = param.charNo;
    if (!uc.equipItems)
        uc.equipItems.emplace();
    const auto mark = [&uc](int64_t itemNo, int flags) {
        uc.equipItems->emplace_back().itemNo = itemNo;
        uc.equipItems->back().flags = IntChange{flags};
    };
    // Replacing item 7 with item 9 marks 7 with 0 first and then 9 as EQUIPED.
    for (const auto& item : free)
        mark(item->itemNo, 0);
    for (const EquipCharacterItem& slot : param.items) {
        change.equipItems.push_back({slot.idx, slot.itemNo});
        if (slot.itemNo)
            mark(slot.itemNo, CompositionFlagType::EQUIPED);
    }
}

// Both commands have the same path and parameters. Without an item to put on it is the one that takes off.
static void Answer(UnifiedChanged& uc, const EquipCharacterItemParam& param, bool isCostume)
{
    Items replaced = FindReplaced(param);
    // One slot with an item is enough to make the whole request one that puts on.
    const bool isWearing = std::ranges::any_of(param.items, [](const EquipCharacterItem& slot) { return slot.itemNo != 0; });
    // The exchange leaves replaced empty, so Wear doesn't mark items as free that Break has just
    // removed.
    if (isWearing && !param.unequip)
        Break(uc, std::exchange(replaced, {}));
    else if (!isWearing || !isCostume)    // another costume costs nothing
        PayForTakingOff(uc, replaced, param.gearLiftNo);
    Wear(uc, param, replaced);
}

// Any path other than the one for gear counts as a costume.
void NetEquipAttach::DoRequestOffline() { Answer(*result.changed, param, protocolId != RestUri2::EquipCharacterGear); }
void NetEquipDetach::DoRequestOffline() { Answer(*result.changed, param, protocolId != RestUri2::EquipCharacterGear); }
