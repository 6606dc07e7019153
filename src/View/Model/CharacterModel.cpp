/*
 * Drives the body of a character: its motions, colours, light, layer and visibility. States of
 * action and casting end in DoTriggerAnimation, which hands the animator one trigger and the
 * motion before it. The animator's speed and the flash are only stored when they are set, and take
 * effect in OnFrame. The actor is asked through _characterAgent; without an actor the light comes
 * from ViewSettings, and without an agent the flash is that of a portrait. OnCreated gathers the
 * renderers, bones and mesh parts on which the other methods rely.
 */
#include "View/Model/CharacterModel.h"

#include "DB/CharacterDef.h"
#include "DB/SkillDB.h"
#include "Engine/Base/Numbers.h"
#include "Engine/Draw/Particles.h"
#include "Engine/Draw/Words.h"
#include "Engine/Model/Figure.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/Collider.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Scene/PathDefinitions.h"
#include "Framework/Settings/BattleVisualSettings.h"
#include "Framework/Settings/ViewSettings.h"
#include "Logic/Battle/Actor/Beacon.h"
#include "Logic/Battle/GameMsg.h"
#include "Logic/Battle/IActor.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "Logic/Battle/SkillVisualDef.h"
#include "Logic/Common/Layers.h"
#include "Logic/LogicEvents.h"
#include "View/Battle/HemisphereLight.h"
#include "View/Effect/SfxManager.h"
#include "View/Effect/SfxPool.h"
#include "View/Model/CharacterAgent.h"
#include "View/Model/CharacterAnimation.h"
#include "View/Model/ModelAnimCmdLineHandler.h"
#include "View/Sound/SoundManager.h"
#include "View/Util/CharacterHelper.h"

COMPONENT(CharacterModel)
COMPONENT(CharacterAnimation)

static constexpr float floatHeight = 2, floatSeconds = 0.3f, landSeconds = 0.5f;
static constexpr float bossTouchHeight = 3;    // above its agent; a boss that was lifted higher cannot be touched

// ---- How it comes to be ----

void CharacterModel::OnCreated()
{
    animator = GetObject().Get<Animator>();
    _collider = GetObject().Get<Collider>();
    _particleSystems = GetObject().FindAllDown<Particles>(true);
    // Renderers that the model already lists win; the figure only fills an empty list.
    if (const Ref<Figure> figure = GetObject().Get<Figure>(); figure && _renderers.empty())
        _renderers.assign(figure->GetRenderers().begin(), figure->GetRenderers().end());
    // A bone that is not found still takes its place, so that the index in _fxBones matches the
    // order of the members of FXBoneType.
    for (const EnumInfo::Member& bone : EnumOf(FXBoneType{}).members)
        _fxBones.push_back(GetObject().FindDeep(bone.name));
    for (const Ref<Renderer>& renderer : _renderers)
        if (renderer)
            _meshParts.push_back({renderer->GetObject().name, renderer});
}

void CharacterModel::OnFirstFrame()
{
    if (Object* parent = GetObject().GetParent(); parent && !_characterAgent)
        _characterAgent = parent->Get<CharacterAgent>();
    const IActor* actor = GetActor();
    if (!actor)
        return SetupHemisphereAndRimLightColorFromViewSetting();
    _isBoss = Has(actor->GetCharDef().flags, CharacterFlags::IsBoss);
    SetPlaybackSpeed(actor->GetPlaybackSpeed());
    SetupHemisphereAndRimLightColorFromScene(0);
}

void CharacterModel::OnFrame()
{
    // Written each frame, so that Motionless can stop the motion without losing _playbackSpeed,
    // which returns when the state ends.
    if (animator)
        animator->speed = _isMotionlessState ? 0 : _playbackSpeed;
    UpdateColor();
    const IActor* actor = GetActor();
    // The height is that of the model over its agent: with the agent at 1, a boss can be touched
    // up to 4. The dead and the hidden are left out, or this would turn on again a collider that
    // FollowActor or SetVisible turned off. An actor comes only through the agent, so
    // _characterAgent is not null here.
    if (_isBoss && _isVisible && actor && actor->GetActorState() != ActorState::Dead)
        ActiveCollider(GetObject().GetPosition().y <= _characterAgent->GetObject().GetPosition().y + bossTouchHeight);
}

IActor* CharacterModel::GetActor() const { return _characterAgent ? _characterAgent->GetActor() : nullptr; }

// ---- Places ----

