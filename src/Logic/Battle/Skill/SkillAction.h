#pragma once
#include "Engine/Base/Vec.h"
#include "Logic/Battle/BattleFwd.h"
#include "Logic/Battle/ISkillAction.h"
#include "Logic/Battle/Skill/SkillShow.h"

#include <memory>
#include <optional>
#include <string_view>
#include <vector>

namespace GameLogicInternal {

    // What a cast starts from.
    struct SkillActionInit {
        Actor* caster = nullptr;
        Actor* target = nullptr;
        const SkillDef* skillDef = nullptr;
        bool isNormalAttack = false;
        int64_t prevDealPnt = 0;              // the hit that it follows
        int skillDepth = 0;                   // how far a chain of skills has come
        SkillAction* headAction = nullptr;    // none: its own
        int skillLv = -1;                     // -1: the caster's
        bool forceSkillFocus = false;
    };

    // One cast of one skill, from its pre-cast to the end of its last projectile.
    //
    // Some skills cast others at the same moment: those siblings follow the stages and impacts of their head. Casts are pooled
    // by the simulator, and one that is at work is used again only after its outermost call has returned.
    class SkillAction final : public ISkillAction {
    public:
        using Actors = std::vector<Actor*>;

        explicit SkillAction(BattleSimulator& simul);
        ~SkillAction() override;

        int _flyingProjectileCnt = 0;

        // ---- Stages: SkillAction.cpp ----
        void Init(const SkillActionInit& init);
        void OnSimUpdate(float deltaTime);
        void Stop();
        void EndCastStage(bool decayEffectNow);
        void Destroy();
        void ReleaseSiblings();
        void RemoveActorReferencing(const Actor& actor);
        bool IsWaitFinishing() const { return _stage == SkillActionStage::WaitFinish; }
        bool IsFinished() const { return _stage == SkillActionStage::Finished; }
        bool IsAtWork() const { return _callDepth > 0; }

        const SkillDef& GetSkillDef() const override { return *_skillDef; }
        SkillActionStage GetStage() const override { return _stage; }
        int GetInstId() const override { return _instId; }
        bool HasFlowFlag(int flag) const override;
        bool NoHaveFlowFlags(int flag) const { return !HasFlowFlag(flag); }
        float GetStageTime() const override { return _stageTime; }
        bool IsNormalAttack() const override { return _isNormalAttack; }
        int GetSkillLv() const { return _skillLv; }
        int GetImpactTimePassedCnt() const { return _impactTimePassedCnt; }
        Actor& GetCaster() const { return *_caster; }

        // ---- Impacts and hits: SkillImpacts.cpp ----
        void OnImpactTime(int impactIter);
        void OnHitTime(int impactIter, Actor* hitTarget, bool isPositionType, Vec3 pos, bool isOneTimeHit);
        // Those of a team whom a missile touches at a place.
        Actors& HitTest(Vec3 center, float radius, TeamType targetTeam, Actors& buffer) const;
        void OnProjectileEnd(SfxRef projSfx);
        bool CastDirect();    // all at once; false when it could not
        // Casts a skill in an instant, on the target that it chooses, if its caster may use it now.
        static void CastNow(SkillActionInit cast, bool isDamageLimited = false);
        static int ComputeCCResistForTarget(const Actor& target, int skillLv);

        // ---- What is seen and heard ----
        void GetAllActiveSkillTargetSfxes(std::vector<SfxRef>& sfxes) const { _show.GetAllActiveSkillTargetSfxes(sfxes); }
        void StopActionFocus() { _show.StopActionFocus(); }
        void SetAllSfxesPlaybackSpeed(float speed);

    private:
        // Marks the cast as at work.
        struct CallGuard {
            explicit CallGuard(SkillAction& action) : _action(action) { _action._callDepth++; }
            ~CallGuard() { _action._callDepth--; }
            SkillAction& _action;
        };

        // Whether a hit actor still gets the skill's status effect.
        enum class BuffCapaState { None, Reserve, Fire };
        struct BuffCapa {
            const Actor* actor;
            BuffCapaState state{};
        };
        enum class DragState { None, Run, End };

