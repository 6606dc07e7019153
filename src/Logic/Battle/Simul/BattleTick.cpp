/*
 * Runs one tick of the battle: clocks first, then movers and revival cool-downs, then actors,
 * removal of destroyed ones, the state machine, the scenario, the time limits, late spawns and
 * projectiles. The parts share _state, the hold flags and _enableUpdate, and a part that ends the
 * battle stops those after it. UpdateTimes decides whether play time went on, and this answer is
 * handed to the actors and the scenario. The order matters: the scenario and the late spawns see
 * the state that AdvanceState reached in the same tick.
 */
#include "DB/I18N.h"
#include "Framework/Log/QvDebug.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/ModeContexts.h"
#include "Logic/Battle/Move/ActorMover.h"
#include "Logic/Battle/Move/ProjectileMove.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/Common/GameConst.h"

#include <algorithm>

namespace GameLogicInternal {

    // GetTime multiplies the tick count by this length, whatever deltaTime was passed: 200 ticks
    // give 10 seconds.
    static constexpr float stepLength = 0.05f;
    static constexpr int ticksPerScenarioUpdate = 3;

    // Everything below may kill, spawn or end the battle: lists are walked by index, with the size of the moment.
    void BattleSimulator::OnSimUpdate(float deltaTime)
    {
        // Counted before the early returns, so GetTime goes on even while updates are off or an
        // error is set.
        _battleTickCnt++;
        if (_hasError)
            return QvDebug::Log("Simul Has Error.");
        if (!_enableUpdate)
            return;
        const BattleRandom::Scope draws(_random);
        // Stopped playback still runs every part below, but with a step of 0, so that the clocks
        // stand still while states can change.
        const float step = _playbackStopped ? 0 : deltaTime;
        const bool playTimeUpdated = UpdateTimes(step);

        // Movers run before the actors' own update, so that actors act from their new positions.
        // Actors without a mover are skipped.
        for (size_t i = 0; i < _totalActors.size(); i++)
            if (Actor& actor = *_totalActors[i]; actor._mover && IsPlaying(actor))
                actor._mover->OnSimUpdate(step);
        // The comparison leans on the order in which BattleState is declared: moving a state
        // across Combat changes when revival cool-downs run.
        if (_state <= BattleState::Combat)
            for (const auto* infos : {&_instantReviveInfos, &_allyCanReviveInfos, &_enemyCanReviveInfos})
                UpdateCoolTimeForRevivableList(*infos, step);
        if (_state == BattleState::WaitDeadActorsDisappear && !HasHold() && !HasDeadActors())
            MoveRoomOrNextWave();
        if (_state == BattleState::MoveRoom)
            UpdateOnMoveRoom();
        // This takes deltaTime and not step, so the countdown to the next report goes on while
        // playback is stopped.
        if (_state == BattleState::Combat)
            UpdateDamageReport(deltaTime);

        // Each of them may lead out of the battle: then the others do nothing.
        const auto unlessLeft = [this](auto&& part) {
            // Tested anew before each part, because the part before it may have cleared the flag.
            if (_enableUpdate)
                part();
        };
        unlessLeft([&] { UpdateActors(step, playTimeUpdated); });
        unlessLeft([&] { RemoveDestroyedActors(); });
        unlessLeft([&] { AdvanceState(); });
        unlessLeft([&] { UpdateScenario(playTimeUpdated); });
        unlessLeft([&] { TestTimeouts(); });
        unlessLeft([&] {
            if (!AwaitsDeadEnemies())
                SpawnRoomActorsWithDelay();
        });
        unlessLeft([&] { UpdateProjectiles(step); });
        if (!_enableUpdate)
            return;

        if (cheats.dontConsumeGuardianMP && _guardianMP != GameConst::GuardianSkillMaxPnt)
            SetGuardianMP(GameConst::GuardianSkillMaxPnt);
        // The exchange sets the flag and returns its old value, so this block runs once per
        // simulator, at the end of the first tick that gets this far.
        if (!std::exchange(_isFirstUpdateCalled, true)) {
            _frameNoOnFirstUpdate = ports.scene->GetFrame();
            ports.scene->PauseTime();
        }
    }

    float BattleSimulator::GetTime() const { return float(_battleTickCnt) * stepLength; }

