#pragma once
#include "DB/BattleVocabulary.h"
#include "Engine/Base/Vec.h"
#include "Logic/Battle/BattleFwd.h"
#include "Logic/Battle/SfxRef.h"

class Object;

// What an animated model does at present: states by their number, 0 for none.
struct UnifiedAnimStateInfo {
    int currStateId = 0;
    float currStateLength = 0;    // seconds
    int nextStateId = 0;
};

// The view of an actor, as the battle drives it. An actor may have none at any time, and nothing that the battle decides
// depends on one.
class ActorProxy {
public:
    virtual ~ActorProxy() = default;

    virtual SfxRef PlaySfx(const SfxEntry& sfxEntry, bool useActionCutLayer) = 0;
    virtual SfxRef PlaySfx(const std::string& sfxId, AttachmentSite attachSite, SfxAttachType attachType) = 0;
    virtual SfxRef PlaySfxWithParam(const std::string& sfxId, AttachmentSite attachSite, SfxAttachType attachType,
        const std::vector<std::string>& paramKeys, const std::vector<std::string>& paramValues) = 0;
    virtual Ref<Object> GetTransform() const = 0;
    virtual Ref<Object> GetAttachSiteTransform(AttachmentSite site) const = 0;
    virtual Vec3 GetAttachSitePosition(AttachmentSite site) const = 0;

    virtual void OnChangeActionState(ActorState actorState, int index) = 0;    // index: which special action
    virtual void OnChangeCastState(CastState castState, const SkillDef* skillDef) = 0;
    virtual UnifiedAnimStateInfo GetCurrentAnimStateInfo() const = 0;
    virtual void SetAnimParamA(int val) = 0;
    virtual void StartFlash(ModelFlashType flashType) = 0;
    virtual void SetVisible(bool visible) = 0;
    virtual void SetPlaybackSpeed(float speed) = 0;
    virtual void MoveToSkillActionFocusLayer(bool mode) = 0;
    virtual void SetModelActive(bool active) = 0;    // off while the actor is pooled
    virtual void ReloadModel() = 0;
    virtual void SetCharacterScale(float scale) = 0;
    virtual void OnActorDestroy() = 0;
    virtual void SetHiding(bool doHide) = 0;
    virtual float GetModelHeight() const = 0;

    virtual void CreateFontMove(const CombatResult& result) = 0;
    virtual void FlushFontMoveQueue() = 0;
    virtual void OnSEShaderFxChanged() = 0;
};
