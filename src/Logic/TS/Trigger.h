#pragma once
#include "Logic/TS/Element.h"

namespace TS {
    // An actor that may leave the battle meanwhile: then it reads as none.
    class ActorLink {
    public:
        ActorLink(Actor* actor = nullptr);
        operator Actor*() const;

    private:
        Actor* _actor;
        int _actorId;
    };

    // When all its conditions hold, its actions run one after the other. An action may hold it; it goes on with the next one
    // later.
    class Trigger {
    public:
        std::vector<std::shared_ptr<Condition>> conditions;
        std::vector<std::shared_ptr<Action>> actions;
        std::string name, desc;               // others call it by its name
        bool always = false;                  // runs again and again
        bool passive = false;                 // only when it is called, or when its battle message comes
        bool passiveWithGroupCond = false;    // called by another trigger, it asks its system's pre-conditions
        bool directing = false;               // runs also while the battle is held before a fight
        bool enabled = true;                  // at the start
        FIELDS(Trigger, conditions, actions, name, desc, always, passive, passiveWithGroupCond, directing, enabled)

        TriggerSystem* system = nullptr;
        GMType gmType{};    // not None: it runs on battle messages only
        bool enabledRuntime = true, isRunning = false;
        // Whom its conditions have found, for its actions.
        ActorLink currentActor, currentActorSkillTarget;

        explicit Trigger(std::string name = {}) : name(std::move(name)) {}
        void OnFieldsRead() { enabledRuntime = enabled; }
        void AddCondition(std::shared_ptr<Condition> condition);
        void AddAction(std::shared_ptr<Action> action);
        std::shared_ptr<Trigger> Clone() const;

        void Update();
        void UpdateGM(const GameMsg& msg);
        void Update_OnlyActions();
        void UpdateWhenInit();    // only when all its conditions can be asked so early

        bool IsHeld() const { return holdActionIdx != -1; }
        void Hold(const Action& holdAction, float timeout, bool holdAll);
        void Resume() { willResume = true; }    // on its next run; may come before the hold itself

    private:
        template<class Test> void Run(Test test);
        bool TestConditions(const GameMsg* msg) const;
        void DoActions();
        void EndHold();

        int holdActionIdx = -1;
        bool ownerOfHoldAllTriggers = false;
        float holdActionResumedTime = 0;    // 0: waits to be resumed
        bool willResume = false;
    };

    // Triggers that share a name and pre-conditions.
    class TriggerSystem {
    public:
        std::string _name;
        bool _enabled = true;
        bool _runOnInit = false;    // once, before the battle begins, and never again
        std::vector<std::shared_ptr<Condition>> _preConditions;
        std::vector<std::shared_ptr<Trigger>> _triggers;
        FIELDS(TriggerSystem, _name, _enabled, _runOnInit, _preConditions, _triggers)
        ALIASES(TriggerSystem, "_conditions=_preConditions")

        ScenarioSystem* _ss = nullptr;

        explicit TriggerSystem(ScenarioSystem* ss = nullptr) : _ss(ss) {}
        void OnAfterDeserialized(ScenarioSystem& ss);
        void Init(std::vector<std::shared_ptr<Trigger>> triggers);

        void Update(TriggerUpdateLevel level);
        void UpdateWhenInit();
        bool TestPreConditions();
        Trigger* FindTrigger(const std::string& name) const;

    private:
        void Link();
    };
}
