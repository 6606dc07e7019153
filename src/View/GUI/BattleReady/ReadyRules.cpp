#include "View/GUI/BattleReady/ReadyRules.h"

#include "Framework/Settings/DeveloperConfig.h"
#include "Logic/Battle/BattleContext.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/BattleReady/PartyParams.h"

void readyrules::OpenParty(int partyType, StageId stageId)
{
    GuiManager::Get().LoadMainUi(
        PartySettingUiParam{.targetPartyType = partyType, .battleCtx = std::make_shared<BattleContext>(stageId)}, UiPush::Push);
}

void readyrules::Refuse(BattleStreakCancelReason reason, bool streakTells, std::string_view text)
{
    if (!BattleStreakStatus::TryStop(reason, streakTells))
        talk::Toast(text);
}

bool readyrules::HasEntriesLeft(int dailyLimit, int clearedToday)
{
    return dailyLimit == -1 || dailyLimit - clearedToday >= 1 || DeveloperConfig::Get().misc.dungeonFree;
}