    bool BattleSimulator::IsFirstUpdateCalled(int& frameNo) const
    {
        // Written even when the result is false, so the caller must look at the result before
        // using the number.
        frameNo = _frameNoOnFirstUpdate;
        return _isFirstUpdateCalled;
    }

    float BattleSimulator::GetBattleTimeout() const
    {
        // The limit of the whole battle hides that of the round. With a limit of 180 and 170
        // played, 10 remain. A result of 0 means either that the time is up or that there is no
        // limit.
        if (_playTimeout > 0)
            return std::max(0.0f, _playTimeout - _playTime);
        return _roundTimeout > 0 ? std::max(0.0f, _roundTimeout - _roomTime) : 0;
    }

    // True when the fight went on during this step.
    bool BattleSimulator::UpdateTimes(float step)
    {
        // Three levels of clocks: the state time always runs, the clock for late spawns stops
        // during a hold or after a victory, and room and play time also need Combat. In Combat the
        // result is true even for a step of 0.
        _stateTime += step;
        if (HasHold() || _victory != VictoryType::None)
            return false;
        _stateTimeForDelayedSpawn += step;
        if (_state != BattleState::Combat)
            return false;
        _roomTime += step;
        _playTime += step;
        return true;
    }

    // While a skill is shown in close-up, its caster moves alone. Nobody moves in a battle that has been left.
    bool BattleSimulator::IsPlaying(const Actor& actor) const
    {
        return _enableUpdate && (!_skillPlayAloneActor || _skillPlayAloneActor == &actor);
    }

    bool BattleSimulator::HasDeadActors() const
    {
        return std::ranges::any_of(_totalActors, [](const Actor* actor) { return actor->_actorState == ActorState::Dead; });
    }

    // The reply to a report starts the time to the next one.
    void BattleSimulator::UpdateDamageReport(float deltaTime)
    {
        // Zero or less means that no report is due. With 0.03 left and a delta of 0.05 the timer
        // falls to -0.02, one report goes out, and the timer then rests until it is set above 0
        // again.
        if (_nextRaidSendTime <= 0)
            return;
        _nextRaidSendTime -= deltaTime;
        if (_nextRaidSendTime > 0)
            return;
        if (battleCtx->raidCtx)
            SendRaidDamage(*battleCtx->raidCtx);
        else if (battleCtx->guildwarCtx)
            SendGuildwarDamage(*battleCtx->guildwarCtx);
    }

    void BattleSimulator::UpdateActors(float step, bool playTimeUpdated)
    {
        // The post-update is a second pass, so it sees all teams after their update. The size is
        // read at each turn, so actors added to a team during the pass are reached too.
        for (const Actors& team : _teamActors)
            for (size_t i = 0; i < team.size(); i++)
                if (IsPlaying(*team[i]))
                    team[i]->OnSimUpdate(step, playTimeUpdated);
        for (const Actors& team : _teamActors)
            for (size_t i = 0; i < team.size(); i++)
                if (IsPlaying(*team[i]))
                    team[i]->OnSimPostUpdate();
    }

    // Actors that can still be revived keep the cool-downs of their skills.
    void BattleSimulator::RemoveDestroyedActors()
    {
        // Goes backwards, and cuts the index to the current size in case a removal takes several
        // actors. If the list shrinks from 5 to 2 while i is 4, i becomes 2 and the next actor
        // looked at is 1.
        for (size_t i = _totalActors.size(); i-- > 0; i = std::min(i, _totalActors.size())) {
            Actor& actor = *_totalActors[i];
            if (!actor._wantDestroy || !IsPlaying(actor))
                continue;
            // Done before RemoveActor, because it reads the actor's team and id. Nothing may touch
            // the actor after its removal.
            if (!IsAwaitingRevival(actor._actorId))
                RemoveCoolMgr(actor._teamType, actor._actorId);
            RemoveActor(actor);
        }
    }

