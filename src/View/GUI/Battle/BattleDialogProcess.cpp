/*
 * Plays spoken lines in a battle, one at a time: StartSay turns the camera to the speaker, tells
 * the listeners and opens the dialog. The dialog's end, its skip button, a failure, a scene change
 * and destruction all lead to TerminateDialog, where _isShowing lets just the first of them
 * through. While another line follows, the camera stays and the end is not announced. The camera's
 * home must be given by SetCameraOrigPos beforehand, since RestoreCamera returns to it.
 */
#include "View/GUI/Battle/BattleDialogProcess.h"

#include "Engine/Base/Json.h"
#include "Engine/Draw/Camera.h"
#include "Engine/Ui/Collider.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Text/Format.h"
#include "Logic/Battle/BattleContext.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "Logic/LogicEvents.h"
#include "Ports/IMainFrame.h"
#include "View/Camera/CameraController.h"
#include "View/GUI/Battle/WorldSpaceUIDrawManager.h"
#include "View/Model/CharacterAgent.h"
#include "View/Model/CharacterModel.h"
#include "View/SceneManagers/NpcDialogManager.h"

BattleDialogProcess::BattleDialogProcess() { LogicEvents::onSceneWillChange.Add<&BattleDialogProcess::OnSceneWillChange>(this); }

BattleDialogProcess::~BattleDialogProcess()
{
    // Ends a line still playing, so that whoever waits for it gets the callback. The handler is
    // removed afterwards because it holds a bare pointer to this object.
    OnSceneWillChange();
    LogicEvents::onSceneWillChange.Remove<&BattleDialogProcess::OnSceneWillChange>(this);
}

void BattleDialogProcess::SetCameraOrigPos(Vec3 position, const Quat& rotation, float nearClip)
{
    _camOrig = {position, rotation};
    _camOrigNearClip = nearClip;
}

// ---- A line ----

std::vector<int> BattleDialogProcess::ReadDialogIds(const std::string& text)
{
    try {
        // A bracketed text that is not a list of numbers throws and gives an empty list.
        // StartDialogUi then shows it as plain words.
        return FromJson<std::vector<int>>(text);
    } catch (const JsonError&) {    // words, then
        return {};
    }
}

// The screen may end the line at once, when this build has none.
void BattleDialogProcess::StartSay(const ScenarioTalk& talk, std::function<void()> onEndSay)
{
    _actor = talk.actor;
    _hasNextTalk = talk.hasNextTalk;
    _lookType = talk.lookType;
    _onEndSay = std::move(onEndSay);
    // Must be set, like the fields above, before the dialog starts. Otherwise an end inside that
    // call would be ignored and the callback would not run.
    _isShowing = true;
    constexpr float closeNearClip = 0.3f;
    const auto* agent = _actor ? dynamic_cast<const CharacterAgent*>(_actor->GetProxy()) : nullptr;
    // Without a speaker or his model the camera stays where it is. The test also protects GetLook
    // and CalcCameraPos, which use _actor unchecked.
    if (agent && agent->GetModel())
        MoveCameraTo(CalcCameraPos(*agent), closeNearClip);
    // A chain of lines announces a beginning for each line but one end, after the last.
    Tell(true);
    try {
        StartDialogUi(talk);
    } catch (const std::exception& failure) {    // the battle waits for the line's end
        QvDebug::Error(Format("A line cannot be said: {0} ({1})", talk.text, failure.what()));
        TerminateDialog(false);
    }
}

void BattleDialogProcess::StartDialogUi(const ScenarioTalk& talk)
{
    if (!NpcDialogManager::Instance)
        return TerminateDialog(false);
    // The dialog may call this after the process is gone; the life token then makes it do nothing.
    const auto end = [this, life = GetLife()] {
        if (life.IsAlive())
            TerminateDialog(false);
    };
    const IBattleSimulator* battle = IBattleSimulator_::Instance;
    NpcDialogOptions options{.timeToAutoNext = talk.waitTime,
        .dontCloseUi = talk.hasNextTalk,
        .showDimmer = false,
        .showSkipBt = !battle || !battle->GetBattleCtx().isDemoBattle,
        .onDialogEnd = end,
        .onSkipBt = end};
    if (std::vector<int> ids = ReadDialogIds(talk.text); !ids.empty())
        return NpcDialogManager::Get().StartDialog(CommonDialogType::ChapterDialog, std::move(ids), std::move(options));
    // In Auto a speaker outside the ally team stands on the right, and a line without a speaker on
    // the left. A look of Enemy puts anyone on the right.
    const bool isStranger = talk.actor && talk.actor->GetTeamType() != TeamType::Ally;
    const bool isOnTheRight = _lookType == ActorTalkLookType::Enemy || (_lookType == ActorTalkLookType::Auto && isStranger);
    NpcDialogManager::Get().StartDialog(talk.title, talk.text, isOnTheRight, std::move(options));
}

