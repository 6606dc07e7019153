#pragma once
#include "Engine/Base/Registry.h"

// What earns a guild member nobility points.
ENUM(PlayerGuildNobilityPntIdx, int, Guildwar, Donation, Raid, Attention, MakeOffenseSiege, MakeDefenseSiege, TrainingHelp)
