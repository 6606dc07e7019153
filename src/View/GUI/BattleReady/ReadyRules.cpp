#include "View/GUI/BattleReady/ReadyRules.h"

#include "Framework/Settings/DeveloperConfig.h"
#include "Logic/Battle/BattleContext.h"
#include "Logic/Stage/StageUtil.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/BattleReady/PartyParams.h"

void readyrules::OpenParty(int partyType, StageId stageId)
{
    UiCtrl::GoTo(PartySettingUiParam{.targetPartyType = partyType, .battleCtx = std::make_shared<BattleContext>(stageId)});
}

void readyrules::Refuse(BattleStreakCancelReason reason, bool streakTells, std::string_view text)
{
    if (!BattleStreakStatus::TryStop(reason, streakTells))
        talk::Toast(text);
}

bool readyrules::HasEntriesLeft(const StageDef& stage)
{
    return StageUtil::GetDungeonEntranceDailyLimit(stage) == -1 || StageUtil::CountEntriesLeft(stage) > 0
        || DeveloperConfig::Get().misc.dungeonFree;
}
