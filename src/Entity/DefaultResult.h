#pragma once
#include "Engine/Base/Registry.h"

struct UnifiedChanged;
// Without this, who reads or writes a reply but doesn't include the record would take it for an asset, and leave it out.
template<> inline constexpr Kind registry_detail::numberKind<UnifiedChanged> = Kind::Record;

// What every reply carries.
struct DefaultResult {
    int64_t warning = 0;                        // bits of WarningCode
    int result = 0;                             // 0: done; the rest is up to the command
    std::shared_ptr<UnifiedChanged> changed;    // of the player's state
    FIELDS(DefaultResult, warning, result, changed)
};

// A hero that a guild member put to train. It also comes inside a change of the guild.
struct TrainingCenterRegCharacterResult : DefaultResult {
    int slotNum = 0;
    int64_t characterId = 0;    // its charNo
    int sheetId = 0;            // the kind of training
    FIELDS_ON(TrainingCenterRegCharacterResult, DefaultResult, slotNum, characterId, sheetId)
};
