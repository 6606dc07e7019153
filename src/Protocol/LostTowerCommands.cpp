/*
 * Fills the battle requests of the tower and handles the replies that need more than storing the
 * status: a reset notice, a buff error, a repeated status event.
 */
#include "Protocol/LostTowerCommands.h"

#include "DB/I18N.h"
#include "Logic/LogicEvents.h"
#include "Net/NetLog.h"
#include "Ports/INetScreens.h"

NetEnterLostTowerBattle::NetEnterLostTowerBattle(StageDifficultyType difficulty, const Party& party)
    : NetProtocolGeneric(RestUri2::EnterLostTower)
{
    param.battleLv = int(difficulty);
    param.party.assign(party.charNos.begin(), party.charNos.end());
    param.leaderNo = party.leaderNo;
    param.guardianNo = party.guardianNo;
    // Set by hand, since this is not a LostTowerCommand, whose constructor would do it.
    param.dayNo = ILostTowerManager::Get().GetDayNo();
}

NetErrorResult NetEnterLostTowerBattle::DefaultErrorProcess(const NetError& error)
{
    // The error is logged; no message box is opened here.
    NetLog::Warn(error.description);
    return NetErrorResult::None;
}

NetExitLostTowerBattle::NetExitLostTowerBattle(VictoryType victoryType, std::vector<LostTowerCharInfo> party,
    std::vector<LostTowerCharInfo> enemy, int timeSecLeft, std::shared_ptr<SvCombatLog> combatLog)
    : LostTowerCommand(RestUri2::ExitLostTower)
{
    param.exitType = int(victoryType);
    param.party = std::move(party);
    param.enemy = std::move(enemy);
    param.remainTime = timeSecLeft;
    param.combatLog = std::move(combatLog);
}

void NetExitLostTowerBattle::HandleResult()
{
    // The warning does not end the handling: the status in the reply is still stored below.
    if (result.warning == WarningCode::ResetContent)
        INetScreens::Get().ShowSystemMsgBox({.title = Tr("던전타입_심연의나락"), .text = Tr("초기화_및_재입장_알림")});
    LostTowerCommand::HandleResult();
}

NetErrorResult NetLostTowerSelectBuff::OnNetError(const NetError& error)
{
    // This one error gets its own message and is then discarded; others come back as None.
    if (error.code != ErrorCode::ERROR_LOSTTOWER_NOT_BUFF_FLOOR)
        return NetErrorResult::None;
    INetScreens::Get().ShowSystemMsgBox({.title = Tr("오류"), .text = Tr("버프_오류")});
    return NetErrorResult::Discard;
}

void NetLostTowerGetTreasureBoxAccReward::HandleResult()
{
    // The status is stored before the event, so that listeners read the new one.
    LostTowerCommand::HandleResult();
    LogicEvents::onLostTowerStatusModified();    // once more: the reward that was taken is gone from the list
}