        bool IsHead() const { return _headAction == this; }
        bool IsLoopSkill() const;
        bool HasImpactFlag(int impactIdx, CastImpactFlags flag) const;
        void Reset();
        void InitImpacts();
        void InitSiblings();
        void LogUse(std::string_view what) const;
        void ChangeStage(SkillActionStage newStage);
        void StartCast();
        bool HasLostTarget() const;
        void UpdateCasting(float deltaTime);
        void UpdateTicks();
        void UpdateImpacts(float deltaTime);
        void FireNextImpact(bool isReady);
        bool PrepareImpact();
        bool ConsumeMPOrHP(int iteration);
        void Cancel();
        void CancelShow();
        float GetFocusImpactTime() const;

        void OnSkillUsed();
        void SpreadAggro();
        void CreateGimmicks();
        void CreateGimmickActor(Actor& baseActor, Actor* target);
        void Summon();
        void FireProjectiles(int impactIter);
        void FireProjectilesAt(Actor& target, int impactIter);
        void FinishProjectile();
        void GatherHitActors(Actor* target, bool isPositionType, Vec3 pos);
        bool HandleSkillHit(int impactIter, int multiTotal, Actor& hitActor, bool isBuffCapable);
        int64_t ComputeDealPnt() const;
        CombatResult ComputeDamage(Actor& hitActor, int multiTotal) const;
        bool TakeBuffChance(const Actor& hitActor, bool isBuffCapable, bool hasHit);
        void DealDamage(Actor& hitActor, CombatResult& result, bool allowAddSkill);
        std::optional<CombatResult> Restore(Actor& hitActor);
        void ApplyStatusEffect(Actor& hitActor);
        void ApplySkillFlags(Actor& hitActor);

        // ---- Movement: SkillDrag.cpp ----
        void GatherDragActors();
        bool CanStartDrag() const;
        void UpdateDrag(float deltaTime);
        void UpdateDrag_Dash(float deltaTime);
        void UpdateDrag_Full(float deltaTime);
        void UpdateDrag_TeleportBehind();
        bool IsPulled(size_t hitIdx) const;
        Vec3 GetPullEnd(const Actor& actor, Vec3 start) const;
        Vec3 CalcPositionForTeleportFrontOrBehind(bool front) const;
        bool CanTeleport() const;
        void DoSpecialOp();

        BattleSimulator& _simul;
        static inline int _instIdGen = 0;
        int _instId = 0;
        int _callDepth = 0;
        Actor* _caster = nullptr;
        Actor* _target = nullptr;
        int _origTargetActorId = -1;
        const SkillDef* _skillDef = nullptr;
        const SkillVisualDef* _visDef = nullptr;
        SkillShow _show;
        bool _forceSkillFocus = false;
        int _skillDepth = 0;
        int64_t _dealSource = 0;    // what the skill's rates are taken of
        SkillActionStage _stage{};
        int _skillLv = 0;
        float _stageTime = 0;
        std::vector<CastImpactFlags> _castImpactFlags;    // empty: every impact hits, none drags
        int _seImpactIdx = 0;                             // the first impact that gives the status effect
        bool _isProjectile = false;
        bool _hasProjectilePostOp = false;    // goes on until its projectiles have brought their catch
        bool _isNormalAttack = false;
        int _impactTimePassedCnt = 0;
        float _nextTickTime = 0;    // of a skill that repeats itself
        std::vector<SkillAction*> _siblingActions;
        SkillAction* _headAction = nullptr;

        Actors _hitActors;    // those whom the present impact hits
        bool _hasHitActors = false;
        Actors _projectileTargets;
        std::vector<BuffCapa> _hitActorsBuffCapaStates;

        DragState _dragState{};
        float _dragElapsedTime = 0, _dragTotalTimeMax = 0, _dragTotalTimeWant = 0;
        Vec3 _origActorPos;
        std::vector<Vec3> _hitActorsOrigPos, _hitActorsFullPos;    // of a pull, zero for those who stay
    };

}
