#include "View/Util/ViewRules.h"

#include "DB/CharacterDef.h"
#include "DB/MiscDB.h"
#include "View/Battle/BattleSceneManager.h"

bool GameViewUtil::IsGoingBattleOrShowingResult()
{
    const auto* battle = dynamic_cast<const BattleSceneManager*>(SceneManager::Instance.Get());
    return battle && battle->GetState() < BattleSceneManager::State::NoUse;
}

int GameViewUtil::GetRentVarSum(const CharacterDef& charDef, int charLv)
{
    MiscDB& rules = MiscDB::Inst();
    return rules.rentCharacterRarityPnts().at(size_t(charDef.rarity))
        + rules.rentCharacterGradePnts().at(size_t(charDef.birthGrade - 1)) + (charLv + 1) / 10;
}

SlotIdxPair GameViewUtil::WearType2WearSlotIdxPair(ItemWearType itemWearType)
{
    const bool isWorn = itemWearType >= ItemWearType::Helmet && itemWearType <= ItemWearType::Costume;
    return {isWorn ? int(itemWearType) : -1, -1};
}
