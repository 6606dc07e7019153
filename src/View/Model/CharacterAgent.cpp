/*
 * Stands between an actor of the battle and the model on screen. Each frame it places itself
 * between the actor's last two steps and then lets waiting texts rise; calls from the actor go on
 * to the model, and do nothing or give a default while there is none. SetModel and ReloadModel
 * read the actor, so _actor must be set before them, while InitForView does without one. Played
 * effects are kept in _attachedSfxes, so that they can move to a new model's bones or fade when
 * the actor goes.
 */
#include "View/Model/CharacterAgent.h"

#include "DB/CharacterDef.h"
#include "DB/CostumeItemDB.h"
#include "DB/SkillDef.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/World.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Math/MathUtil.h"
#include "Framework/Settings/BattleVisualSettings.h"
#include "Framework/Time/TimeSystem.h"
#include "Logic/Battle/GameMsg.h"
#include "Logic/Battle/SkillVisualDef.h"
#include "Logic/Common/Layers.h"
#include "Logic/LogicEvents.h"
#include "View/Effect/SfxPool.h"
#include "View/Effect/SkillVisualSfxPool.h"
#include "View/Model/CharacterModel.h"
#include "View/Model/ModelLoader.h"

#include <utility>

COMPONENT(CharacterAgent)

static constexpr int characterWithoutTexts = 5054010;
static constexpr size_t longestQueue = 10;    // texts beyond it are shown at once

void CharacterAgent::Init(IActor& actor, Ref<CharacterModel> model)
{
    _actor = actor;
    if (model)
        SetModel(model);
    // FollowActor starts from the previous step too, so the first frame shows no jump.
    GetObject().SetPosition(actor.GetPrevPosition());
    GetObject().SetRotation(Quat::Euler({0, actor.GetPrevHeading(), 0}));
}

// Without an actor OnFrame does nothing, and SetModel is passed by because it needs the actor's
// team.
void CharacterAgent::InitForView(CharacterModel& model)
{
    _model = model;
    model._characterAgent = this;
}

void CharacterAgent::AttachActor(IActor& actor)
{
    QvDebug::Log("Actor Attached.");
    _actor = actor;
    actor.SetProxy(this);
    GetObject().SetPosition(actor.GetPosition());
    GMCharAgentPosChanged moved;
    moved.charAgent = this;
    LogicEvents::onGameMsg(moved);
}

void CharacterAgent::SetModel(Ref<CharacterModel> model)
{
    _model = model;
    model->_characterAgent = this;
    Object& object = model->GetObject();
    if (object.GetParent() != &GetObject())
        object.SetParent(&GetObject(), false);
    if (_actor->GetTeamType() != TeamType::None) {
        const auto& colors = BattleVisualSettings::Get().footCircle;
        const Color side = _actor->GetTeamType() == TeamType::Ally ? colors.partyColor : colors.enemyColor;
        model->SetTeamColor({side.r, side.g, side.b, 1});
    }
    object.tag = _actor->GetTeamType() == TeamType::Enemy ? "Enemy" : "Player";    // lights of the scene look for it
}

void CharacterAgent::OnDestroyed()
{
    // Another agent may have become the proxy through AttachActor; its link must stay.
    if (_actor && _actor->GetProxy() == this)
        _actor->SetProxy(nullptr);
}

// ---- Following the actor ----

void CharacterAgent::OnFrame()
{
    if (!_actor)
        return;
    FollowActor();
    HandleFontMoveQueue();
}

void CharacterAgent::FollowActor()
{
    // At a playback speed of 0 the agent stays where it was last drawn.
    if (_actor->GetPlaybackSpeed() > 0) {
        const float t = TimeEx::fixedTimeLerpT, from = _actor->GetPrevHeading();
        GetObject().SetPosition(Lerp(_actor->GetPrevPosition(), _actor->GetPosition(), t));
        // Adding a share of the difference carries the turn past the full circle: from 350 with a
        // difference of 20, t = 0.5 gives 360.
        const float heading = from + MathUtil::GetAngleDiffInDegree(from, _actor->GetHeading()) * t;
        GetObject().SetRotation(Quat::Euler({0, heading, 0}));
    }
    if (!_model || _actor->GetActorState() != ActorState::Dead)
        return;
    _model->ActiveCollider(false);
    constexpr float sinks = 0.8f;    // of the fall: then the ground takes the body, and its shadow goes with it
    if (_model->animator && _model->animator->GetCurrent().normalizedTime > sinks)
        _actor->SetShadowEnabled(false);
}

