/*
 * Fills one row of a level list from a stage's definition and the player's record of it; the lock
 * test is static, so it can be asked without a row.
 */
#include "View/GUI/BattleReady/SDStageThumbUi.h"

#include "DB/I18N.h"
#include "DB/RewardGroupDB.h"
#include "DB/StageDB.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Framework/Text/Format.h"
#include "Ports/IWorldManager.h"

COMPONENT(SDStageThumbUi)

// The three levels of a dungeon share its name, which stands beside them.
static std::string GetTitle(const StageDef& stage)
{
    static constexpr std::string_view levels[] = {"쉬움", "보통", "어려움"};
    // The last two digits of the id give the level: an id ending in 02 takes levels[1], while one
    // ending in 00 or 04 falls back to the stage's own name.
    const int level = stage.id % 100;
    const bool hasLevels = stage.type == StageType::Boss || stage.type == StageType::Special;
    return hasLevels && level >= 1 && level <= 3 ? Tr(levels[level - 1]) : stage.Name();
}

bool SDStageThumbUi::IsUnlocked(const StageDef& stage)
{
    // A prevStageId of -1 means that nothing has to be cleared first.
    return stage.prevStageId == -1 || IWorldManager::Get().GetStage(stage.prevStageId)->clearCount > 0
        || DeveloperConfig::Get().misc.contentsUnlock;
}

void SDStageThumbUi::UpdateThumbUi(const StageDef& stage, bool isSelected)
{
    const bool isUnlocked = IsUnlocked(stage);
    _rockSp->SetActive(!isUnlocked);
    _starUi->SetActive(isUnlocked);
    _selectedSp->SetActive(isSelected);
    _titleLb->SetText(GetTitle(stage));
    _levelLb->SetText(stage.stageLv == -1 ? "" : Format("Lv {0}", stage.stageLv));
    const int stars = IWorldManager::Get().GetStage(stage.id)->clearGrade;
    for (size_t i = 0; i < _starSpArray.size(); i++)
        _starSpArray[i]->SetActive(stars >= int(i) + 1);

    // The hardest fight against a boss shows what it is worth.
    const bool isHardBoss = stage.type == StageType::Boss && stage.id % 100 == 3 && !stage.rewItemID.empty();
    // Only the first reward group counts. An id without a definition gives null, which hides the
    // entry.
    const RewardGroupDef* reward = isHardBoss ? RewardGroupDB::Get().FindDef(stage.rewItemID[0]) : nullptr;
    _rewardEntryUi->SetActive(reward);
    if (reward)
        _rewardEntryUi->Setup(*reward);
}
