/*
 * Carries out what the battle and its scenario ask of the scene, mostly by passing it on to the
 * time system, the camera, the HUD, the fader or the sound. Requests that concern a fighter go
 * through his agent to his model and are dropped if he has none. Effects take the longest way:
 * LoadSfx picks where the effect comes from, one of two helpers places it on a fighter or at a
 * beacon, and LoadSfx then sets the parameters, the skip button and the callbacks on the result.
 */
#include "Bundle/AssetBundleConfig.h"
#include "Engine/Draw/Particles.h"
#include "Engine/Scene/Clocks.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Time/TimeSystem.h"
#include "Logic/Battle/Actor/Beacon.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "Logic/Battle/SkillVisualDef.h"
#include "Ports/IMainFrame.h"
#include "Ports/IPlayerManager.h"
#include "Ports/ISkipButton.h"
#include "View/Battle/BattleEndingProcess.h"
#include "View/Battle/BattleSceneManager.h"
#include "View/Battle/IBattleHud.h"
#include "View/Battle/RoomCameraProcess.h"
#include "View/Battle/SkillActionFocusProcess.h"
#include "View/Battle/TacticModeCameraRotator.h"
#include "View/Camera/CameraController.h"
#include "View/Effect/SfxManager.h"
#include "View/Effect/SfxPool.h"
#include "View/Effect/SfxScreenFader.h"
#include "View/GUI/Base/Talk.h"
#include "View/Model/CharacterAgent.h"
#include "View/Model/CharacterModel.h"
#include "View/Sound/SoundManager.h"

// What the battle and its scenario ask of the scene.

// ---- Time ----

int BattleSceneManager::GetFrame() const { return int(clocks.frame); }
void BattleSceneManager::PauseTime() { TimeSystem::Get().Pause(); }

// The flag forces normal speed, hence the negation: allowing double speed lifts this one reason
// against it.
void BattleSceneManager::AllowDoubleSpeed(bool isAllowed)
{
    TimeSystem::Get().SetForceNormalSpeed(TimeSystem::ForceNormalSpeedFlags::NotThreeStarCleared, !isAllowed);
}

// Doesn't stop the time, it only forces normal speed. It has a flag of its own, so the end of a
// hold isn't mistaken for the permission that AllowDoubleSpeed gives.
void BattleSceneManager::SetHeld(bool isHeld)
{
    TimeSystem::Get().SetForceNormalSpeed(TimeSystem::ForceNormalSpeedFlags::ByBattlePause, isHeld);
}

// Reaches only the particle systems listed in the scene's data. Without that data nothing happens,
// and empty entries in the list are passed over.
void BattleSceneManager::SetParticleSpeed(float speed)
{
    if (!_sceneDataBase)
        return;
    for (const Ref<Particles>& particles : _sceneDataBase->_particleSystems)
        if (particles)
            particles->simulationSpeed = speed;
}

std::string BattleSceneManager::GetBundleVersion() const { return AssetBundleConfig::BUNDLE_VERSION(); }

// ---- Screen and camera ----

void BattleSceneManager::HideSkipButton() { ISkipButton::Get().Hide(); }

void BattleSceneManager::ShowInstantError(const std::string& message, float seconds) { talk::Toast(message, seconds); }

// The caller's delay is added to the entry's own: 0.2 in the entry and 0.3 from the caller start
// the shake after 0.5. Without a world camera controller the shake is dropped.
void BattleSceneManager::ShakeCamera(const FxEntry& shake, float delay)
{
    if (const Ref<CameraController> controller = IMainFrame::Get().GetWorldCameraController())
        controller->StartShake(
            shake.camShakeLocal, shake.camShakeSize, shake.camShakeMass, shake.camShakeDuration, shake.camShakeDelayTime + delay);
}

// Empty if the actor has no view, if his view is no CharacterAgent, or if the agent has no model.
// The callers test for that one result only.
static Ref<CharacterModel> GetModel(const IActor& actor)
{
    const auto* agent = dynamic_cast<const CharacterAgent*>(actor.GetProxy());
    return agent ? agent->GetModel() : nullptr;
}

void BattleSceneManager::ShowActorTalking(IActor& actor)
{
    if (const Ref<CharacterModel> model = GetModel(actor))
        model->TriggerAnimatorState(AnimatorParamId::DoLobbyAction, 1);    // the other one turns him away for a moment
}

void BattleSceneManager::ShowMeshPart(IActor& actor, const std::string& meshName, bool show)
{
    if (const Ref<CharacterModel> model = GetModel(actor))
        model->ShowPart(meshName, show);
}

