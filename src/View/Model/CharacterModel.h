#pragma once
#include "DB/BattleVocabulary.h"
#include "Engine/Scene/Tween.h"
#include "Logic/Battle/ActorProxy.h"
#include "View/Model/BodyLook.h"
#include "View/Model/IModel.h"

class CharacterAgent;
class Collider;
class Particles;
class Sfx;
struct SkillVisualDef;

// A piece of a model that can be shown and hidden by name. Pieces may share a name.
struct CharMeshPart {
    std::string name;
    Ref<Renderer> renderer;
};

// The body of a hero, a monster or a speaker. Turns what the battle says of an actor into motion, colour and effects; the
// viewers of screens drive it without a battle.
class CharacterModel : public IModel {
public:
    static constexpr int componentOrder = 10;    // after the figure has built its bones

    Ref<CharacterAgent> _characterAgent;    // none outside of battles
    float originalScale = 1;                // as its file has it

    // Places.
    Ref<Object> GetFxBone(FXBoneType boneType) const override { return _fxBones[int(boneType)]; }
    Ref<Object> GetAttachSiteTransform(AttachmentSite attachSite) const;    // the model itself when there is no such site
    Vec3 GetPivot() const override { return GetObject().GetLocalPosition(); }
    float GetModelHeight() const override;
    Vec3 GetRenderCenter() const override;

    // Motion.
    void OnChangeActionState(ActorState actionState, int index);
    void OnChangeCastState(CastState castState, const SkillDef* skillDef);
    void ShowCastState(CastState castState, const SkillVisualDef& visual);
    void TriggerAnimatorState(AnimatorParamId paramId, int subIdx);
    void TriggerAnimatorState(const std::string& paramName, int subIdx);
    void PlayAnimNow(AnimatorStateId stateId);
    void SetAnimParamA(int n);
    bool IsAnimPlayingOrTriggerLoaded(AnimatorStateId animatorStateId, AnimatorParamId triggerParamId) const;
    UnifiedAnimStateInfo GetCurrentAnimStateInfo() const;
    void SetPlaybackSpeed(float speed);

    // Colour and light.
    void SetColor(Vec4 color);
    void SetTeamColor(Vec4 color);
    void SetColorOffset(Vec3 offset);
    void StartFlash(ModelFlashType flashType);
    void SetupHemisphereAndRimLightColor(Color sky, Color ground, float power, Color rim, bool editing = false);
    void SetupHemisphereAndRimLightColorFromScene(float userGlobalPower, bool editing = false);    // 0: the scene's own power
    void SetupHemisphereAndRimLightColorFromViewSetting();
    void ChangeBuffShaderFx(SEShaderFxType type) { _look.Change(_renderers, type); }
    void SetHiding(bool doHide) { _look.SetHiding(_renderers, doHide); }

    // What is seen of it.
    void ChangeLayer(int layer, bool offLightProbe) override;
    void MoveToSkillActionFocusLayer(bool mode);
    void SetVisible(bool visible);
    bool GetVisible() const { return _isVisible; }
    void EnableAllRenderers(bool show) override;
    void ActiveCollider(bool isActive);
    void ShowPart(std::string_view name, bool show = true);
    void HidePart(std::string_view name) { ShowPart(name, false); }

    // Effects.
    Ref<Sfx> PlaySfx(const std::string& sfxId, AttachmentSite attachSite, SfxAttachType attachType);
    void OnAnimEvent(const std::string& val);    // "SFX id type site", "Sound id", "Shadow 1", or a command

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void DoTriggerAnimation(AnimatorParamId paramId, int animIdx, AnimId prevAnimId);
    void PlayCast(AnimId anim);
    void TweenHeight(float height, float duration, Ease ease);
    void UpdateColor();
    Vec4 TakeFlashColor();
    IActor* GetActor() const;

    std::vector<Ref<Object>> _fxBones;    // by FXBoneType
    std::vector<CharMeshPart> _meshParts;
    std::vector<Ref<Particles>> _particleSystems;
    Ref<Collider> _collider;
    BodyLook _look;

    float _hitColorTime = 0;    // 1 when a flash starts, down to 0
    ModelFlashType _flashType{};
    Vec4 _colorOffset;
    AnimId _prevAnimId = AnimId::CombatStand;
    AnimatorParamId _currTriggeredAnimState{};    // the last trigger that was set here
    tweens::Id _floatingTween = 0;
    float _playbackSpeed = 1;
    bool _isBoss = false, _isFloating = false, _isMotionlessState = false, _isVisible = true;

    FIELDS_ON(CharacterModel, IModel, originalScale)
    METHODS(CharacterModel, OnAnimEvent)
};
