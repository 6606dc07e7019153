#pragma once
#include "Net/Entity/LostTower.h"
#include "Ports/Party.h"

enum class DungeonConditionFlags : int;

// How the members of a party change. Rented heroes are known to the client only: the hero manager remembers their places, and the
// server's party leaves them out.
namespace partyediting {
    using Members = std::array<int64_t, 4>;    // 0: an empty place

    int FindPlace(const Members& members, int64_t charNo);    // -1: none
    bool HasHeroOfSameName(const Members& members, int charId);

    // The others close ranks, defenders in front.
    Members Add(const Members& members, int64_t charNo, DungeonConditionFlags condition);
    Members Remove(Members members, int place, DungeonConditionFlags condition);

    Members TakeOutRented(Members members);    // and remembers where they stood
    void PutRentedBack(Members& members);      // whom they displace moves on

    std::vector<int64_t> FindFallen(const std::vector<LostTowerCharInfo>& heroes);    // in the lost tower

    // A hero waits who could fill an empty place.
    bool CouldBeFuller(const Party& party, const std::vector<int64_t>& bannedCharNos);
}
