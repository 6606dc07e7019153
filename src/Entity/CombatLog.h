#pragma once
#include "Engine/Base/Registry.h"

// One hit of a battle: who hit whom, with which stats and status effects, and what came of it. The battle fixes the order
// of the numbers.
struct SvActorCombatLog {
    int caCharId = 0;    // the caster
    std::vector<int64_t> caStats;
    std::vector<std::vector<int>> caBuffs;
    int taCharId = 0;    // its target
    std::vector<int64_t> taStats;
    std::vector<std::vector<int>> taBuffs;
    std::vector<int64_t> combat;
    FIELDS(SvActorCombatLog, caCharId, caStats, caBuffs, taCharId, taStats, taBuffs, combat)
};

// The report of a battle, by which the server judges whether it was fair.
struct SvCombatLog {
    int cver = 0;                                             // version of the client
    std::string bver;                                         // and of its bundles
    int64_t startTime = 0;                                    // what the battle's timer showed
    int playTime = 0;                                         // seconds
    int64_t taPlayerNo = 0;                                   // the opposing player
    int64_t pow = 0;                                          // the hardest hit of the own heroes since the login
    std::vector<std::shared_ptr<SvActorCombatLog>> actors;    // the first hit of each side; none: it never hit
    std::vector<std::vector<int>> castTimes;                  // seconds at which each hero's first skills were cast
    FIELDS(SvCombatLog, cver, bver, startTime, playTime, taPlayerNo, pow, actors, castTimes)
};

// The box that an enemy drops.
ENUM(FieldDropBoxType, int, Wood, Silver, Gold, NumOfTypes)
