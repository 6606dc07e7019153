/*
 * Picks actors, changes and reads their stats, and works out numbers for the conditions and
 * actions of triggers. A selection turns its type into a list from BattleSimulator and sends it
 * through a Selector, which filters, calls back and counts. A stat change is worked out from the
 * live or original value and handed to the actor, and a number comes from a constant, a random
 * draw, the scenario's memory or an actor's live stat. Nothing is kept here between calls, so
 * selections need a running BattleSimulator and a trigger that is linked to its system and
 * scenario.
 */
#include "Logic/TS/TSUtil.h"

#include "DB/CharacterDef.h"
#include "Engine/Base/Numbers.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/QvDebug.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/Battle/Skill/BattleUtil.h"
#include "Logic/TS/ScenarioSystem.h"

#include <cmath>

namespace TS {

    using Actors = BattleSimulator::Actors;

    // ---- Selections ----

    namespace {
        // Passes actors on until there are enough of them. The callback may kill others: lists are read as they are at each step.
        class Selector {
        public:
            // Both arguments are kept as references, so they must outlive the selector.
            Selector(const SelectionLimits& limits, const std::function<void(Actor&)>& callback)
                : _limits(limits),
                  _callback(callback)
            {
            }

            int GetCnt() const { return _cnt; }
            // A maxCnt below 1 means no limit. With maxCnt 2 the selection is full once the second
            // actor has been passed on.
            bool IsFull() const { return _limits.maxCnt >= 1 && _cnt >= _limits.maxCnt; }
            void Pass(Actor& actor)
            {
                // Counted before the callback runs, so the count already includes the actor that
                // is being handled.
                _cnt++;
                _callback(actor);
            }
            void Test(Actor* actor)
            {
                const Actor* const caster = _limits.caster;
                // Without a caster only life is checked. With one, the actor must also be a valid
                // target for the caster's team.
                if (actor && (_limits.includeDead || actor->IsAlive()) && (!caster || actor->CanTargetBy(caster->_teamType)))
                    Pass(*actor);
            }
            template<class Match> void TestAll(const Actors& actors, Match match)
            {
                // Goes by index and asks for the size at each step, because a callback that
                // changes the list would invalidate iterators. Actors that Test turns down don't
                // use up the limit.
                for (size_t i = 0; i < actors.size() && !IsFull(); i++)
                    if (match(*actors[i]))
                        Test(actors[i]);
            }
            void TestAll(const Actors& actors)
            {
                TestAll(actors, [](const Actor&) { return true; });
            }
            void PassNamed(const Actors& actors)
            {
                // Unlike TestAll, this goes past Test: actors found by name are passed on whether
                // or not they are alive or can be targeted. Only maxCnt still applies.
                for (size_t i = 0; i < actors.size() && !IsFull(); i++)
                    Pass(*actors[i]);
            }

        private:
            const SelectionLimits& _limits;
            const std::function<void(Actor&)>& _callback;
            int _cnt = 0;
        };

        void SelectForce(Selector& selector, const Trigger& trigger, const std::string& selName)
        {
            // The whole expression goes to FindForce, prefix included. An unknown force is
            // reported and selects nobody.
            const Force* const force = trigger.system->_ss->FindForce(selName);
            if (!force)
                return QvDebug::Assert(false, "'force'를 찾을 수 없습니다: " + selName);
            // "[P]Force1" leaves only the heroes of Force1 and "[N]Force1" only its NPCs. Without
            // such a prefix both flags are false and the whole force is tested.
            const bool onlyHeroes = selName.starts_with("[P"), onlyNpcs = selName.starts_with("[N");
            selector.TestAll(BattleSimulator::Get().GetAllActors(), [&](const Actor& actor) {
                return actor._force == force && !(onlyHeroes && actor._isNpc) && !(onlyNpcs && !actor._isNpc);
            });
        }

        void SelectNamed(Selector& selector, const Trigger& trigger, const std::string& selName, std::optional<TeamType> team)
        {
            if (selName.empty())
                return;
            // The word for the current actor comes first. If that actor is missing or turned down,
            // the count stays 0 and the word is looked up like any other name.
            if (TSUtil::IsCurrent(selName))
                selector.Test(trigger.currentActor);
            if (selector.GetCnt() > 0)
                return;
            const BattleSimulator& simul = *BattleSimulator::Instance;
            selector.PassNamed(team ? simul.FindTeamActorsByName(*team, selName) : simul.FindAllActorsByName(selName));
        }
    }

