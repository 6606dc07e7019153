/*
 * Takes a battle from one fight to the next: it decides whether a wave or a room follows, clears
 * what the last fight left, walks the allies to their stands and opens the new fight. Control runs
 * through ChangeState. WaitDeadActorsDisappear leads to MoveRoomOrNextWave, which goes either
 * straight to Combat or to EnterMoveRoom; the camera's arrival then brings CombatStandby1, and
 * StartRoomBattle leads from CombatStandby3 to Combat. _roundIdx moves on only in EnterMoveRoom,
 * before the beacons, forces and time limits of the new room are looked up by it.
 */
#include "DB/CharacterDef.h"
#include "Engine/Scene/Object.h"
#include "Framework/Log/QvDebug.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Actor/ActorAI.h"
#include "Logic/Battle/Actor/Beacon.h"
#include "Logic/Battle/Move/ActorMover.h"
#include "Logic/Battle/Move/NavMeshUtil.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/Battle/Skill/BattleUtil.h"
#include "Logic/Battle/Skill/SkillCoolManager.h"
#include "Logic/Common/GameConst.h"

#include <algorithm>

namespace GameLogicInternal {

    // ---- From one fight to the next ----

    bool BattleSimulator::NextWaveOrStartMoveRoom(std::function<void()> cbOnMoveStart)
    {
        // With 3 rounds, _roundIdx 2 is the last. Without waves the battle ends there; with 2
        // waves it still goes on while _waveIdx is 0.
        if (_roundIdx + 1 == _roundCnt && (!UseWave() || _waveIdx + 1 == _waveCnt))
            return false;
        // Stored before the state changes, because without a hold ChangeState can run all the way
        // into EnterMoveRoom, which takes the callback, before it returns.
        if (!UseWave())
            _cbOnMoveStart = std::move(cbOnMoveStart);
        ChangeState(BattleState::WaitDeadActorsDisappear);
        return !UseWave();
    }

    void BattleSimulator::MoveRoomOrNextWave()
    {
        ResetForcesActorDefTempValues();
        // At _roundIdx -1 no room has been entered yet, so even a battle with waves must go
        // through EnterMoveRoom, which spawns wave 0. With 3 waves, waves 1 and 2 come from the
        // lines below.
        if (!UseWave() || _roundIdx == -1 || _waveIdx + 1 == _waveCnt)
            return ChangeState(BattleState::MoveRoom);
        _waveIdx++;
        // Spawns before the change to Combat, since EnterCombat hands out cool times, targets and
        // aggro to the actors it finds in the lists.
        SpawnRoomActorsNoDelay(_waveIdx, {});
        ChangeState(BattleState::Combat);
    }

    // The next room may bring in actors again that the scenario has spawned before.
    void BattleSimulator::ResetForcesActorDefTempValues()
    {
        if (!_sss)
            return;
        for (const auto& force : _sss->_forces)
            for (const auto& actorDef : force->actorDefs)
                actorDef->autoSpawned = false;
    }

    // Can run twice between two rooms, on entering WaitDeadActorsDisappear and again in
    // EnterMoveRoom, so each step must bear repeating.
    void BattleSimulator::CleanRoomBattle(bool isFinalRoom)
    {
        // An index with a fresh size stays valid if a call in the loop makes the list grow, where
        // the iterators of a range-for would not.
        for (size_t i = 0; i < _totalActors.size(); i++) {
            Actor& actor = *_totalActors[i];
            actor.CancelCombat(isFinalRoom ? BuffRemoveLevel::All : BuffRemoveLevel::OnlyDebuffs);
            if (actor._proxy)
                actor._proxy->FlushFontMoveQueue();
        }
        if (isFinalRoom)
            return;
        // Revives of allies that are still pending outlive the room; those of other teams go with
        // it.
        std::erase_if(_instantReviveInfos, [](const ReviveInfo& info) { return info.teamType != TeamType::Ally; });
        _enemyCanReviveInfos.clear();
        _enemyCoolManagers.clear();
        _enemyPartyIdxMax = -1;
        for (Actor* enemy : _teamActors[int(TeamType::Enemy)])
            enemy->ClearEntrancePassiveSkillIds();
        InitEnemyActorPoolActorsForNextRound();
    }

    // ---- The way to the next room ----

