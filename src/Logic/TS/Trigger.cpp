/*
 * Runs triggers: tests their conditions, carries out their actions in order, and lets an action
 * hold the rest until later. TriggerSystem::Update goes through its triggers in each update, while
 * battle messages come in through UpdateGM; both end in Trigger::Run, which guards against
 * repeated entry and catches failures. A hold is remembered as the index of the action that asked
 * for it, and a later run goes on behind it. Elements point back to their trigger and system, so
 * Link must have run before anything is tested.
 */
#include "Logic/TS/Trigger.h"

#include "Framework/Log/QvDebug.h"
#include "Framework/Text/Format.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/TS/ScenarioFile.h"
#include "Logic/TS/ScenarioSystem.h"

#include <algorithm>
#include <optional>
#include <utility>

namespace TS {

    ActorLink::ActorLink(Actor* actor) : _actor(actor), _actorId(actor ? actor->_actorId : 0) {}
    // Actor objects are pooled and used again. The id tells whether the object is still the same
    // actor, and a different id or a pooled object reads as null. The object is read even then, so
    // its memory must stay valid.
    ActorLink::operator Actor*() const { return _actor && _actor->_actorId == _actorId && !_actor->_isPooled ? _actor : nullptr; }

    // ---- Trigger ----

    void Trigger::AddCondition(std::shared_ptr<Condition> condition)
    {
        condition->trigger = this;
        condition->system = system;
        // A trigger has one message type: if several conditions bring one, the last one added
        // counts.
        if (condition->gmType != GMType::None)
            gmType = condition->gmType;
        conditions.push_back(std::move(condition));
    }

    void Trigger::AddAction(std::shared_ptr<Action> action)
    {
        action->trigger = this;
        action->system = system;
        actions.push_back(std::move(action));
    }

    std::shared_ptr<Trigger> Trigger::Clone() const
    {
        Clipboard<Trigger> copies;
        copies.Put(*this);
        return copies.Get();
    }

    // One that fails is out of the game: the battle goes on without it.
    template<class Test> void Trigger::Run(Test test)
    {
        // Lives until the end of this method, so calls that the actions make to other triggers
        // happen inside this run.
        const ScenarioSystem::Run run(*system->_ss, *this);
        if (!run)
            return;
        // Also when the view has started it: its draws are the battle's.
        std::optional<BattleRandom::Scope> draws;
        if (BattleSimulator* const simul = BattleSimulator::Instance)
            draws.emplace(simul->GetRandom());
        try {
            if (test())
                DoActions();
        } catch (const std::exception& failure) {
            // TriggerSystem::Update begins no trigger with this flag off, so the same failure
            // isn't repeated in each update.
            enabledRuntime = false;
            QvDebug::Error(LogCat::Scenario, Format("Trigger '{0}': {1}", name, failure.what()));
        }
        // A held trigger keeps its actors, because the actions still to come need them. Otherwise
        // they are cleared, so the next run can't act on those found by an earlier one.
        if (!IsHeld())
            currentActor = currentActorSkillTarget = nullptr;
    }

    void Trigger::Update()
    {
        Run([&] { return TestConditions(nullptr); });
    }
    void Trigger::UpdateGM(const GameMsg& msg)
    {
        Run([&] { return TestConditions(&msg); });
    }
    void Trigger::Update_OnlyActions()
    {
        // Conditions aren't asked again for a held trigger. DoActions decides whether the hold is
        // over.
        Run([] { return true; });
    }

    void Trigger::UpdateWhenInit()
    {
        Run([this] {
            // One enabled condition that can't be asked so early keeps the whole trigger from
            // running. A trigger without conditions passes.
            return std::ranges::all_of(conditions, [](const auto& condition) {
                return !condition->enabled || (condition->IsCheckConditionWhenInit() && condition->DoTest());
            });
        });
    }

    bool Trigger::TestConditions(const GameMsg* msg) const
    {
        const auto holds = [&](const auto& condition) {
            if (!condition->enabled)
                return true;
            // Within a message, a condition with a message type must match it and gets its
            // content. The others are tested as in a normal update.
            const bool isEvent = msg && condition->gmType != GMType::None;
            return isEvent ? condition->gmType == msg->type && condition->DoTestGM(*msg) : condition->DoTest();
        };
        // A held trigger has already met its conditions and isn't tested again. Otherwise testing
        // stops at the first condition that fails.
        return IsHeld() || std::ranges::all_of(conditions, holds);
    }

