/*
 * Pauses the battle behind a popup and, if the player gives up, takes the battle down.
 * OnUserQuitBattle first stops dialog, tactical pause and simulation, then SendQuitCommand reports
 * the exit to the server in the form that suits the mode. Only a successful answer leads on to
 * EndBattle or LeaveBattle; an error is left to the battle scene. As answers arrive later, the
 * callbacks check that the screen, the scene or the simulator still exists.
 */
#include "DB/I18N.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Text/Format.h"
#include "Framework/Time/TimeSystem.h"
#include "Logic/Battle/BattleContext.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "Logic/Battle/ModeContexts.h"
#include "Logic/Player/ContentResetUtil.h"
#include "Logic/TS/IScenarioSystem.h"
#include "Net/Networks.h"
#include "Net/Outcome.h"
#include "Protocol/ArenaCommands.h"
#include "Protocol/BattleCommands.h"
#include "Protocol/ExpeditionCommands.h"
#include "Protocol/GuildwarActionCommands.h"
#include "Protocol/LostTowerCommands.h"
#include "Protocol/NetBehaviour.h"
#include "Protocol/RaidCommands.h"
#include "View/Battle/BattleSceneManager.h"
#include "View/Battle/IBattleDialog.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Battle/BattleMainUi.h"
#include "View/GUI/Battle/BattlePausePopupUi.h"
#include "View/Guildwar/GuildwarSceneManager.h"

// ---- The pause ----

void BattleMainUi::HandleClickOptionBt()
{
    const BattleSceneManager* scene = BattleSceneManager::Find();
    // The instance is tested first because Battle() would dereference null. The comparison with
    // BattleSemiFinished counts that state and those after it in the enum as over, so the order of
    // BattleState matters here.
    const bool isOver = !IBattleSimulator_::Instance || Battle().GetVictory() != VictoryType::None
        || Battle().GetState() >= BattleState::BattleSemiFinished || (scene && scene->_dontSendEndBattleRequest);
    // A second popup would pause the time once more, so an open one blocks the click.
    if (isOver || GuiManager::Get().FindUi(UiId::BattlePausePopupUi))
        return;
    // Each way on from here has to resume the time: at once if the popup could not be shown,
    // otherwise in its result callback.
    TimeSystem::Get().Pause();
    const Ref<UiCtrl> popup = GuiManager::Get().ShowPopup(UiId::BattlePausePopupUi);
    if (!popup)
        return TimeSystem::Get().Resume();
    popup->SetResultCb([self = Ref<BattleMainUi>(this)](const UiResult& result) {
        // Comes before the test of self, so the time runs again even if this screen has gone in
        // the meantime.
        TimeSystem::Get().Resume();
        NetBehaviour* session = Networks::netBehaviours[0];
        // The login is started again only for a session that is marked for reconnecting, and only
        // while the scene manager wants the time paused.
        if (SceneManager::Instance && SceneManager::Get().WantTimePause() && session
            && session->recoverModeForDisconnect == NetRecoverMode::TryReconnect)
            session->StartLogin({}, false);
        if (self && result.btId == BattlePausePopupUi::quit)
            self->OnUserQuitBattle();
    });
}

// ---- Giving up ----

void BattleMainUi::OnUserQuitBattle()
{
    BattleSceneManager* scene = BattleSceneManager::Find();
    if (!scene || !IBattleSimulator_::Instance)
        return;
    IBattleDialog::Get().TerminateDialog(false);
    // A standing tactical pause would leave the clock stopped after the battle.
    if (scene->IsTacticalPaused())
        SetTacticalPaused(false);
    // Set before the battle is cancelled, so that it already holds when the simulator's state
    // changes. It also keeps HandleClickOptionBt from opening the pause popup again.
    scene->_dontSendEndBattleRequest = true;
    Battle().CancelBattle();
    SendQuitCommand();
}