void BattleDialogProcess::Tell(bool isBegin)
{
    if (IBattleSimulator_::Instance)
        IBattleSimulator_::Get().OnActorDialog(_actor.Get(), isBegin);
    onActorDialogEvent(_actor.Get(), isBegin);
}

// ---- Its end ----

void BattleDialogProcess::TerminateDialog(bool keepDialogUiActivated)
{
    // The flag is cleared before anything else, so a second end, even one raised from within the
    // calls below, returns here.
    if (!std::exchange(_isShowing, false))
        return;
    const bool goesOn = _hasNextTalk || keepDialogUiActivated;
    if (!goesOn && _cameraPosModified)
        RestoreCamera();
    if (NpcDialogManager::Instance)
        NpcDialogManager::Get().ResetContent(false, keepDialogUiActivated);
    if (!goesOn)
        Tell(false);
    if (WorldSpaceUIDrawManager::Instance)
        WorldSpaceUIDrawManager::Get().UpdateUis();
    // The callback is taken out before it runs. Clearing the member afterwards would wipe the one
    // that a new StartSay had just stored.
    if (const auto onEnd = std::exchange(_onEndSay, nullptr))    // it may start the next line
        onEnd();
}

void BattleDialogProcess::OnSceneWillChange()
{
    TerminateDialog(false);
    if (NpcDialogManager::Instance)
        NpcDialogManager::Get().ResetContent(true);
}

// ---- The camera ----

const BattleVisualSettings::ActorTalk& BattleDialogProcess::GetLook() const
{
    const BattleVisualSettings& looks = BattleVisualSettings::Get();
    const TeamType team = _actor->GetTeamType();
    const bool isAuto = _lookType == ActorTalkLookType::Auto;
    // A look named by the line goes before the speaker's team. What matches neither ally nor enemy
    // gets the user look.
    if (_lookType == ActorTalkLookType::Ally || (isAuto && team == TeamType::Ally))
        return looks.actorTalkAllyLook;
    if (_lookType == ActorTalkLookType::Enemy || (isAuto && team == TeamType::Enemy))
        return looks.actorTalkEnemyLook;
    return looks.actorTalkUserLook;
}

CameraPlace BattleDialogProcess::CalcCameraPos(const CharacterAgent& speaker) const
{
    const auto& look = GetLook();
    const Object& model = speaker.GetModel()->GetObject();
    const Ref<Collider> body = model.Get<Collider>();
    const Vec3 scale = model.GetWorldScale();
    // The collider's sizes are local, so the model's scale is applied: a height of 2 at scale 1.5
    // counts as 3.
    const float height = (body ? body->height : 0) * scale.y, radius = (body ? body->radius : 0) * scale.x;
    const Vec3 heading = Quat::Euler({0, _actor->GetHeading(), 0}) * Vec3{0, 0, 1};
    // The camera looks against the speaker's heading, and so into his face.
    const Quat toFace = Quat::LookRotation(-heading);
    // The sideways shift uses the turn without the pitch, which keeps it level.
    const Quat yawed = toFace * Quat::Euler({0, look.camYaw, 0}),
               rotation = toFace * Quat::Euler({look.camPitch, look.camYaw, 0});
    const Vec3 lookAt =
        _actor->GetPosition() + Vec3{0, look.camLookAtYScale * height, 0} + yawed * Vec3{look.camLookAtXScale * radius * 2, 0, 0};
    // Steps back from the looked-at point along the view: a distance scale of 1.5 and a height of
    // 2 put the camera 3 units away.
    return {lookAt - rotation * Vec3{0, 0, look.camDistanceScale * height}, rotation};
}

void BattleDialogProcess::MoveCameraTo(const CameraPlace& place, float nearClip)
{
    const Ref<CameraController> controller = IMainFrame::Get().GetWorldCameraController();
    // Without a controller nothing is moved or marked, so the end of the line has nothing to
    // restore.
    if (!controller)
        return;
    controller->HoldAutoZoom(AutoZoomHoldFlags::Dialog);
    controller->ClearOffset();
    controller->SetBasePosition(place.pos);
    controller->SetBaseRotation(place.rot);
    IMainFrame::Get().GetWorldCamera()->nearPlane = nearClip;
    _cameraPosModified = true;
}

void BattleDialogProcess::RestoreCamera()
{
    MoveCameraTo(_camOrig, _camOrigNearClip);
    // Has to follow the move, because MoveCameraTo holds the auto zoom again.
    if (const Ref<CameraController> controller = IMainFrame::Get().GetWorldCameraController())
        controller->ResumeAutoZoom(AutoZoomHoldFlags::Dialog);
}
