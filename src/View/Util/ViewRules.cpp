/*
 * Answers whether the current scene is a battle in a state before NoUse, and which slot belongs to
 * a wear type.
 */
#include "View/Util/ViewRules.h"

#include "View/Battle/BattleSceneManager.h"

bool GameViewUtil::IsGoingBattleOrShowingResult()
{
    const auto* battle = dynamic_cast<const BattleSceneManager*>(SceneManager::Instance.Get());
    return battle && battle->GetState() < BattleSceneManager::State::NoUse;
}

SlotIdxPair GameViewUtil::WearType2WearSlotIdxPair(ItemWearType itemWearType)
{
    // Depends on the enum's order: everything from Helmet to Costume counts as worn.
    const bool isWorn = itemWearType >= ItemWearType::Helmet && itemWearType <= ItemWearType::Costume;
    return {isWorn ? int(itemWearType) : -1, -1};
}
