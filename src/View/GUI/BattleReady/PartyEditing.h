#pragma once
#include "Entity/LostTower.h"
#include "Logic/Hero/PartyUtil.h"

enum class DungeonConditionFlags : int;

// How the members of a party change.
namespace partyediting {
    using PartyUtil::Members, PartyUtil::PutRentedBack, PartyUtil::TakeOutRented;

    int FindPlace(const Members& members, int64_t charNo);    // -1: none
    bool HasHeroOfSameName(const Members& members, int charId);

    // The others close ranks, defenders in front.
    Members Add(const Members& members, int64_t charNo, DungeonConditionFlags condition);
    Members Remove(Members members, int place, DungeonConditionFlags condition);

    std::vector<int64_t> FindFallen(const std::vector<LostTowerCharInfo>& heroes);    // in the lost tower

    // A hero waits who could fill an empty place.
    bool CouldBeFuller(const Party& party, const std::vector<int64_t>& bannedCharNos);
}
