#pragma once
#include "DB/BattleVocabulary.h"
#include "Engine/Base/Vec.h"

// The words of the battle in the player's language, and their icons and colours.

struct BattleTypeS {
    static std::string GetTypeString(BattleType type);
    static std::string GetTypeString(BattleTypeMask mask);    // "Defender, Attacker", or all
    static std::string GetBattleTypeSpriteName(BattleType type);
};
struct JobTypeS {
    static std::string GetTypeString(JobType type);
    static Color GetTypeColor(JobType type);
};
struct DamageTypeS {
    static std::string GetTypeString(DmgPowerType type);
};
struct CCTypeS {
    static std::string GetTypeString(CCType type);
};
struct ImmuneTypeS {
    static std::string GetTypeString(ImmunityType type);
};
