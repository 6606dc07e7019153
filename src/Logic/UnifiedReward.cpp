/*
 * Turns the optional parts of a server change into plain lists of currencies, items and heroes for
 * display. Amounts come from the change itself, while stack items and heroes are looked up by
 * number in their managers, so those must know them already.
 */
#include "Logic/UnifiedReward.h"

#include "Ports/ICharacterManager.h"
#include "Ports/IItemManager.h"

namespace {
    // Gear and jewels come piece by piece, whatever their stack says.
    bool IsPiece(int itemId) { return itemId >= 100000 && itemId <= 299999; }

    template<class Change> void AddStacks(UnifiedReward& reward, const std::optional<std::vector<Change>>& changes)
    {
        // Gains only: a delta of -3, as when material is used up, adds no entry.
        if (changes)
            for (const Change& change : *changes)
                if (change.itemNo > 0 && change.stack && change.stack->delta >= 1)
                    reward.item.push_back({IItemManager::Get().FindItem(change.itemNo), change.stack->delta});
    }
}

UnifiedReward NetLogic::ExtractReward(const UnifiedChanged& changed)
{
    using enum UnifiedReward::ValueType;
    UnifiedReward reward;
    // Unlike a stack, a currency is listed with whatever delta it has.
    for (const auto& [kind, change] : {std::pair(GOLD, &changed.gold), {CASH, &changed.cash}, {MILEAGE, &changed.mileage}})
        if (*change)
            reward.value.push_back({kind, (*change)->delta});
    AddStacks(reward, changed.stackItems);
    AddStacks(reward, changed.sieges);
    if (changed.addItems)
        for (const auto& item : *changed.addItems)
            reward.item.push_back({item, IsPiece(item->itemId) ? 1 : item->stack});
    if (changed.addCharacters)
        for (const auto& hero : *changed.addCharacters)
            reward.character.push_back(ICharacterManager::Get().FindCharacter(hero->charNo));
    return reward;
}