// ---- The model ----

Ref<Object> CharacterAgent::GetAttachSiteTransform(AttachmentSite site) const
{
    // The model's own method falls back to the model itself, so there is a place in either case
    // and GetAttachSitePosition can use it untested.
    return _model ? _model->GetAttachSiteTransform(site) : Ref<Object>(GetObject());
}
Vec3 CharacterAgent::GetAttachSitePosition(AttachmentSite site) const { return GetAttachSiteTransform(site)->GetPosition(); }

void CharacterAgent::OnChangeActionState(ActorState actorState, int index)
{
    if (_model)
        _model->OnChangeActionState(actorState, index);
}
void CharacterAgent::OnChangeCastState(CastState castState, const SkillDef* skillDef)
{
    if (_model)
        _model->OnChangeCastState(castState, skillDef);
}
UnifiedAnimStateInfo CharacterAgent::GetCurrentAnimStateInfo() const
{
    return _model ? _model->GetCurrentAnimStateInfo() : UnifiedAnimStateInfo{};
}
void CharacterAgent::SetAnimParamA(int val)
{
    if (_model)
        _model->SetAnimParamA(val);
}
void CharacterAgent::StartFlash(ModelFlashType flashType)
{
    if (_model)
        _model->StartFlash(flashType);
}
void CharacterAgent::SetVisible(bool visible)
{
    if (_model)
        _model->SetVisible(visible);
}
void CharacterAgent::SetPlaybackSpeed(float speed)
{
    if (_model)
        _model->SetPlaybackSpeed(speed);
}
void CharacterAgent::MoveToSkillActionFocusLayer(bool mode)
{
    if (_model)
        _model->MoveToSkillActionFocusLayer(mode);
}
void CharacterAgent::SetHiding(bool doHide)
{
    if (_model)
        _model->SetHiding(doHide);
}
void CharacterAgent::SetModelActive(bool active) { SetActive(active); }

void CharacterAgent::SetCharacterScale(float scale)
{
    // Counted from originalScale, so calls do not add up: with 1.2, a scale of 0.5 gives 0.6
    // however often it is set.
    if (_model)
        _model->GetObject().SetLocalScale(Vec3{1, 1, 1} * (_model->originalScale * scale));
}
float CharacterAgent::GetModelHeight() const
{
    return _model ? _model->GetModelHeight() * _model->GetObject().GetWorldScale().y : 1;
}

void CharacterAgent::ReloadModel()
{
    const CharacterDef& def = _actor->GetCharDef();
    // A transformed actor wears no costume, so the model is loaded without a suffix.
    const CostumeItemDef* costume = _actor->IsTransformMode() ? nullptr : _actor->GetCostumeDef();
    // SetModel overwrites _model, so the old one is held here until its place, layer and effects
    // have been taken over.
    const Ref<CharacterModel> old = _model;
    SetModel(GameViewUtil::LoadModel(def.model + (costume ? costume->varResSuffix : ""), def.scale));
    if (!old)
        return;
    _model->GetObject().SetLocalPosition(old->GetObject().GetLocalPosition());
    _model->GetObject().SetLocalRotation(old->GetObject().GetLocalRotation());
    _model->ChangeLayer(old->GetObject().layer, false);    // it may be in a close-up
    TakeOverSfxes(*old);
    world::Destroy(Ref<Object>(old->GetObject()));
}

