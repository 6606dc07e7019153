/*
 * Turns the battle's messages into changes of the scene: fighters get their view, lose it or are
 * forgotten, the camera moves to the next room, and the end leads to another scene or to the
 * ending. OnGameMsg is the entry and hands each kind of message to one method. These share
 * `_charAgents`, the agents on the field, and the selection, touch and focus state, which must not
 * keep pointing at a fighter who is dead or gone. An agent can be made ahead in the pool and is
 * then moved to the field when its fighter enters.
 */
#include "DB/CharacterDef.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/World.h"
#include "Engine/Window/Window.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Math/Random.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Settings/BattleVisualSettings.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Framework/Settings/RoomCameraSettings.h"
#include "Framework/Time/TimeSystem.h"
#include "Logic/BallancingTool.h"
#include "Logic/Battle/GameMsg.h"
#include "Logic/BattleSetup.h"
#include "Logic/BattleStreakStatus.h"
#include "Logic/Option/BattleOption.h"
#include "Logic/Option/DeviceConfig.h"
#include "Ports/IMainFrame.h"
#include "Ports/ISkipButton.h"
#include "View/Battle/BattleEndingProcess.h"
#include "View/Battle/BattleSceneManager.h"
#include "View/Battle/RoomCameraProcess.h"
#include "View/Battle/SkillActionFocusProcess.h"
#include "View/Battle/TacticModeCameraRotator.h"
#include "View/Camera/CameraController.h"
#include "View/Model/CharacterAgent.h"
#include "View/Model/CharacterModel.h"
#include "View/Model/ModelLoader.h"

// What happens in the battle, for the scene as a whole. The HUD, the overlays and the fighters' views hear of the rest themselves.
void BattleSceneManager::OnGameMsg(const GameMsg& msg)
{
    // Stamped before the kind is looked at, so messages that no branch below handles count as a
    // sign of life too.
    _lastBattleSignalTime = clocks.RealSinceStart();
    if (const auto* created = msg.As<GMActorCreated>()) {
        ShowActor(*created->actor, created->preCreate);
    } else if (const auto* gone = msg.As<GMActorWillDestroy>()) {
        HideActor(*gone->actor, gone->forceDestroy);
    } else if (const auto* died = msg.As<GMActorDied>()) {
        ForgetActor(*died->actor);
    } else if (msg.As<GMBattleSceneStarted>()) {
        // BeginMoveRoom dereferences this pointer, so it has to be set before the first room move.
        _roomCamView = RoomCameraSettings::Get().GetView(IBattleSimulator_::Get().GetRoomCameraName(), "Normal");
    } else if (const auto* finished = msg.As<GMBattleSceneFinished>()) {
        FinishBattle(*finished->resultCtx, finished->postOp);
    } else if (const auto* move = msg.As<GMBeginMoveRoom>()) {
        BeginMoveRoom(move->roundIdx, move->skipRoomCamMoving);
    } else if (msg.As<GMBattlePaused>()) {
        DropSkillFocus();
    }
}

// ---- Fighters ----

// With `preCreate` the model is made ahead of the fighter's entry and waits in the pool.
void BattleSceneManager::ShowActor(IActor& actor, bool preCreate)
{
    // Making models ahead contradicts a configuration that turns the pool off, so that pair is
    // refused.
    Require(!preCreate || !DeveloperConfig::Get().misc.dontUseActorPool, "Invalid call.");
    auto* agent = dynamic_cast<CharacterAgent*>(actor.GetProxy());
    // A fighter without an agent gets one in the pool or on the field. In the pool it bears the
    // model's name, and on entry the branch below gives it the fighter's own.
    if (!agent) {
        const std::string& name = preCreate ? actor.GetCharDef().model : actor.GetDebugName();
        agent = GameViewUtil::CreateCharacterAgent(preCreate ? *_characterPoolGo : *_characterRootGo, actor, name).Get();
        actor.SetProxy(agent);
    } else if (!preCreate) {
        agent->GetObject().SetParent(_characterRootGo.Get());
        agent->GetObject().name = actor.GetDebugName();
        if (const Ref<CharacterModel> model = agent->GetModel()) {
            // Computed from the model's original scale, not from its present one, so repeated
            // entries don't add up: 1.5 with a factor of 0.8 gives 1.2 each time, not 0.96 at the
            // second.
            const float scale = model->originalScale * actor.GetCharDef().scale;
            model->GetObject().SetLocalScale({scale, scale, scale});
            model->ActiveCollider(true);
        }
        agent->GetObject().SetPosition(actor.GetPrevPosition());
    }
    if (preCreate)
        return;
    // Only fighters who enter get this far. Those made ahead stay out of the list until their
    // second message, the one without `preCreate`.
    _charAgents.push_back(agent);
    const auto& colors = BattleVisualSettings::Get().footCircle;
    const Color color = actor.GetTeamType() == TeamType::Enemy ? colors.enemyColor : colors.partyColor;
    if (const Ref<CharacterModel> model = agent->GetModel())
        model->SetTeamColor({color.r, color.g, color.b, 1});    // of the base below its feet
}

