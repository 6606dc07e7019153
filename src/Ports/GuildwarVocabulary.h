#pragma once
#include "Engine/Base/Registry.h"

// Words that the guild war's rules, commands and screens share.

ENUM(GwarResType, int, Supply, Mana, TechPnt, Diplomacy, Growth, Stability)    // only the first three grow with time

// Why a weapon or a defence can't be used on a tile.
ENUM(GwarWeaponForbidReason, int, None, NotToAllySpot, NotToEnemySpot, NotLeaned, NotCoolDown, NotToUnOccuSpot, NotToBase,
    NotToShieldSpot, NotAdjOppySpot, NotConnectedToBase, NotCurrStandSpot, OnlyAllySlot, OnlyEnemySlot, NotToGroundSpot,
    NotToMonster)

// Bits of GwarTechDef::flags.
ENUM(GwarWeaponFlagType, int, CanUseOnAllySpot, CanUseOnEnemySpot, CanUseOnNeutralSpot, CanUseOnGroundSpot)

namespace GwarConst {
    constexpr int maxTeams = 8;
    constexpr int64_t shieldDurationTime = 60'000, shieldDurationTimeOffline = 10'000;    // milliseconds
    constexpr int MoveCostSupplies = 5;                                                   // for one step
    constexpr int NumOfActiveTechs = 8;
    constexpr int64_t UnitTimeForResInc = 60'000;    // resources grow by so much in this time
    constexpr int firstPortalMonster = 704;          // the spots 700 to 703 are the map's own beasts
    constexpr int lastPlunderedTeam = 3;             // a spot whose pluderageTeam is greater is being plundered
}
