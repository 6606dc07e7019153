#pragma once
#include <cstdint>
#include <string>
#include <vector>

struct ArenaEnemy;

// A hero of a player who stands in a ranking.
struct RankedHero {
    int charId = 0;    // 0: an empty slot
    int lv = 0, power = 0, grade = 0;
};

// Somebody in a ranking, or an opponent that it offers.
struct RankedPlayer {
    std::string playerName;
    int lv = 0;
    int ranking = -1;    // -1: none
    int power = 0;       // of his heroes together
    std::string guildName, selfIntroduction;
    int64_t uid = 0;
    std::vector<RankedHero> heroes;    // by party slot
    int guardianId = 0, guardianLv = 0;
    int portraitId = 0, badge = 0, nobility = 0;
    int leaderIdx = -1;    // in the party

    void Take(const ArenaEnemy& enemy);    // as the server's lists tell of him

    // A player of whom nobody knows the party.
    static std::vector<RankedHero> UnknownParty() { return std::vector<RankedHero>(4, {.charId = 0, .lv = 1, .power = 100}); }
};
