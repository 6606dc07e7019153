#pragma once
#include "DB/BattleVocabulary.h"
#include "Framework/Math/SmallTypes.h"

struct CharacterDef;

// Small questions that several screens ask.
namespace GameViewUtil {
    bool IsGoingBattleOrShowingResult();
    int GetRentVarSum(const CharacterDef& charDef, int charLv);    // what a hero is worth to others of the guild; levels from 0
    SlotIdxPair WearType2WearSlotIdxPair(ItemWearType itemWearType);    // -1, -1 for what isn't worn
}
