#pragma once
#include "Engine/Base/Registry.h"

// The ways to fight beside the campaign. The first five are lobbies of SpecialLobbyDB.
ENUM(SpecialLobbyType, int, None = -1, Gold = 1, Escort, Purify, MonsterRush, Castle, WeeklyDungeon, LostTower, Arena, Elemental)