// The raid hears of the damage that it does not know yet.
void BattleMainUi::SendQuitCommand()
{
    const BattleContext& ctx = Battle().GetBattleCtx();
    const StageId stage = ctx.stageId;
    // The special modes come first and the plain stage last. Lost tower is asked before arena
    // because a battle can count as both, as IsArena in BattleMainUiTop.cpp allows for.
    if (const RaidContext* raid = Battle().GetRaidContext()) {
        SendQuitCommand(
            NetExitWorldRaid(raid->raidUID, raid->regenCnt, raid->tempAccumDmg, {}, nullptr), [this] { LeaveBattle(); });
    } else if (const GuildwarBattleCtx* war = Battle().GetGuildwarContext()) {
        BattleSceneManager::Find()->_endBattleRequestHasSent = true;    // nobody else decides it now
        QvDebug::Log(Format("Final Send Remaining Dmg:{0}", war->tempAccumDmg));
        // The map id is copied into the callback because it is needed after EndBattle, when the
        // war context need no longer be there.
        SendQuitCommand(NetExitGuildwarSpotBattle(war->tileX, war->tileY, war->prevTileX, war->prevTileY, war->occuCnt,
                            BattleSceneManager::GetPartyHeroNos(), {war->tempAccumDmg}, false, !war->isConnectedToBase, nullptr),
            [this, mapId = war->mapId] {
                EndBattle();
                ReturnToGuildwar(mapId);
            });
    } else if (Battle().GetLostTowerBattleContext()) {
        SendQuitCommand(NetExitLostTowerBattle(VictoryType::None, {}, {}, 0, nullptr), [this] {
            // If the tower's screen is in the stack the game goes back to it directly; otherwise
            // it leaves like any other battle.
            if (!GuiManager::Get().IsStackedUi(UiId::LostTowerMainUi))
                return LeaveBattle();
            EndBattle();
            GuiManager::Get().StackBackTo(UiId::LostTowerMainUi);
        });
    } else if (Battle().GetArenaBattleContext()) {
        SendQuitCommand(NetEndArenaBattle(false, nullptr), [this] {
            // The reset check answers later still, so the screen's life is tested again here; the
            // test in the template covers only the arrival of the first answer.
            ContentResetUtil::CheckArenaReset([this, life = GetLife()](bool) {
                if (life.IsAlive())
                    LeaveForArena();
            });
        });
    } else if (stage >= 500401 && stage <= 500499) {
        // The floor comes from the scenario's number and loses any fraction in the cast. This
        // branch takes the ids 500401 to 500499, both ends included.
        const int floor = int(Battle().GetScenario()->GetNumber("MinWave"));
        QvDebug::Log(Format("MinWave: {0}", floor));
        SendQuitCommand(NetExitMonsterRush(floor, VictoryType::None, stage, -1, nullptr, {}), [this] { LeaveBattle(); });
    } else {
        SendQuitCommand(NetExitBattle(VictoryType::None, stage, -1, nullptr), [this] { LeaveBattle(); });
    }
}

void BattleMainUi::LeaveForArena()
{
    // Asks for the arena status before leaving, so the arena screen, if there is one, is marked
    // for a refresh with the new status already fetched.
    SendQuitCommand(NetGetArenaStatus(), [this] {
        if (const Ref<UiCtrl> arena = GuiManager::Get().FindUi(UiId::ArenaMainUi))
            arena->SetNeedRefresh();
        LeaveBattle();
    });
}

// The body stands in this source file, so other files cannot instantiate it. Both handlers share
// one Outcome, whose callback reports an answer that was not read to the scene as a JsonParsing
// error.
template<class Command> void BattleMainUi::SendQuitCommand(Command command, std::function<void()> then)
{
    const Ref<BattleSceneManager> scene(BattleSceneManager::Find());
    const auto answer = std::make_shared<Outcome>([scene](bool isRead) {
        if (!isRead && scene)
            scene->OnEndRequestError({.code = ErrorCode::JsonParsing});
    });
    NetSend(
        std::move(command),
        [life = GetLife(), then = std::move(then), answer](const typename Command::Result&) {
            // Told before the life test, since an answer that reaches a closed screen has still
            // been read.
            answer->Tell(true);
            if (life.IsAlive())
                then();
        },
        [scene, answer](const NetError& error) {
            // When the command is sent again the outcome stays open for the next answer.
            if (!IsSentAgain(error))
                answer->Tell(true);
            return scene ? scene->OnEndRequestError(error) : NetErrorResult::None;
        });
}

void BattleMainUi::EndBattle()
{
    if (IBattleSimulator_::Instance)
        Battle().OnAfterExitProtocol();
    if (BattleSceneManager* scene = BattleSceneManager::Find())
        scene->EndUse();
}

// Back to the screen that led into the battle.
void BattleMainUi::LeaveBattle()
{
    // Asked before anything is closed, because ending the battle and closing this screen may
    // change the stack.
    const bool hasWayBack = GuiManager::Get().HasStackedUi();
    EndBattle();
    Close();
    if (!hasWayBack)
        ISceneLoadingManager::Get().LoadScene(SceneNames::Home);
}
