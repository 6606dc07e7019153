/*
 * Implements the actions that work on actors, from spawning and removing them to moving them,
 * making them fight and changing their state. Most pick their actors through ForEachActor, by a
 * selection type and a name, and apply one change to each; the skill actions look up a single
 * actor by name instead. Dead actors are left out unless an action asks for them. The classes are
 * private to this place and reach the factories through AddActorActions at the end.
 */
#include "DB/CharacterDef.h"
#include "Framework/Text/Format.h"
#include "Logic/Battle/Actor/Beacon.h"
#include "Logic/TS/Elements/Elements.h"

#include <algorithm>

// Actions that bring actors in, place them, lead them and change them.
namespace TS {

    // Actors that a scenario lets come.
    struct TsaSpawnActor : ActionOf<ActionType::SpawnActor> {
        ActorSelectType selType{};    // a force, or an actor of the scenario by its name
        std::string selName;
        // Each flag switches on the fields that belong to it. While useSpawnPos or useGoalPos is
        // off, the place in the actor's own definition counts, whatever spawnName or goalName
        // holds.
        bool useSpawnPos = false, useGoalPos = false, useParamA = false;
        LocationType locType{};    // stored only
        std::string locName;
        LocationType spawnType{};
        std::string spawnName;
        LocationType goalType{};
        std::string goalName;
        int paramA = 0;    // for the view's animation
        std::string spawnSfx = "Spawn";
        FIELDS_ON(TsaSpawnActor, Action, selType, selName, useSpawnPos, useGoalPos, useParamA, locType, locName, spawnType,
            spawnName, goalType, goalName, paramA, spawnSfx)

        void DoAction() override
        {
            if (selType == ActorSelectType::SpecificForce)
                return SpawnForce();
            if (selType != ActorSelectType::SpecificName)
                return QvDebug::Error(LogCat::Scenario, "TsaSpawnActor - Not supported ActorSelectionType:" + EnumName(selType));
            ActorDef* const actorDef = Scenario().FindActorDef(selName);
            // An unknown actor name is an error, while a disabled definition is passed over in
            // silence, and so is an unknown force in SpawnForce.
            Require(actorDef, "TsaSpawnActor- Invalid ActorDef ID: {0}", selName);
            // An actor spawned by name comes without a force: its index is 0 and it never counts
            // as main party.
            if (actorDef->enabled)
                SpawnActor(nullptr, *actorDef, 0, nullptr);
        }

    private:
        void SpawnForce()
        {
            Force* const force = Scenario().FindForce(selName);
            if (!force)
                return;
            // Only a force linked to the queue asks for a player. If none is given, the force
            // falls back on its own definitions.
            const auto player = Has(force->flags, ForceFlags::LinkToGuildwarSpawnQueue)
                ? Simul().GetNextBattlePlayerFromGuildwarSpawnQueue()
                : nullptr;
            for (size_t i = 0; i < force->actorDefs.size(); i++) {
                ActorDef& actorDef = *force->actorDefs[i];
                // A player may bring fewer heroes than the force has places. With five definitions
                // and three heroes, indexes 0 to 2 can be filled, and 3 and 4 stay empty.
                const auto hero = player && i < player->chars.size() ? player->chars[i] : nullptr;
                // With a player, the hero decides whether the place is filled and the definition's
                // enabled flag isn't asked; without one, that flag decides.
                if (player ? hero != nullptr : actorDef.enabled)
                    SpawnActor(force, actorDef, int(i), hero.get());
            }
        }