    void BattleSimulator::EnterMoveRoom()
    {
        CleanRoomBattle(false);
        // The index goes from -1 to 0 for the first room. Everything below reads the new value, so
        // this has to stay ahead of it.
        const bool isFirst = ++_roundIdx == 0;
        _waveIdx = 0;
        _roomTime = 0;
        InitTimeouts();
        if (!isFirst)
            ports.sound->Play("Battle_sfx_RoomMove");
        CreatePathTiles();
        // Wave 0 comes in whole. Without waves only the actors for RoomMoveStart come now, and
        // only if no enemy is there yet; those for RoomArrived follow in CombatStandby2.
        if (UseWave())
            SpawnRoomActorsNoDelay(0, {});
        else if (_teamActors[int(TeamType::Enemy)].empty())
            SpawnRoomActorsNoDelay(_roundIdx, ActorSpawnMoment::RoomMoveStart);
        // Custom enemies of the first round were counted by InitParties, and that count must not
        // be replaced by the scenario's.
        if (!isFirst || !battleCtx->GetCustomEnemyForRound(0))
            _enemyPartyMemberCnt = CountEnemyDefs();

        const Actors &allies = _teamActors[int(TeamType::Ally)], &neutrals = _teamActors[int(TeamType::None)];
        for (size_t i = 0; i < allies.size(); i++)
            allies[i]->RemoveCCExceptAggro();
        for (const Actors* walkers : {&allies, &neutrals})
            for (Actor* actor : *walkers) {
                // The step left over from the last walk may be Deccel, and
                // UpdateActorOnMoveRoomState would then skip speeding up.
                actor->_roomMoveStep = RoomMoveStep::Accel;
                actor->_roomMoveSpeedyRate = 0;
            }
        for (size_t i = 0; i < allies.size(); i++)
            SendToStandPosition(*allies[i]);

        if (isFirst)
            Raise(GMBattleInitialized{});
        Raise(GMBeginMoveRoom{
            .roundIdx = _roundIdx, .skipRoomCamMoving = isFirst && _sss && _sss->_config.skipInitialRoomCamMoving});
        // A scene that doesn't move the camera gets its arrival reported here. _state is then
        // CombatStandby1 already when the MoveRoom message below goes out, so listeners should
        // read the state from the message.
        if (!ports.scene->MovesRoomCamera())
            OnRoomCameraMoveDone();
        Raise(GMBattleState{.state = BattleState::MoveRoom, .isEnter = true, .roundNo = _roundIdx});
        // The member is emptied before the call, so the callback runs for one move only and may
        // itself store a new one.
        if (const auto onMoveStart = std::exchange(_cbOnMoveStart, nullptr))
            onMoveStart();
    }

    // A limit for the whole battle leaves none for its rounds.
    void BattleSimulator::InitTimeouts()
    {
        if (_roundIdx == 0) {
            if (battleCtx->playTimeoutSec >= 1)
                _playTimeout = float(battleCtx->playTimeoutSec);
            // The scenario's limit wins and is written back to the context: with 180 in the
            // context and 120 in the scenario, both end at 120.
            if (_sss && _sss->_config.playTimeout >= 1) {
                battleCtx->playTimeoutSec = _sss->_config.playTimeout;
                _playTimeout = float(battleCtx->playTimeoutSec);
            }
        }
        // 0 stands for no limit, here and in GetRoomTimeout.
        _roundTimeout = _playTimeout == 0 ? GetRoomTimeout() : 0;
    }

    float BattleSimulator::GetRoomTimeout() const
    {
        // As size_t a negative index becomes huge and fails the range check below. With limits
        // {60, 90}, room 1 gets 90 and room 2 gets 0.
        const size_t roomIdx = size_t(GetRoomIdx());
        return _sss && roomIdx < _sss->_config.roundTimeouts.size() ? float(_sss->_config.roundTimeouts[roomIdx]) : 0;
    }

    // Counts enabled definitions instead of living actors, so enemies that are to spawn later in
    // the round are included from the start.
    int BattleSimulator::CountEnemyDefs() const
    {
        int cnt = 0;
        if (_sss)
            for (const auto& force : _sss->_forces)
                if (force->team == TeamType::Enemy && int(force->spawnRoundId) == _roundIdx)
                    cnt += int(std::ranges::count_if(force->actorDefs, &TS::ActorDef::enabled));
        return cnt;
    }

    // Where an ally waits for the fight: heroes on the stand of their slot, companions where the scenario would place them.
    const Beacon* BattleSimulator::FindStandBeacon(const Actor& actor) const
    {
        // The actor must have a force; SendToStandPosition checks that first. Slot 2 looks for
        // "MainStand2" and falls back to "MainStand0".
        if (actor._force->isMainParty && actor._slotIdx >= 0) {
            const Beacon* const stand = FindBeacon(_roundIdx, "MainStand" + std::to_string(actor._slotIdx));
            return stand ? stand : FindBeacon(_roundIdx, "MainStand0");
        }
        const auto& defs = actor._force->actorDefs;
        // The name is the only link back to the definition, so actors with the same name in one
        // force all get the place of the first match.
        const auto def =
            std::ranges::find(defs, actor._debugName, [&](const auto& d) { return d->GetCharNameForDifficulty(_difficulty); });
        if (def == defs.end() || !(*def)->spawnPos || (*def)->spawnPos->type != TS::LocationType::Beacon)
            return nullptr;
        const std::string& place = (*def)->spawnPos->name;
        // "Room1.Left" becomes "Left". Without a dot, find gives npos, and npos + 1 wraps to 0,
        // which keeps the whole name.
        const Beacon* const own = FindBeacon(_roundIdx, place.substr(place.find('.') + 1));
        return own ? own : FindBeacon(_roundIdx, "Center");
    }

