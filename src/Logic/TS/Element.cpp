/*
 * Connects elements to what surrounds them: the scenario through their system, the battle through
 * the single simulator instance, and the current actor through their trigger. Without a trigger
 * there is no current actor, and setting one has no effect.
 */
#include "Logic/TS/Element.h"

#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/TS/ScenarioSystem.h"
#include "Logic/TS/TSUtil.h"

namespace TS {

    ScenarioSystem& TriggerElement::Scenario() const { return *system->_ss; }
    BattleSimulator& TriggerElement::Simul() { return *BattleSimulator::Instance; }

    Actor* TriggerElement::GetCurrentActor() const { return trigger ? trigger->currentActor : nullptr; }
    void TriggerElement::SetCurrentActor(Actor* actor) const
    {
        if (trigger)
            trigger->currentActor = actor;
    }

    Actor* TriggerElement::FindActor(const std::string& name) const
    {
        // The word for the current actor is tested before any search by name, and may yield null.
        return TSUtil::IsCurrent(name) ? GetCurrentActor() : Simul().FindActorByName(name);
    }

    // Holding and resuming use the trigger untested, so an action must belong to one before it
    // runs.
    void Action::HoldTrigger(float timeout) const { trigger->Hold(*this, timeout, false); }
    void Action::HoldAllTriggers() const { trigger->Hold(*this, 0, true); }
    void Action::ResumeTrigger() const { trigger->Resume(); }

    int Action::ForEachActor(ActorSelectType selType, const std::string& selName, const std::function<void(Actor&)>& callback,
        const SelectionLimits& limits) const
    {
        return TSUtil::ExecuteForActorSelection(*trigger, selType, selName, limits, callback);
    }

}