// The centre of the room in which the battle is. The first of its beacons: choosing one at random would draw from the
// battle's dice, and a battle that is watched would go another way.
static Ref<Object> FindRoomCenter()
{
    const IBattleSimulator* battle = IBattleSimulator_::Instance;
    const std::vector<Beacon*> beacons =
        battle ? Beacon::FindAllBeacons(battle->GetRoomIdx(), "BGCenter") : std::vector<Beacon*>();
    return beacons.empty() ? Ref<Object>() : Ref<Object>(beacons.front()->GetObject());
}

Ref<Object> CharacterModel::GetAttachSiteTransform(AttachmentSite attachSite) const
{
    using enum AttachmentSite;
    static constexpr std::pair<AttachmentSite, FXBoneType> bones[] = {{Center, FXBoneType::Center},
        {LeftWeapon, FXBoneType::LeftWeapon}, {RightWeapon, FXBoneType::RightWeapon}, {Hit, FXBoneType::Hit},
        {Head, FXBoneType::Head}, {Top, FXBoneType::Top}, {LeftHand, FXBoneType::LeftHand}, {RightHand, FXBoneType::RightHand}};
    Ref<Object> place;
    if (const auto bone = std::ranges::find(bones, attachSite, &std::pair<AttachmentSite, FXBoneType>::first);
        bone != std::end(bones))
        place = GetFxBone(bone->second);
    else if (attachSite == Base)
        place = GetObject().GetParent();
    else if (attachSite == BGCenter)
        place = FindRoomCenter();
    // Sites without a bone, None among them, fall back to the model itself, so the result is never
    // null and callers can attach to it at once.
    return place ? place : Ref<Object>(GetObject());
}

// Without the scale, which CharacterAgent::GetModelHeight multiplies in.
float CharacterModel::GetModelHeight() const { return _collider ? _collider->height : 0; }

Vec3 CharacterModel::GetRenderCenter() const
{
    const std::vector<Ref<MeshRenderer>> meshes = CharacterHelper::FindAllSkinnedMeshRenderer(_renderers);
    if (meshes.empty())
        return GetObject().GetPosition();
    // The plain mean of the centres, whatever the size of the meshes: heights of 1 and 2 give 1.5.
    Vec3 sum;
    for (const Ref<MeshRenderer>& mesh : meshes)
        sum = sum + mesh->GetBounds().GetCenter();
    return sum * (1.f / meshes.size());
}

// ---- Motion ----

void CharacterModel::OnChangeActionState(ActorState actionState, int index)
{
    if (!animator)
        return;
    using enum ActorState;
    _isMotionlessState = actionState == Motionless;
    const bool isFloating = actionState == Float || actionState == Sink;
    // Float goes to 2 and Sink to -2; any other state, Motionless too, brings a floating body back
    // to 0.
    if (isFloating)
        TweenHeight(actionState == Float ? floatHeight : -floatHeight, floatSeconds, Ease::SineOut);
    else if (_isFloating)
        TweenHeight(0, landSeconds, Ease::ExpoIn);
    _isFloating = isFloating;

    switch (actionState) {
    case Idle:
    case Float:
    case NoWalkable: return DoTriggerAnimation(AnimatorParamId::DoIdle, -1, AnimId::CombatStand);
    case Move: return DoTriggerAnimation(AnimatorParamId::DoRun, -1, AnimId::Run);
    case Dead: return DoTriggerAnimation(AnimatorParamId::DoDie, -1, AnimId::Dying);
    case Stun: return DoTriggerAnimation(AnimatorParamId::DoStun, -1, AnimId::Stun);
    case SpecialAction: return DoTriggerAnimation(AnimatorParamId::DoSpecial, index, AnimId(int(AnimId::SpecialAction0) + index));
    case VictoryAction: return DoTriggerAnimation(AnimatorParamId::DoVictory, -1, AnimId::Victory);
    // An attack gets its motion from OnChangeCastState; in the other two states the present motion
    // goes on or is frozen.
    case Attack:
    case Sink:
    case Motionless: return;
    }
}

void CharacterModel::TweenHeight(float height, float duration, Ease ease)
{
    // A tween still running would go on writing the same position as the new one.
    tweens::Kill(_floatingTween);
    _floatingTween =
        tweens::Member(Ref<Object>(GetObject()), "position", Vec3{0, height, 0}, {.duration = duration, .ease = ease});
}

void CharacterModel::OnChangeCastState(CastState castState, const SkillDef* skillDef)
{
    if (!animator)
        return;
    const IActor* actor = GetActor();
    // A cast trigger now would take the body out of its dying motion.
    if (actor && actor->GetActorState() == ActorState::Dead)
        return QvDebug::Error("OnChangeCastState() Has Called After Dead");
    const bool hasVisual = skillDef && castState != CastState::None && castState != CastState::Finished;
    ShowCastState(castState,
        hasVisual ? SkillDB::Get().GetSkillVisualDef(*skillDef, actor ? actor->GetCostumeDef() : nullptr) : SkillVisualDef{});
}

