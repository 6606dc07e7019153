#pragma once
#include <array>
#include <cstddef>
#include <cstdint>
#include <vector>

enum class MonsterRushType { None, BattleGroup, SupportGroup, TraineeGroup };

// Who stands behind a place in the party of the monster rush: a hero who fights, three who support him, and a trainee.
struct MonsterRushHeroes {
    static constexpr size_t battle = 0, trainee = 4;

    int Slot = -1;                   // the place in the party
    std::array<int64_t, 5> Ids{};    // 0: nobody

    bool operator==(const MonsterRushHeroes&) const = default;

    static MonsterRushType GetGroupOf(int position);
    // Support heroes take the first free place.
    void Add(int64_t charNo, MonsterRushType group);
};

// A group follows its fighting hero to his new place in the party.
std::vector<MonsterRushHeroes> FollowParty(const std::vector<MonsterRushHeroes>& groups, const std::array<int64_t, 4>& members);