    // Each case chooses the candidates, and the selector applies the limits. The answer counts the
    // actors passed to the callback, so 0 means that nobody was found or that all candidates were
    // turned down.
    int TSUtil::ExecuteForActorSelection(const Trigger& trigger, ActorSelectType selType, const std::string& selName,
        const SelectionLimits& limits, const std::function<void(Actor&)>& callback)
    {
        const BattleSimulator& simul = *BattleSimulator::Instance;
        Selector selector(limits, callback);
        Actor* const current = trigger.currentActor;
        // None is also the team of neutral actors, so on its own it doesn't tell whether there is
        // a current actor.
        const TeamType ownTeam = current ? current->_teamType : TeamType::None;

        using enum ActorSelectType;
        switch (selType) {
        case Current: selector.Test(current); break;
        case CurrentSkillTarget: selector.Test(trigger.currentActorSkillTarget); break;
        case CurrentTarget: selector.Test(current ? current->_currTarget : nullptr); break;
        case CurrentForce:
            if (const Force* const force = current ? current->_force : nullptr)
                selector.TestAll(simul.GetAllActors(), [=](const Actor& actor) { return actor._force == force; });
            break;
        case CurrentTeam:
            // Without this check a trigger that has no current actor would select the neutral
            // team. It also means that a neutral current actor selects nobody here.
            if (ownTeam != TeamType::None)
                selector.TestAll(simul.GetAllActorsForTeam(ownTeam));
            break;
        case CurrentOppTeam: selector.TestAll(simul.GetAllOppyActors(ownTeam)); break;
        case SpecificForce: SelectForce(selector, trigger, selName); break;
        case NeutralTeam: selector.TestAll(simul.GetAllActorsForTeam(TeamType::None)); break;
        case AllyTeam: selector.TestAll(simul.GetAllActorsForTeam(TeamType::Ally)); break;
        case EnemyTeam: selector.TestAll(simul.GetAllActorsForTeam(TeamType::Enemy)); break;
        case All: selector.TestAll(simul.GetAllActors()); break;
        case AllyParty: selector.TestAll(simul.GetAllPartyActorsForTeam(TeamType::Ally)); break;
        case EnemyParty: selector.TestAll(simul.GetAllPartyActorsForTeam(TeamType::Enemy)); break;
        case SpecificName: SelectNamed(selector, trigger, selName, {}); break;
        case NeutralSpecificName: SelectNamed(selector, trigger, selName, TeamType::None); break;
        case AllySpecificName: SelectNamed(selector, trigger, selName, TeamType::Ally); break;
        case EnemySpecificName: SelectNamed(selector, trigger, selName, TeamType::Enemy); break;
        }
        return selector.GetCnt();
    }

    int TSUtil::ExecuteForActorSelection(const Trigger& trigger, const TsvActorSelection& selection,
        const SelectionLimits& limits, const std::function<void(Actor&)>& callback)
    {
        return ExecuteForActorSelection(trigger, selection.selType, selection.selName, limits, callback);
    }

    TeamType TSUtil::StringToTeamType(std::string_view name)
    {
        // The case of the letters counts: "ally" gives None.
        return name == "Ally" ? TeamType::Ally : name == "Enemy" ? TeamType::Enemy : TeamType::None;
    }

    std::string Value::Trim(const std::string& s)
    {
        constexpr std::string_view space = " \t\r\n\v\f";
        const size_t start = s.find_first_not_of(space);
        // For two spaces, "ab" and one space, start is 2 and the last other character is at 3, so
        // 3 + 1 - 2 = 2 characters are kept. Text of nothing but white space has no start and
        // gives an empty string.
        return start == s.npos ? "" : s.substr(start, s.find_last_not_of(space) + 1 - start);
    }

    // ---- Stats ----

    static constexpr int speedUnit = 10000;

    // The value after a change: set, raised, or lowered to no less than 0.
    static int64_t Modified(int64_t value, PntModType modType, int64_t amount)
    {
        switch (modType) {
        case PntModType::Absolute: return amount;
        case PntModType::Add: return value + amount;
        // Taking 50 from 30 gives 0, not -20.
        case PntModType::Sub: return std::max<int64_t>(0, value - amount);
        }
        return value;
    }

    static void ModifySimpleStat(ActorStatSimple& stat, const TsvStatusModOp& modOp, int value)
    {
        // A percentage refers to the original base value, so repeated changes don't compound: 20
        // percent of 150 is 30 each time. The value is widened before the multiplication, so that
        // a large product doesn't overflow an int.
        const int amount = modOp.isPercent ? int(int64_t(value) * stat.origBaseVal / 100) : value;
        if (modOp.modType == PntModType::Absolute) {
            stat.ChangeBaseVal(amount);
            // What triggers added earlier is dropped, or it would still count on top of the new
            // base value.
            stat.SetTriggerVal(0);
        } else if (modOp.modType == PntModType::Add) {
            // Additions gather in triggerAdd and leave the base alone: adding 10 twice makes 20.
            stat.SetTriggerVal(stat.triggerAdd + amount);
        } else if (modOp.modType == PntModType::Sub) {
            const int lowered = stat.triggerAdd - amount;
            stat.SetTriggerVal(modOp.isPercent ? std::max(0, lowered) : lowered);
        }
    }