// The index is the distance from the first motion of its kind: Precast0 + 2 sets Index to 2.
// States not named below play the cast itself.
void CharacterModel::ShowCastState(CastState castState, const SkillVisualDef& visual)
{
    using enum CastState;
    if (!animator || castState == None)
        return;
    if (castState == Finished)
        DoTriggerAnimation(AnimatorParamId::DoIdle, -1, AnimId::CombatStand);
    else if (castState == PrecastLoop)
        DoTriggerAnimation(AnimatorParamId::DoPrecast, int(visual.precastAnim) - int(AnimId::Precast0), visual.precastAnim);
    else if (castState == CastLoop)
        DoTriggerAnimation(AnimatorParamId::DoCastLoop, int(visual.castLoopAnim) - int(AnimId::CastLoop0), visual.castLoopAnim);
    else
        PlayCast(visual.castAnim);
}

void CharacterModel::PlayCast(AnimId anim)
{
    if (anim == AnimId::Victory)
        return DoTriggerAnimation(AnimatorParamId::DoVictory, -1, anim);
    static constexpr std::pair<AnimId, AnimatorParamId> kinds[] = {{AnimId::SpecialAction0, AnimatorParamId::DoSpecial},
        {AnimId::Cast0, AnimatorParamId::DoCast}, {AnimId::Attack0, AnimatorParamId::DoAttack}};
    // The table must run from the highest first id to the lowest, as the first that fits wins:
    // Cast0 + 3, if below SpecialAction0, becomes DoCast with index 3. With Attack0 in front it
    // would be taken for an attack. An id below Attack0 sets no trigger.
    for (const auto& [first, trigger] : kinds)
        if (anim >= first)
            return DoTriggerAnimation(trigger, int(anim) - int(first), anim);
}

// At most one trigger waits at any time, and the animator always knows what went before it.
void CharacterModel::DoTriggerAnimation(AnimatorParamId paramId, int animIdx, AnimId prevAnimId)
{
    // prevAnimId is the motion begun now, kept for the next call: when Dying follows Run, the
    // animator is told Run here, and Dying is stored at the end.
    animator->SetInt(AnimKey(AnimatorParamId::PrevAnimId), int(_prevAnimId));
    // A trigger that no transition has used yet would stay set and could fire later, after the new
    // motion.
    if (_currTriggeredAnimState != AnimatorParamId::None)
        animator->ResetTrigger(AnimKey(_currTriggeredAnimState));
    // With -1 the motion has no variant to choose, and Index keeps its former value.
    if (animIdx >= 0)
        animator->SetInt(AnimKey(AnimatorParamId::Index), animIdx);
    _currTriggeredAnimState = paramId;
    animator->SetTrigger(AnimKey(paramId));
    _prevAnimId = prevAnimId;
}

void CharacterModel::TriggerAnimatorState(AnimatorParamId paramId, int subIdx)
{
    if (!animator)
        return;
    // Goes round DoTriggerAnimation: neither _currTriggeredAnimState nor _prevAnimId learns of it,
    // so the next state will not reset this trigger on its account.
    animator->SetInt(AnimKey(AnimatorParamId::Index), subIdx);
    animator->SetTrigger(AnimKey(paramId));
}
void CharacterModel::TriggerAnimatorState(const std::string& paramName, int subIdx)
{
    // The values of AnimatorParamId are hashes of the parameter names, so a hashed name can be
    // used as one.
    TriggerAnimatorState(AnimatorParamId(AnimHash(paramName)), subIdx);
}

void CharacterModel::PlayAnimNow(AnimatorStateId stateId)
{
    if (animator)
        animator->PlayNow(AnimKey(stateId));
}

void CharacterModel::SetAnimParamA(int n)
{
    if (animator)
        animator->SetInt(AnimKey(AnimatorParamId::ParamA), n);
}

bool CharacterModel::IsAnimPlayingOrTriggerLoaded(AnimatorStateId animatorStateId, AnimatorParamId triggerParamId) const
{
    if (!animator)
        return false;
    // A trigger that is set but not yet used counts as playing, so the answer holds from the
    // moment it was set. After that, a state being entered counts before the one being left.
    if (triggerParamId != AnimatorParamId::None && animator->IsTriggered(AnimKey(triggerParamId)))
        return true;
    const AnimKey next = animator->GetNext().id;
    return (next ? next : animator->GetCurrent().id) == AnimKey(animatorStateId);
}