    // Several states may pass in one step.
    void BattleSimulator::AdvanceState()
    {
        // Separate tests in the order of the states, not an else chain, so that a state entered by
        // one test can be left by the next in the same tick.
        const auto isMoving = [](const Actor* actor) { return actor->_actorState == ActorState::Move; };
        const auto isReady = [&](ActorSpawnMoment moment) {
            return AllSpawnedActorsHasReachedGoal(moment) && AllActorsSpawned(moment);
        };
        if (_state == BattleState::CombatStandby1 && std::ranges::none_of(_totalActors, isMoving)
            && isReady(ActorSpawnMoment::RoomMoveStart))
            ChangeState(BattleState::CombatStandby2);
        if (_state == BattleState::CombatStandby2 && isReady(ActorSpawnMoment::RoomArrived))
            ChangeState(BattleState::CombatStandby3);
        // Here the flag can only fall: once no ally moves it stays false. A hold leaves it as it
        // is.
        if (_isPartyCatchingUp && !HasHold())
            _isPartyCatchingUp = std::ranges::any_of(_teamActors[int(TeamType::Ally)], isMoving);
        if (_state == BattleState::CombatStandby3 && !HasHold() && !_isPartyCatchingUp)
            StartRoomBattle();
        if (_state == BattleState::ShowCombatStartMsg && !_battleStartSfx)
            ChangeState(BattleState::Combat);
        // The SemiFinished hold is masked out, since it must not block the end of its own state.
        // Other holds and pending instant revivals still do.
        const bool isHeldByOthers = (_holdFlags & ~BattleHoldFlags::SemiFinished) != BattleHoldFlags{};
        if (_state == BattleState::BattleSemiFinished && !isHeldByOthers && _instantReviveInfos.empty())
            ChangeState(BattleState::BattleFinished);
        if (_state == BattleState::BattleFinished && _stateTime > settings.battleFinishIdleTime)
            ChangeState(BattleState::BattleFinished2);
    }

    void BattleSimulator::UpdateScenario(bool playTimeUpdated)
    {
        // The scenario runs on ticks 3, 6, 9 and so on. A change to the interval also changes how
        // soon triggers react.
        if (!_sss || _hasCanceled || _battleTickCnt % ticksPerScenarioUpdate != 0)
            return;
        using enum TS::TriggerUpdateLevel;
        switch (_state) {
        case BattleState::WaitDeadActorsDisappear:
        case BattleState::Combat:
        case BattleState::BattleSemiFinished: return _sss->Update(All, playTimeUpdated, false);
        case BattleState::MoveRoom: return _sss->Update(HoldTriggers, playTimeUpdated, false);
        case BattleState::CombatStandby3:
            return _sss->Update(HasHold() ? HoldOrDirectingTriggers : HoldTriggers, playTimeUpdated, false);
        default: return;
        }
    }

    // A limit for the whole battle goes before those of its rounds.
    void BattleSimulator::TestTimeouts()
    {
        // A limit of 0 means none, and the comparison is strict: a limit of 180 has not passed at
        // exactly 180.
        const auto hasPassed = [](float limit, float time) { return limit > 0 && limit < time; };
        if (_state != BattleState::Combat || (!hasPassed(_playTimeout, _playTime) && !hasPassed(_roundTimeout, _roomTime)))
            return;
        ports.scene->ShowInstantError(Tr("전투_시간_종료"), 2);
        EndBattle(TS::SuccessType::Fail, TS::EndScenarioPostOp::None, false);
    }

    // The enemies of the next room come when those of the last one have disappeared.
    bool BattleSimulator::AwaitsDeadEnemies() const
    {
        // The clock for late spawns goes on during this wait, so delays that ran out meanwhile are
        // met as soon as the last body is gone.
        const bool isOnTheWay = _state == BattleState::MoveRoom || _state == BattleState::CombatStandby1;
        return !UseWave() && isOnTheWay && GetDeadActorCount(TeamType::Enemy) > 0;
    }

    // ---- Projectiles ----

    void BattleSimulator::AddProjectile(std::unique_ptr<ProjectileMove> projectile)
    {
        _projectiles.push_back(std::move(projectile));
    }

    void BattleSimulator::UpdateProjectiles(float step)
    {
        // A projectile added during an update is updated in this same pass. Finished ones are
        // erased only afterwards, so that no index shifts under the loop.
        for (size_t i = 0; i < _projectiles.size(); i++)
            _projectiles[i]->OnUpdate(step);
        std::erase_if(_projectiles, [](const auto& projectile) { return projectile->IsDone(); });
    }

}