    static void ModifyMoveSpeed(ActorStatMoveSpeed& speed, const TsvStatusModOp& modOp, int value)
    {
        // Brings the speed to ten-thousandths, the unit in which value is given when it isn't a
        // percentage. A speed of 3.5 becomes 35000, and 20 percent of that is 7000.
        const int base = int(speed.origBaseVal * speedUnit);
        const int amount = modOp.isPercent ? int(int64_t(value) * base / 100) : value;
        if (modOp.modType == PntModType::Absolute) {
            speed.ChangeBaseVal(amount);
            speed.SetTriggerVal(0, 0);
        } else if (modOp.modType == PntModType::Add) {
            speed.SetTriggerVal(0, speed.triggerAddXp + amount);
        } else if (modOp.modType == PntModType::Sub) {
            const int lowered = speed.triggerAddXp - amount;
            speed.SetTriggerVal(0, modOp.isPercent ? lowered : std::max(0, lowered));
        }
    }

    // Health and mana get a final value that is worked out here. Attack, defence and move speed
    // keep a base and a trigger's share apart, so their own helpers change them.
    void TSUtil::ModifyActorStatus(Actor& actor, StatPntType pntType, const TsvStatusModOp& modOp, int64_t value)
    {
        // Base values are set from present ones: an operation that doesn't exist must not touch them.
        if (EnumOf(modOp.modType).NameOf(int(modOp.modType)).empty())
            return QvDebug::Assert(false, "Invalid modType:" + EnumName(modOp.modType));
        // Starts from the live value but takes percentages of the base: with 80 live and 200 base,
        // adding 25 percent gives 80 + 50 = 130, and taking 50 percent away gives 0.
        const auto modified = [&](int64_t live, int64_t base) {
            return Modified(live, modOp.modType, modOp.isPercent ? value * base / 100 : value);
        };
        switch (pntType) {
        case StatPntType::MaxHp: return actor.ChangeBaseMaxHP(modified(actor.maxHp, actor.GetBaseMaxHP()), false);
        // The base for present health is the base maximum, so "10 percent" means the same amount
        // however wounded the actor is.
        case StatPntType::CurrHp: return void(actor.ChangeHP(modified(actor.hp, actor.GetBaseMaxHP())));
        case StatPntType::MaxMp: return actor.ChangeMaxMP(modified(actor._maxMp, actor.GetBaseMaxMP()));
        case StatPntType::CurrMp: return actor.ChangeMP(int(modified(actor.mp, actor.GetBaseMaxMP())));
        case StatPntType::Atk: return ModifySimpleStat(actor.atk, modOp, int(value));
        case StatPntType::Def: return ModifySimpleStat(actor.def, modOp, int(value));
        case StatPntType::MoveSpeed: return ModifyMoveSpeed(actor.moveSpeed, modOp, int(value));
        // An exception that gets as far as Trigger::Run switches the trigger off and is logged.
        default: ExceptionUtil::Throw("Invalid pntType:{0}", pntType);
        }
    }

    int64_t TSUtil::GetActorLiveStat(const Actor& actor, StatPntType pntType)
    {
        switch (pntType) {
        case StatPntType::MaxHp: return actor.maxHp;
        case StatPntType::CurrHp: return actor.hp;
        case StatPntType::MaxMp: return actor._maxMp;
        case StatPntType::CurrMp: return actor.mp;
        case StatPntType::Atk: return actor.atk.live;
        case StatPntType::Def: return actor.def.live;
        // Same unit as in ModifyActorStatus, with the rest cut off: 3.5 reads as 35000.
        case StatPntType::MoveSpeed: return int64_t(actor.moveSpeed.live * speedUnit);
        default: ExceptionUtil::Throw("Invalid pntType:{0}", pntType);
        }
    }

    // ---- Numbers ----

    int64_t TSUtil::GetGenericPntValue(const Trigger& trigger, const TsvGetGenericPnt& pnt)
    {
        const ScenarioSystem& scenario = *trigger.system->_ss;
        // A missing actor reads as -1, so a test for 0 or more fails for it.
        const auto getStat = [&](const Actor* actor) { return actor ? GetActorLiveStat(*actor, pnt.statType) : -1; };
        switch (pnt.genPntType) {
        case GenericPntType::Static: return pnt.pntFrom;
        // The upper end goes in one higher: 3 to 5 is passed as 3 and 6. It is widened first, so
        // that adding 1 can't overflow an int.
        case GenericPntType::Random: return BattleRandom::GetLong(pnt.pntFrom, int64_t(pnt.pntTo) + 1);
        case GenericPntType::Number: return scenario.GetNumber(pnt.genName);
        // Rounded up, so a timer reads 0 only when its time is over: 0.2 seconds left gives 1.
        // Negative times also give 0.
        case GenericPntType::Timer: return std::max<int64_t>(0, int64_t(std::ceil(scenario.GetTimerRemainTime(pnt.genName))));
        // The name holds the index as text here. Text that isn't a number stands for index 0.
        case GenericPntType::Score: return scenario.GetScore(int(ParseInt(pnt.genName).value_or(0)));
        case GenericPntType::RewardPnt: return scenario.GetRewardPnt(int(ParseInt(pnt.genName).value_or(0)));
        case GenericPntType::StatOfSpecificActor: return getStat(BattleSimulator::Get().FindActorByName(pnt.genName));
        case GenericPntType::StatOfCurrentActor: return getStat(trigger.currentActor);
        }
        QvDebug::Assert(false, "Invalid GenericPntType: " + EnumName(pnt.genPntType));
        return 0;
    }

}
