/*
 * Decides how a battle ends, counts its stars and takes it through its last states. EndBattle
 * fixes the victory and the stars and then changes state; in the last state the results are copied
 * into the battle context, unless a scenario callback takes over, and the end of the scene is
 * announced. Many checks compare states by order, so the values of BattleState must keep rising
 * from combat to finish.
 */
#include "DB/StageDef.h"
#include "Engine/Base/Numbers.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Text/Format.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Simul/BattleSimulator.h"

namespace GameLogicInternal {

    void BattleSimulator::EndBattle(TS::SuccessType result, TS::EndScenarioPostOp postOp, bool byGuildwarNoti)
    {
        const BattleRandom::Scope draws(_random);
        // Somebody else has taken the spot: the boss falls, and the battle ends as if this party had beaten it.
        if (result == TS::SuccessType::Success && battleCtx->guildwarCtx && byGuildwarNoti) {
            // OnBossDied sets this, so a notice that comes after the boss has fallen changes
            // nothing. With no boss on the field the battle ends directly below.
            if (_raidVictoryConfirmed)
                return;
            if (IActor* boss = FindBossActor()) {
                boss->ChangeHP(0);
                return;
            }
        }
        // Stored even if the battle is already finishing, so a later call can still change what
        // EnterBattleFinished2 passes on.
        _postOp = postOp;
        if (_state >= BattleState::BattleSemiFinished)
            return;
        // A plain cast: both enums must keep the same numbers for the same outcomes.
        _victory = VictoryType(int(result));
        // Computed before the state changes, since cleaning the room comes with the next state.
        _victoryStarCount = ComputeVictoryStarCnt();
        ChangeState(battleCtx->isDemoBattle ? BattleState::BattleFinished2 : BattleState::BattleSemiFinished);
    }

    // Fixes the outcome and holds the battle without changing its state or counting stars. From
    // then on CancelBattle does nothing, as the victory is no longer None.
    void BattleSimulator::ReserveVictory(TS::SuccessType result)
    {
        if (_victory != VictoryType::None)
            return QvDebug::Error("ReserveVictory() victory already has determined.");
        _victory = VictoryType(int(result));
        HoldBattle(BattleHoldFlags::SemiFinished);
    }

    void BattleSimulator::CancelBattle()
    {
        if (_victory != VictoryType::None)
            return;
        const BattleRandom::Scope draws(_random);
        _hasCanceled = true;
        HoldBattle(BattleHoldFlags::CancelBattle);
        EndBattle(TS::SuccessType::None, TS::EndScenarioPostOp::None, false);
        // Goes through the remaining states at once instead of waiting for them.
        ChangeState(BattleState::BattleFinished);
        ChangeState(BattleState::BattleFinished2);
    }

    // Only guild war confirms a victory this way, and a confirmed one is never taken back here.
    void BattleSimulator::OnBossDied(Actor&) { _raidVictoryConfirmed |= battleCtx->guildwarCtx != nullptr; }

    bool BattleSimulator::CheckBoss() const
    {
        return _stageDef && (_stageDef->type == StageType::Boss || _stageDef->type == StageType::GuildRaid);
    }

    bool BattleSimulator::IsDamageAllowableState() const
    {
        return !HasHold() && _state != BattleState::MoveRoom && _state < BattleState::BattleSemiFinished;
    }

    // ---- Stars ----

    int BattleSimulator::ComputeVictoryStarCnt() const
    {
        if (!_stageDef)
            return 1;
        // One star is certain and each condition adds one: the first met and the second missed
        // make 2. The number is kept for a loss too, but WriteResults then writes 0.
        return 1 + TestStarCondition(1, _stageDef->star1CondType, _stageDef->Star1CondArgs())
            + TestStarCondition(2, _stageDef->star2CondType, _stageDef->Star2CondArgs());
    }

