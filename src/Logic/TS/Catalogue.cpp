/*
 * Builds one table of kinds for conditions and one for actions, and makes elements from them. Both
 * tables are filled and sorted at the first call of KindsOf and then stay for the life of the
 * program. A type's number is used directly as its index, so the numbers in a table must run from
 * 0 without gaps or doubles.
 */
#include "Logic/TS/Catalogue.h"

#include "Framework/Log/ExceptionUtil.h"
#include "Logic/TS/Elements/Elements.h"

#include <algorithm>

namespace TS {

    static KindList Collect(std::initializer_list<void (*)(KindList&)> themes)
    {
        KindList kinds;
        for (const auto add : themes)
            add(kinds);
        // The themes add their kinds in any order; sorting is what brings each kind to the place
        // that its number names.
        std::ranges::sort(kinds.kinds, {}, &ElementKind::number);
        return kinds;
    }

    std::span<const ElementKind> KindsOf(const ClassInfo& base)
    {
        static const KindList conditions =
            Collect({AddActorConditions, AddBattleConditions, AddEventConditions, AddStateConditions});
        static const KindList actions = Collect({AddActorActions, AddStatusEffectActions, AddFlowActions, AddStateActions,
            AddGuildwarActions, AddPresentationActions});
        // Classes are told apart by the address of their ClassInfo, not by name.
        if (&base == &ClassOf<Condition>())
            return conditions.kinds;
        if (&base == &ClassOf<Action>())
            return actions.kinds;
        return {};
    }

    template<class Element> static std::shared_ptr<Element> Create(int number, const std::string& error)
    {
        const auto kinds = KindsOf(ClassOf<Element>());
        Require(number >= 0 && number < int(kinds.size()), "{0}", error);
        std::shared_ptr<Element> element;
        kinds[number].make(&element);
        return element;
    }

    std::shared_ptr<Condition> ConditionFactory::CreateObj(ConditionType type)
    {
        return Create<Condition>(int(type), "ConditionFactory - Invalid Condition Type:" + EnumName(type));
    }
    std::shared_ptr<Action> ActionFactory::CreateObj(ActionType type)
    {
        return Create<Action>(int(type), "ActionFactory - Invalid Action Type:" + EnumName(type));
    }

}
