/*
 * Answers a trigger's questions by reading the scenario's switches, numbers, scores, reward
 * points, timers and phase, and the tutorial manager. The tests change nothing themselves, so
 * their order does not matter here. Numbers, scores and reward points share one comparison that
 * treats -1 as no value.
 */
#include "Logic/TS/Elements/Elements.h"
#include "Ports/ITutorialManager.h"

#include <cmath>

// Questions about what a scenario remembers, and about the tutorial.
namespace TS {

    struct TscSwitch : ConditionOf<ConditionType::Switch> {
        std::string name = "Default";
        bool state = true;
        FIELDS_ON(TscSwitch, Condition, name, state)
        bool DoTest() override { return Scenario().GetSwitch(name) == state; }
    };

    // -1 never holds, not even for -1.
    static bool CompareSet(int64_t value, QuantityComp2 comp, int64_t num)
    {
        // The check for -1 comes first and outweighs the comparison: a value of -1 fails even
        // against "less than 5". A scenario should therefore not use -1 as a real value.
        return value != -1 && TSUtil::Compare(value, comp, num);
    }

    struct TscNumber : ConditionOf<ConditionType::Number> {
        std::string name = "Default";
        QuantityComp2 comp{};
        int64_t num = 0;
        FIELDS_ON(TscNumber, Condition, name, comp, num)
        bool DoTest() override { return CompareSet(Scenario().GetNumber(name), comp, num); }
    };
    struct TscScore : ConditionOf<ConditionType::Score> {
        int index = 0;
        QuantityComp2 comp{};
        int num = 0;
        FIELDS_ON(TscScore, Condition, index, comp, num)
        bool DoTest() override { return CompareSet(Scenario().GetScore(index), comp, num); }
    };
    struct TscRewardPnt : ConditionOf<ConditionType::RewardPnt> {
        int index = 0;
        QuantityComp2 comp{};
        int num = 0;
        FIELDS_ON(TscRewardPnt, Condition, index, comp, num)
        bool DoTest() override { return CompareSet(Scenario().GetRewardPnt(index), comp, num); }
    };

    struct TscTimer : ConditionOf<ConditionType::Timer> {
        std::string name = "Default";
        QuantityComp comp{};
        int val = 0;    // stored only
        int num = 0;    // seconds, begun ones count
        FIELDS_ON(TscTimer, Condition, name, comp, val, num)
        bool DoTest() override
        {
            // The time is rounded up, so 4.2 seconds count as 5 and 0.3 as 1. A remaining time of
            // -1 or less fails whatever the comparison, so such a timer does not pass as one that
            // has little time left.
            const int left = int(std::ceil(Scenario().GetTimerRemainTime(name)));
            return left >= 0 && TSUtil::Compare(left, comp, num);
        }
    };

    struct TscPhase : ConditionOf<ConditionType::Phase> {
        std::string name = "Default";
        FIELDS_ON(TscPhase, Condition, name)
        bool DoTest() override { return Scenario().GetPhase() == name; }
    };

    struct TscTutorialRun : ConditionOf<ConditionType::TutorialRun> {
        int tutorialId = 0;    // 0: any
        FIELDS_ON(TscTutorialRun, Condition, tutorialId)
        bool DoTest() override
        {
            const int running = ITutorialManager::Get().GetCurrTaskId();
            // The test for -1 has to stand by itself, or a tutorialId of 0 would hold while no
            // tutorial is running.
            return running != -1 && (tutorialId == 0 || tutorialId == running);
        }
    };
    struct TscTutorialState : ConditionOf<ConditionType::TutorialState> {
        ActorSelectType selType{};    // stored only
        std::string selName;
        std::string state;    // the name of the present step
        // An empty state is refused first, since it would otherwise match an empty step name.
        FIELDS_ON(TscTutorialState, Condition, selType, selName, state)
        bool DoTest() override { return !state.empty() && state == ITutorialManager::Get().GetCurrStepName(); }
    };

    void AddStateConditions(KindList& kinds)
    {
        // The kinds are added in two groups, each with its own label: control variables here, the
        // tutorial below. A new condition has to join one of them.
        kinds.Add<TscSwitch, TscNumber, TscScore, TscRewardPnt, TscTimer, TscPhase>("[제어변수]");
        kinds.Add<TscTutorialRun, TscTutorialState>("[튜토리얼]");
    }

}
