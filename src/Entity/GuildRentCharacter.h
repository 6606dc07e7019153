#pragma once
#include "Engine/Base/Registry.h"

// A hero that a member of the guild lends, as lists show it.
struct GuildRentCharacterSimple {
    int64_t charNo = 0;
    int charId = 0, lv = 0, grade = 0;
    std::string ownerName;
    int power = 0, used = 0;
    FIELDS(GuildRentCharacterSimple, charNo, charId, lv, grade, ownerName, power, used)
};

struct GuildRentCharacterRank {
    int rank = 0, stoneId = 0;    // the hero's soul stone
    int rentCnt = 0;
    FIELDS(GuildRentCharacterRank, rank, stoneId, rentCnt)
};

// Puts a hero into a lending slot; charNo -1 takes out who stands there, with what he earned.
struct RegisterCharacter {
    int idx = 0;
    int64_t charNo = 0;
    FIELDS(RegisterCharacter, idx, charNo)
};
