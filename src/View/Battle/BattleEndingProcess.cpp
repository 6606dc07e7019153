/*
 * Plays the moment between a victory and its result. The constructor holds the battle, draws a
 * living party hero, hides everybody else and starts the camera on its way to him. From then on
 * Update drives the states: VictoryAnim while the celebration lasts, then VictoryFx, which passes
 * straight on to End, and one Update later None, when the callback runs. Hero, model and camera
 * controller may each be missing: the sequence then gets shorter but still reaches the callback.
 */
#include "View/Battle/BattleEndingProcess.h"

#include "DB/CharacterDef.h"
#include "Engine/Scene/Clocks.h"
#include "Framework/Math/MathUtil.h"
#include "Framework/Settings/BattleVisualSettings.h"
#include "Logic/Battle/BattleRandom.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "Logic/BattleSetup.h"
#include "Ports/IMainFrame.h"
#include "View/Camera/CameraController.h"
#include "View/Model/CharacterAgent.h"
#include "View/Model/CharacterModel.h"

static IBattleSimulator& Simul() { return *IBattleSimulator_::Instance; }
static const BattleVisualSettings::Ending& Looks() { return BattleVisualSettings::Get().ending; }

// Allies in slot -1 are not of the party and are left out, as are the dead. The empty list is
// caught before a number is drawn from its size.
static IActor* DrawHero()
{
    IBattleSimulator::IActors heroes = Simul().GetAllIActorsForTeam(TeamType::Ally);
    std::erase_if(heroes, [](const IActor* ally) { return ally->GetSlotIdx() == -1 || !ally->IsAlive(); });
    return heroes.empty() ? nullptr : heroes[size_t(BattleRandom::GetInt(int(heroes.size())))];
}

BattleEndingProcess::BattleEndingProcess(bool isStage, std::function<void()> onEnd) : _isStage(isStage), _onEnd(std::move(onEnd))
{
    Simul().HoldBattle(BattleHoldFlags::EndingScene);
    _focusActor = DrawHero();
    if (_focusActor)
        _focusActor->StopMove(true);    // he may have been on his way to the next room
    // The hero must be drawn by now: entering VictoryAnim hides every actor but him.
    ChangeState(State::VictoryAnim);
    if (_focusActor)
        MoveCamera();
}

CameraPlace BattleEndingProcess::CalcVictoryCamPos(Vec3 actorPlace, float actorHeading)
{
    // The half turn makes the camera look back at him. With heading 0 and pitch 0 it looks along
    // -z, and stepping back by the distance d puts it at +d on z, before his face.
    const Quat rot = Quat::Euler({Looks().camLookPitch, actorHeading + 180, 0});
    const Vec3 lookAt = actorPlace + Vec3{0, Looks().camLookAtHeight, 0};
    return {lookAt - rot * Vec3{0, 0, Looks().camLookDistance}, rot};
}

// The hero turns to where the fight was seen from: trees and pillars stand on the other side only.
float BattleEndingProcess::TurnToOpenSide(const CameraController& controller) const
{
    // The way from the scene back to the camera. A camera that looks along +z gives heading 180;
    // CalcVictoryCamPos adds 180 again, so the new view keeps the old compass direction.
    const float heading = MathUtil::GetHeading360FromVector(controller.GetBaseRotation() * Vec3{0, 0, -1});
    // Just the local rotation of the model turns, from 0 to the difference; the heading of the
    // actor stays as it is.
    if (const Ref<CharacterModel> model = GetFocusModel())
        tweens::Number(model, 0, MathUtil::GetAngleDiffInDegree(_focusActor->GetHeading(), heading),
            [&object = model->GetObject()](float turn) {
                object.SetLocalRotation(Quat::Euler({0, turn, 0}));
            },
            {.duration = Looks().camTweenTime});
    return heading;
}

void BattleEndingProcess::MoveCamera()
{
    const Ref<CameraController> controller = IMainFrame::Get().GetWorldCameraController();
    if (!controller)
        return;
    controller->HoldAutoZoom(AutoZoomHoldFlags::VictoryCutScene);
    // Writes to the camera object itself and leaves the base place alone, from which
    // TurnToOpenSide takes its direction.
    const auto place = [controller](const CameraPlace& at) {
        controller->GetObject().SetPosition(at.pos);
        controller->GetObject().SetRotation(at.rot);
    };
    const float heading = TurnToOpenSide(*controller);
    const CameraPlace end = CalcVictoryCamPos(_focusActor->GetPosition(), heading);
    if (Looks().camTweenTime == 0)
        return place(end);
    TweenCamera(controller, {controller->GetObject().GetPosition(), controller->GetObject().GetRotation()}, end, place,
        {.duration = Looks().camTweenTime});
}

Ref<CharacterModel> BattleEndingProcess::GetFocusModel() const
{
    const auto* agent = _focusActor ? dynamic_cast<const CharacterAgent*>(_focusActor->GetProxy()) : nullptr;
    return agent ? agent->GetModel() : nullptr;
}

void BattleEndingProcess::ChangeState(State newState)
{
    _state = newState;
    _stateTime = 0;
    if (newState == State::VictoryAnim)
        CelebrateAlone();
    // VictoryFx takes no time: the fanfare starts and End follows in the same call. HasEnd is then
    // true until the next Update.
    if (newState != State::VictoryFx)
        return;
    if (_isStage)
        BattleSetup::ports.sound->Play("Battle_sfx_Victory1");
    ChangeState(State::End);
}

void BattleEndingProcess::CelebrateAlone()
{
    constexpr float lightPower = 1.5f;
    const Ref<CharacterModel> model = GetFocusModel();
    if (model)
        model->SetupHemisphereAndRimLightColorFromScene(lightPower);
    // Without a focus actor this hides everybody.
    for (IActor* actor : Simul().GetAllIActors())
        if (actor != _focusActor.Get())
            actor->SetHidden(true);
    if (!_focusActor)
        return;
    const std::string& skillVisual = _focusActor->GetCharDef().victorySkillVisual;
    if (!skillVisual.empty())
        Simul().PlaySkillVisual(*_focusActor, skillVisual);
    else if (model)
        model->OnChangeActionState(ActorState::VictoryAction, 0);
}

bool BattleEndingProcess::IsCelebrating() const
{
    // For the first second he counts as celebrating even in Idle, since the animation may not have
    // begun. At 0.5 s Idle is ignored, at 1.2 s it ends the celebration. The maximum time is
    // checked first and wins over both.
    constexpr float shortest = 1;
    const Ref<CharacterModel> model = GetFocusModel();
    if (!model || _stateTime > Looks().victoryAnimMaxTime)
        return false;
    return _stateTime <= shortest || !model->IsAnimPlayingOrTriggerLoaded(AnimatorStateId::Idle, AnimatorParamId::DoIdle);
}

void BattleEndingProcess::Update()
{
    _stateTime += clocks.gameDelta;
    if (_state == State::VictoryAnim && !IsCelebrating())
        return ChangeState(State::VictoryFx);
    if (_state != State::End)
        return;
    ChangeState(State::None);
    // The callback is taken out first, so it runs once at most and stays alive even if it destroys
    // this process. Nothing touches a member after it.
    if (const auto onEnd = std::exchange(_onEnd, nullptr))
        onEnd();
}
