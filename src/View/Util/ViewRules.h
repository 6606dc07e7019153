#pragma once
#include "DB/BattleVocabulary.h"
#include "Framework/Math/SmallTypes.h"
#include "Logic/Guild/GuildUtil.h"

// Small questions that several screens ask.
namespace GameViewUtil {
    bool IsGoingBattleOrShowingResult();
    using GuildUtil::GetRentVarSum;
    SlotIdxPair WearType2WearSlotIdxPair(ItemWearType itemWearType);    // -1, -1 for what isn't worn
}