    void BattleSimulator::SendToStandPosition(Actor& actor)
    {
        // The actor's own place is the default goal. If no beacon is found, the distance below is
        // 0 and no walk starts.
        Vec3 goal = actor._position;
        float heading = actor._heading;
        if (!actor._force) {
            BattleUtil::GetTeamRandomPosForNpcActor(TeamType::Ally, GetRoomIdx(), goal, heading);
        } else if (const Beacon* stand = FindStandBeacon(actor)) {
            goal = NavMeshUtil::SamplePosition(stand->GetObject().GetPosition(), 1);
            heading = stand->_heading;
        }
        const bool canWalk = actor._mover && !dynamic_cast<const RotationMover*>(actor._mover.get()) && actor.moveSpeed.live != 0;
        if (!canWalk || actor._ownerActor || (goal - actor._position).Length() <= 0.01f)
            return;
        actor.SetMoveGoalPos(goal, heading, true);
        actor.SetInitialCNBT();
    }

    // A hold may stop allies on their way to the room. They still walk to their stands, and the fight waits for them.
    void BattleSimulator::WalkOnAfterHold()
    {
        // Relies on the order of the BattleState values: everything from MoveRoom to
        // CombatStandby3 counts as being on the way.
        if (_state < BattleState::MoveRoom || _state > BattleState::CombatStandby3)
            return;
        const Actors& allies = _teamActors[int(TeamType::Ally)];
        for (size_t i = 0; i < allies.size(); i++)
            if (allies[i]->_force && allies[i]->_actorState == ActorState::Idle) {
                SendToStandPosition(*allies[i]);
                // SendToStandPosition sets no goal for an ally who can't walk or stands in place
                // already, and the fight need not wait for him.
                if (!allies[i]->_moveCtx.HasNew())
                    continue;
                _isPartyCatchingUp = true;
                if (_roundIdx > 0)
                    allies[i]->SetActorSpeedyOnRoomMoving(1);
            }
    }

    void BattleSimulator::OnRoomCameraMoveDone()
    {
        const BattleRandom::Scope draws(_random);
        ChangeState(BattleState::CombatStandby1);
    }

    void BattleSimulator::UpdateOnMoveRoom()
    {
        // The first walk keeps its normal speed; WalkOnAfterHold makes the same exception.
        if (_roundIdx == 0)
            return;
        for (const TeamType team : {TeamType::Ally, TeamType::None})
            for (Actor* actor : _teamActors[int(team)])
                if (!actor->_ownerActor)
                    UpdateActorOnMoveRoomState(*actor);
    }

    // Speeds up, runs, and slows down just before the goal.
    void BattleSimulator::UpdateActorOnMoveRoomState(Actor& actor)
    {
        constexpr float accelTime = 0.3f, deccelTime = 0.1f, finalRate = 0.1f;
        if (actor._roomMoveStep == RoomMoveStep::Accel) {
            // At 0.15 s the rate is 0.5. The last call of this step can pass slightly more than 1,
            // for example 0.32 / 0.3.
            actor.SetActorSpeedyOnRoomMoving(_stateTime / accelTime);
            if (_stateTime > accelTime)
                actor._roomMoveStep = RoomMoveStep::Keep;
        }
        if (actor._roomMoveStep != RoomMoveStep::Deccel) {
            // Remembered on each update until braking starts, so that slowing down begins at the
            // rate really reached, even if a short way ends the run during Accel.
            actor._roomMoveSpeedyRateBeforeDeccel = actor._roomMoveSpeedyRate;
            const float speed = actor._roomMoveSpeedyRate * settings.roomMoveRunSpeed;
            // The braking distance is what the actor covers in deccelTime: at rate 1 and a run
            // speed of 8 it is 0.8.
            if (actor.GetExactDistanceToGoalPosOnRoomMoving() >= deccelTime * speed)
                return;
            actor._roomMoveStep = RoomMoveStep::Deccel;
            actor._roomMoveTimeOnDeccelStart = _stateTime;
        }
        // From rate 1, half of the braking time gives 0.55 and the end gives 0.1. The rate stays
        // above 0, so the actor isn't halted short of the goal.
        const float part = std::clamp((_stateTime - actor._roomMoveTimeOnDeccelStart) / deccelTime, 0.0f, 1.0f);
        actor.SetActorSpeedyOnRoomMoving(Lerp(actor._roomMoveSpeedyRateBeforeDeccel, finalRate, part));
    }

