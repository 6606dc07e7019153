#pragma once
#include "Logic/Option/GameOption.h"

class GuildOption : public GameOptionBase<GuildOption> {
public:
    int guildTier = 0;    // the last one that the player has seen; 0: none yet

private:
    FIELDS_ON(GuildOption, GameOption, guildTier)
};
