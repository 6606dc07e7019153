/*
 * Maps party types to a job and a skill condition, adds up a party's power, moves rented heroes
 * out of and into a guild war party, and splits the player's heroes into party members and others.
 * TakeOutRented and PutRentedBack belong together: the first notes each rented hero's slot in his
 * partyIndex, the second reads it from there.
 */
#include "Logic/Hero/PartyUtil.h"

#include "Logic/Hero/CharacterUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IPartyManager.h"

#include <utility>

namespace {
    struct Purpose {
        JobType job{};
        DungeonConditionFlags condition{};
    };
    using enum JobType;
    using enum DungeonConditionFlags;
    // The party type is the index, so the rows must keep the order of the enum. A row inserted in
    // the middle would shift the purpose of each later type.
    constexpr Purpose purposes[] = {
        // by CharacterPartyType
        {Explorer, Normal},
        {Gladiator, Arena},
        {Gladiator, Arena},
        {Conqueror, Guildwar},
        {DragonSlayer, Raid},
        {Gladiator, LostTower},
        {Conqueror, Guildwar},
        {Conqueror, Guildwar},
        {JobType::None, Normal},
        {DragonSlayer, Special_MonsterRush},
        {DragonSlayer, Boss},
        {Explorer, {}},
        {DragonSlayer, Raid},
        {JobType::None, Weekly},
        {JobType::None, Weekly},
        {JobType::None, Weekly},
    };

    // The cast turns a negative type into a huge number, so one comparison covers both ends: -1
    // gets the empty Purpose.
    Purpose GetPurpose(int partyType) { return size_t(partyType) < std::size(purposes) ? purposes[partyType] : Purpose{}; }
}

JobType PartyUtil::PartyType2JobType(int partyType) { return GetPurpose(partyType).job; }

DungeonConditionFlags PartyUtil::PartyTypeToDungeonCondition(int partyType) { return GetPurpose(partyType).condition; }

int PartyUtil::GetTotalPower(const Party& party, DungeonConditionFlags flags)
{
    int power = 0;
    for (int64_t charNo : party.charNos)
        if (const auto hero = charNo ? ICharacterManager::Get().FindPartyMember(charNo) : nullptr)
            power += CharacterUtil::GetTotalPower(*hero, flags);
    return power;
}

PartyUtil::Members PartyUtil::TakeOutRented(Members members)
{
    for (const auto& [charNo, hero] : ICharacterManager::Get().GetRentCharacters())
        if (const auto place = std::ranges::find(members, charNo); place != members.end()) {
            // Noted before the gaps are closed, so the index means the slot in the party as it was
            // handed in.
            hero->partyIndex = int(place - members.begin());
            *place = 0;
        }
    // Own heroes move up in their order. With 90 rented, {7, 90, 8, 9} becomes {7, 8, 9, 0}, and
    // 90 remembers slot 1.
    std::ranges::stable_partition(members, [](int64_t charNo) { return charNo != 0; });
    return members;
}

void PartyUtil::PutRentedBack(Members& members)
{
    std::vector<std::pair<int, int64_t>> rented;    // from left to right
    // Clamped so that any remembered index is a valid slot: -1 becomes 0.
    for (const auto& [charNo, hero] : ICharacterManager::Get().GetRentCharacters())
        rented.emplace_back(std::clamp(hero->partyIndex, 0, 3), charNo);
    // The leftmost must go in first, or a later insertion would push an already placed rented hero
    // to the right.
    std::ranges::sort(rented);
    // Each hero takes the slot and pushes its holder one further, until an empty slot or the end.
    // 90 at slot 1 turns {7, 8, 9, 0} into {7, 90, 8, 9}; in a full party the last hero drops out.
    for (auto [place, displaced] : rented)
        for (; displaced && place < std::ssize(members); place++)
            displaced = std::exchange(members[size_t(place)], displaced);
}

bool PartyUtil::IsPartyMember(int64_t charNo)
{
    static const std::vector<int> noParties{CharacterPartyType::GWarNomination, CharacterPartyType::Expedition};
    return IPartyManager::Get().FindPartyForChar(charNo, noParties) != nullptr;
}

bool PartyUtil::IsInCampaign(int64_t charNo)
{
    return IPartyManager::Get().GetParty(CharacterPartyType::Default)->Contains(charNo);
}

PartyUtil::HeroesByParty PartyUtil::GetHeroesByParty()
{
    HeroesByParty heroes;
    std::vector<std::pair<int, std::shared_ptr<Character>>> members;    // with their power
    for (const auto& hero : ICharacterManager::Get().GetCharactersSorted())
        if (IsPartyMember(hero->charNo))
            members.emplace_back(CharacterUtil::GetTotalPower(*hero), hero);
        else
            heroes.others.push_back(hero);
    // Compares the power alone, which was computed once per hero above. Equally strong heroes keep
    // the order of GetCharactersSorted.
    std::ranges::stable_sort(members, std::greater{}, [](const auto& member) { return member.first; });
    for (auto& [power, hero] : members)
        heroes.members.push_back(std::move(hero));
    return heroes;
}
