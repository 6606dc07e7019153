/*
 * Lookups and lists here are built on a few virtual getters, so they work on whatever an
 * implementation holds. Lookups by charId narrow down the family's hero, and those by charNo try
 * the rented heroes before his own. The Get forms wrap the Find forms and add the throw.
 */
#include "Ports/ICharacterManager.h"

#include "Framework/Log/ExceptionUtil.h"

#include <algorithm>

std::shared_ptr<Character> ICharacterManager::FindCharacterByCharId(int charId) const
{
    const auto hero = FindCharacterRegardlessRarity(charId);
    return hero && hero->charId == charId ? hero : nullptr;
}

std::shared_ptr<Character> ICharacterManager::FindCharacterByCharIdOrUpperRarity(int charId) const
{
    const auto hero = FindCharacterRegardlessRarity(charId);
    // Within a family a larger charId counts as the higher rarity: asked for 101, a hero with 103
    // passes, one with 100 gives null.
    return hero && hero->charId >= charId ? hero : nullptr;
}

std::shared_ptr<Character> ICharacterManager::FindPartyMember(int64_t charNo) const
{
    // Both calls must return the same map, or the iterator can't be compared with end().
    const auto rented = GetRentCharacters().find(charNo);
    return rented == GetRentCharacters().end() ? FindCharacter(charNo) : rented->second;
}

std::shared_ptr<Character> ICharacterManager::GetCharacter(int64_t charNo) const
{
    const auto hero = FindPartyMember(charNo);
    Require(hero, "CharacterManager has not the charNo: {0}", charNo);
    return hero;
}

std::shared_ptr<Character> ICharacterManager::GetCharacterByCharId(int charId) const
{
    const auto hero = FindCharacterByCharId(charId);
    Require(hero, "CharacterManager has not the charId: {0}", charId);
    return hero;
}

ICharacterManager::Heroes ICharacterManager::GetCharacterList(const std::function<bool(ICharacter&)>& match) const
{
    Heroes heroes = GetCharacterList();
    // Works on a copy of the list; an entry that is null would crash here.
    std::erase_if(heroes, [&](const auto& hero) { return !match(*hero); });
    return heroes;
}

ICharacterManager::Heroes ICharacterManager::GetCharactersSorted(int battleType) const
{
    Heroes heroes = GetCharacterList(battleType);
    // Heroes with equal charId keep the order of the list.
    std::ranges::stable_sort(heroes, {}, &Character::charId);
    return heroes;
}

const ICharacterManager::RentedHeroes& ICharacterManager::GetRentCharacters() const
{
    // Static, because callers get a reference that must outlive the call.
    static const RentedHeroes none;
    return none;
}

std::vector<int64_t> ICharacterManager::GetRentHeroNoToArray() const
{
    std::vector<int64_t> charNos;
    for (const auto& [charNo, hero] : GetRentCharacters())
        charNos.push_back(charNo);
    return charNos;
}
