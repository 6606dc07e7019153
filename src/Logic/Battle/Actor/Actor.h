#pragma once
#include "DB/ExternalStat.h"
#include "Logic/Battle/Actor/ActorStats.h"
#include "Logic/Battle/ActorMoveCtx.h"
#include "Logic/Battle/ActorProxy.h"
#include "Logic/Battle/CombatResult.h"
#include "Logic/Battle/IActor.h"
#include "Logic/TS/ScenarioTypes.h"

#include <unordered_map>

enum class SkillEventConditionType : int;

namespace GameLogicInternal {

    // The target that an actor has chosen for the skill it is about to use. Forgotten after a second.
    struct TargetHoldInfo {
        static constexpr float TIMEOUT = 1;

        Actor* target = nullptr;
        const SkillDef* skillDef = nullptr;
        bool isNormalAttack = false;
        float startTime = 0;    // in battle time

        void AssginNew(Actor* newTarget, const SkillDef* newSkillDef, bool newIsNormalAttack, float now);
        void OnUpdate(float now);
        void Clear() { target = nullptr; }
    };

    // How an actor enters a battle.
    struct ActorInit {
        std::shared_ptr<SkillCoolManager> coolMgr;
        bool isNpc = false;
        int actorId = 0;
        TeamType teamType{};
        Vec3 position;
        float heading = 0;
        const CharacterDef* charDef = nullptr;
        std::optional<std::vector<int>> skillLvs;
        ExternalStat externalStat;
        int lv0 = 0, grade = 0;
        int partyIdx = -1;
        const CostumeItemDef* costumeDef = nullptr;
        std::shared_ptr<const BattleExternalBuff> externalBuff;
        bool revived = false;    // keeps its status effects
    };

    // One fighter: a hero, an enemy, a summon, or a thing that a skill has put on the ground.
    //
    // The battle's own classes work closely together and reach its fields; everybody else sees IActor. The simulator owns all
    // actors until the battle ends, so that a pointer to one stays good, but an actor may come back under another id.
    class Actor final : public IActor, public ActorRates {
    public:
        Actor(BattleSimulator& simul, const CharacterDef& charDef, const CostumeItemDef* costumeDef);
        // A mere place from which skills can be cast.
        Actor(BattleSimulator& simul, Vec3 pos, TeamType teamType);
        ~Actor() override;

        BattleSimulator& _simul;

        // ---- Who it is: Actor.cpp ----
        int _actorId = -1;
        int _actorNo = 0;
        TeamType _teamType{};
        int _slotIdx = -1;
        bool _isNpc = false, isGimmick = false, _isBigSizeBoss = false;
        bool _isPooled = false;
        std::string poolKey, _debugName;
        TS::Force* _force = nullptr;
        std::shared_ptr<FieldDropBoxInfo> dropBoxInfo;
        std::vector<LeaderSkillProperty> leaderSkills;
        std::vector<int> _entrancePassiveSkillIds;    // those that it was given when a fight began

        const CharacterDef* _origCharDef = nullptr;
        const CharacterDef* _charDef = nullptr;    // another one while it is transformed
        const CostumeItemDef* _costumeDef = nullptr;
        bool _isTransformMode = false;
        int _lv0 = 0, _grade = 0;
        std::optional<std::vector<int>> _skillLvs;    // of the active skills, then of the extra ones
        ExternalStat _externalStat;
        std::shared_ptr<const BattleExternalBuff> _externalBuff;
        std::unordered_map<int, const SkillDef*> _skillDefModDic;    // its own versions of skills
        std::vector<const SkillDef*> _condSkillDefs;
        uint32_t skillEventFilter = 0;    // bits by SkillEventConditionType: worth looking for such a passive skill

        void Init(const ActorInit& init);
        const SkillDef& GetSkillDef(int skillId) const;    // a stand-in for an unknown one
        void DoTransform(int baseCharId);
        void SetPooled(bool pooled);
        void Destroy();
        void RemoveAllStatusEffects(bool removeHardPassive);
        bool IsSiege() const;
        bool IsGateBoss() const;
        bool IsGuildwarBoss() const;
        int GetItemOpt(ItemOptType type) const { return _externalStat[type]; }