        void SpawnActor(Force* force, ActorDef& actorDef, int indexInForce, const BattleCharacterInfo* hero)
        {
            // These two live only until the method returns, so the pointers to them below mustn't
            // be kept for later.
            const LocationDef ownSpawn{spawnType, spawnName}, ownGoal{goalType, goalName};
            const LocationDef* const spawnLoc = useSpawnPos ? &ownSpawn : actorDef.spawnPos.get();
            const LocationDef* const goalLoc = useGoalPos ? &ownGoal : actorDef.goalPos.get();
            // A place to appear is required, a goal is not: goalLoc may go on as null.
            if (!spawnLoc)
                return;
            const bool isMainParty = force && force->isMainParty;
            // A hero replaces the definition's character but still uses the places that were
            // worked out from the definition above.
            Actor* const actor = hero
                ? Simul().SpawnCustomEnemyActor(*hero, indexInForce, *spawnLoc, goalLoc, force, spawnSfx)
                : Simul().SpawnScenarioActor(actorDef, nullptr, indexInForce, *spawnLoc, goalLoc, isMainParty, spawnSfx);
            // Both the actor and its proxy can be missing, so each is tested before the parameter
            // is passed on.
            if (actor && useParamA && actor->_proxy)
                actor->_proxy->SetAnimParamA(paramA);
        }
    };

    struct TsaRemoveActor : ActionOf<ActionType::RemoveActor> {
        ActorSelectType selType = ActorSelectType::SpecificName;
        std::string selName;
        bool byKill = false;    // otherwise they fade away, and nobody has died
        std::string sfxId;
        FIELDS_ON(TsaRemoveActor, Action, selType, selName, byKill, sfxId)

        void DoAction() override
        {
            ForEachActor(selType, selName, [&](Actor& actor) {
                // Comes before the removal, while the actor still stands at the position where the
                // effect is to appear.
                if (!sfxId.empty())
                    Simul().ports.sfx->Play(sfxId, actor._position);
                constexpr float behindSfx = 0.3f;
                // The fading is given a delay of 0.3 when an effect was played, so that the effect
                // starts first, and 0 otherwise. A kill has no delay in either case.
                byKill ? actor.Kill() : Simul().DecayActor(actor, sfxId.empty() ? 0 : behindSfx);
            });
        }
    };

    struct TsaShowHideActor : ActionOf<ActionType::ShowHideActor> {
        ActorSelectType selType = ActorSelectType::All;
        std::string selName;
        bool show = true;
        FIELDS_ON(TsaShowHideActor, Action, selType, selName, show)
        void DoAction() override
        {
            // The dead are included, so that bodies still present are hidden or shown along with
            // the living.
            ForEachActor(selType, selName, [&](Actor& actor) { actor.SetHidden(!show); }, {.includeDead = true});
        }
    };

    // ---- Where they are and where they go ----

    struct TsaSetActorPosition : ActionOf<ActionType::SetActorPosition> {
        ActorSelectType selType = ActorSelectType::SpecificName;
        std::string selName;
        LocationType goalType{};
        std::string goalName;    // or "current", "currentSkillTarget"
        std::string sfxId;       // shown where they stood and where they stand
        FIELDS_ON(TsaSetActorPosition, Action, selType, selName, goalType, goalName, sfxId)

        void DoAction() override
        {
            // Without a goal name nothing moves, even if goalType is set.
            if (goalName.empty())
                return;
            // Looked up once, before anyone moves, so that all chosen actors share the same goal
            // actor.
            const Actor* const goal = FindGoalActor();
            ForEachActor(selType, selName, [&](Actor& actor) {
                // Copied before the move, because the effect is played at the old place as well as
                // the new one.
                const Vec3 oldPosition = actor._position;
                // Beside a goal actor they keep their own heading. Without one, type and name of
                // the goal are handed on to the actor.
                goal ? actor.SetPosition(goal->_position, actor._heading) : actor.SetPosition(goalType, goalName);
                if (!sfxId.empty())
                    for (const Vec3 position : {oldPosition, actor._position})
                        Simul().ports.sfx->Play(sfxId, position);
            });
        }

