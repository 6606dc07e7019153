/*
 * Changes the switches, numbers, scores, reward points, timers and phase that a scenario keeps.
 * The actions hold no state of their own beyond their settings; they pass a name or an index with
 * a value to the scenario. Point values are worked out from a TsvGetGenericPnt at the moment the
 * action runs and are limited before they are handed on. The conditions on the same switches,
 * numbers and timers can then read the result.
 */
#include "Logic/TS/Elements/Elements.h"

#include <algorithm>

// Actions that change what a scenario remembers.
namespace TS {

    static int GetPoints(const Trigger& trigger, const TsvGetGenericPnt& genPnt)
    {
        constexpr int64_t limit = 100'000'000;
        // The value is limited in 64 bits before the cast, so it fits an int: 250,000,000 becomes
        // 100,000,000, and large negative values stop at -100,000,000.
        return int(std::clamp(TSUtil::GetGenericPntValue(trigger, genPnt), -limit, limit));
    }

    struct TsaSetSwitch : ActionOf<ActionType::SetSwitch> {
        std::string name = "Default";
        int state = 1;    // 1: on, anything else: off
        FIELDS_ON(TsaSetSwitch, Action, name, state)
        void DoAction() override { Scenario().SetSwitch(name, state == 1); }
    };

    struct TsaSetNumber : ActionOf<ActionType::SetNumber> {
        std::string name = "Default";
        int randFrom = 0, randTo = 0;    // stored only
        TsvGetGenericPnt genPnt;
        PntModType modType{};
        FIELDS_ON(TsaSetNumber, Action, name, randFrom, randTo, genPnt, modType)
        void DoAction() override
        {
            const int points = GetPoints(*trigger, genPnt);
            // The scenario takes a lower and an upper bound. Passing the same points twice makes
            // the result fixed; modType says how they are applied.
            Scenario().SetNumber(name, modType, points, points);
        }
    };

    struct TsaSetScore : ActionOf<ActionType::SetScore> {
        int index = 0;
        int randFrom = 0, randTo = 0;    // stored only
        TsvGetGenericPnt genPnt;
        PntModType modType{};
        FIELDS_ON(TsaSetScore, Action, index, randFrom, randTo, genPnt, modType)
        void DoAction() override
        {
            const int points = GetPoints(*trigger, genPnt);
            Scenario().SetScore(index, modType, points, points);
        }
    };

    struct TsaSetRewardPnt : ActionOf<ActionType::SetRewardPnt> {
        int index = 0;
        TsvGetGenericPnt genPnt;
        PntModType modType{};
        FIELDS_ON(TsaSetRewardPnt, Action, index, genPnt, modType)
        void DoAction() override
        {
            const int points = GetPoints(*trigger, genPnt);
            Scenario().SetRewardPnt(index, modType, points, points);
        }
    };

    struct TsaSetTimer : ActionOf<ActionType::SetTimer> {
        std::string name = "Default";
        int timeFrom = 10, timeTo = 10;    // seconds
        int modOp = 0;                     // 0: starts anew, 1: adds, 2: takes away
        bool useRealTime = false;
        FIELDS_ON(TsaSetTimer, Action, name, timeFrom, timeTo, modOp, useRealTime)
        void DoAction() override
        {
            // Both bounds go on as they are, and the scenario settles on a time. With the defaults
            // of 10 and 10 there is nothing to choose.
            const float from = float(timeFrom), to = float(timeTo);
            switch (modOp) {
            // Only a fresh start passes useRealTime on; adding or taking away does not mention it.
            case 0: return Scenario().ResetTimer(name, useRealTime, from, to);
            case 1: return Scenario().AddTimer(name, from, to);
            // Taking away is adding a negative range, and the bounds change places to keep the
            // smaller one first: 10 to 20 becomes -20 to -10.
            case 2: return Scenario().AddTimer(name, -to, -from);
            // An unknown modOp throws instead of passing silently, so a wrong number in a scenario
            // shows as soon as the action runs.
            default: ExceptionUtil::Throw("Invalid 'modOp'");
            }
        }
    };

    struct TsaRemoveTimer : ActionOf<ActionType::RemoveTimer> {
        std::string name = "Default";
        FIELDS_ON(TsaRemoveTimer, Action, name)
        void DoAction() override { Scenario().RemoveTimer(name); }
    };

    struct TsaSetPhase : ActionOf<ActionType::SetPhase> {
        std::string name = "Default";
        FIELDS_ON(TsaSetPhase, Action, name)
        void DoAction() override { Scenario().SetPhase(name); }
    };

    void AddStateActions(KindList& kinds)
    {
        kinds.Add<TsaSetSwitch, TsaSetNumber, TsaSetScore, TsaSetRewardPnt, TsaSetTimer, TsaRemoveTimer, TsaSetPhase>();
    }

}
