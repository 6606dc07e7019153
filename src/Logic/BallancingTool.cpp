/*
 * Ends a measured streak once it holds enough battle results.
 */
#include "Logic/BallancingTool.h"

#include "Logic/BattleStreakStatus.h"

bool BallancingTool::IsTestCompleted()
{
    return IsMeasuring() && int(BattleStreakStatus::GetBattleResults().size()) >= battleStreakCnt.GetValue();
}