    private:
        // The two special words are tested without regard to goalType. Null means that no actor
        // was found, and the caller then takes goalName as an ordinary location.
        const Actor* FindGoalActor() const
        {
            const Actor* const current = GetCurrentActor();
            if (TSUtil::IsCurrent(goalName))
                return current;
            const Actor* const skillTarget = current ? current->_savedChangeTarget : nullptr;
            if (!skillTarget || !TSUtil::IsSameWord(goalName, "currentSkillTarget"))
                return nullptr;
            QvDebug::Log(LogCat::Scenario, "[TriggerAction.SetActorPosition] CurrentSkillTarget:" + skillTarget->_debugName);
            return skillTarget;
        }
    };

    struct TsaSetMoveGoal : ActionOf<ActionType::SetMoveGoal> {
        ActorSelectType selType = ActorSelectType::SpecificForce;
        std::string selName;
        LocationType goalType{};
        std::string goalName;
        FIELDS_ON(TsaSetMoveGoal, Action, selType, selName, goalType, goalName)

        void DoAction() override
        {
            ForEachActor(selType, selName, [&](Actor& actor) { Send(actor, true); });
        }

    protected:
        // Those who are called away shake off what keeps them, and outside a fight nobody stands in their way.
        void Send(Actor& actor, bool isCalledAway) const
        {
            // Both parts are needed: during Combat, or for a permanent goal, collisions stay on.
            const bool noCollision = isCalledAway && Simul()._state != BattleState::Combat;
            const auto onArrived = [](Actor&) {};
            // Only actors and beacons can be goals here; with any other type the actor is left as
            // it is.
            if (goalType == LocationType::Actor) {
                Actor* const goal = Simul().FindActorByName(goalName);
                if (!goal)
                    return isCalledAway ? QvDebug::Log("Action.SetMoveGoal - Actor를 찾을 수 없습니다: " + goalName) : void();
                // Done only after the goal was found, so that a wrong name doesn't free the actor
                // from anything. The beacon branch keeps the same order.
                if (isCalledAway)
                    actor.RemoveCCExceptAggro();
                actor.SetMoveGoalActor(*goal, noCollision, onArrived);
            } else if (goalType == LocationType::Beacon) {
                std::string name;
                const int roomIdx = BeaconUtil::ParseBeaconFullName(goalName, name);
                // A name without a room gives -1 and is looked for in the current room; otherwise
                // the room in the name counts.
                const Beacon* const goal = Beacon::FindBeacon(roomIdx == -1 ? Simul().GetRoomIdx() : roomIdx, name);
                if (!goal)
                    return isCalledAway ? QvDebug::Log("Action.SetMoveGoal - 비콘을 찾을 수 없습니다: " + goalName) : void();
                if (isCalledAway)
                    actor.RemoveCCExceptAggro();
                actor.SetMoveGoalPos(goal->GetPos(), goal->_heading, noCollision, onArrived, goalName);
            }
        }
    };

    // Walks there through everything that comes between.
    struct TsaSetMoveGoalPermanent : TsaSetMoveGoal {
        // The base constructor has already set SetMoveGoal, so the type must be overwritten here
        // for the element to carry its own number.
        TsaSetMoveGoalPermanent() { actionType = ActionType::SetMoveGoalPermanent; }
        void DoAction() override
        {
            // With false, Send removes no crowd control, leaves collisions on and writes no
            // message when the goal is missing.
            ForEachActor(selType, selName, [&](Actor& actor) { Send(actor, false); });
        }
    };

    // ---- Whom they fight, and how ----

    // Lets an actor fight in a held battle, for as long as this hold lasts.
    static void LetFight(Actor& actor, Actor* target)
    {
        // Stores the number of the hold instead of a plain flag, which ties the permission to that
        // hold.
        actor._forceBattle = actor._simul._holdSeqNo;
        // Without a target, the one that the actor already has is left alone.
        if (target)
            actor.SetAttackTarget(target, true, false);
        // Both callers order a skill right after this, so the MP is raised first.
        actor.ChangeMP(actor._maxMp);
    }

