#pragma once
#include "Entity/Inventory.h"

#include <algorithm>
#include <array>

// The heroes that the player sends into one kind of content.
struct Party {
    std::array<int64_t, 4> charNos{};    // by slot, 0: empty
    int64_t guardianNo = 0, leaderNo = 0;
    int type = CharacterPartyType::Default;

    int GetValidCharCnt() const { return int(4 - std::ranges::count(charNos, 0)); }
    bool Contains(int64_t charNo) const { return charNo && std::ranges::count(charNos, charNo); }
    Party WithoutLeaders() const { return {.charNos = charNos, .type = type}; }    // neither guardian nor leader
};