UnifiedAnimStateInfo CharacterModel::GetCurrentAnimStateInfo() const
{
    if (!animator)
        return {};
    const AnimatorState state = animator->GetCurrent();
    return {int(state.id), state.length, int(animator->GetNext().id)};
}

void CharacterModel::SetPlaybackSpeed(float speed)
{
    _playbackSpeed = speed;
    // Particles take the speed at once, the animator in OnFrame. Only those found in OnCreated are
    // reached.
    for (const Ref<Particles>& particles : _particleSystems)
        if (particles)
            particles->simulationSpeed = speed;
}

// ---- Colour and light ----

static Vec4 Sum(Vec4 a, Vec4 b) { return {a.x + b.x, a.y + b.y, a.z + b.z, a.w + b.w}; }

void CharacterModel::SetColor(Vec4 color)
{
    CharacterHelper::ApplyVectorToMaterial(_renderers, "_Color", Sum(color, _colorOffset));
}
void CharacterModel::SetTeamColor(Vec4 color)
{
    CharacterHelper::ApplyVectorToMaterial(_renderers, "_TeamColor", Sum(color, _colorOffset));
}
void CharacterModel::SetColorOffset(Vec3 offset) { _colorOffset = {offset.x, offset.y, offset.z, _colorOffset.w}; }

void CharacterModel::StartFlash(ModelFlashType flashType)
{
    if (flashType == ModelFlashType::Hit && _flashType == ModelFlashType::Selection && _hitColorTime != 0)
        return;    // the player's choice stays visible in the turmoil
    _hitColorTime = 1;
    _flashType = flashType;
}

void CharacterModel::UpdateColor()
{
    // Runs each frame even without a flash, so a colour set through SetColor from outside lasts
    // until the next frame.
    const Vec4 color = _hitColorTime > 0 ? TakeFlashColor() : Vec4{1, 1, 1, 1};
    SetColor(Sum(color, _colorOffset));    // which adds the offset once more
}

Vec4 CharacterModel::TakeFlashColor()
{
    const BattleVisualSettings::ModelFlash& flashes = BattleVisualSettings::Get().modelFlash;
    const IActor* actor = GetActor();
    const auto& flash = !_characterAgent                   ? flashes.PortraitImpact
        : _flashType == ModelFlashType::Hit                ? flashes.hit
        : actor && actor->GetTeamType() == TeamType::Enemy ? flashes.enemySelection
                                                           : flashes.allySelection;
    const float frame = clocks.gameDelta != 0 ? clocks.gameDelta : clocks.unscaledDelta;    // flashes fade in a pause too
    // With a fadeTimeScale of 2 the flash lasts half a second.
    _hitColorTime = std::max(0.f, _hitColorTime - flash.fadeTimeScale * frame);
    // Runs from the flash colour to plain 1: a channel of 0.5 at intensity 3 gives 1.5 at time 1,
    // 1.25 at 0.5 and 1 at 0.
    const auto blend = [&](float channel) { return 1 + (channel * flash.intensity - 1) * std::min(_hitColorTime, 1.f); };
    return {blend(flash.color.r), blend(flash.color.g), blend(flash.color.b), blend(flash.color.a)};
}

void CharacterModel::SetupHemisphereAndRimLightColor(Color sky, Color ground, float power, Color rim, bool editing)
{
    CharacterHelper::ApplyHemisphereLightColorsToMaterial(_renderers, sky, ground, power, editing);
    CharacterHelper::ApplyRimColorToMaterial(_renderers, rim, editing);
}

void CharacterModel::SetupHemisphereAndRimLightColorFromScene(float userGlobalPower, bool editing)
{
    // Without the group in the scene the materials keep the light they have. A userGlobalPower of
    // 0 means the power of the group.
    const Ref<Object> root = world::Find(PathDefinitions::SCENE_HEMISPHERE_LIGHT_GROUP);
    if (const Ref<HemisphereLightGroup> group = root ? root->Get<HemisphereLightGroup>() : nullptr)
        SetupHemisphereAndRimLightColor(group->GlobalSkyColor, group->GlobalGroundColor,
            userGlobalPower != 0 ? userGlobalPower : group->GlobalColorPower, group->SceneRimLightColor, editing);
}

void CharacterModel::SetupHemisphereAndRimLightColorFromViewSetting()
{
    const auto& light = ViewSettings::Get().hemisphereAndRimLightColor;
    SetupHemisphereAndRimLightColor(light.skyColor, light.groundColor, light.colorPower, light.rimColor);
}

// ---- What is seen of it ----