        // ---- Its numbers: ActorStats.cpp ----
        ActorStatMoveSpeed moveSpeed;
        ActorStatSimple atk, def, hpRes;
        ActorStatAddMul mpRes, _curativeStat, _recoveryStat;    // the last two: healing taken and given
        int64_t _baseMaxHP_Orig = 0, _baseMaxHP_Add = 0;
        int _baseMaxMP_Orig = 0;
        int64_t maxHp = 0, hp = 0, _minHp = 0;    // _minHp: the scenario lets it not fall below
        int _maxMp = 0, mp = 0;
        static inline int64_t pow = 0;    // the greatest hit of a party hero since the player logged in

        int64_t GetBaseMaxHP() const { return _baseMaxHP_Orig + _baseMaxHP_Add; }
        int GetBaseMaxMP() const { return _baseMaxMP_Orig; }
        int GetBaseHitRate() const;
        int GetBaseCriRate() const;
        int GetBaseDodgeRate() const;
        int GetBaseCCResist() const;
        void SetMinHP(int minHp);
        bool IsMinHP() const { return _minHp != 0 && hp <= _minHp; }
        void ResetCurrHP(int newHp);
        void ChangeLv(int newLv) { _lv0 = newLv; }

        // ---- What it does, step by step: ActorState.cpp, ActorDecision.cpp ----
        ActorState _actorState{};
        bool _hasDeferredIdleState = false;    // the view is told at the end of the step
        bool _moveNotiHasSupressed = false;
        bool _supressActorStateChange = false;       // while it dies
        int _moveForSkill = 0, _idleForSkill = 0;    // the skill that it walks for, and that it has arrived for
        float _stateTimer = 0;
        float _globalCoolDown = 0, _stateCoolDown = 0;
        float _forceIdleTimer = 0;
        bool _enabled = true, _battleEnabled = true, _hidden = false;
        bool _isZombie = false;    // stays on the field without HP
        CNBTFlags _cnbtFlags{};
        CNBTTeamFlags _cnbtTeamFilter{};
        SummonLifeType _summonLifeType{};
        float _ttl = -1, _localTime = 0;    // seconds to live, and lived
        bool _isDecaying = false;
        float _decayTimer = 0;
        bool _wantDestroy = false;
        IActorCallback _specialActionCb;

        void OnSimUpdate(float deltaTime, bool playTimeUpdated);
        void OnSimPostUpdate();
        void ChangeActorState(ActorState newState, const SkillDef* wantSkillDef = nullptr, Actor* skillTarget = nullptr,
            bool noti = true, int specialActionIdx = 0, bool isNormalAttack = false, bool forceSkillFocus = false);
        void ChangeCastState(CastState castState, const SkillDef* skillDef);
        void Decay(float delayTime);
        void CancelCombat(BuffRemoveLevel buffRemoveLevel);
        void EnableBattle(bool enable);
        void SetZombieMode(bool state);
        void OnGameMsg(const GameMsg& msg);
        bool IsAliveAndStandardActor() const { return IsAlive() && !isGimmick; }
        void SetCNBTFlag(CNBTFlags flag, CNBTTeamFlags teamFilter);
        void ClearCNBTFlag(CNBTFlags flag, CNBTTeamFlags teamFlags);
        void SetInitialCNBT();    // untouchable until it has reached its goal

        // ---- Where it goes: ActorMove.cpp ----
        Vec3 _position, _prevPosition;
        float _heading = 0, _prevHeading = 0;
        float navRadius = 0.5f;
        std::unique_ptr<ActorMover> _mover;
        ActorMoveCtx _moveCtx;
        Actor* _currTarget = nullptr;
        TargetHoldInfo _targetHold;
        Actor* _savedChangeTarget = nullptr;
        Actor* _boundActor = nullptr;    // stands where that one stands
        Actor* _ownerActor = nullptr;    // who summoned it
        RoomMoveStep _roomMoveStep{};
        float _roomMoveSpeedyRate = 0, _roomMoveTimeOnDeccelStart = 0, _roomMoveSpeedyRateBeforeDeccel = 0;

