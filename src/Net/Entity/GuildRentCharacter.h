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