// Shields and flames move from the old bones to the new ones.
void CharacterAgent::TakeOverSfxes(const CharacterModel& old) const
{
    for (const SfxRef& attached : _attachedSfxes) {
        const Ref<SfxPlay> play = attached.To<SfxPlay>();
        const Ref<Object> bone = play ? play->sfx.GetAttachTransform() : nullptr;
        const auto& sites = EnumOf(AttachmentSite{}).members;
        // The site is found by comparing the bones of the old model; an effect that hangs on none
        // of them stays where it is. _model is already the new one, so GetAttachSiteTransform
        // below gives the new bones.
        const auto site = std::ranges::find_if(
            sites, [&](const auto& member) { return bone && old.GetAttachSiteTransform(AttachmentSite(member.value)) == bone; });
        if (site != sites.end())
            play->sfx.MoveAttachment(
                GetAttachSiteTransform(AttachmentSite::Base), GetAttachSiteTransform(AttachmentSite(site->value)));
    }
}

void CharacterAgent::OnSEShaderFxChanged()
{
    if (!_model)
        return;
    using enum SEShaderFxType;
    static constexpr SEShaderFxType strongestFirst[] = {Hidding, Petrified, Sandified, Golden};
    // Several states can hold at once: with Petrified and Golden the body turns to stone, and once
    // Petrified has ended the next call finds Golden.
    const auto* strongest = std::ranges::find_if(strongestFirst, [&](SEShaderFxType type) { return _actor->HasShaderFx(type); });
    _model->ChangeBuffShaderFx(strongest == std::end(strongestFirst) ? None : *strongest);
}

// ---- Effects ----

SfxRef CharacterAgent::PlaySfx(const std::string& sfxId, AttachmentSite attachSite, SfxAttachType attachType)
{
    return PlaySfxWithParam(sfxId, attachSite, attachType, {}, {});
}
SfxRef CharacterAgent::PlaySfxWithParam(const std::string& sfxId, AttachmentSite attachSite, SfxAttachType attachType,
    const std::vector<std::string>& paramKeys, const std::vector<std::string>& paramValues)
{
    const Ref<Sfx> sfx = SfxPoolManager::Load(sfxId);
    if (!sfx)
        return {};
    Attach(*sfx, attachSite, attachType);
    // Keys and values pair up by position, and the shorter list sets the end: three keys with two
    // values set two.
    for (size_t i = 0; i < paramKeys.size() && i < paramValues.size(); i++)
        sfx->SetParam(paramKeys[i], SfxParam(paramValues[i]));
    return Keep(*sfx);
}

SfxRef CharacterAgent::PlaySfx(const SfxEntry& sfxEntry, bool useActionCutLayer)
{
    const Ref<Sfx> sfx = sfxEntry.sfx.empty() ? nullptr : SkillVisualSfxPool::Get().Play(sfxEntry.sfx);
    if (!sfx)
        return {};
    if (useActionCutLayer && _model)
        sfx->GetObject().SetLayerDeep(Layers::SkillActionFocus);
    if (Has(sfxEntry.flags, SfxEntryFlags::UseOffset))
        sfx->SetAttachOffset(sfxEntry.offset);
    Attach(*sfx, sfxEntry.attachSite, sfxEntry.attachType);
    sfx->ClearTrails();
    sfx->SetStartDelay(sfxEntry.delayTime);
    return Keep(*sfx);
}

void CharacterAgent::Attach(Sfx& sfx, AttachmentSite attachSite, SfxAttachType attachType) const
{
    // None leaves the effect unattached.
    if (attachSite != AttachmentSite::None)
        sfx.Attach(GetAttachSiteTransform(AttachmentSite::Base), GetAttachSiteTransform(attachSite), attachType);
}

SfxRef CharacterAgent::Keep(Sfx& sfx)
{
    // Ended effects are dropped with each new one, so the list does not grow through a long
    // battle.
    std::erase_if(_attachedSfxes, [](const SfxRef& old) { return !old; });
    return _attachedSfxes.emplace_back(sfx.GetPlay());
}

void CharacterAgent::OnActorDestroy()
{
    // The list is emptied before the first Decay, so nothing called from there finds it half done.
    for (const SfxRef& sfx : std::exchange(_attachedSfxes, {}))
        if (const Ref<SfxPlay> play = sfx.To<SfxPlay>())
            play->sfx.Decay();
}

