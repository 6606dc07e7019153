#pragma once
#include "Logic/TS/Element.h"
#include "Logic/TS/Values.h"

#include <algorithm>

// What conditions and actions share.
namespace TS::TSUtil {
    constexpr char Lower(char c) { return c >= 'A' && c <= 'Z' ? char(c | 0x20) : c; }
    inline bool IsSameWord(std::string_view a, std::string_view b) { return std::ranges::equal(a, b, {}, Lower, Lower); }
    // The word that stands for the trigger's current actor.
    inline bool IsCurrent(std::string_view name) { return IsSameWord(name, "current"); }

    // Calls back for each selected actor and answers how many there were.
    int ExecuteForActorSelection(const Trigger& trigger, ActorSelectType selType, const std::string& selName,
        const SelectionLimits& limits, const std::function<void(Actor&)>& callback);
    int ExecuteForActorSelection(const Trigger& trigger, const TsvActorSelection& selection, const SelectionLimits& limits,
        const std::function<void(Actor&)>& callback);
    TeamType StringToTeamType(std::string_view name);    // "Ally", "Enemy", or none

    // Move speed is in ten-thousandths.
    void ModifyActorStatus(Actor& actor, StatPntType pntType, const TsvStatusModOp& modOp, int64_t value);
    int64_t GetActorLiveStat(const Actor& actor, StatPntType pntType);
    int64_t GetGenericPntValue(const Trigger& trigger, const TsvGetGenericPnt& pnt);

    inline bool Compare(int64_t value, QuantityComp comp, int64_t limit)
    {
        return comp == QuantityComp::EqualOrLess ? value <= limit : comp == QuantityComp::EqualOrMore && value >= limit;
    }
    inline bool Compare(int64_t value, QuantityComp2 comp, int64_t limit)
    {
        switch (comp) {
        case QuantityComp2::Equal: return value == limit;
        case QuantityComp2::EqualOrLess: return value <= limit;
        case QuantityComp2::EqualOrGreater: return value >= limit;
        default: return false;
        }
    }
}
