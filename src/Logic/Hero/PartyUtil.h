#pragma once
#include "DB/SkillDef.h"
#include "Entity/Character.h"
#include "Ports/Party.h"

// What a party's purpose means for its heroes: which job is good at it, and which of their skills work there.
namespace PartyUtil {
    JobType PartyType2JobType(int partyType);
    DungeonConditionFlags PartyTypeToDungeonCondition(int partyType);
    int GetTotalPower(const Party& party, DungeonConditionFlags flags);

    // Heroes that others have lent fight in a party of the guild war, but no stored party holds them: the hero manager remembers
    // their places.
    using Members = std::array<int64_t, 4>;    // 0: an empty place
    Members TakeOutRented(Members members);
    void PutRentedBack(Members& members);    // whom they displace moves on

    // The player's heroes as barracks and arrows show them: those in a party with the strongest first, then the others by charId.
    // Nominations for the guild war and expeditions are no parties here.
    struct HeroesByParty {
        std::vector<std::shared_ptr<Character>> members, others;
    };
    bool IsPartyMember(int64_t charNo);
    bool IsInCampaign(int64_t charNo);    // parties of other places keep their first heroes until the player changes them
    HeroesByParty GetHeroesByParty();
}
