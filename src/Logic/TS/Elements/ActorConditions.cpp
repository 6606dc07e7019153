/*
 * These conditions ask the running battle about its actors: how many are left, who stands near
 * whom, how full HP or MP is, who is held at his minimum. Each DoTest looks the actors up anew
 * through the simulator or by name, so no actor pointer is kept in a condition between tests. What
 * passes on to the rest of the trigger is its current actor, which the range, minimum-HP and
 * status-effect tests write. The function at the end enters the types in the catalogue.
 */
#include "Logic/TS/Elements/Elements.h"
#include "Logic/TS/SecondRound.h"

#include <algorithm>

// Questions about actors. One that has found somebody makes him the trigger's current actor.
namespace TS {

    struct TscActorCount : ConditionOf<ConditionType::ActorCount> {
        ActorSelectType selType = ActorSelectType::SpecificName;
        std::string selName;
        int cnt = 0;
        QuantityComp2 comp{};
        FIELDS_ON(TscActorCount, Condition, selType, selName, cnt, comp)

        bool DoTest() override
        {
            const std::optional<int> alive = CountAlive();
            // A missing count fails whatever the comparison is, while a count of 0 is still
            // compared: with EqualOrGreater and cnt 0 it holds.
            return alive && TSUtil::Compare(*alive, comp, cnt);
        }

    private:
        std::optional<int> CountAlive() const
        {
            const Force* force = nullptr;
            switch (selType) {
            case ActorSelectType::SpecificForce:
                force = Scenario().FindForce(selName);
                // A force that the scenario doesn't know counts as 0 actors, so a condition that
                // waits for an empty force holds for an unknown name too.
                return force ? Simul().GetActorCount(*force, true) : 0;
            case ActorSelectType::NeutralTeam: return Simul().GetActorCount(TeamType::None, true);
            case ActorSelectType::AllyTeam: return Simul().GetActorCount(TeamType::Ally, true);
            case ActorSelectType::EnemyTeam:    // nobody leaves a room into which others are still to come
                // With 2 enemies in the room and 3 delayed ones the count is 5, and it reaches 0
                // only when both numbers do.
                return Simul().GetActorCount(TeamType::Enemy, true) + CountDelayedEnemies(Scenario());
            case ActorSelectType::SpecificName: return Simul().GetActorCount(selName, true);
            case ActorSelectType::All: return Simul().GetAliveActorCount();
            case ActorSelectType::AllyParty: return Simul().GetAlivePartyActorCount(TeamType::Ally);
            case ActorSelectType::EnemyParty: return Simul().GetAlivePartyActorCount(TeamType::Enemy);
            // A selection type without a case gives no count, so the test quietly fails.
            // TscActorMinHP throws for those it doesn't know.
            default: return {};
            }
        }
    };

    // Whether enough actors stand near a named one. It holds when there is no such actor.
    struct TscActorFoundInRange : ConditionOf<ConditionType::ActorFoundInRange> {
        ActorSelectType selType = ActorSelectType::SpecificName;
        std::string selName;
        RelTeamType targetTeam = RelTeamType::Oppy;
        float minDist = 0, maxDist = 100;
        int numComp = 0;
        QuantityComp numCompOp{};
        FIELDS_ON(TscActorFoundInRange, Condition, selType, selName, targetTeam, minDist, maxDist, numComp, numCompOp)

        bool DoTest() override
        {
            Require(selType == ActorSelectType::SpecificName, "'TscActorInRange' don't support the SelectionType: {0}", selType);
            Actor* const reference = FindActor(selName);
            // This leaves before SetCurrentActor, so the trigger keeps the current actor it had.
            if (!reference)
                return true;
            // The search takes the trigger's present current actor, so it must run before
            // SetCurrentActor below puts the reference in his place.
            const auto found = Simul().FindActorInRange(*reference, targetTeam, GetCurrentActor(), minDist, maxDist);
            // The reference never counts as his own neighbour. Dead actors are left out too,
            // except with RelTeamType::Current, where the one asked for may be dead.
            const auto counts = [&](const Actor* actor) {
                return actor != reference && (actor->IsAlive() || targetTeam == RelTeamType::Current);
            };
            const auto count = std::ranges::count_if(found, counts);
            const bool isKnownOp = numCompOp == QuantityComp::EqualOrLess || numCompOp == QuantityComp::EqualOrMore;
            // Nobody in range fails even with EqualOrLess: with numComp 2, counts of 1 and 2 pass,
            // but 0 and 3 don't. With any other operator numComp is ignored and one actor is
            // enough.
            if (count == 0 || (isKnownOp && !TSUtil::Compare(count, numCompOp, numComp)))
                return false;
            // The actions get the named actor, not one of those found near him.
            SetCurrentActor(reference);
            return true;
        }
    };

    // Percent of what the actor can have.
    struct ActorPercent : Condition {
        std::string actorName;
        int quantity = 0;
        QuantityComp comp{};
        FIELDS_ON(ActorPercent, Condition, actorName, quantity, comp)

