/*
 * Takes in the orders for a battle and passes them to the actors concerned. GiveCommand sorts
 * commands by type and looks the actor up by id or party index; one that is not found is passed
 * over in silence. Orders for a paused battle go through TacticData: PrepareTacticData records
 * what each party member is doing, the SetTactic methods change that record, and ApplyTacticData
 * turns changed entries into ordinary commands.
 */
#include "Logic/Battle/BattleCommands.h"
#include "DB/CharacterDef.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Actor/ActorAI.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/Battle/Skill/SkillAction.h"

namespace GameLogicInternal {

    void BattleSimulator::GiveCommand(const Cmd& cmd)
    {
        // Held until the function returns, so it spans everything the command sets off at once.
        const BattleRandom::Scope draws(_random);
        switch (cmd.cmdType) {
        case CmdType::CreateActor: return DoCreateActor(static_cast<const CmdCreateActor&>(cmd));
        // The casts are unchecked: cmdType must name the real type of the command.
        case CmdType::SetAttackTarget: return Order(static_cast<const CmdSetAttackTarget&>(cmd).actorId, cmd);
        case CmdType::SetMovePos: return Order(static_cast<const CmdSetMovePos&>(cmd).actorId, cmd);
        case CmdType::UseSkill: return DoUseSkill(static_cast<const CmdUseSkill&>(cmd));
        case CmdType::ReserveSkill: return DoReserveSkill(static_cast<const CmdReserveSkill&>(cmd));
        }
    }

    void BattleSimulator::DoCreateActor(const CmdCreateActor& cmd)
    {
        CreateActor({.team = cmd.teamType,
            .position = cmd.position,
            .heading = cmd.heading,
            .isNpc = true,
            .charDef = cmd.charDef,
            .lv = cmd.lv,
            .grade = cmd.grade,
            .aiType = cmd.aiType,
            .initialTarget = FindActor(cmd.defaultTarget),
            .defaultSkillId = cmd.useSkillId});
    }

    void BattleSimulator::Order(int actorId, const Cmd& cmd)
    {
        if (Actor* const actor = FindActor(actorId))
            actor->GiveCommand(cmd);
    }

    void BattleSimulator::DoUseSkill(const CmdUseSkill& cmd)
    {
        if (Actor* const hero = FindAllyActorByIdx(cmd.partyIdx))
            hero->ReserveSkillByIdx(cmd.skillIdx);
    }

    void BattleSimulator::DoReserveSkill(const CmdReserveSkill& cmd)
    {
        Actor* const hero = FindAllyActorByIdx(cmd.partyIdx);
        // The cast turns a negative index into a huge one, so a single comparison rejects both
        // ends: -1 fails just like an index past the last skill.
        if (hero && hero->_AI && size_t(cmd.skillIdx) < hero->_charDef->skillIds.size())
            hero->_AI->ReserveSkill(&hero->GetSkillDef(hero->_charDef->skillIds[size_t(cmd.skillIdx)]), true, false, false);
    }

    void BattleSimulator::TurnOffAllySkillReservations()
    {
        for (Actor* ally : _teamActors[int(TeamType::Ally)])
            if (ally->_slotIdx != -1)
                for (ActorActiveSkillStatus& status : ally->_activeSkillStatus)
                    status.ClearStateReserved();
    }

    void BattleSimulator::SetAttackTarget(Actor& actor, Actor* target) { actor.SetAttackTarget(target, true, false); }
    void BattleSimulator::SetPosToMove(Actor& actor, Vec3 position) { actor.SetMoveGoalPos(position, -1, false); }

    void BattleSimulator::AddUnit(Actor& actor)
    {
        // Both lists hold bare pointers and must name the same actors: one serves lookups by team,
        // the other walks over everybody.
        _teamActors[int(actor._teamType)].push_back(&actor);
        _totalActors.push_back(&actor);
    }

    void BattleSimulator::RemoveTargetFor(Actor& target)
    {
        // Counts by index and reads the size afresh each time, so the loop survives a list that
        // grows while targets are being forgotten.
        for (size_t i = 0; i < _totalActors.size(); i++)
            _totalActors[i]->ForgetTarget(target);
        // A reference to the team's slot, so that clearing it below changes the simulator and not
        // a copy.
        Actor*& suction = _aggroSuctionActors[int(target._teamType)];
        if (suction == &target)
            suction = nullptr;
    }

