/*
 * Works out how the member list of a party changes, without storing or sending anything. An empty
 * place is 0 throughout, so FindPlace with 0 gives the first free one. Add and Remove both close
 * the gaps and then sort for the dungeon's condition, so a hero's place may differ afterwards and
 * callers must not keep an old index.
 */
#include "View/GUI/BattleReady/PartyEditing.h"

#include "DB/CharacterDB.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Ports/ICharacterManager.h"

#include <utility>

using partyediting::Members;

int partyediting::FindPlace(const Members& members, int64_t charNo)
{
    const auto found = std::ranges::find(members, charNo);
    return found == members.end() ? -1 : int(found - members.begin());
}

bool partyediting::HasHeroOfSameName(const Members& members, int charId)
{
    // Names are compared and not ids, so two definitions that share a name count as the same hero.
    const std::string& name = CharacterDB::Get().GetDef(charId).Name();
    return std::ranges::any_of(members, [&](int64_t charNo) {
        const auto hero = charNo ? ICharacterManager::Get().FindPartyMember(charNo) : nullptr;
        return hero && hero->charDefCache()->Name() == name;
    });
}

static Members CloseRanks(const Members& members)
{
    // Starts with zeros, so what isn't copied is empty: {0, 7, 0, 9} becomes {7, 9, 0, 0}.
    Members closed{};
    std::ranges::copy_if(members, closed.begin(), [](int64_t charNo) { return charNo != 0; });
    return closed;
}

Members partyediting::Add(const Members& members, int64_t charNo, DungeonConditionFlags condition)
{
    Members changed = CloseRanks(members);
    // If the party is full the hero is left out without notice, so callers look for an empty place
    // first.
    if (const int place = FindPlace(changed, 0); place >= 0)
        changed[size_t(place)] = charNo;
    CharacterUtil::SortPartyList(changed, condition);
    return changed;
}

Members partyediting::Remove(Members members, int place, DungeonConditionFlags condition)
{
    members[size_t(place)] = 0;
    members = CloseRanks(members);
    CharacterUtil::SortPartyList(members, condition);
    return members;
}

std::vector<int64_t> partyediting::FindFallen(const std::vector<LostTowerCharInfo>& heroes)
{
    std::vector<int64_t> fallen;
    // Heroes who aren't in the list have no entry to check and so don't count as fallen.
    for (const LostTowerCharInfo& hero : heroes)
        if (hero.hp == 0)
            fallen.push_back(hero.charNo);
    return fallen;
}

bool partyediting::CouldBeFuller(const Party& party, const std::vector<int64_t>& bannedCharNos)
{
    return party.GetValidCharCnt() < 4
        && !ICharacterManager::Get()
                .GetCharacterList([&](ICharacter& hero) {
                    return !party.Contains(hero.charNo) && !std::ranges::count(bannedCharNos, hero.charNo);
                })
                .empty();
}