void BattleSceneManager::FadeScreen(std::optional<Color> color, float alpha, float seconds, std::function<void()> onEnd)
{
    SfxScreenFader& fader = SfxScreenFader::Get(GuiLayer::Undefined);
    // Without a colour the fader is given only the alpha and the time. Either way `onEnd` is moved
    // into exactly one call.
    if (color)
        fader.StartFade(*color, alpha, seconds, std::move(onEnd));
    else
        fader.StartFade(alpha, seconds, std::move(onEnd));
}

// ---- Texts and sounds ----

std::string BattleSceneManager::GetPlayerName() const { return IPlayerManager::Get().GetPlayerData().name; }

void BattleSceneManager::ShowActorBalloon(IActor& actor, const std::string& text, const std::string& soundId, float seconds)
{
    GetHud().ShowActorBalloon(actor, text, soundId, seconds);
}

void BattleSceneManager::ShowPopupMessage(int x, int y, const std::string& sfxId, const std::string& text)
{
    GetHud().ShowPopupMessage(x, y, sfxId, text);
}

void BattleSceneManager::ShowScreenText(const std::string& name, int x, int y, const std::string& sfxId, const std::string& text)
{
    GetHud().ShowScreenText(name, x, y, sfxId, text);
}

void BattleSceneManager::PlaySoundId(const std::string& soundId, float volume, float pitch)
{
    SoundManager::Get().PlaySoundId(soundId, {}, volume, pitch);
}

// ---- Effects ----

static Ref<Sfx> PlaceAtBeacon(const ScenarioSfx& wanted)
{
    // Looked up before the effect is loaded, so an unknown beacon doesn't leave an effect behind
    // without a place.
    const Beacon* beacon = IBattleSimulator_::Get().FindBeacon(wanted.beaconFullName);
    if (!beacon) {
        QvDebug::Assert(false, "Cannot find beacon: " + wanted.beaconFullName);
        return {};
    }
    const Ref<Sfx> sfx = SfxPoolManager::Load(wanted.sfxId);
    if (!sfx)
        return {};
    sfx->GetObject().SetPosition(beacon->GetObject().GetPosition());
    // Only these two attach types turn the effect, and only about the vertical axis, by the
    // beacon's heading. With others it keeps the rotation it was loaded with.
    if (wanted.attachType == SfxAttachType::FixedPosAndRot || wanted.attachType == SfxAttachType::FollowPosAndRot)
        sfx->GetObject().SetRotation(Quat::Euler({0, beacon->_heading, 0}));
    return sfx;
}

// The parameters go along with the call that plays the effect, which is why LoadSfx doesn't set
// them again for an actor. Without a view, or if nothing was played, the result is empty.
static Ref<Sfx> PlaceOnActor(const ScenarioSfx& wanted)
{
    ActorProxy* view = wanted.actor->GetProxy();
    const Ref<SfxPlay> play = !view
        ? Ref<SfxPlay>()
        : view->PlaySfxWithParam(wanted.sfxId, wanted.attachSite, wanted.attachType, wanted.paramKeys, wanted.paramValues)
              .To<SfxPlay>();
    return play ? Ref<Sfx>(play->sfx) : nullptr;
}

void BattleSceneManager::LoadSfx(const ScenarioSfx& wanted)
{
    // An actor goes before a beacon if both are given. With neither, the effect is loaded and
    // stays where the loader puts it.
    const Ref<Sfx> sfx = wanted.actor    ? PlaceOnActor(wanted)
        : !wanted.beaconFullName.empty() ? PlaceAtBeacon(wanted)
                                         : SfxPoolManager::Load(wanted.sfxId);
    if (!sfx)
        return;
    // Keys and values are paired by index up to the shorter list: with three keys and two values,
    // the third key is ignored.
    if (!wanted.actor)
        for (size_t i = 0; i < std::min(wanted.paramKeys.size(), wanted.paramValues.size()); i++)
            sfx->SetParam(wanted.paramKeys[i], wanted.paramValues[i]);
    if (wanted.showSkipBt)
        sfx->ShowSkipButton(true);
    // `onDestroy` decides about both callbacks. Without it `onCutsceneStart` isn't reported
    // either, and whoever gives the one has to give the other.
    if (!wanted.onDestroy)
        return;
    // Captures a copy, because the events come after this call, when the caller's `wanted` may be
    // gone. At the end `onDestroy` learns whether the skip button was still showing.
    sfx->eventCallback = [wanted](Sfx& ended, SfxEventType type, const std::string&) {
        if (type == SfxEventType::CutsceneStart)
            wanted.onCutsceneStart();
        else if (type == SfxEventType::Destroy)
            wanted.onDestroy(ended.IsShowingSkipButton());
    };
}
