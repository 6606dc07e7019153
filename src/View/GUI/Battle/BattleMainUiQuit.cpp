#include "DB/I18N.h"
#include "Framework/Time/TimeSystem.h"
#include "Logic/Battle/BattleContext.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "Logic/BattleStreakStatus.h"
#include "Net/Networks.h"
#include "Net/Protocol/BattleCommands.h"
#include "Net/Protocol/NetBehaviour.h"
#include "View/Battle/BattleSceneManager.h"
#include "View/Battle/IBattleDialog.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Battle/BattleMainUi.h"
#include "View/GUI/Battle/BattlePausePopupUi.h"

// ---- The pause ----

void BattleMainUi::HandleClickOptionBt()
{
    if (!IBattleSimulator_::Instance || Battle().GetVictory() != VictoryType::None
        || GuiManager::Get().FindUi(UiId::BattlePausePopupUi))
        return;
    TimeSystem::Instance->Pause();
    const Ref<UiCtrl> popup = GuiManager::Get().ShowPopup(UiId::BattlePausePopupUi);
    if (!popup)
        return TimeSystem::Instance->Resume();
    popup->SetResultCb([self = Ref<BattleMainUi>(this)](const UiResult& result) {
        TimeSystem::Instance->Resume();
        NetBehaviour* session = Networks::netBehaviours[0];
        if (SceneManager::Instance && SceneManager::Instance->WantTimePause() && session
            && session->recoverModeForDisconnect == NetRecoverMode::TryReconnect)
            session->StartLogin({}, false);
        if (self && result.btId == BattlePausePopupUi::quit)
            self->OnUserQuitBattle();
    });
}

// ---- Giving up ----

void BattleMainUi::OnUserQuitBattle()
{
    BattleSceneManager* scene = BattleSceneManager::Get();
    if (!scene || !IBattleSimulator_::Instance)
        return;
    IBattleDialog::Get().TerminateDialog(false);
    BattleStreakStatus::Clear();
    if (scene->IsTacticalPaused())
        SetTacticalPaused(false);
    scene->_dontSendEndBattleRequest = true;
    Battle().CancelBattle();
    SendQuitCommand();
}

void BattleMainUi::SendQuitCommand()
{
    const StageId stage = Battle().GetBattleCtx().stageId;
    NetSend(
        NetExitBattle(VictoryType::None, stage, -1, nullptr),
        [self = Ref<BattleMainUi>(this)](const ExitStageResult&) {
            if (self)
                self->LeaveBattle();
        },
        [self = Ref<BattleMainUi>(this)](
            const NetError& error) { return self ? self->OnQuitError(error) : NetErrorResult::None; });
}

// The session tells the player of an error. Then he gets out of here all the same.
NetErrorResult BattleMainUi::OnQuitError(const NetError& error)
{
    _isQuitRequestLost = error.code > 0 && error.code != ErrorCode::RetryRequest && error.code != ErrorCode::SessionExpired;
    return NetErrorResult::None;
}

// Back to the screen that led into the battle.
void BattleMainUi::LeaveBattle()
{
    if (IBattleSimulator_::Instance)
        Battle().OnAfterExitProtocol();
    const bool hasWayBack = GuiManager::Get().HasStackedUi();
    Close();
    if (BattleSceneManager* scene = BattleSceneManager::Get())
        scene->EndUse();
    if (!hasWayBack)
        ISceneLoadingManager::Get().LoadScene(SceneNames::Home);
}