    bool BattleSimulator::TestStarCondition(
        int idx, StarAcquisitionCondition condType, const std::vector<std::string>& condArgs) const
    {
        using enum StarAcquisitionCondition;
        const int deadCnt = GetDeadPartyActorCount(TeamType::Ally);
        switch (condType) {
        // Without a condition of its own, star 1 allows one dead hero and star 2 none, so one
        // death leaves 2 stars in all.
        case None: return (idx == 1 && deadCnt <= 1) || (idx == 2 && deadCnt == 0);
        case MissionClear: return true;
        case OneDead: return deadCnt < 2;
        case AllAlived: return deadCnt == 0;
        default: break;
        }

        // The others compare the play time with a limit, or something that the scenario has counted under a name.
        const bool isPlayTime = condType == InPlayTime || condType == OutPlayTime;
        const auto readInt = [&](size_t i) { return i < condArgs.size() ? ParseInt(condArgs[i]) : std::nullopt; };
        const bool isScore = condType == ScoreEQGreater || condType == ScoreEQLess;
        // Play time has its limit first, as in {"90"}; the others have a name or score index first
        // and the limit second, as in {"2", "500"}. Conditions that aren't scores get index 0 so
        // that the check below passes.
        const std::optional<int64_t> limit = readInt(isPlayTime ? 0 : 1), scoreIdx = isScore ? readInt(0) : 0;
        // A limit read from the second place also proves that condArgs[0] exists, which the lines
        // below rely on.
        if (!limit || !scoreIdx) {
            QvDebug::Error(Format("Stage {0} has no good arguments for star {1}.", _stageDef->id, idx));
            return false;
        }
        switch (condType) {
        case InPlayTime: return _playTime < float(*limit);
        case OutPlayTime: return _playTime >= float(*limit);
        case NumberEQGreater: return _sss->GetNumber(condArgs[0]) >= *limit;
        case NumberEQLess: return _sss->GetNumber(condArgs[0]) <= *limit;
        case ScoreEQGreater: return _sss->GetScore(int(*scoreIdx)) >= *limit;
        case ScoreEQLess: return _sss->GetScore(int(*scoreIdx)) <= *limit;
        case TimerEQGreater: return _sss->GetTimerRemainTime(condArgs[0]) >= float(*limit);
        case TimerEQLess: return _sss->GetTimerRemainTime(condArgs[0]) <= float(*limit);
        default: return false;
        }
    }

    // ---- The last states ----

    void BattleSimulator::EnterBattleSemiFinished()
    {
        HoldBattle(BattleHoldFlags::SemiFinished);
        CleanRoomBattle(true);
        // Raids and guild wars get a log even when they aren't won.
        if (_victory == VictoryType::Win || _stageType == StageType::GuildRaid || _stageType == StageType::Guildwar)
            CreateCombatLog();
        Raise(GMBattleState{.state = BattleState::BattleFinished, .isEnter = true, .roundNo = _roundIdx});
    }

    void BattleSimulator::EnterBattleFinished2()
    {
        if (_sss)
            _sss->_willDestroy = true;
        ports.scene->HideSkipButton();
        // With a callback set, nothing is written to the context here.
        if (battleCtx->onEndScenarioCb)
            battleCtx->onEndScenarioCb();
        else
            WriteResults();
        if (_playTimeout == 0 && GetRoomTimeout() != 0)
            _roundTimeout = GetRoomTimeout();
        Raise(GMBattleSceneFinished{
            .resultCtx = battleCtx, .postOp = battleCtx->isDemoBattle ? TS::EndScenarioPostOp::None : _postOp});
    }

    void BattleSimulator::WriteResults()
    {
        BattleContext& ctx = *battleCtx;
        // An outcome already in the context wins over the local one, and the stars follow it.
        if (ctx.victory == VictoryType::None)
            ctx.victory = _victory;
        ctx.starCnt = ctx.victory == VictoryType::Win ? _victoryStarCount : 0;
        // Kept in whole milliseconds: 12.5 seconds become 12500.
        ctx.playTime = int64_t(_playTime * 1000);
        // The first limit that isn't 0 is taken, and a value already there stays: no play limit
        // and a round limit of 90 give 90.
        for (const float limit : {_playTimeout, _roundTimeout})
            if (ctx.playTimeoutSec == 0)
                ctx.playTimeoutSec = int(limit);
    }

}
