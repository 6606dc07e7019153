#pragma once
#include "Engine/Scene/Component.h"
#include "Engine/Scene/Object.h"
#include "Logic/Battle/ActorProxy.h"
#include "Logic/Battle/CombatResult.h"
#include "Logic/Battle/IActor.h"

#include <deque>

class CharacterModel;
class Sfx;

// Shows one actor of the battle: moves smoothly between its steps, hands on to the model what the actor does, keeps the
// effects that were played on it, and lets the numbers over its head rise one after the other.
class CharacterAgent : public Component, public ActorProxy {
public:
    void Init(IActor& actor, Ref<CharacterModel> model);    // a hidden character has no model
    void InitForView(CharacterModel& model);                // on a screen, without a battle
    void AttachActor(IActor& actor);                        // shows that one from now on
    IActor* GetActor() const { return _actor.Get(); }
    Ref<CharacterModel> GetModel() const { return _model; }

    SfxRef PlaySfx(const SfxEntry& sfxEntry, bool useActionCutLayer) override;
    SfxRef PlaySfx(const std::string& sfxId, AttachmentSite attachSite, SfxAttachType attachType) override;
    SfxRef PlaySfxWithParam(const std::string& sfxId, AttachmentSite attachSite, SfxAttachType attachType,
        const std::vector<std::string>& paramKeys, const std::vector<std::string>& paramValues) override;
    Ref<Object> GetTransform() const override { return GetObject(); }
    Ref<Object> GetAttachSiteTransform(AttachmentSite site) const override;
    Vec3 GetAttachSitePosition(AttachmentSite site) const override;

    void OnChangeActionState(ActorState actorState, int index) override;
    void OnChangeCastState(CastState castState, const SkillDef* skillDef) override;
    UnifiedAnimStateInfo GetCurrentAnimStateInfo() const override;
    void SetAnimParamA(int val) override;
    void StartFlash(ModelFlashType flashType) override;
    void SetVisible(bool visible) override;
    void SetPlaybackSpeed(float speed) override;
    void MoveToSkillActionFocusLayer(bool mode) override;
    void SetModelActive(bool active) override;
    void ReloadModel() override;
    void SetCharacterScale(float scale) override;
    void OnActorDestroy() override;
    void SetHiding(bool doHide) override;
    float GetModelHeight() const override;

    void CreateFontMove(const CombatResult& result) override;
    void FlushFontMoveQueue() override;
    void OnSEShaderFxChanged() override;

    void OnFrame() override;
    void OnDestroyed() override;

private:
    void SetModel(Ref<CharacterModel> model);
    void TakeOverSfxes(const CharacterModel& old) const;
    void FollowActor();
    void ReserveFontMove(CombatResult result, FontMoveLayer layer, float deferTime);
    void HandleFontMoveQueue();
    void AdvanceLayer(FontMoveLayer layer, float seconds);
    void Deliver(const CombatResult& result);
    void Attach(Sfx& sfx, AttachmentSite attachSite, SfxAttachType attachType) const;
    SfxRef Keep(Sfx& sfx);

    Ref<IActor> _actor;
    Ref<CharacterModel> _model;
    std::vector<SfxRef> _attachedSfxes;
    std::deque<CombatResult> _fontMoveQueue;
    float _lastFontMoveTimes[int(FontMoveLayer::NumOfTypes_)]{};
};