    struct TsaActorAttack : ActionOf<ActionType::ActorAttack> {
        ActorSelectType casterSelType = ActorSelectType::SpecificName;
        std::string casterSelName;
        ActorSelectType targetSelType = ActorSelectType::SpecificName;
        std::string targetSelName;
        int skillId = 0;       // 0: the basic attack of the first who attacks, for everybody and for good
        int option = 0;        // 1: only with this skill
        int skillFocus = 0;    // 1: shown in close-up
        FIELDS_ON(TsaActorAttack, Action, casterSelType, casterSelName, targetSelType, targetSelName, skillId, option, skillFocus)

        void DoAction() override
        {
            // Targets are accepted by name only; any other selection makes the whole action do
            // nothing.
            if (targetSelType != ActorSelectType::SpecificName)
                return;
            const auto targets = Simul().FindAllActorsByName(targetSelName);
            if (targets.empty())
                return;
            ForEachActor(casterSelType, casterSelName, [&](Actor& caster) {
                // Several actors may share the target's name; all casters are sent against the
                // first of them.
                LetFight(caster, targets.front());
                // If this caster has no basic attack, skillId stays 0 and the next caster is asked
                // for one.
                if (skillId == 0 && !caster._charDef->attackIds.empty())
                    skillId = caster._charDef->attackIds.front();
                caster.UseSkill(skillId, true, skillFocus == 1);
                if (option == 1)
                    caster._forceBattleOneTimeSkill = true;
            });
        }
    };

    // Unlike TsaActorAttack, this looks up one actor by name, and an empty targetName is allowed.
    struct TsaActorUseSkill : ActionOf<ActionType::ActorUseSkill> {
        std::string actorName = "ActorName";
        int skillId = 0;
        std::vector<int> skillIds;    // one of these when there is no skillId
        std::string targetName;
        bool doSkillFocus = false;
        int skillFocus = 0;    // stored only
        FIELDS_ON(TsaActorUseSkill, Action, actorName, skillId, skillIds, targetName, doSkillFocus, skillFocus)

        void DoAction() override
        {
            Actor* const actor = FindActor(actorName);
            if (!actor)
                return;
            const int chosen = ChooseSkill();
            // An empty name and a name that finds nobody both give null, and the skill is then
            // used without setting a new target.
            LetFight(*actor, targetName.empty() ? nullptr : FindActor(targetName));
            actor->UseSkill(chosen, true, doSkillFocus);
        }

    private:
        // A skillId of 1 or more wins over the list. With no list, a negative id becomes 0. A list
        // with one entry is taken without drawing, so it uses up no random number; a list of three
        // is indexed by GetInt(3), which must stay within 0 to 2.
        int ChooseSkill() const
        {
            if (skillId >= 1 || skillIds.empty())
                return std::max(0, skillId);
            return skillIds[skillIds.size() == 1 ? 0 : BattleRandom::GetInt(int(skillIds.size()))];
        }
    };

    struct TsaActorAllowSkills : ActionOf<ActionType::ActorAllowSkills> {
        std::string actorName = "ActorName";
        // One entry with the value 0, not an empty list.
        std::vector<int> skillIds{0};
        FIELDS_ON(TsaActorAllowSkills, Action, actorName, skillIds)
        void DoAction() override
        {
            if (Actor* const actor = FindActor(actorName))
                actor->AllowSkills(skillIds);
        }
    };

    struct TsaSetAggro : ActionOf<ActionType::SetAggro> {
        ActorSelectType casterSelType = ActorSelectType::SpecificName;
        std::string casterSelName;
        ActorSelectType targetSelType = ActorSelectType::CurrentOppTeam;    // seen from each caster
        std::string targetSelName;
        TsvGetGenericPnt genPnt{1};
        FIELDS_ON(TsaSetAggro, Action, casterSelType, casterSelName, targetSelType, targetSelName, genPnt)

