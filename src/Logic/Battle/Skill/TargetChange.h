#pragma once
#include "DB/BattleVocabulary.h"

// What it means that a skill chooses its target by itself: among whom, and by what.
struct TargetChangeTypeAttrib {
    TCTTeamType team{};
    TCTStatType stat{};
    TCTValueScope scope{};
    TCTExcludingMe me{};
    TargetChangeType confusionChangeType{};    // what a confused caster does instead

    bool KindOfActorStat() const { return stat >= TCTStatType::CurrHP && stat <= TCTStatType::DEF; }
};

namespace TargetChangeTypeUtil {
    constexpr int count = int(TargetChangeType::NumOfTypes_);
    extern const TargetChangeTypeAttrib attribs[count];                // by TargetChangeType
    const TargetChangeTypeAttrib& GetAttrib(TargetChangeType type);    // that of None for a type that is none
}