        void GiveCommand(const Cmd& cmd);
        void ClearTarget();
        void SetMoveGoalPos(Vec3 pos, float goalHeading, bool noActorCollision, ActorCallback onArrived = {},
            const std::string& goalName = {}, bool byTacticalPause = false, bool byUserClick = false);
        void SetMoveGoalActor(Actor& actor, bool noActorCollision, ActorCallback onArrived = {}, bool byUserClick = false);
        void OnMoveComplete(Actor* goalActor, bool goalReached);
        void StopMove_(bool forceClearGoal, bool isForNextMove);
        void StopFollowing(const Actor& leaver);
        void ClearMoveGoal();
        void SetPosition(TS::LocationType locType, const std::string& locName);
        void SetPosition(Vec3 pos, float heading);
        void SlidingPosition(Vec3 pos, float heading);    // the view slides there
        void CopyLocationFromBoundActor();
        bool IsVisuallyMoving() const { return _position != _prevPosition; }
        void EnableCollision(bool enable);
        bool IgnoreCollision() const { return navRadius == 0 || _moveCtx.noCollision || _hidden; }
        void SetActorSpeedyOnRoomMoving(float adjustRate);
        float GetExactDistanceToGoalPosOnRoomMoving() const;
        void RestoreMoveSpeed() { moveSpeed.UpdateLiveVal(); }
        void ForgetTargets();    // whom it attacks, and what it casts
        void ForgetTarget(const Actor& target);
        void RemoveActorReferencing();    // it dies or leaves: it knows nobody any more
        void RemoveActorReferencing(const Actor& leaver);

        // ---- How it is shown: ActorView.cpp ----
        ActorProxy* _proxy = nullptr;
        float _playbackSpeed = 1;
        bool shadowEnabled = false;
        SfxRef _statusMarkSfx;

        void SetPlaybackSpeed(float value, bool isSkillFocusCaster);
        void MoveToSkillActionFocusLayer(bool mode);
        void ShowSpawnEffect(const std::string& spawnSfx);
        // Where effects and projectiles start and end on its body. The same with and without a view.
        Vec3 GetSitePosition(AttachmentSite site) const;

        // ---- Its skills: ActorSkills.cpp ----
        std::shared_ptr<SkillCoolManager> _skillCoolManager;
        std::vector<ActorActiveSkillStatus> _activeSkillStatus;
        int _currActiveSkillIndex = -1;    // where the automatic rotation stands
        int _currAttackSkillIdx = 0;       // the next normal attack
        SkillAction* _currSkillAction = nullptr;
        std::vector<SkillAction*> _projectiledSkillActions;    // over, but for their projectiles
        int _forceBattle = -1;                                 // the hold during which a scenario lets it fight
        bool _forceBattleOneTimeSkill = false;

        bool CanUseSkill(const SkillDef& skillDef, Actor* currTarget, Actor*& newTarget, SkillBlockReason& reason,
            bool isNormalAttack, bool ignoreGlobalCool, bool checkTargetChange) const;
        void ReserveNextActiveSkill();
        void ReserveSkillById(int skillId);
        bool ReserveSkillByIdx(int skillIdx);
        void UseSkill(int skillId, bool force, bool doSkillFocus);
        void UseSkillByName(const std::string& skillName, bool force);
        void UseSkillForCutScene(int skillId);
        const SkillDef& GetSkillDefByName(const std::string& skillName) const;
        void AllowSkills(const std::vector<int>& skillIds);
        void AllowSkillsByName(const std::vector<std::string>& skillNames);
        const SkillDef* FindSkillDef(int skillId) const;
        CoolLeftInfo GetSkillCoolLeft(int skillIdx, bool isExtendedSkill) const;
        bool IsActiveSkill(int skillId) const { return GetActiveSkillIdx(skillId) >= 0; }
        int GetActiveSkillIdx(int skillId) const;
        void GetAllActiveSkillTargetSfxes(std::vector<SfxRef>& sfxes) const;
        void OnSkillCastSuccess(SkillAction& action);
        void OnSkillCastFail(SkillAction& action);
        void StopCurrSkillAction();
        void RemoveSkillActions();

