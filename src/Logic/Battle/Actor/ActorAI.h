#pragma once
#include "DB/BattleVocabulary.h"
#include "Logic/Battle/BattleFwd.h"

#include <deque>
#include <optional>

enum class SkillEventConditionType : int;

namespace GameLogicInternal {

    // Aggro points by opponent, in the order in which they came. A place that becomes free is taken again, the last one first:
    // ties go to whoever stands earlier.
    class AggroTable {
    public:
        struct Entry {
            Actor* actor = nullptr;    // none: a free place
            int points = 0;
        };

        int* Find(const Actor& actor);
        int& operator[](Actor& actor);
        void Remove(const Actor& actor);
        void Clear();
        const std::vector<Entry>& GetEntries() const { return _entries; }

    private:
        std::vector<Entry> _entries;
        std::vector<int> _freePlaces;
    };

    // How an actor behaves by itself: whom it attacks, and which skill comes next.
    class ActorAI {
    public:
        ActorAI(Actor& actor, int defaultSkillId);    // -1: none
        virtual ~ActorAI();

        virtual void OnSimUpdate();
        virtual void OnActorStateUpdate(ActorState) {}
        virtual void OnActorStateExit(ActorState) {}
        virtual void OnActorStateEnter(ActorState) {}
        virtual Actor* TryChooseTarget();
        virtual const SkillDef* TrySelectSkill(AISkillSelectType type, Actor*& newTarget, bool& doSkillFocus);
        virtual void OnGameMsg(const GameMsg& msg);

        void ReserveSkill(const SkillDef* skillDef, bool once, bool force, bool doSkillFocus);
        void AllowSkills(std::optional<std::vector<const SkillDef*>> skillDefs);
        bool HasAllowedSkills() const { return _allowedSkillDefs.has_value(); }
        bool IsSkillAllowed(int skillId) const;
        void OnSkillUsed(const SkillDef& skillDef);
        void RegisterPassiveSkills();

        void AddAggro(Actor& opponent, int points);
        void StartTauntAggro(Actor* taunter);
        void StopTauntAggro();
        void ResetAggro();
        Actor* GetTauntDestActor() const { return _tauntDestActor; }
        void ForceSetAttackTarget();
        void AddUnreachableActor(const Actor& actor);
        void ClearUnreachableActors() { _unreachableActors.clear(); }
        void RemoveActorReferencing(const Actor& actor);

        const std::vector<const SkillDef*>& GetEventCondPassiveSkills() const { return _eventCondPassiveSkills; }
        const std::vector<const SkillDef*>& GetStateCondPassiveSkills() const { return _stateCondPassiveSkills; }
        const std::vector<const SkillDef*>& GetUncondPassiveSkills() const { return _uncondPassiveSkills; }

    protected:
        Actor& _actor;
        const SkillDef* _reserveSkillDef = nullptr;    // comes next
        bool _reserveSkillOnce = false;
        bool _reserveSkillForce = false;    // even while the battle is held
        bool _reserveSkillDoSkillFocus = false;

    private:
        struct ReservedEventCondSkillInfo {
            const SkillDef* skillDef = nullptr;
            int targetActorId = -1;
        };

        void InitAggro();
        void RegisterPassiveSkill(int skillId, int depth);
        Actor* FindBestAggroTarget() const;
        void TryChangeBestAggroTarget();
        void TryChangeBestAggroTarget(Actor& opponent, int points);
        void ForgetOpponent(const Actor& actor);
        const SkillDef* GetReservedEventCondSkill(bool onlyInstant, Actor*& newTarget);
        const SkillDef* FindPossiblePassiveSkill(
            const std::vector<const SkillDef*>& skills, AISkillSelectType type, Actor*& newTarget);
        void OnActorGone(const Actor& actor);
        void OnActorDied(Actor& deadActor);
        void TryCastEventConditionSkill(Actor& target, SkillEventConditionType condition);

        std::optional<std::vector<const SkillDef*>> _allowedSkillDefs;    // when set, only these
        bool _useAggro = false;
        AggroTable _aggroes;
        Actor* _currBestAggroTarget = nullptr;
        Actor* _tauntDestActor = nullptr;
        std::vector<int> _unreachableActors;    // ids of those to whom no path led
        std::vector<const SkillDef*> _eventCondPassiveSkills, _stateCondPassiveSkills, _uncondPassiveSkills;
        std::deque<ReservedEventCondSkillInfo> _reservedEventCondSkills;
    };

    // Casts one skill and disappears.
    class EscortAttackAI final : public ActorAI {
    public:
        EscortAttackAI(Actor& actor, int skillId);
        void OnSimUpdate() override;
        void OnActorStateUpdate(ActorState state) override;
        void OnActorStateExit(ActorState state) override;
        Actor* TryChooseTarget() override { return nullptr; }

    private:
        enum class State { Init, HideEffect, WantDestroy };
        State _state{};
        float _stateTime = 0;
    };

    // A thing on the ground that casts its skill again and again.
    class SkillGimmickAI final : public ActorAI {
    public:
        SkillGimmickAI(Actor& actor, int skillId);
        Actor* TryChooseTarget() override { return nullptr; }
    };

    // Fights whom its summoner fights, follows it from room to room, and dies with it.
    class SummonAI final : public ActorAI {
    public:
        using ActorAI::ActorAI;
        void OnSimUpdate() override;
        Actor* TryChooseTarget() override;
        void OnGameMsg(const GameMsg& msg) override;

    private:
        int _ownerActorId = -1;
    };

}
