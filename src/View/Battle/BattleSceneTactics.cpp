/*
 * Enters and leaves the tactical pause and gives the whole party its orders after a long touch.
 * Entering prepares the simulator's tactic data, lifts fighters and rings over the dimmed field
 * and moves the camera; leaving applies the data and undoes the rest. The group orders read
 * _pressingPos and _pressingEnemyAgent, which the touch code must fill first. In the pause they
 * are stored as tactic data, otherwise they go straight to the simulator or the actor.
 */
#include "DB/CharacterDef.h"
#include "Engine/Scene/Clocks.h"
#include "Framework/Math/MathUtil.h"
#include "Framework/Settings/BattleVisualSettings.h"
#include "Framework/Settings/RoomCameraSettings.h"
#include "Logic/Battle/BattleCommands.h"
#include "Logic/Battle/BattleRandom.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "Logic/Battle/Move/NavMeshUtil.h"
#include "Logic/BattleSetup.h"
#include "Logic/Common/Layers.h"
#include "Ports/IMainFrame.h"
#include "View/Battle/BattleEndingProcess.h"
#include "View/Battle/BattleInputUtil.h"
#include "View/Battle/BattleSceneManager.h"
#include "View/Battle/CharacterCirclesRenderer.h"
#include "View/Battle/IBattleHud.h"
#include "View/Battle/NoMovePlanes.h"
#include "View/Battle/RoomCameraProcess.h"
#include "View/Battle/SkillActionCameraController.h"
#include "View/Battle/SkillActionFocusProcess.h"
#include "View/Battle/TacticModeCameraRotator.h"
#include "View/Camera/CameraController.h"
#include "View/Model/CharacterAgent.h"
#include "View/Model/CharacterModel.h"

static IBattleSimulator& Battle() { return *IBattleSimulator_::Instance; }
static const BattleVisualSettings::TacticalPause& Looks() { return BattleVisualSettings::Get().tacticalPause; }

// ---- The tactical pause ----

void BattleSceneManager::SetTacticalPaused(bool paused)
{
    // Asking for the state that already holds does nothing, so a repeated call can't prepare or
    // apply the tactic data twice.
    if (paused == _tacticalPaused || !IBattleSimulator_::Instance)
        return;
    _tacticalPaused = paused;
    tweens::SetDefaultUnscaled(paused);
    if (paused)
        EnterTacticalPause();
    else
        LeaveTacticalPause();
}

// The fighters and their rings stand out over a darkened field.
void BattleSceneManager::PutFightersInFront(bool isInFront)
{
    for (const Ref<CharacterAgent>& agent : _charAgents)
        if (const Ref<CharacterModel> model = agent ? agent->GetModel() : nullptr) {
            model->MoveToSkillActionFocusLayer(isInFront);
            model->SetColorOffset(isInFront ? Looks().charColorAdd : Vec3{});
        }
    // Deep, because the beams are drawn by a child object of the rings.
    _circlesRenderer->GetObject().SetLayerDeep(isInFront ? Layers::SkillActionFocus : Layers::TransparentFX);
    SkillActionCameraController& cameras = *SkillActionCameraController::Instance;
    if (isInFront)
        cameras.EnableSkillActionCamera(Looks().dimmerColor);
    else
        cameras.DisableSkillActionCamera();
}

// What changes here has to be undone in LeaveTacticalPause, or it outlasts the pause: layers,
// camera view, zoom hold, target effects and the HUD's selection.
void BattleSceneManager::EnterTacticalPause()
{
    if (_selectedAgent)
        GetHud().OnSelectCharacterInTacticsMode(_selectedAgent->GetActor()->GetSlotIdx());
    DropSkillFocus();
    Battle().PrepareTacticData();
    PutFightersInFront(true);
    if (_tacticCamRot)
        _tacticCamRot->SetDisabled();
    // A room without such a view keeps its camera: no rotator is set up and the timer of the
    // no-move planes isn't started here.
    if (const RoomCameraView* view = RoomCameraSettings::Get().GetView(Battle().GetRoomCameraName(), "Tactic"))
        ApplyViewModeToCamera(*view, [this] {
            if (!_tacticCamRot)
                _tacticCamRot = std::make_unique<TacticModeCameraRotator>();
            _tacticCamRot->Init();
            _tacticCamRot->DragUpdate(true);
            _drawNoMoveTimer = noMoveTimerMax;
        });
    IMainFrame::Get().GetWorldCameraController()->HoldAutoZoom(AutoZoomHoldFlags::TacticPause);
    Battle().ShowHideAllTargetEffects(false);
}

void BattleSceneManager::LeaveTacticalPause()
{
    GetHud().OnSelectCharacterInTacticsMode(-1);
    Battle().ApplyTacticData();
    // This also clears the colour offsets, and with them whatever the pulse of the selected hero
    // set last.
    PutFightersInFront(false);
    if (_roomCamView)
        ApplyViewModeToCamera(*_roomCamView);
    IMainFrame::Get().GetWorldCameraController()->ResumeAutoZoom(AutoZoomHoldFlags::TacticPause);
    Battle().ShowHideAllTargetEffects(true);
    _drawNoMoveTimer = 0;
    _noMovePlanes->SetNoMoveAlpha(0);
}

