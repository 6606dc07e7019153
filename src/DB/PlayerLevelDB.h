#pragma once
#include "DB/LevelDB.h"

// A level of the player with what it brings.
struct PlayerLevelDef {
    int id = 0, exp = 0;
    int charLvLimit = 0;    // the highest level of heroes
    int Stamina = 0, StaminaUp = 0;
    FIELDS(PlayerLevelDef, id, exp, charLvLimit, Stamina, StaminaUp)

    // What the level opens. Not every level has the first and the third text.
    std::string Desc() const;
    std::string Desc2() const;
    std::string Desc3() const;
};

class PlayerLevelDB : public LevelDB<PlayerLevelDB, PlayerLevelDef> {
public:
    static constexpr char expError[] = "There is an error with 'lv and exp'.";
};