        // Skills that follow from others. The depth says how far such a chain has come.
        static void CreateAddSkill(
            Actor* caster, Actor& target, const SkillDef& skillDef, int skillLv, const CombatResult* result, int skillDepth);
        static void CastNormAtkProbSkills(Actor& caster, Actor& target, int skillLv, int skillDepth, const CombatResult& result);
        void CastSkillOnDied();
        bool HasPassiveSkill(int skillId) const;
        const SkillDef* FindPassiveSkillByEventCondition(SkillEventConditionType condition) const;
        void ForEachPassiveSkillByEventCondition(
            SkillEventConditionType condition, const std::function<void(const SkillDef&)>& callback) const;
        void TryDirectCastPassiveSkillsByEventCondition(SkillEventConditionType condition, Actor* defaultTarget = nullptr);
        void TryDirectCastPassiveSkill(const SkillDef& skillDef, Actor* defaultTarget);
        void ClearEntrancePassiveSkillIds() { _entrancePassiveSkillIds.clear(); }

        // ---- The status effects it holds: ActorStatusEffects.cpp ----
        std::vector<std::shared_ptr<StatusEffect>> _statusEffects;    // in the order in which they came
        uint64_t _ccFlags = 0, _buffFlags = 0;                        // bits by CCType and BuffType
        uint32_t _immunityFlags = 0, _shaderFxFlags = 0;
        StatusEffect* _boundSE = nullptr;    // the status effect that a gimmick belongs to

        void AddStatusEffect(Actor* caster, const SkillDef& skillDef, int skillLv = -1);
        void OnCCImmune(Actor* caster, ImmunityType immunity);
        void RemoveStatusEffect(int skillId);
        void RemoveStatusEffectByBuffGroup(int buffGroup, int removerSkillLv);
        void RemoveBuffs(BuffRemoveType type);
        void RemoveCCExceptAggro();
        void OnRemoveStatusEffect(StatusEffect& effect);
        void OnAddOrRemoveStatusEffect();    // makes its flags, rates and state anew from what it holds
        void IncreaseBuffTime(SkillFlags flags);
        // In a set of flags, its own or earlier ones.
        static bool HasBuff(uint64_t buffFlags, BuffType buffType) { return buffFlags >> int(buffType) & 1; }
        static bool HasCC(uint64_t ccFlags, CCType ccType) { return ccFlags >> int(ccType) & 1; }
        bool HasBuff(BuffType buffType) const { return HasBuff(_buffFlags, buffType); }
        bool HasWeakenBuff() const { return false; }    // no effect counts as a weakening one
        bool HasImmunity(ImmunityType immunity) const { return _immunityFlags >> int(immunity) & 1; }
        bool HasImmunityBit(uint32_t mask) const { return _immunityFlags & mask; }
        bool HasDamageImmunities() const;
        ImmunityType HasImmunityForCC(CCType ccType) const;    // what it is immune by, or None
        StatusEffect* GetStatusEffect(BuffType buffType) const;
        StatusEffect* FindStatusEffectById(int skillId) const;
        bool HasStatusEffect(BuffType buffType) const;    // by the skill that it comes from
        bool HasStatusEffect(int skillId) const { return FindStatusEffectById(skillId); }
        bool HasStatusEffectWithSkillBuffGroup(int buffGroup) const;
        int GetStatusEffectOverlapCnt(int buffGroup) const;
        void StartTauntAggro(Actor* taunter);
        void StopTauntAggro();
        void SetStatusMark(const std::string& sfxId);
        void ClearStatusMark();