        void DoAction() override
        {
            // Worked out once, before the loops, so that all pairs of caster and target get the
            // same number even if it is random.
            const int points = int(TSUtil::GetGenericPntValue(*trigger, genPnt));
            // The casters are collected first because the loop below changes the current actor, on
            // which their own selection may depend.
            BattleSimulator::Actors casters;
            ForEachActor(casterSelType, casterSelName, [&](Actor& caster) { casters.push_back(&caster); });
            // Remembered here and put back after the loop, so that later actions of the trigger
            // find the same current actor as before.
            const ActorLink current = trigger->currentActor;
            for (Actor* const caster : casters) {
                // Relative choices such as CurrentOppTeam are read from the current actor, so each
                // caster must take that place before its targets are selected.
                SetCurrentActor(caster);
                ForEachActor(
                    targetSelType, targetSelName, [&](Actor& target) { target.AddAggro(*caster, points); }, {.caster = caster});
            }
            trigger->currentActor = current;
        }
    };

    // ---- What they are ----

    struct TsaActivateActorBattle : ActionOf<ActionType::ActivateActorBattle> {
        ActorSelectType selType = ActorSelectType::SpecificName;
        std::string selName;
        bool activate = true;
        FIELDS_ON(TsaActivateActorBattle, Action, selType, selName, activate)
        void DoAction() override
        {
            // Includes the dead, so the setting reaches them too.
            ForEachActor(selType, selName, [&](Actor& actor) { actor.EnableBattle(activate); }, {.includeDead = true});
        }
    };

    // Makes actors impossible to target, or possible again whatever the reason was.
    struct TsaActivateActorCNBT : ActionOf<ActionType::ActivateActorCNBT> {
        ActorSelectType selType = ActorSelectType::SpecificName;
        std::string selName;
        bool activate = true;
        CNBTTeamFilter cnbtTeamFilter{};    // for whom; None: for everybody
        FIELDS_ON(TsaActivateActorCNBT, Action, selType, selName, activate, cnbtTeamFilter)

        void DoAction() override
        {
            // Anything but Self or Oppy, and so the default filter, stands for all teams.
            const CNBTTeamFlags teams = cnbtTeamFilter == CNBTTeamFilter::Self ? CNBTTeamFlags::StaticSelf
                : cnbtTeamFilter == CNBTTeamFilter::Oppy                       ? CNBTTeamFlags::StaticOppy
                                                                               : CNBTTeamFlags::StaticAll;
            ForEachActor(selType, selName,
                [&](Actor& actor) {
                    // Activating first wipes the flags for all teams, so a new filter replaces the
                    // old one: after None and then Oppy, only the opposing side is still shut out.
                    // Deactivating clears just the chosen teams, so with Self the flags for Oppy
                    // remain.
                    actor.ClearCNBTFlag(CNBTFlags::All, activate ? CNBTTeamFlags::StaticAll : teams);
                    if (activate)
                        actor.SetCNBTFlag(CNBTFlags::ByTrigger, teams);
                },
                {.includeDead = true});
        }
    };

    struct TsaSetActorCollision : ActionOf<ActionType::SetActorCollision> {
        ActorSelectType selType = ActorSelectType::SpecificName;
        std::string selName;
        int state = 1;                             // 0: others walk through them
        std::vector<std::string> stateCaptions;    // for authors
        FIELDS_ON(TsaSetActorCollision, Action, selType, selName, state, stateCaptions)
        void DoAction() override
        {
            // Any state but 0 turns collision on, negative ones included. Zombie mode below
            // differs: it needs a state above 0.
            ForEachActor(selType, selName, [&](Actor& actor) { actor.EnableCollision(state != 0); });
        }
    };

    struct TsaSetActorZombieMode : ActionOf<ActionType::SetActorZombieMode> {
        ActorSelectType selType = ActorSelectType::SpecificName;
        std::string selName;
        int state = 1;
        std::vector<std::string> stateCaptions;    // for authors
        FIELDS_ON(TsaSetActorZombieMode, Action, selType, selName, state, stateCaptions)
        void DoAction() override
        {
            ForEachActor(selType, selName, [&](Actor& actor) { actor.SetZombieMode(state > 0); });
        }
    };