void BattleSceneManager::ResetTacticalOperation()
{
    // The data starts afresh, as on entering the pause. The markers must go too, or they would
    // show group orders that are gone.
    Battle().PrepareTacticData();
    _circlesRenderer->ResetTacticMakers();
}

// The selected hero pulses once a second.
void BattleSceneManager::UpdateForTacticalPaused()
{
    const IActor* hero = _selectedAgent ? _selectedAgent->GetActor() : nullptr;
    if (!hero || hero->GetTeamType() != TeamType::Ally || hero->GetSlotIdx() == -1 || !_selectedAgent->GetModel())
        return;
    _tacticModeSelCharFlashingTime += clocks.unscaledDelta;
    // The sine is brought from -1..1 to 0..1: the blend is 0.5 at time 0, 1 after 0.25 s and 0
    // after 0.75 s. SetSelectedAgent sets the time back to 0.
    const float blend = std::sin(MathUtil::TWO_PI * _tacticModeSelCharFlashingTime) * 0.5f + 0.5f;
    _selectedAgent->GetModel()->SetColorOffset(Lerp(Looks().charColorAdd, {1, 2, 1}, blend));
}

// ---- Orders to the whole party ----

// Who can follow one. Tells the player when somebody can't.
static std::vector<IActor*> GetFollowers()
{
    std::vector<IActor*> followers;
    for (IActor* ally : Battle().GetAllIActorsForTeam(TeamType::Ally)) {
        // Asked first, so the message comes even for a member who is dead or has no slot. If
        // nobody is left, the callers give no orders.
        if (BattleInputUtil::IsTacticBlockedActor(*ally))
            BattleInputUtil::ShowTacticBlockedMsg();
        else if (ally->IsAlive() && ally->GetSlotIdx() != -1)
            followers.push_back(ally);
    }
    return followers;
}

// A circle that new places must keep out of. The list starts with the living actors of other teams
// and grows with each place found for a member.
struct TakenPlace {
    Vec3 place;
    float radius;
};

// Near the wanted place, but neither within an enemy nor where another member goes.
static Vec3 FindPlaceInGroup(Vec3 wanted, float radius, std::vector<TakenPlace>& taken)
{
    constexpr int attempts = 50, attemptsPerRing = 10;
    constexpr float firstRing = 0.6f, ringStep = 0.3f, sampleDistance = 0.2f;
    // Ten tries on each of five rings: 0 to 9 at a distance of 0.6, the last ten at 1.8. Try 23
    // gives 23 / 10 = 2, so 0.6 + 0.3 * 2 = 1.2.
    for (int i = 0; i < attempts; i++) {
        const float distance = firstRing + ringStep * float(i / attemptsPerRing);
        const float heading = BattleRandom::GetFloat(0, 360);
        const Vec3 place = NavMeshUtil::FindNearPosition(
            wanted + Quat::Euler({0, heading, 0}) * Vec3{0, 0, distance}, 0, 0, 360, sampleDistance);
        const bool isFree = std::ranges::none_of(
            taken, [&](const TakenPlace& other) { return (other.place - place).Length() < other.radius + radius; });
        if (!isFree)
            continue;
        taken.push_back({place, radius});
        return place;
    }
    // After 50 failed tries the wanted place itself is given, without being noted as taken, so
    // several members may get it.
    return wanted;
}

void BattleSceneManager::SetGroupMoveGoal()
{
    if (_tacticalPaused)
        _circlesRenderer->StartGroupMoveImpact(_pressingPos);
    else
        BattleSetup::ports.sfx->Play("GroupClickPoint", _pressingPos);
    std::vector<TakenPlace> taken;
    for (const IActor* actor : Battle().GetAllIActors())
        if (actor->IsAlive() && actor->GetTeamType() != TeamType::Ally)
            taken.push_back({actor->GetPosition(), actor->GetNavRadius()});
    const std::vector<IActor*> members = GetFollowers();
    for (IActor* member : members) {
        // A lone member goes exactly to the pressed place, even close to an enemy. Only two or
        // more are spread out.
        Vec3 goal = members.size() == 1 ? _pressingPos : FindPlaceInGroup(_pressingPos, member->GetNavRadius(), taken);
        goal.y = member->GetPosition().y;
        if (_tacticalPaused) {
            Battle().SetTacticGoalPos(*member, goal);
            continue;
        }
        CmdSetMovePos move;
        move.actorId = member->GetActorId();
        move.goalType = MoveGoalType::Position;
        move.goalPos = goal;
        Battle().GiveCommand(move);
    }
}

void BattleSceneManager::SetGroupAttackTarget()
{
    if (!_pressingEnemyAgent)
        return;
    IActor& enemy = *_pressingEnemyAgent->GetActor();
    const Vec3 place = _pressingEnemyAgent->GetObject().GetPosition();
    if (_tacticalPaused)
        _circlesRenderer->StartGroupAttackImpact(place);
    else
        BattleSetup::ports.sfx->Play("ClickPoint_ConAttack", place);
    _circlesRenderer->StartTargettingImpact(enemy.GetActorId());
    enemy.StartSelectionFlash();
    for (IActor* member : GetFollowers())
        if (_tacticalPaused)
            Battle().SetTacticAttackTarget(*member, &enemy);
        else
            member->SetAttackTarget(&enemy, true, false);
    // One press gives one group attack; without a pressed enemy the method returns at its start.
    _pressingEnemyAgent = nullptr;
}
