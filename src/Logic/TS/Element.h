#pragma once
#include "Logic/Battle/BattleFwd.h"
#include "Logic/Battle/GameMsg.h"
#include "Logic/TS/EditValues.h"

#include <functional>

// What triggers are made of. Each kind of condition and action is a small class; its fields are what scenario files hold, and
// the values they begin with are those of a new element.
namespace TS {
    using GameLogicInternal::Actor;
    using GameLogicInternal::BattleSimulator;
    class ScenarioSystem;
    class Trigger;
    class TriggerSystem;

    struct TriggerElement {
        bool enabled = true;
        FIELDS(TriggerElement, enabled)

        Trigger* trigger = nullptr;    // none for the pre-conditions of a trigger system
        TriggerSystem* system = nullptr;

        virtual ~TriggerElement() = default;

        // For authors: see EditValues.h.
        virtual std::vector<EditValue> GetEditValues() const { return {}; }
        virtual void SetEditValue(size_t /*index*/, const EditValue&) {}

    protected:
        ScenarioSystem& Scenario() const;
        static BattleSimulator& Simul();
        Actor* GetCurrentActor() const;
        void SetCurrentActor(Actor* actor) const;
        Actor* FindActor(const std::string& name) const;    // alive; "current" is the current one
    };

    struct Condition : TriggerElement {
        ConditionType conditionType{};
        GMType gmType{};    // the battle message that it waits for, or None
        FIELDS_ON(Condition, TriggerElement, conditionType, gmType)

        virtual bool DoTest() { return false; }
        virtual bool DoTestGM(const GameMsg&) { return false; }
        virtual bool IsCheckConditionWhenInit() const { return false; }    // can be asked before the battle has begun
        virtual GMType GetFixedGMType() const { return gmType; }           // whatever a file says
    };

    struct SelectionLimits {
        int maxCnt = 0;    // below 1: all
        bool includeDead = false;
        const Actor* caster = nullptr;    // only those whom it may target
    };

    struct Action : TriggerElement {
        ActionType actionType{};
        FIELDS_ON(Action, TriggerElement, actionType)

        virtual void DoAction() = 0;

    protected:
        // The trigger waits after this action: some seconds, or until it is resumed.
        void HoldTrigger(float timeout) const;
        void HoldAllTriggers() const;    // and nobody else begins meanwhile
        void ResumeTrigger() const;
        int ForEachActor(ActorSelectType selType, const std::string& selName, const std::function<void(Actor&)>& callback,
            const SelectionLimits& limits = {}) const;
    };

    template<ConditionType type> struct ConditionOf : Condition {
        ConditionOf() { conditionType = type; }
    };
    template<ActionType type> struct ActionOf : Action {
        ActionOf() { actionType = type; }
    };
}