    // ---- Orders given while the time stands still ----

    const TacticData::Entry* TacticData::Find(const IActor& actor) const
    {
        // Compares addresses; an entry without an owner never matches, as the actor is a
        // reference.
        for (const Entry& entry : entries)
            if (entry.owner == &actor)
                return &entry;
        return nullptr;
    }

    void TacticData::Assign(int partyIdx, Actor* actor)
    {
        // Emptied first, so neither the old orders nor the modified mark outlive a new pause.
        // Without an actor the entry stays empty, and ApplyTacticData skips it.
        Entry& entry = entries[partyIdx] = {};
        if (!actor)
            return;
        const ActorMoveCtx& move = actor->_moveCtx;
        entry.owner = actor;
        entry.goalType = move.goalType;
        // Only the field that fits the kind of goal is copied. The other keeps its default, and a
        // goal position of zero later reads as none.
        if (move.goalType == MoveGoalType::Position)
            entry.goalPos = move.goalPos;
        else if (move.goalType == MoveGoalType::Actor)
            entry.goalActor = move.goalActor;
        entry.attackTarget = actor->_currTarget;
    }

    void BattleSimulator::PrepareTacticData()
    {
        // Every entry is rewritten, also those whose party index has nobody now.
        for (int i = 0; i < int(std::size(_tacticData.entries)); i++)
            _tacticData.Assign(i, FindAllyActorByIdx(i));
    }

    void BattleSimulator::SetTacticGoalPos(IActor& actor, Vec3 position)
    {
        if (TacticData::Entry* const entry = _tacticData.Find(actor)) {
            entry->modified = true;
            entry->goalPos = position;
            // A position replaces an actor as the goal. The attack target is left alone, so an
            // entry can carry both.
            entry->goalActor = nullptr;
        }
    }

    void BattleSimulator::SetTacticAttackTarget(IActor& actor, IActor* target)
    {
        if (TacticData::Entry* const entry = _tacticData.Find(actor)) {
            entry->modified = true;
            // The caller holds only the interface; the entry needs the simulator's own actor,
            // which FindActor supplies.
            entry->attackTarget = FindActor(target);
        }
    }

    void BattleSimulator::GetTacticData(const IActor& actor, IActor*& attackTarget, Vec3& goalPos) const
    {
        const TacticData::Entry* const entry = _tacticData.Find(actor);
        // An actor without an entry yields no target and a zero position, so both outputs are
        // always set.
        attackTarget = entry ? entry->attackTarget : nullptr;
        goalPos = entry ? entry->goalPos : Vec3{};
    }

    void BattleSimulator::ApplyTacticData()
    {
        const BattleRandom::Scope draws(_random);
        for (const TacticData::Entry& entry : _tacticData.entries) {
            // Members whose orders were not touched during the pause go on with what they were
            // doing.
            if (!entry.owner || !entry.modified)
                continue;
            // Zero stands for no position, so a goal at exactly (0, 0, 0) gives no move.
            if (entry.goalPos != Vec3{}) {
                // The old target and the running skill go first, so that neither holds the actor
                // back from the move ordered next.
                entry.owner->SetAttackTarget(nullptr, true, false);
                if (entry.owner->_currSkillAction)
                    entry.owner->_currSkillAction->Stop();
                CmdSetMovePos move;
                move.actorId = entry.owner->_actorId;
                move.goalType = MoveGoalType::Position;
                move.goalPos = entry.goalPos;
                move.byTacticalPause = move.byUserClick = true;
                GiveCommand(move);
            }
            // Comes after the move: if an entry has both, the actor gets the attack order last.
            // The target may be the one recorded when the pause began.
            if (entry.attackTarget) {
                CmdSetAttackTarget attack;
                attack.actorId = entry.owner->_actorId;
                attack.targetId = entry.attackTarget->_actorId;
                attack.byUserInput = true;
                GiveCommand(attack);
            }
        }
    }

}
