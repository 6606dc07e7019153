#pragma once
#include "Logic/Option/GameOption.h"

class GuildOption : public GameOptionBase<GuildOption> {
public:
    int guildTier = 0;    // the last one that the player has seen

private:
    FIELDS_ON(GuildOption, GameOption, guildTier)
};
