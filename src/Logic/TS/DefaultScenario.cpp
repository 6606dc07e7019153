/*
 * Resets a scenario to what a new one contains: the forces and one trigger system with three
 * triggers, which lead from room to room and end the battle in failure or success. The elements
 * come from the factories, and their fields are then set by name. What isn't named keeps the value
 * that its class begins with.
 */
#include "Engine/Base/Value.h"
#include "Logic/TS/Catalogue.h"
#include "Logic/TS/ScenarioSystem.h"

// What an author begins with.
namespace TS {

    using Members = std::initializer_list<std::pair<std::string_view, ::Value>>;

    // The kind is both the enumeration's value and the index into the sorted table. Each name must
    // be a field of that kind, because the result of Find is dereferenced at once.
    template<class Element> static std::shared_ptr<Element> With(std::shared_ptr<Element> element, int kind, Members members)
    {
        const ClassInfo& info = *KindsOf(ClassOf<Element>())[kind].info;
        for (const auto& [name, value] : members)
            SetField(*info.Find(name), element.get(), value);
        return element;
    }
    static std::shared_ptr<Condition> Make(ConditionType type, Members members)
    {
        return With(ConditionFactory::CreateObj(type), int(type), members);
    }
    static std::shared_ptr<Action> Make(ActionType type, Members members)
    {
        return With(ActionFactory::CreateObj(type), int(type), members);
    }

    TriggerSystem& ScenarioSystem::AddNewTriggerSystem()
    {
        return *_triggerSystems.emplace_back(std::make_shared<TriggerSystem>(this));
    }

    void ScenarioSystem::CreateDefault()
    {
        _config = {};
        _forces = {std::make_shared<Force>("Force0", TeamType::Ally, ActorSpawnMoment::RoomBattleStart)};
        // Starts at 1 because Force0, the allies, is already in the list. The others are enemies
        // who come when their room is reached, not at the start of the battle.
        for (int i = 1; i < DEFAULT_FORCE_CNT; i++)
            _forces.push_back(
                std::make_shared<Force>("Force" + std::to_string(i), TeamType::Enemy, ActorSpawnMoment::RoomArrived));

        _eventTriggers.clear();
        _triggerSystems.clear();
        TriggerSystem& triggers = AddNewTriggerSystem();
        const auto add = [&](const char* name, std::initializer_list<std::shared_ptr<Condition>> conditions,
                             std::shared_ptr<Action> action) {
            Trigger& trigger = *triggers._triggers.emplace_back(std::make_shared<Trigger>(name));
            trigger.system = &triggers;
            for (const auto& condition : conditions)
                trigger.AddCondition(condition);
            trigger.AddAction(std::move(action));
            // The trigger is handed back so that a caller can set more on it, as the first one
            // does with always.
            return &trigger;
        };
        const auto nobodyOf = [](ActorSelectType team) {
            return Make(ConditionType::ActorCount, {{"selType", team}, {"cnt", 0}});
        };
        const auto isFinalRoom = [](bool mode) { return Make(ConditionType::FinalRoom, {{"mode", mode}}); };
        // Needs both conditions: the enemies are gone and this is not the final room. The success
        // trigger below asks the same with the final room's mode turned round, so the two don't
        // compete.
        add("다음룸으로 이동", {isFinalRoom(false), nobodyOf(ActorSelectType::EnemyTeam)}, Make(ActionType::MoveRoom, {}))
            ->always = true;
        add("시나리오 실패", {nobodyOf(ActorSelectType::AllyTeam)},
            Make(ActionType::EndScenario, {{"result", SuccessType::Fail}}));
        add("시나리오 성공", {isFinalRoom(true), nobodyOf(ActorSelectType::EnemyTeam)}, Make(ActionType::EndScenario, {}));
    }

}