        // ---- What happens to its HP and MP: ActorIntake.cpp ----
        void HandleDamageGet(Actor* caster, const SkillDef& skillDef, int skillLv, int skillDepth, CombatResult& result,
            bool allowAddSkill, bool byReflect);
        std::optional<CombatResult> HandleHealGet(Actor* caster, int64_t healPnt, DmgPowerType dmgType);
        std::optional<CombatResult> HandleMPGet(Actor* caster, int64_t mpPnt, DmgPowerType dmgType);
        void RestoreHP(int pnt);
        bool TryConsumeHP(int64_t cost);
        bool TryConsumeMP(int cost);
        void RestoreMP(int64_t pnt);
        void DecreaseMP(int64_t pnt);
        void ChangeMP(int newMp);
        void ChangeMaxMP(int64_t newMaxMp);
        void ChangeBaseMaxHP(int64_t newMaxHp, bool setHpFull);
        void Kill();
        void AddAggro(Actor& attacker, int points);

        // ---- How it behaves: ActorAI.h ----
        std::unique_ptr<ActorAI> _AI;    // none: it acts on orders only

        // ---- What others see of it ----
        int GetActorId() const override { return _actorId; }
        const CharacterDef& GetCharDef() const override { return *_charDef; }
        const CostumeItemDef* GetCostumeDef() const override { return _costumeDef; }
        TeamType GetTeamType() const override { return _teamType; }
        int GetSlotIdx() const override { return _slotIdx; }
        int GetLv() const override { return _lv0; }
        int GetGrade() const override { return _grade; }
        int GetActorNo() const override { return _actorNo; }
        bool IsBigSizeBoss() const override { return _isBigSizeBoss; }
        bool IsGimmick() const override { return isGimmick; }
        bool IsTransformMode() const override { return _isTransformMode; }
        const std::string& GetDebugName() const override { return _debugName; }
        const std::string& GetPoolKey() const override { return poolKey; }
        std::string GetModelNameKey() const override;
        const std::vector<const SkillDef*>& GetCondSkillDefs() const override { return _condSkillDefs; }
        std::shared_ptr<FieldDropBoxInfo> GetDropBoxInfo() const override { return dropBoxInfo; }
        void SetDropBoxInfo(std::shared_ptr<FieldDropBoxInfo> boxes) override { dropBoxInfo = std::move(boxes); }

        Vec3 GetPosition() const override { return _position; }
        Vec3 GetPrevPosition() const override { return _prevPosition; }
        float GetHeading() const override { return _heading; }
        float GetPrevHeading() const override { return _prevHeading; }
        float GetRadius() const override;
        float GetNavRadius() const override { return navRadius; }
        const ActorMoveCtx& GetMoveCtx() const override { return _moveCtx; }
        void StopMove(bool forceClearGoal) override { StopMove_(forceClearGoal, false); }

        Actor* GetAttackTarget() const override { return _currTarget; }
        Actor* GetCurrChangeTarget() const override { return _savedChangeTarget; }
        void SetAttackTarget(IActor* newTarget, bool stopMove, bool byUserInput) override;

        ActorState GetActorState() const override { return _actorState; }
        bool IsAlive() const override { return !_isDecaying && _actorState != ActorState::Dead; }
        bool CanTargetBy(TeamType casterTeamType) const override;
        CNBTFlags GetCNBTFlags() const override { return _cnbtFlags; }
        CNBTTeamFlags GetCNBTTeamFilter() const override { return _cnbtTeamFilter; }
        float GetForceIdleTimer() const override { return _forceIdleTimer; }
        void DoSpecialAction(int index, IActorCallback cb) override;
        int64_t GetHp() const override { return hp; }
        int64_t GetMaxHp() const override { return maxHp; }
        int GetMp() const override { return mp; }
        int GetMaxMp() const override { return _maxMp; }
        int64_t ChangeHP(int64_t newHp) override;

        const ISkillAction* GetCurrSkillAction() const override;
        int GetActiveSkillCnt() const override { return int(_activeSkillStatus.size()); }
        const ActorActiveSkillStatus* GetActiveSkillStatus(int slotIdx) const override;
        int GetSituationalActiveSkillId(int slotIdx) const override;
        int GetActiveSkillIdxPreparingFire() const override;
        int GetActiveSkillIdxCasting() const override;
        int GetSkillLv(const SkillDef& skillDef) const override;
        float GetCondSkillCoolLeft(int index) const override;
        float GetGlobalCoolLeft() const override { return _globalCoolDown; }
        bool CanUseSkill(const SkillDef& skillDef) const override;
        SkillBlockReason GetSkillDisabledReason(const SkillDef& skillDef, bool isNormalAttack) const override;
        void SetSkillReservation(int slotIdx) override;
        void ClearSkillReservation(int slotIdx) override;
        void CancelSkillActionExceptActiveSkill() override;
        void StopSkillFocus() override;