    protected:
        // Multiplying both sides instead of dividing keeps the fraction: 333 of 1000 HP against 33
        // percent compares 33300 with 33000, which is more, where an integer division would call
        // them equal. The 64-bit parameters give the products room.
        bool Test(int64_t value, int64_t most) const { return TSUtil::Compare(value * 100, comp, most * quantity); }
    };
    struct TscActorHP : ActorPercent {
        // ActorPercent is shared by two conditions and has no type of its own, so each of them
        // sets its type in the constructor.
        TscActorHP() { conditionType = ConditionType::ActorHP; }
        bool DoTest() override
        {
            const Actor* const actor = FindActor(actorName);
            // An actor who isn't found fails the test under every comparison, even one that 0
            // percent would meet.
            return actor && Test(actor->hp, actor->maxHp);
        }
    };
    struct TscActorMP : ActorPercent {
        TscActorMP() { conditionType = ConditionType::ActorMP; }
        bool DoTest() override
        {
            const Actor* const actor = FindActor(actorName);
            return actor && Test(actor->mp, actor->_maxMp);
        }
    };

    // Whether somebody has fallen to the HP below which the scenario lets him not fall.
    struct TscActorMinHP : ConditionOf<ConditionType::ActorMinHP> {
        ActorSelectType selType = ActorSelectType::SpecificName;
        std::string selName;
        FIELDS_ON(TscActorMinHP, Condition, selType, selName)

        bool DoTest() override
        {
            Actor* const found = Find();
            if (found)
                SetCurrentActor(found);
            return found;
        }

    private:
        Actor* Find() const
        {
            // The null check is needed for the lookup by name, whose result comes here unchecked.
            const auto isAtMinimum = [](const Actor* actor) { return actor && actor->IsAlive() && actor->IsMinHP(); };
            const auto findIn = [&](const BattleSimulator::Actors& actors, auto matches) -> Actor* {
                // isAtMinimum must come first, because matches takes a reference and the pointer
                // has to be checked before it is followed. The first match in list order wins, so
                // of several actors at their minimum just one becomes current.
                const auto found =
                    std::ranges::find_if(actors, [&](const Actor* actor) { return isAtMinimum(actor) && matches(*actor); });
                return found == actors.end() ? nullptr : *found;
            };
            const auto anybody = [](const Actor&) { return true; };
            // An actor without a force can't match any force name.
            const auto ofForce = [&](const Actor& actor) {
                return actor._force && Scenario().IsNameMatch(*actor._force, selName);
            };
            Actor* named = nullptr;
            switch (selType) {
            case ActorSelectType::SpecificForce: return findIn(Simul().GetAllActorsForTeam(TeamType::Ally), ofForce);
            case ActorSelectType::NeutralTeam: return findIn(Simul().GetAllActorsForTeam(TeamType::None), anybody);
            case ActorSelectType::AllyTeam: return findIn(Simul().GetAllActorsForTeam(TeamType::Ally), anybody);
            case ActorSelectType::EnemyTeam: return findIn(Simul().GetAllActorsForTeam(TeamType::Enemy), anybody);
            case ActorSelectType::All: return findIn(Simul().GetAllActors(), anybody);
            case ActorSelectType::SpecificName:
                named = Simul().FindActorByName(selName);
                return isAtMinimum(named) ? named : nullptr;
            default: ExceptionUtil::Throw("'TscActorMinHP' don't support the SelectionType: {0}", selType);
            }
        }
    };

    struct TscActorZombieMode : ConditionOf<ConditionType::ActorZombieMode> {
        int state = 1;    // 1: is one, 0: is none
        std::string actorName;
        std::vector<std::string> stateCaptions;    // for authors
        FIELDS_ON(TscActorZombieMode, Condition, state, actorName, stateCaptions)
        bool DoTest() override
        {
            const Actor* const actor = FindActor(actorName);
            // The flag becomes 0 or 1, so any other state never holds. An actor who isn't found
            // fails for state 0 as well.
            return actor && state == int(actor->_isZombie);
        }
    };

    // Whether an enemy boss crosses the chain that a skill has drawn between its targets.
    struct TscStatusEffectTest : ConditionOf<ConditionType::StatusEffectTest> {
        ActorSelectType selType = ActorSelectType::AllyTeam;    // stored only
        std::string selName;
        int skillId = -1;
        FIELDS_ON(TscStatusEffectTest, Condition, selType, selName, skillId)
        bool DoTest() override
        {
            // The current actor is cleared whatever the answer will be, so one set earlier is gone
            // even when the test fails.
            SetCurrentActor(nullptr);
            return Simul().DoStatusEffectTest(skillId);
        }
    };

    void AddActorConditions(KindList& kinds)
    {
        // A condition has to be listed here to get into the catalogue through this function. Add
        // builds one of each to read its type.
        kinds.Add<TscActorCount, TscActorFoundInRange, TscActorHP, TscActorMP, TscActorMinHP, TscActorZombieMode,
            TscStatusEffectTest>("[액터]");
    }

}
