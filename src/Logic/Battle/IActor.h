#pragma once
#include "DB/BattleVocabulary.h"
#include "Engine/Base/Ref.h"
#include "Engine/Base/Vec.h"
#include "Logic/Battle/BattleFwd.h"
#include "Logic/Battle/BattleRecords.h"

#include <functional>

using IActorCallback = std::function<void(IActor&)>;

// Somebody on the battlefield, as screens, views and scenarios see it. Hold one by Ref: it reads as none after the battle.
class IActor : public Tracked {
public:
    // Who it is.
    virtual int GetActorId() const = 0;    // never used twice in a battle
    virtual const CharacterDef& GetCharDef() const = 0;
    virtual const CostumeItemDef* GetCostumeDef() const = 0;
    virtual TeamType GetTeamType() const = 0;
    virtual int GetSlotIdx() const = 0;    // in its party, or -1
    virtual int GetLv() const = 0;
    virtual int GetGrade() const = 0;
    virtual int GetActorNo() const = 0;    // above 0: a numbered boss
    virtual bool IsBigSizeBoss() const = 0;
    virtual bool IsGimmick() const = 0;
    virtual bool IsTransformMode() const = 0;
    virtual const std::string& GetDebugName() const = 0;
    virtual const std::string& GetPoolKey() const = 0;
    virtual std::string GetModelNameKey() const = 0;
    virtual const std::vector<const SkillDef*>& GetCondSkillDefs() const = 0;
    virtual std::shared_ptr<FieldDropBoxInfo> GetDropBoxInfo() const = 0;
    virtual void SetDropBoxInfo(std::shared_ptr<FieldDropBoxInfo> boxes) = 0;

    // Where it is. Views draw it between the previous place and the present one.
    virtual Vec3 GetPosition() const = 0;
    virtual Vec3 GetPrevPosition() const = 0;
    virtual float GetHeading() const = 0;    // degrees
    virtual float GetPrevHeading() const = 0;
    virtual float GetRadius() const = 0;
    virtual float GetNavRadius() const = 0;    // 0: others walk through it
    virtual const ActorMoveCtx& GetMoveCtx() const = 0;
    virtual void StopMove(bool forceClearGoal) = 0;

    // Whom it attacks.
    virtual IActor* GetAttackTarget() const = 0;
    virtual IActor* GetCurrChangeTarget() const = 0;    // the one its last skill chose by itself
    virtual void SetAttackTarget(IActor* newTarget, bool stopMove, bool byUserInput) = 0;

    // How it is.
    virtual ActorState GetActorState() const = 0;
    virtual bool IsAlive() const = 0;
    virtual bool CanTargetBy(TeamType casterTeamType) const = 0;
    virtual CNBTFlags GetCNBTFlags() const = 0;
    virtual CNBTTeamFlags GetCNBTTeamFilter() const = 0;
    virtual float GetForceIdleTimer() const = 0;
    virtual void DoSpecialAction(int index, IActorCallback cb) = 0;
    virtual int64_t GetHp() const = 0;
    virtual int64_t GetMaxHp() const = 0;
    virtual int GetMp() const = 0;
    virtual int GetMaxMp() const = 0;
    virtual int64_t ChangeHP(int64_t newHp) = 0;    // answers the change

    // What it can do.
    virtual const ISkillAction* GetCurrSkillAction() const = 0;
    virtual int GetActiveSkillCnt() const = 0;
    virtual const ActorActiveSkillStatus* GetActiveSkillStatus(int slotIdx) const = 0;
    virtual int GetSituationalActiveSkillId(int slotIdx) const = 0;
    virtual int GetActiveSkillIdxPreparingFire() const = 0;
    virtual int GetActiveSkillIdxCasting() const = 0;
    virtual int GetSkillLv(const SkillDef& skillDef) const = 0;
    virtual float GetCondSkillCoolLeft(int index) const = 0;
    virtual float GetGlobalCoolLeft() const = 0;
    virtual bool CanUseSkill(const SkillDef& skillDef) const = 0;
    virtual SkillBlockReason GetSkillDisabledReason(const SkillDef& skillDef, bool isNormalAttack) const = 0;
    virtual void SetSkillReservation(int slotIdx) = 0;
    virtual void ClearSkillReservation(int slotIdx) = 0;
    virtual void CancelSkillActionExceptActiveSkill() = 0;
    virtual void StopSkillFocus() = 0;

    // What it holds.
    virtual int GetStatusEffectCnt() const = 0;
    virtual const IStatusEffect& GetIStatusEffect(int index) const = 0;
    virtual const IStatusEffect* GetLatestCCForActionBar() const = 0;
    virtual bool HasCC(CCType ccType) const = 0;

    // How it is shown. Whoever shows it sets itself here, and takes itself away before it goes.
    virtual ActorProxy* GetProxy() const = 0;
    virtual void SetProxy(ActorProxy* proxy) = 0;
    virtual float GetModelHeight() const = 0;
    virtual bool IsHidden() const = 0;
    virtual void SetHidden(bool hidden) = 0;
    virtual float GetPlaybackSpeed() const = 0;
    virtual bool IsShadowEnabled() const = 0;
    virtual void SetShadowEnabled(bool enabled) = 0;
    virtual bool HasShaderFx(SEShaderFxType fxType) const = 0;
    virtual void StartSelectionFlash() = 0;
};