    struct TsaSetActorMinHP : ActionOf<ActionType::SetActorMinHP> {
        ActorSelectType selType = ActorSelectType::SpecificName;
        std::string selName;
        int minHP = 1;    // 0: none
        bool isPercent = false;
        FIELDS_ON(TsaSetActorMinHP, Action, selType, selName, minHP, isPercent)
        void DoAction() override
        {
            constexpr int64_t most = std::numeric_limits<int>::max();
            ForEachActor(selType, selName, [&](Actor& actor) {
                // A minHP of 0 skips the percentage, because the clamp would turn it into 1 and 0
                // has to go on meaning none.
                const bool isPart = isPercent && minHP != 0;
                // With a maxHp of 2500 and 10 percent the result is 250. With 50 and 1 percent the
                // division gives 0, which is raised to 1 so that a limit remains. The upper bound
                // keeps the result within an int before the cast.
                actor.SetMinHP(isPart ? int(std::clamp<int64_t>(actor.maxHp * minHP / 100, 1, most)) : minHP);
            });
        }
    };

    struct TsaModifyActorStatus : ActionOf<ActionType::ModifyActorStatus> {
        ActorSelectType selType = ActorSelectType::SpecificName;
        std::string selName;
        StatPntType pntType = StatPntType::Atk;
        TsvGetGenericPnt genPnt;    // a random one is drawn for each actor
        TsvStatusModOp modOp;
        FIELDS_ON(TsaModifyActorStatus, Action, selType, selName, pntType, genPnt, modOp)
        void DoAction() override
        {
            ForEachActor(selType, selName, [&](Actor& actor) {
                // The value is asked for inside the loop, and the trigger's current actor isn't
                // switched to the actor being changed, as TsaSetAggro does with its casters.
                TSUtil::ModifyActorStatus(actor, pntType, modOp, TSUtil::GetGenericPntValue(*trigger, genPnt));
            });
        }
    };

    // Plays one of the special animations of the actors; the next trigger runs when it is over.
    struct TsaDoSpecialAction : ActionOf<ActionType::DoSpecialAction> {
        ActorSelectType selType = ActorSelectType::SpecificName;
        std::string selName;
        int index = 0;
        std::string nextTriggerName;
        FIELDS_ON(TsaDoSpecialAction, Action, selType, selName, index, nextTriggerName)

        void DoAction() override
        {
            ForEachActor(selType, selName, [&](Actor& actor) {
                // The animation ends after this method has returned, and the callback uses this
                // object; WhileAlive ties it to the scenario to which the action belongs. With
                // several actors chosen, OnEnd runs for each one that finishes.
                actor.DoSpecialAction(index, WhileAlive(Scenario(), [this](IActor& ended) { OnEnd(ended); }));
            });
        }

    private:
        void OnEnd(IActor& actor) const
        {
            // If no trigger has that name, nothing follows the animation.
            if (Trigger* const next = system->FindTrigger(nextTriggerName)) {
                // Set before Update, so that the next trigger's conditions and actions already see
                // the actor whose animation ended. The cast gives null if the object is not an
                // Actor.
                next->currentActor = dynamic_cast<Actor*>(&actor);
                next->Update();
            }
        }
    };

    // A new action class must be listed here, or its number is missing from the table and the
    // kinds after it are found at the wrong index. The order of the lines doesn't matter, since
    // Collect sorts by number.
    void AddActorActions(KindList& kinds)
    {
        kinds.Add<TsaSpawnActor, TsaRemoveActor, TsaShowHideActor>();
        kinds.Add<TsaSetActorPosition, TsaSetMoveGoal, TsaSetMoveGoalPermanent>();
        kinds.Add<TsaActorAttack, TsaActorUseSkill, TsaActorAllowSkills, TsaSetAggro>();
        kinds.Add<TsaActivateActorBattle, TsaActivateActorCNBT, TsaSetActorCollision, TsaSetActorZombieMode, TsaSetActorMinHP,
            TsaModifyActorStatus, TsaDoSpecialAction>();
    }

}