    void Trigger::DoActions()
    {
        if (IsHeld()) {
            // A hold of 2.5 seconds begun at 10 ends in the first run with a local time above
            // 12.5. Time 0 means that only Resume ends it.
            const bool isOver = holdActionResumedTime != 0 && holdActionResumedTime < system->_ss->_localTime;
            if (!isOver && !willResume)
                return;
            willResume = true;
        }
        size_t next = 0;
        if (willResume) {
            // Must be read before EndHold resets the index. After a hold by action 2 it goes on
            // with action 3; without a hold the index is -1, so it starts at 0.
            next = size_t(holdActionIdx + 1);
            EndHold();
        }
        for (; next < actions.size(); next++) {
            // The action before may have called Hold. The rest then waits for a later run.
            if (IsHeld())
                return;
            if (actions[next]->enabled)
                actions[next]->DoAction();
        }
        // Reached only after the end of the list. A trigger that is neither repeated nor passive
        // has now had its one run.
        if (!always && !passive)
            enabledRuntime = false;
    }

    void Trigger::Hold(const Action& holdAction, float timeout, bool holdAll)
    {
        enabledRuntime = true;
        holdActionIdx = int(std::ranges::find(actions, &holdAction, &std::shared_ptr<Action>::get) - actions.begin());
        holdActionResumedTime = timeout != 0 ? system->_ss->_localTime + timeout : 0;
        // Counted once per trigger, even if Hold is called again before the hold ends. EndHold
        // takes away exactly that one.
        if (holdAll && !std::exchange(ownerOfHoldAllTriggers, true))
            system->_ss->_holdAllTriggersRefCnt++;
    }

    void Trigger::EndHold()
    {
        holdActionIdx = -1;
        holdActionResumedTime = 0;
        willResume = false;
        if (std::exchange(ownerOfHoldAllTriggers, false))
            system->_ss->_holdAllTriggersRefCnt--;
    }

    // ---- TriggerSystem ----

    void TriggerSystem::Link()
    {
        const auto link = [&](const auto& elements, Trigger* trigger) {
            for (const auto& element : elements) {
                element->trigger = trigger;
                element->system = this;
            }
        };
        // Pre-conditions belong to the system and have no trigger, so they must not rely on one.
        link(_preConditions, nullptr);
        for (const auto& trigger : _triggers) {
            trigger->system = this;
            link(trigger->conditions, trigger.get());
            link(trigger->actions, trigger.get());
        }
    }

    void TriggerSystem::Init(std::vector<std::shared_ptr<Trigger>> triggers)
    {
        _triggers = std::move(triggers);
        Link();
    }

    void TriggerSystem::OnAfterDeserialized(ScenarioSystem& ss)
    {
        _ss = &ss;
        Link();
        for (const auto& trigger : _triggers)
            for (const auto& condition : trigger->conditions) {
                condition->gmType = condition->GetFixedGMType();
                if (condition->gmType == GMType::None || !condition->enabled)
                    continue;
                // TriggerSystem::Update passes over triggers with a message type, so from here on
                // this one waits for its message. Disabled conditions don't cause that.
                trigger->gmType = condition->gmType;
                ss.RegEventTrigger(*trigger);
            }
    }

    void TriggerSystem::Update(TriggerUpdateLevel level)
    {
        if (!_enabled)
            return;
        // Asked once for the whole pass: a switch that one trigger sets doesn't change the answer
        // for those after it.
        const bool mayBegin = TestPreConditions();
        for (const auto& trigger : _triggers) {
            // Held triggers go on at any level and whatever the pre-conditions say. Otherwise one
            // that holds all others would also block itself.
            if (trigger->IsHeld()) {
                trigger->Update_OnlyActions();
                continue;
            }
            const bool isItsTime =
                level == TriggerUpdateLevel::All || (level == TriggerUpdateLevel::HoldOrDirectingTriggers && trigger->directing);
            // The hold count is read anew for each trigger, so one that holds all others stops
            // those behind it in this same pass.
            if (isItsTime && mayBegin && trigger->enabledRuntime && _ss->_holdAllTriggersRefCnt == 0 && !trigger->passive
                && trigger->gmType == GMType::None)
                trigger->Update();
        }
    }

    void TriggerSystem::UpdateWhenInit()
    {
        for (const auto& trigger : _triggers)
            trigger->UpdateWhenInit();
    }

    bool TriggerSystem::TestPreConditions()
    {
        try {
            return std::ranges::all_of(
                _preConditions, [](const auto& condition) { return !condition->enabled || condition->DoTest(); });
        } catch (const std::exception& failure) {
            // A failing pre-condition shuts off the whole system: later updates return at once,
            // for held triggers too.
            _enabled = false;
            QvDebug::Error(LogCat::Scenario, Format("Trigger system '{0}': {1}", _name, failure.what()));
            return false;
        }
    }

    Trigger* TriggerSystem::FindTrigger(const std::string& name) const
    {
        const auto found = std::ranges::find(_triggers, name, &Trigger::name);
        // An empty name finds nothing, although triggers without a name may exist. Among equal
        // names the first one is found.
        return name.empty() || found == _triggers.end() ? nullptr : found->get();
    }

}