void CharacterModel::ChangeLayer(int layer, bool /*offLightProbe: always off here*/)
{
    if (layer == GetObject().layer)
        return;
    GetObject().layer = layer;
    CharacterHelper::ChangeLayerOfRenderer(_renderers, layer);
    if (const Ref<Object> shadow = GetObject().FindChild("Shadow"))
        shadow->layer = layer;
}

void CharacterModel::MoveToSkillActionFocusLayer(bool mode)
{
    // Leaving the close-up leads to Characters, whatever layer the model had before.
    ChangeLayer(mode ? Layers::SkillActionFocus : Layers::Characters, false);
}

// Leaves _isVisible, the collider and the effects alone, unlike SetVisible.
void CharacterModel::EnableAllRenderers(bool show)
{
    for (const Ref<Renderer>& renderer : _renderers)
        if (renderer)
            renderer->SetEnabled(show);
}

void CharacterModel::ActiveCollider(bool isActive)
{
    if (_collider)
        _collider->SetEnabled(isActive);
}

void CharacterModel::ShowPart(std::string_view name, bool show)
{
    for (const CharMeshPart& part : _meshParts)
        if (part.name == name && part.renderer)
            part.renderer->SetEnabled(show);
}

void CharacterModel::SetVisible(bool visible)
{
    if (visible == _isVisible)
        return;
    // Effects first: those that hang on a bone must know what of them was hidden, to come back whole in their next use.
    for (const Ref<Sfx>& sfx : SfxManager::Get().GetSfxes()) {
        const Ref<Object> target = sfx ? sfx->GetAttachTransform() : nullptr;
        // An effect belongs to this model if the agent found above its bone is the model's own.
        if (target && _characterAgent && target->FindUp<CharacterAgent>() == _characterAgent)
            sfx->SetVisible(visible);
    }
    for (const Ref<Renderer>& renderer : GetObject().FindAllDown<Renderer>(true))
        renderer->SetEnabled(visible);
    ActiveCollider(visible);
    _isVisible = visible;
    if (IActor* actor = GetActor()) {
        GMActorShowHide shown;
        shown.actor = actor;
        shown.show = visible;
        LogicEvents::onGameMsg(shown);
    }
}

// ---- Effects ----

Ref<Sfx> CharacterModel::PlaySfx(const std::string& sfxId, AttachmentSite attachSite, SfxAttachType attachType)
{
    // The agent's _attachedSfxes does not learn of this effect, so neither ReloadModel nor
    // OnActorDestroy reaches it.
    const Ref<Sfx> sfx = SfxPoolManager::Load(sfxId);
    if (sfx && attachSite != AttachmentSite::None)
        sfx->Attach(GetAttachSiteTransform(AttachmentSite::Base), GetAttachSiteTransform(attachSite), attachType);
    return sfx;
}

// A word that is no number ends the event.
static int ReadInt(std::string_view word, int otherwise)
{
    if (word.empty())
        return otherwise;
    const auto value = ParseDouble(word);
    Require(value, "Not a number in an event of a motion: {0}", std::string(word));
    return int(*value);
}

void CharacterModel::OnAnimEvent(const std::string& val)
{
    // The value is split at spaces: "Sfx dust 1 3" gives the kind sfx, the id dust, the attach
    // type 1 and the site 3. Missing numbers fall back to FixedPos and Base, and a value of one
    // word is ignored.
    std::string_view rest = val;
    std::string kind(TakeUntil(rest, ' '));
    // tolower is undefined for most negative values, which a plain char can hold, hence uint8_t.
    std::ranges::transform(kind, kind.begin(), [](char letter) { return char(std::tolower(uint8_t(letter))); });
    const std::string id(TakeUntil(rest, ' '));
    if (id.empty())
        return;
    if (kind.starts_with("sfx")) {
        // Read in a statement of its own: C++ does not fix the order in which arguments are
        // evaluated, and the type must be taken from rest before the site.
        const auto type = SfxAttachType(ReadInt(TakeUntil(rest, ' '), int(SfxAttachType::FixedPos)));
        PlaySfx(id, AttachmentSite(ReadInt(TakeUntil(rest, ' '), int(AttachmentSite::Base))), type);
    } else if (kind.starts_with("sound"))
        SoundManager::Get().PlaySoundId(id, SoundLoopType::NoLoop);
    else if (kind.starts_with("shadow")) {
        // Here the second word is the switch itself: 1 turns the shadow on, 0 turns it off.
        if (IActor* actor = GetActor())
            actor->SetShadowEnabled(ReadInt(id, 0) == 1);
    } else
        ModelAnimCmdLineHandler::Execute(*this, val);
}
