/*
 * Common includes and helpers for the element files. Each of those files fills a KindList through
 * its own Add function, and the list turns every element type into an ElementKind with its type
 * number, class description and factory. Elements are described from a default-built instance, so
 * their constructors must already set the type.
 */
#pragma once
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/QvDebug.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/Battle/Skill/BattleUtil.h"
#include "Logic/TS/Catalogue.h"
#include "Logic/TS/ScenarioSystem.h"
#include "Logic/TS/TSUtil.h"

// For the files of this folder only. Each holds the elements of one theme and adds them to the catalogue.
namespace TS {
    namespace BattleUtil = GameLogicInternal::BattleUtil;

    // For callbacks that may come when the battle is over: they do nothing then.
    template<class Callback> auto WhileAlive(ScenarioSystem& scenario, Callback callback)
    {
        // The callback is const in here and gets its arguments as lvalues, so it can't be a
        // mutable lambda or take rvalue references.
        return [scenario = Ref(scenario), callback = std::move(callback)](auto&&... arguments) {
            if (scenario)
                callback(arguments...);
        };
    }

    struct KindList {
        std::vector<ElementKind> kinds;

        template<class... Elements> void Add(std::string_view tag = {}) { (kinds.push_back(Describe<Elements>(tag)), ...); }

    private:
        template<class Element> static ElementKind Describe(std::string_view tag)
        {
            const Element fresh;
            // The tag is kept for conditions only; for an action it is dropped.
            if constexpr (std::is_base_of_v<Action, Element>)
                return {int(fresh.actionType), &ClassOf<Element>(), &typeid(Element), &Make<Action, Element>};
            else
                return {int(fresh.conditionType), &ClassOf<Element>(), &typeid(Element), &Make<Condition, Element>,
                    fresh.gmType != GMType::None, tag};
        }
        // The void pointer hides the type: callers must pass a shared_ptr to Action for actions
        // and to Condition for conditions, exactly as Describe chose it.
        template<class Base, class Element> static void Make(void* pointer)
        {
            *static_cast<std::shared_ptr<Base>*>(pointer) = std::make_shared<Element>();
        }
    };

    void AddActorActions(KindList& kinds);
    void AddStatusEffectActions(KindList& kinds);
    void AddFlowActions(KindList& kinds);
    void AddStateActions(KindList& kinds);
    void AddGuildwarActions(KindList& kinds);
    void AddPresentationActions(KindList& kinds);
    void AddActorConditions(KindList& kinds);
    void AddBattleConditions(KindList& kinds);
    void AddEventConditions(KindList& kinds);
    void AddStateConditions(KindList& kinds);
}
