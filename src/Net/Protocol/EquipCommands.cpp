/*
 * Makes the offline answer for putting on and taking off items: the hero's new slots and the new
 * flags of the items. Both requests share Wear.
 */
#include "Net/Protocol/EquipCommands.h"

#include "Ports/ICharacterManager.h"

// What was in the slots is free before the new items are worn: it may be the same item.
static void Wear(UnifiedChanged& uc, const EquipCharacterItemParam& param)
{
    const auto hero = ICharacterManager::Get().GetCharacter(param.charNo);
    CharacterChange& change = uc.characters.emplace().emplace_back();
    change.charNo = param.charNo;
    auto& items = uc.equipItems.emplace();
    const auto mark = [&items](int64_t itemNo, int flags) {
        // Item number 0 is an empty slot and has no flags to change.
        if (itemNo) {
            items.emplace_back().itemNo = itemNo;
            items.back().flags = IntChange{flags};
        }
    };
    for (const EquipCharacterItem& slot : param.items) {
        change.equipItems.push_back({slot.idx, slot.itemNo});
        // The cast turns a negative slot into a huge number, which the comparison rejects. The
        // hero himself must exist.
        if (size_t(slot.idx) < hero->equipItems.size())
            mark(hero->equipItems[size_t(slot.idx)], 0);
    }
    for (const EquipCharacterItem& slot : param.items)
        mark(slot.itemNo, CompositionFlagType::EQUIPED);
}

void NetEquipAttach::DoRequestOffline() { Wear(*result.changed, param); }
void NetEquipDetach::DoRequestOffline() { Wear(*result.changed, param); }