    // ---- Getting ready ----

    bool BattleSimulator::AllSpawnedActorsHasReachedGoal(ActorSpawnMoment moment) const
    {
        return std::ranges::none_of(_totalActors, [&](const Actor* actor) {
            // Actors without a force or without a model never hold up the fight, and neither do
            // those of another spawn moment.
            const bool isUnderWay = actor->_actorState == ActorState::Move || actor->_moveCtx.CNBTUntilReachGoal;
            return isUnderWay && actor->_force && actor->_force->spawnMoment == moment && !actor->_charDef->model.empty();
        });
    }

    bool BattleSimulator::AllActorsSpawned(ActorSpawnMoment moment) const
    {
        if (!_sss)
            return true;
        // Disabled and delayed actors aren't waited for. autoSpawned has to be reset between
        // rooms, or old spawns would pass for new ones.
        const auto isMissing = [](const auto& def) { return def->enabled && !def->isDelayedSpawn && !def->autoSpawned; };
        return std::ranges::none_of(_sss->_forces, [&](const auto& force) {
            return !force->isMainParty && int(force->spawnRoundId) == (UseWave() ? _waveIdx : _roundIdx)
                && force->spawnMoment == moment && std::ranges::any_of(force->actorDefs, isMissing);
        });
    }

    bool BattleSimulator::HasTargetableEnemies() const
    {
        return std::ranges::any_of(
            _teamActors[int(TeamType::Enemy)], [](const Actor* enemy) { return enemy->CanTargetBy(TeamType::Ally); });
    }

    void BattleSimulator::StartRoomBattle()
    {
        // Calls in any other state do nothing, so a late or repeated call can't start the fight
        // twice.
        if (_state != BattleState::CombatStandby3)
            return;
        ChangeState(BattleState::ShowCombatStartMsg);
        if (_roundIdx == 0 && !(_sss && _sss->_config.skipBattleStartMsg))
            _battleStartSfx = ports.sfx->Play("BattleStart", Vec3{});
        // Without a start effect there is nothing to wait for, and the fight begins within this
        // call.
        if (!_battleStartSfx)
            ChangeState(BattleState::Combat);
    }

    // ---- The fight begins ----

    void BattleSimulator::EnterCombat()
    {
        ExchangePassiveSkills(_roundIdx == 0, nullptr);
        const Actors& enemies = _teamActors[int(TeamType::Enemy)];
        if (!battleCtx->arenaCtx)
            for (const Actor* enemy : enemies)
                for (const int skillId : enemy->_charDef->attackIds)
                    if (skillId != Invalid::id)
                        enemy->_skillCoolManager->SetPreCoolTime(
                            enemy->GetSkillDef(skillId), BattleRandom::GetFloat(0, settings.preCoolTimeRandomMax));
        for (const TeamType team : {TeamType::Ally, TeamType::None})
            for (Actor* walker : _teamActors[int(team)]) {
                // Undoes the speed changes of the walk, which would otherwise last into the fight.
                walker->RestoreMoveSpeed();
                if (walker->_proxy)
                    walker->_proxy->SetPlaybackSpeed(1);
            }
        for (size_t i = 0; i < _totalActors.size(); i++)
            if (_totalActors[i]->_AI)
                _totalActors[i]->_AI->ForceSetAttackTarget();
        // The first hero may be missing; then no enemy gets starting aggro.
        if (Actor* const first = GetActorByPartyIdx(TeamType::Ally, 0)) {
            constexpr int aggroOfFirst = 20;
            for (size_t i = 0; i < enemies.size(); i++)
                if (enemies[i]->_actorState != ActorState::Dead)
                    enemies[i]->AddAggro(*first, aggroOfFirst);
        }
        // EnterCombat runs for each wave and room, but this message goes out once per battle.
        if (!std::exchange(_actualBattleStarted, true))
            Raise(GMBattleActualStarted{});
        Raise(GMRoomCombatStart{});
        // Both modes share _nextRaidSendTime, and the guild war's period wins if both contexts
        // exist.
        if (battleCtx->guildwarCtx)
            _nextRaidSendTime = _gwarSendTermTime;
        else if (battleCtx->raidCtx)
            _nextRaidSendTime = _raidSendTermTime;
    }

}