// Forgets the actor first, since he can go without having died. The agent then leaves the field's
// list, and its object is destroyed if that is forced or the actor has no pool key; otherwise the
// object is kept, and ShowActor can put it on the field again.
void BattleSceneManager::HideActor(IActor& actor, bool forceDestroy)
{
    ForgetActor(actor);
    auto* agent = dynamic_cast<CharacterAgent*>(actor.GetProxy());
    if (!agent)
        return;
    std::erase(_charAgents, Ref<CharacterAgent>(agent));
    if (forceDestroy || actor.GetPoolKey().empty())
        world::Destroy(Ref<Object>(agent->GetObject()));
}

// Clears what points at the actor but leaves his agent in `_charAgents`. After a death the body
// thus stays listed until HideActor takes it out.
void BattleSceneManager::ForgetActor(IActor& actor)
{
    if (_selectedAgent && _selectedAgent->GetActor() == &actor)
        SetSelectedAgent(nullptr, false);
    for (Ref<CharacterAgent>* touched : {&_pressingEnemyAgent, &_dragging.goalAgent})    // a finger may still rest on him
        if (*touched && (*touched)->GetActor() == &actor)
            *touched = nullptr;
    if (_skillFocusProcess)
        _skillFocusProcess->TryStop(actor);
}

// ---- Rooms ----

// A battle with more rounds than rooms begins again with the first room.
void BattleSceneManager::BeginMoveRoom(int roundIdx, bool skipCameraMove)
{
    // The fighter aimed at belongs to the room being left. The drag itself goes on.
    _dragging.goalAgent = nullptr;
    IBattleSimulator& battle = *IBattleSimulator_::Instance;
    const Ref<CameraController> controller = IMainFrame::Get().GetWorldCameraController();
    // Dropped on both paths, so a move that is still running can't go on steering the camera after
    // a skipped one.
    _roomCameraProcess = nullptr;
    if (!skipCameraMove) {
        _roomCameraProcess = std::make_unique<RoomCameraProcess>(roundIdx, battle.GetRoomCnt(), *_roomCamView);
        RestCameraAt(_roomCameraProcess->GetPlace(0));
        if (_state != State::CameraRoomMoving)
            ChangeState(State::CameraRoomMoving);
        return;
    }
    // With 5 rounds and 3 rooms, round 4 gives 4 % 5 % 3 = 1, the second room, and round 5 wraps
    // to 0.
    const int roomIdx = roundIdx % battle.GetRoundCnt() % battle.GetRoomCnt();
    const CameraPlace place = RoomCameraProcess::CalcCamPosAtCenterBeacon(roomIdx, *_roomCamView);
    RestCameraAt(place);
    if (controller)
        controller->ClearOffset();
    // No process was made on this path, so the battle is told at once that the camera has arrived.
    battle.OnRoomCameraMoveDone();
}

// ---- The end ----

void BattleSceneManager::FinishBattle(const BattleContext& result, TS::EndScenarioPostOp postOp)
{
    TimeSystem::Get().SetBattleSpeedNormal();
    // Comes before the vibration is chosen below, because that choice asks whether a streak is in
    // progress.
    if (result.victory != VictoryType::Win && !BattleOption::Get().streakOption.ignoreFail && !BallancingTool::IsMeasuring())
        BattleStreakStatus::Cancel(BattleStreakCancelReason::BattleLose);
    ISkipButton::Get().Hide();
    if (postOp == TS::EndScenarioPostOp::GoToTitleScene) {
        IMainFrame::Get().MoveToTitleScene(SceneNames::LiveTitle);
    } else if (postOp == TS::EndScenarioPostOp::GoToHomeScene) {
        ISceneLoadingManager::Get().LoadScene(SceneNames::Home);
    } else if (!_dontSendEndBattleRequest) {
        // Reached only if the scenario leads nowhere else and nobody has taken over the way out.
        // Otherwise there is neither a vibration nor an ending.
        const DeviceConfig& device = DeviceConfig::instance();
        if (QvApplication::IsMobile()
            && (BattleStreakStatus::IsProgressing() ? device.useBattleSteakVibration : device.useNormalBattleVibration))
            window::Vibrate();
        ChangeState(State::ShowEnding);
    }
    // Tested because nothing above guarantees that a simulator is still there.
    if (IBattleSimulator_::Instance)
        IBattleSimulator_::Get().SetBattleFirstCutScene();
}

// ---- What enemies leave behind ----

void BattleSceneManager::OnItemDropped(IActor& actor, const FieldDropBoxInfo& box, int)
{
    if (IBattleSimulator_::Get().HasHoldOrAISupressed())
        return;
    if (box.isGoldDrop) {
        BattleSetup::ports.sfx->Play(BattleVisualSettings::Get().sfxes.goldDropFx, actor.GetPosition());
        return;
    }
    // Types below 3 have effects of their own, so 2 gives "ItemDrop2", while 3 and above share
    // "ItemDropEvt".
    const std::string sfxId = box.itemBoxType < 3 ? "ItemDrop" + std::to_string(box.itemBoxType) : "ItemDropEvt";
    const SfxRef sfx = BattleSetup::ports.sfx->Play(sfxId, actor.GetPosition());
    BattleSetup::ports.sfx->SetHeading(sfx, float(Random::Below(360)));
}