// ---- What rises over the actor's head ----

void CharacterAgent::CreateFontMove(const CombatResult& result)
{
    if (!_actor || _actor->GetCharDef().id == characterWithoutTexts)
        return;
    const bool isPoints = result.category == CombatResultCategory::DamageOrHealOrMp, isImmune = result.immune != ImmunityType{};
    const CombatJudgeType judge = result.judgeType;
    // A critical hit gives a number and a word, a miss only the word, and an immune target no
    // number.
    if (isPoints && !isImmune && judge != CombatJudgeType::Miss)
        ReserveFontMove(result, FontMoveLayer::Dmg, 0.2f);
    if (isPoints && (judge == CombatJudgeType::Miss || judge == CombatJudgeType::Critical))
        ReserveFontMove(result, FontMoveLayer::JudgeText, 0.2f);
    if (isImmune)
        ReserveFontMove(result, FontMoveLayer::Immune, 0.3f);
    const bool hasName = result.ccType != CCType::None || (result.skillDef && !result.skillDef->buffName.empty());
    if (result.category == CombatResultCategory::Buff && hasName)
        ReserveFontMove(result, FontMoveLayer::Buff, 0.3f);
}

// Texts of one layer keep `deferTime` apart.
void CharacterAgent::ReserveFontMove(CombatResult result, FontMoveLayer layer, float deferTime)
{
    const float now = float(clocks.game);
    // The time of the layer's latest text, which can lie in the future while texts wait. With last
    // = 10 and 0.2 between them, a text at 10.05 is put off to 10.2 and one at 10.1 to 10.4.
    float& last = _lastFontMoveTimes[int(layer)];
    result.actorId = _actor->GetActorId();
    result.fontMoveLayer = layer;
    // A text of the same layer that still waits goes first, even when enough time has passed.
    if (now >= last + deferTime
        && std::ranges::find(_fontMoveQueue, layer, &CombatResult::fontMoveLayer) == _fontMoveQueue.end()) {
        last = now;
        return Deliver(result);
    }
    result.queueTime = last += deferTime;
    _fontMoveQueue.push_back(std::move(result));
}

void CharacterAgent::HandleFontMoveQueue()
{
    while (!_fontMoveQueue.empty()) {
        // Only the front is looked at: the queue is in order of arrival across the layers, so a
        // later text waits for it even if its own time has come.
        const float early = _fontMoveQueue.front().queueTime - float(clocks.game);
        if (early > 0 && _fontMoveQueue.size() <= longestQueue)
            return;
        const CombatResult result = std::move(_fontMoveQueue.front());
        _fontMoveQueue.pop_front();
        // Say the front is due at 10.6 and the next of its layer at 10.8, but the clock shows
        // 10.2: the layer moves up by 0.4, so the next rises at 10.4 and keeps its distance.
        if (early > 0)
            AdvanceLayer(result.fontMoveLayer, early);
        Deliver(result);
    }
}

// The others follow the one that came early, or the last texts of a hail of blows would rise long after it.
void CharacterAgent::AdvanceLayer(FontMoveLayer layer, float seconds)
{
    // The layer's last time moves as well, so that texts still to come line up behind the shifted
    // ones.
    _lastFontMoveTimes[int(layer)] -= seconds;
    for (CombatResult& waiting : _fontMoveQueue)
        if (waiting.fontMoveLayer == layer)
            waiting.queueTime -= seconds;
}

// _lastFontMoveTimes stays as it is, so texts made after this still keep their distance from the
// planned times.
void CharacterAgent::FlushFontMoveQueue()
{
    for (const CombatResult& result : std::exchange(_fontMoveQueue, {}))
        Deliver(result);
}

// A pooled agent may show another actor by now.
void CharacterAgent::Deliver(const CombatResult& result)
{
    if (_actor && result.actorId == _actor->GetActorId())
        LogicEvents::onCreateFontMove(*_actor, result);
}