        int GetStatusEffectCnt() const override { return int(_statusEffects.size()); }
        const IStatusEffect& GetIStatusEffect(int index) const override;
        const IStatusEffect* GetLatestCCForActionBar() const override;
        bool HasCC(CCType ccType) const override { return HasCC(_ccFlags, ccType); }

        ActorProxy* GetProxy() const override { return _proxy; }
        void SetProxy(ActorProxy* proxy) override { _proxy = proxy; }
        float GetModelHeight() const override;
        bool IsHidden() const override { return _hidden; }
        void SetHidden(bool hidden) override;
        float GetPlaybackSpeed() const override { return _playbackSpeed; }
        bool IsShadowEnabled() const override { return shadowEnabled; }
        void SetShadowEnabled(bool enabled) override { shadowEnabled = enabled; }
        bool HasShaderFx(SEShaderFxType fxType) const override { return _shaderFxFlags >> int(fxType) & 1; }
        void StartSelectionFlash() override;

    private:
        void InitByCharDef(const CharacterDef& charDef, const ExternalStat& externalStat, int lv0, int grade, float newNavRadius,
            bool byTransform, std::shared_ptr<const BattleExternalBuff> externalBuff);
        void InitActiveSkills();
        void InitHPAndMP(bool keepProportions);
        int64_t ComputeMaxHP() const;    // with what its status effects add
        void InitAtkAndDef();
        void InitRates();
        void BuildSkillDefModificationDic();

        // What an idle actor has decided to do.
        struct SkillChoice {
            const SkillDef* skillDef = nullptr;
            Actor* target = nullptr;
            bool isNormalAttack = false, doSkillFocus = false;
            bool isOnlyWaiting = false;    // faces and approaches its target until the attack is ready
        };
        void UpdateState_Idle(float deltaTime);
        void DecideSkill();
        bool TakeReservedSkill(SkillChoice& choice);
        void AskAI(SkillChoice& choice, bool isAutomatic);
        bool IsInReach(const SkillChoice& choice) const;
        bool ChooseNormalAttack(SkillChoice& choice);
        void Act(const SkillChoice& choice);
        void Approach(const SkillChoice& choice, float lead);
        void CheckOverstay();
        void UpdateState_Attack();
        void UpdateState_Move(float deltaTime);
        void UpdateState_Dead();
        void UpdateState_SpecialAction();
        void UpdateActions(float deltaTime);
        void UpdateDecaying(float deltaTime);
        void RestoreHPPerSecond();
        void RestoreMPPerSecond();
        void CastActionlessPassive();
        void UpdateStatusEffects(float deltaTime);
        void LeaveState(ActorState newState);
        void EnterIdle(ActorState oldState);
        void EnterAttack(const SkillDef& skillDef, Actor* target, bool isNormalAttack, bool forceSkillFocus);
        void EnterDead();
        void AdvanceNormalAttack();
        void ShowState(int specialActionIdx);
        void CreateSkillAction(const SkillDef& skillDef, Actor* target, bool isNormalAttack, bool forceSkillFocus);
        bool TryStartMove();

        void CastAddSkills(Actor& target, const SkillDef& baseSkillDef, int skillLv, int64_t dealPnt, int skillDepth);
        void CreateAddSkillByBuffOfAtkCallAdd(BuffType buffType, Actor& target, int64_t dealPnt, int skillLv, int skillDepth);
        void ClearActiveSkillStatus(const SkillDef& skillDef);

        void RefreshAtkAdd2();
        void RefreshDefAdd2();
        void HandleConvertDmgToHP(int64_t damage);
        void CreateReviveInfo(StatusEffect* reviveEffect);
    };

}
