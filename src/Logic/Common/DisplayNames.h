#pragma once
#include "DB/BattleVocabulary.h"

// What players read for the members of some enumerations, in the language of the moment. Numbers without a name give no text.

namespace StageTypeS {
    const std::string& GetTypeString(StageType type);
    std::string_view GetTypeStringForTool(StageType type);    // always the plain Korean name
}
namespace BirthGradeFilterS {
    const std::string& GetTypeString(BirthGrade grade);
}    // None: all heroes
namespace ItemRarityNames {
    const std::string& GetTypeString(int rarity);
}
namespace StageDificultyTypeName {
    const std::string& GetTypeString(int difficulty);
    inline const std::string& GetTypeString(StageDifficultyType difficulty) { return GetTypeString(int(difficulty)); }
}
namespace CharacterPartyTypeNames {
    std::string GetPartyName(int partyType);
}
namespace JobNames {
    std::string GetJobName(int jobType);
}

// Why a hero cannot join a party.
ENUM(CharacterBannedReason, int, None, LostTowerRule, ExpeditionPlaying, MonsterRush)
namespace CharacterBannedReasonMsgs {
    std::string GetMsg(CharacterBannedReason reason);
}
