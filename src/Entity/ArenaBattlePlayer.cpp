/*
 * Finds and edits heroes and equipment within one battle snapshot. What lookups return has passed
 * through Linked, so it knows its snapshot and keeps it alive. A search without a match gives
 * null, except in GetItem, which throws.
 */
#include "Entity/ArenaBattlePlayer.h"

#include "Framework/Log/ExceptionUtil.h"

#include <algorithm>

std::shared_ptr<Character> ArenaBattlePlayer::GetCharacter(int index) const
{
    // A gap in the party gives null too, as Linked hands a null object back unchanged.
    return characters && index >= 0 && index < int(characters->size()) ? Linked((*characters)[index]) : nullptr;
}

std::shared_ptr<Character> ArenaBattlePlayer::FindColleague(int64_t charNo) const
{
    for (const auto& hero : GetColleagues())
        if (hero && hero->charNo == charNo)
            return hero;
    return nullptr;
}

std::shared_ptr<Item> ArenaBattlePlayer::FindItem(int64_t itemNo) const
{
    // Jewels and costumes are then not searched either.
    if (!gears)    // a snapshot without equipment
        return nullptr;
    for (const auto* items : {&gears, &jewels, &costumes})
        if (*items)
            for (const auto& item : **items)
                if (item && item->itemNo == itemNo)
                    return Linked(item);
    return nullptr;
}

std::shared_ptr<Item> ArenaBattlePlayer::GetItem(int64_t itemNo) const
{
    auto item = FindItem(itemNo);
    Require(item != nullptr, "Cannot Find ItemNo:{0}", itemNo);
    return item;
}

std::vector<ItemOptTypeAndVal> ArenaBattlePlayer::CalcSynergyStats(ICharacter& hero) const
{
    std::vector<ItemOptTypeAndVal> stats;
    // No stop at the first match: two entries for one hero add the options of both, unsummed.
    for (const Synergy& synergy : charSynergy)
        if (synergy.charNo == hero.charNo)
            for (const OptVal& option : synergy.val)
                stats.push_back({option.optType, option.optVal});
    return stats;
}

void ArenaBattlePlayer::AddCharacter(std::shared_ptr<Character> hero)
{
    if (!characters)
        characters.emplace();
    // Stored as it is; the link to this snapshot is made when the hero is asked for.
    characters->push_back(std::move(hero));
}

void ArenaBattlePlayer::RemoveCharacter(const std::shared_ptr<Character>& hero)
{
    if (!characters)
        return;
    // Compares addresses, so a linked pointer from GetCharacter matches the stored one. Erasing
    // moves later heroes down: index 3 becomes 2.
    const auto found = std::ranges::find(*characters, hero);
    if (found != characters->end())
        characters->erase(found);
}
