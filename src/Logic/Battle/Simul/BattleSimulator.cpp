/*
 * Sets up one battle at a time, passes on its state changes, holds, playback speed and messages,
 * and takes it down again. The constructor claims the global Instance, InitSimul reads stage,
 * parties, options and scenario in an order where later steps build on earlier ones, and
 * StartBattle enters the first state. From then on ChangeState records a state and EnterState does
 * its entry work, which may change the state again before it returns. Raise hands each message to
 * the actors, then the scenario, then the listener. DestroySimul dismisses the actors and gives up
 * Instance last, because Raise still checks it.
 */
#include "Logic/Battle/Simul/BattleSimulator.h"

#include "DB/CharacterDB.h"
#include "DB/GuardianDB.h"
#include "DB/SkillDef.h"
#include "DB/StageDB.h"
#include "Engine/Scene/Scenes.h"
#include "Entity/CombatLog.h"
#include "Entity/DropItem.h"
#include "Entity/Stage.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Text/Format.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Actor/Beacon.h"
#include "Logic/Battle/BattleRules.h"
#include "Logic/Battle/ModeContexts.h"
#include "Logic/Battle/Move/ProjectileMove.h"
#include "Logic/Battle/Skill/BattleUtil.h"
#include "Logic/Battle/Skill/SkillAction.h"
#include "Logic/Common/GameConst.h"
#include "Logic/GameCommon.h"

#include <algorithm>

namespace GameLogicInternal {

    BattleSimulator::BattleSimulator(const BattlePorts& ports, const BattleSettings& settings, const BattleCheats& cheats)
        : ports(ports),
          settings(settings),
          cheats(cheats)
    {
        // Instance is a single global pointer, so the earlier battle has to be destroyed before
        // the next one is constructed.
        QvDebug::Assert(!Instance, "There is a battle already.");
        Instance = this;
        IBattleSimulator_::Instance = this;

        constexpr int skillActionCnt = 20;
        // _allSkillActions owns the objects and the pool only points to them, so taking one from
        // the pool never frees it.
        for (int i = 0; i < skillActionCnt; i++)
            _skillActionsPool.push_back(_allSkillActions.emplace_back(std::make_unique<SkillAction>(*this)).get());
        // _allActors owns the placeholders; the members below are plain pointers that are valid as
        // long as it keeps them.
        const auto makePlaceholder = [&](TeamType team) {
            return _allActors.emplace_back(std::make_unique<Actor>(*this, Vec3{}, team)).get();
        };
        _dummyAllyActor = makePlaceholder(TeamType::Ally);
        _dummyEnemyActor = makePlaceholder(TeamType::Enemy);
        _dummyNeutralActor = makePlaceholder(TeamType::None);
    }

    BattleSimulator::~BattleSimulator()
    {
        // DestroySimul clears Instance, so a battle that was taken down earlier isn't taken down a
        // second time here.
        if (Instance == this)
            DestroySimul();
        _projectiles.clear();    // these and the actors need the rest of the battle when they go
        _allActors.clear();
    }

    // Actor::pow is static and would otherwise carry its value from one battle into the next.
    void BattleSimulator::Prepare() { Actor::pow = 0; }

    // ---- The start ----

    void BattleSimulator::InitSimul(std::shared_ptr<BattleContext> ctx, int seed, std::unique_ptr<IScenarioSystem> scenario)
    {
        // Seeded before the Scope below is opened on it, so that the draws during the set-up
        // already come from this battle's seed.
        _random = BattleRandom::Source(seed);
        const BattleRandom::Scope draws(_random);
        battleCtx = std::move(ctx);
        battleCtx->victory = VictoryType::None;
        battleCtx->combatLog = nullptr;
        // May be null. LoadScenario then loads one by name, while battles outside the client run
        // without a scenario.
        _sss = std::move(scenario);

        // Goes first because InitParties reads the arena and guild war contexts made here, and
        // InitOptions may override the difficulty set here.
        InitStage();
        InitParties();
        InitOptions();
        InitGuardianSkill();
        if (GameCommon::appType == AppType::Client) {
            LoadScenario();
            // Needs the configuration that LoadScenario has read, and comes after InitOptions
            // because a demo battle switches the auto skill mode off again.
            InitRooms();
            InitGuardianSkill();    // once more, for whoever shows what the first time has read
            if (battleCtx->dropItemInfoes)
                BattleUtil::CreateDropBoxInfo(*_sss, *battleCtx->dropItemInfoes);
            _sss->Update(TS::TriggerUpdateLevel::All, false, true);
            PrepareGuildwar();
            if (!cheats.dontUseActorPool)
                PreCreateActors();
        } else {
            // Sets up the first room by hand, with the index, tiles and spawns that EnterMoveRoom
            // would otherwise provide. The first room flow is taken, as no scenario configuration
            // is read here to name one.
            _roundIdx = 0;
            BeaconManager* const beacons = BeaconManager::Instance;
            if (beacons && !beacons->_roomFlows.empty())
                beacons->ActivateRoomFlow(beacons->_roomFlows.front().name);
            CreatePathTiles();
            SpawnRoomActorsNoDelay(0, ActorSpawnMoment::RoomMoveStart);
        }
    }

    // What the stage is, with the context that its mode needs.
    void BattleSimulator::InitStage()
    {
        _dungeonConditionFlag = DungeonConditionFlags::Normal;
        // Without a stage _stageDef isn't set, which is why later code tests it before use.
        if (GameCommon::appType != AppType::Client || battleCtx->stageId == StageId::Invalid)
            return;
        _stageDef = &StageDB::Get().GetDef(battleCtx->stageId);
        _stageType = _stageDef->type;
        _difficulty = _stageDef->difficulty;
        _dungeonConditionFlag = StageUtil::GetDungeonConditionFlagForStage(*_stageDef);
        // A context that came with the battle is kept with its data; one is made only where the
        // mode needs it and none was given.
        if (_stageType == StageType::Guildwar && !battleCtx->guildwarCtx)
            battleCtx->guildwarCtx = std::make_shared<GuildwarBattleCtx>();
        if (_stageType == StageType::Arena && !battleCtx->arenaCtx)
            battleCtx->arenaCtx = std::make_shared<ArenaBattleCtx>();
        if (_stageType == StageType::GuildRaid && !battleCtx->raidCtx)
            battleCtx->raidCtx = std::make_shared<RaidContext>();
        // The guild war context is a RaidContext too, so one loop serves both. The cast of a null
        // pointer stays null and is skipped.
        for (RaidContext* boss : {battleCtx->raidCtx.get(), static_cast<RaidContext*>(battleCtx->guildwarCtx.get())})
            if (boss)
                boss->InitPlayingData();
    }

    void BattleSimulator::InitParties()
    {
        _allyParty = ports.heroes->GetCurrParty();
        // Slots with a number of 0 or less are empty and don't count.
        _allyPartyMemberCnt = int(std::ranges::count_if(_allyParty.charNos, [](int64_t charNo) { return charNo > 0; }));
        _allyLeaderIdx = FindLeaderIdx(_allyParty);

        // Sets the count that EnterMoveRoom leaves alone in the first round.
        if (const auto enemies = battleCtx->GetCustomEnemyForRound(0))
            _enemyPartyMemberCnt =
                int(std::ranges::count_if(enemies->chars, [](const auto& hero) { return hero && hero->charId > 0; }));
        // The arena's opponents come before those of the guild war. Only the first opponent's
        // leader is taken.
        const BattlePlayerInfos* const opponents = battleCtx->arenaCtx ? &battleCtx->arenaCtx->customEnemy
            : battleCtx->guildwarCtx                                   ? &battleCtx->guildwarCtx->customEnemies
                                                                       : nullptr;
        if (opponents && !opponents->empty())
            _enemyLeaderIdx = opponents->front()->leaderIdx;
    }

    // The party's leader, or else the first hero with a leader skill.
    int BattleSimulator::FindLeaderIdx(const IBattleHeroes::Party& party) const
    {
        const auto leads = [&](int64_t charNo) {
            // An empty slot has number 0 and gives a null definition, which can't lead.
            const CharacterDef* const def = charNo ? CharacterDB::Get().FindDef(ports.heroes->GetHero(charNo).charId) : nullptr;
            return def && !def->leaderSkills().empty();
        };
        const auto& charNos = party.charNos;
        // The chosen leader is taken without a look at his skills. With numbers {0, 501, 502}, no
        // chosen leader and a leader skill only on 502, the result is 2; if nobody qualifies it is
        // -1. A chosen number that isn't in the party also falls through to the search.
        auto leader = party.leaderNo ? std::ranges::find(charNos, party.leaderNo) : std::end(charNos);
        if (leader == std::end(charNos))
            leader = std::ranges::find_if(charNos, leads);
        return leader == std::end(charNos) ? -1 : int(leader - charNos);
    }

    void BattleSimulator::InitOptions()
    {
        // Without a cheat the context decides. Always permits the scenes, and any other forced
        // value forbids them.
        _isCutScenePermitted = cheats.firstEnterForce == BattleFirstEnterForceType::None
            ? battleCtx->permitCutScene
            : cheats.firstEnterForce == BattleFirstEnterForceType::Always;
        // The cheat's values lie one above the stage's difficulties: a cheat value of 2 becomes
        // difficulty 1.
        if (cheats.battleDifficultyForce != BattleDifficultyForceType::None)
            _difficulty = StageDifficultyType(int(cheats.battleDifficultyForce) - 1);
        _autoSkillMode = ports.options->IsAutoSkill() || battleCtx->arenaCtx;

        // A period of 0 or less keeps the value the member already has.
        const auto usePeriod = [](float& period, int seconds) { period = seconds > 0 ? float(seconds) : period; };
        usePeriod(_raidSendTermTime, ports.requests->GetRaidSendPeriodSec());
        usePeriod(_gwarSendTermTime, ports.requests->GetGwarSendPeriodSec());

        // Who knows the stage well may watch it faster.
        constexpr int allStars = 3;
        // oldStageStatus may be null, and the stage then doesn't count as mastered.
        const bool isMastered = battleCtx->oldStageStatus && battleCtx->oldStageStatus->clearGrade == allStars;
        ports.scene->SetHeld(false);
        ports.scene->AllowDoubleSpeed(cheats.battleSpeedHigh || isMastered || _stageType == StageType::LostTower);
    }

    void BattleSimulator::LoadScenario()
    {
        // A scenario handed to InitSimul is used as it is and nothing is loaded.
        if (!_sss) {
            const std::string& forced = battleCtx->forceScenario;
            // A forced name wins over the stage's, and without a stage the current scene's name is
            // tried.
            const std::string& name = !forced.empty() ? forced : _stageDef ? _stageDef->scenario : scenes::Current();
            const std::string path = "Scenario/" + name;
            QvDebug::Log("scenarioFilePath: " + path);
            _sss = IScenarioSystem_::Make();
            const bool isLoaded = _sss->Load(path);
            // A failed load is accepted only when the name came from the scene. The battle then
            // goes on with the scenario object as the failed load left it, so _sss is never null
            // after this block.
            Require(isLoaded || (forced.empty() && !_stageDef), "Cannot open the scenario file: {0}", path);
        }
        if (_stageDef)
            _roomCameraName = _stageDef->camName;

        allowSkillFocus = !_sss->_config.dontSkillFocus;
        const TS::Force* const first = _sss->_forces.empty() ? nullptr : _sss->_forces.front().get();
        // A main party set by the scenario replaces the count InitParties took from the player's
        // party. Only the first force is looked at.
        if (first && first->isMainParty && first->mainPartyManual)
            _allyPartyMemberCnt = int(std::ranges::count_if(first->actorDefs, &TS::ActorDef::enabled));
        ApplyBossActorDef();
    }

    void BattleSimulator::InitRooms()
    {
        const TS::ScenarioConfig& config = _sss->_config;
        // At least one wave and one room, even if the scenario gives 0.
        _waveCnt = std::max(1, config.waveCnt);
        _roundCnt = _roomCnt = std::max(1, config.roomCnt);
        if (!config.roomFlowName.empty()) {
            BeaconManager* const beacons = BeaconManager::Instance;
            const bool hasFlow = beacons && beacons->ActivateRoomFlow(config.roomFlowName);
            Require(
                hasFlow && !beacons->GetActiveRoomFlow()->nodes.empty(), "Cannot find the RoomFlow: {0}", config.roomFlowName);
            // With a flow, its nodes are the rooms, and there may be more rounds than rooms: 3
            // nodes and a roundCnt of 5 give _roomCnt 3 and _roundCnt 5.
            _roomCnt = int(beacons->GetActiveRoomFlow()->nodes.size());
            _roundCnt = config.roundCnt >= 1 ? config.roundCnt : _roomCnt;
            // Can only switch the demo on; a demo set in the context stays.
            battleCtx->isDemoBattle |= config.isDemoBattle;
        }
        if (config.isDemoBattle)
            _roomCameraName = "DemoBattle";
        // Has to follow InitOptions, which would set the mode again.
        if (battleCtx->isDemoBattle)
            _autoSkillMode = false;
    }

    void BattleSimulator::StartBattle()
    {
        // Entering a state can draw random numbers, as EnterCombat does for the cool times, so the
        // calls that may change the state open a Scope on _random first.
        const BattleRandom::Scope draws(_random);
        Raise(GMBattleSceneStarted{});
        QvDebug::Assert(_state == BattleState::None, "The battle has started already.");
        if (GameCommon::appType == AppType::SkillTestTool || battleCtx->isSkillTestScene) {
            // This way skips EnterMoveRoom, so the index must leave -1 by hand.
            _roundIdx = 0;
            ChangeState(BattleState::Combat);
        } else {
            // The start takes the same way as a change of rooms. _roundIdx is still -1, so
            // MoveRoomOrNextWave goes on to the first room, unless a hold keeps the battle here.
            ChangeState(BattleState::WaitDeadActorsDisappear);
        }
        if (_sss && _sss->_config.hideMainUiOnStart)
            ports.scene->HideMainUi();
    }

    void BattleSimulator::DestroySimul()
    {
        QvDebug::Log("DestroySimul()");
        // Goes first, and the null pointer keeps Raise from telling the scenario about the
        // dismissals below.
        if (_sss) {
            _sss->Destroy();
            _sss = nullptr;
        }
        const auto dismiss = [&](Actor& actor) {
            // Sent before Destroy, so that receivers can still read the actor.
            Raise(GMActorWillDestroy{.actor = &actor, .forceDestroy = true});
            actor.Destroy();
        };
        // Counts down from the end, so an actor that removes itself doesn't shift those still to
        // come. The test comes before the decrement, which ends the loop at 0 without a wrap.
        for (size_t i = _totalActors.size(); i-- > 0;)
            dismiss(*_totalActors[i]);
        _totalActors.clear();
        for (Actors& team : _teamActors)
            team.clear();
        // The pool is emptied into a temporary first, so nothing that happens during the
        // dismissals can change the map under the loop.
        for (auto& [model, actors] : std::exchange(_actorPool, {}))
            for (Actor* actor : actors)
                dismiss(*actor);
        QvDebug::Assert(Instance, "There is no battle.");
        ports.sfx->UnloadAll();
        Instance = nullptr;
        IBattleSimulator_::Instance = nullptr;
    }

    // ---- States ----

    void BattleSimulator::ChangeState(BattleState newState)
    {
        // Entering the current state again does nothing. From BattleSemiFinished on the battle
        // only moves forward, so a late call for Combat or MoveRoom is ignored; this relies on the
        // order of the enum's values.
        if (newState == _state || (_state >= BattleState::BattleSemiFinished && newState < _state))
            return;
        QvDebug::Log(Format("BattleSimulator ChangeState: {0} {1}", newState, ports.scene->GetFrame()));
        // State and times are set before the entry work, because that work may call ChangeState
        // again and its values must be the ones that last.
        _state = newState;
        _stateTime = _stateTimeForDelayedSpawn = 0;
        EnterState(newState);
    }

    // The battle may be in another state when this returns.
    void BattleSimulator::EnterState(BattleState newState)
    {
        // A start without a hold can pass from WaitDeadActorsDisappear to MoveRoom and on to
        // CombatStandby1 within one call. Calls that may change the state therefore stand last in
        // their case.
        switch (newState) {
        case BattleState::WaitDeadActorsDisappear:
            Raise(GMBattleState{.state = newState, .isEnter = true, .roundNo = _roundIdx});
            CleanRoomBattle(false);
            // Under a hold the battle stays in this state, and ending the hold doesn't by itself
            // call MoveRoomOrNextWave from ResumeBattle.
            if (!HasHold())
                MoveRoomOrNextWave();
            break;
        case BattleState::MoveRoom: EnterMoveRoom(); break;
        case BattleState::CombatStandby2:
            // Waves have brought in their actors already, without regard to a spawn moment.
            if (!UseWave())
                SpawnRoomActorsNoDelay(_roundIdx, ActorSpawnMoment::RoomArrived);
            break;
        case BattleState::CombatStandby3:
            // The walk is reported as over only here, after all the standby steps, though _state
            // left MoveRoom earlier.
            Raise(GMBattleState{.state = BattleState::MoveRoom, .isEnter = false, .roundNo = _roundIdx});
            if (!HasHold())
                StartRoomBattle();
            break;
        case BattleState::Combat: EnterCombat(); break;
        case BattleState::BattleSemiFinished: EnterBattleSemiFinished(); break;
        case BattleState::BattleFinished2: EnterBattleFinished2(); break;
        default: break;
        }
    }

    // ---- Standing still and going on ----

    void BattleSimulator::HoldBattle(BattleHoldFlags reason)
    {
        const BattleRandom::Scope draws(_random);
        // Several reasons can hold the battle at once. Only the first one stops it; later ones
        // just add their flag.
        const bool wasHeld = HasHold();
        _holdFlags |= reason;
        if (wasHeld)
            return;
        _holdSeqNo++;
        for (size_t i = 0; i < _totalActors.size(); i++) {
            Actor& actor = *_totalActors[i];
            // A walk with an onArrived callback goes on during the hold, so that whatever waits
            // for the arrival still gets it.
            if (actor._actorState == ActorState::Move && !actor._moveCtx.onArrived)
                actor.StopMove(false);
            if (_state == BattleState::Combat)
                actor.CancelCombat(BuffRemoveLevel::None);
        }
        ports.scene->SetHeld(true);
        Raise(GMBattlePaused{});
    }

    void BattleSimulator::ResumeBattle(BattleHoldFlags reason)
    {
        if (!HasHold())
            return;
        const BattleRandom::Scope draws(_random);
        // Clears the given reason only. With two reasons set, the battle goes on after the second
        // one has been lifted.
        _holdFlags &= ~reason;
        if (HasHold())
            return;
        // Actors who kept walking through the hold get their move action started again on the
        // proxy.
        for (Actor* actor : _totalActors)
            if (actor->_actorState == ActorState::Move && actor->_proxy)
                actor->_proxy->OnChangeActionState(ActorState::Move, 0);
        // Comes after the flags are clear and before the message, so listeners find the allies
        // under way again.
        WalkOnAfterHold();
        ports.scene->SetHeld(false);
        Raise(GMBattleResumed{});
    }

    bool BattleSimulator::SetPlaybackSpeedExceptActor(Actor* exceptActor, float speed)
    {
        // One actor at a time can play alone. A second one is refused until speed 1 has ended the
        // first.
        if (speed != 1 && _skillPlayAloneActor) {
            QvDebug::Warning("'SkillPlayAlone' integrity error.");
            return false;
        }
        SetPlaybackSpeed(exceptActor, speed);
        _skillPlayAloneActor = speed == 1 ? nullptr : exceptActor;
        return true;
    }

    void BattleSimulator::SetPlaybackSpeed(Actor* exceptActor, float speed)
    {
        // Speed 1 excepts nobody, so going back to normal reaches the focused actor as well.
        for (Actor* actor : _totalActors)
            actor->SetPlaybackSpeed(speed, speed != 1 && actor == exceptActor);
        ports.scene->SetParticleSpeed(speed);
    }

    void BattleSimulator::StopPlayback()
    {
        _playbackStopped = true;
        // The focus ends before the speed is set, so the 0 below has the last word.
        if (_skillPlayAloneActor)
            _skillPlayAloneActor->StopSkillFocus();
        SetPlaybackSpeed(nullptr, 0);
    }

    void BattleSimulator::ResumePlayback()
    {
        _playbackStopped = false;
        // Goes through this method instead of SetPlaybackSpeed so that _skillPlayAloneActor is
        // cleared too.
        SetPlaybackSpeedExceptActor(nullptr, 1);
    }

    // While somebody talks, nobody else is seen.
    void BattleSimulator::OnActorDialog(IActor* talkingActor, bool isBegin)
    {
        if (!talkingActor)
            return;
        // When the talk ends everybody is shown again, whoever was talking.
        for (size_t i = 0; i < _totalActors.size(); i++)
            _totalActors[i]->SetHidden(isBegin && _totalActors[i] != talkingActor);
        if (isBegin)
            ports.scene->ShowActorTalking(*talkingActor);
    }

    // ---- Messages ----

    void BattleSimulator::Raise(const GameMsg& msg)
    {
        // Runs before the message is passed on, so when actors, scenario and listener hear of the
        // last hero's death, the summons have been told to die too.
        if (const auto* died = msg.As<GMActorDied>())
            KillAlliesWithoutParty(*died->actor);
        // Handlers may add actors while the message goes round; the index loop stays valid and
        // reaches the new ones as well.
        for (size_t i = 0; i < _totalActors.size(); i++)
            _totalActors[i]->OnGameMsg(msg);
        if (_sss)
            _sss->OnGameMsg(msg);
        if (IBattleSimulator_::Instance == this)    // else everybody outside has left it
            ports.listener->OnGameMsg(msg);
    }

    // Summons do not fight on for a party that has fallen.
    void BattleSimulator::KillAlliesWithoutParty(const IActor& deadActor)
    {
        // Actors without a slot never set this off. That also ends the chain when the deaths
        // caused below come back here through Raise.
        if (deadActor.GetTeamType() != TeamType::Ally || deadActor.GetSlotIdx() < 0
            || GetAlivePartyActorCount(TeamType::Ally) > 0)
            return;
        const Actors& allies = _teamActors[int(TeamType::Ally)];
        for (size_t i = 0; i < allies.size(); i++)
            allies[i]->Kill();
    }

    void BattleSimulator::OnTriggerCustomCmd(const std::string& cmd)
    {
        if (cmd == "CreateTutorialGuardianSkill") {
            // Marks the guardian as lent for the tutorial, so that OnAfterExitProtocol doesn't
            // save its points as the player's own.
            _isGuaridanForTutorial = true;
            _guardianCharDef = &GuardianDB::Get().GetDef(GameConst::GardianIdForTutorial);
            SetGuardianMP(GameConst::GuardianSkillMaxPnt);
        }
        ports.listener->OnCustomCmd(cmd);
    }

    // ---- What the scene asks ----

    bool BattleSimulator::IsMatchDungeon(const SkillDef& skillDef) const { return IsMatchDungeon(skillDef.dungeonCond); }
    bool BattleSimulator::IsMatchDungeon(DungeonConditionFlags mask) const { return Has(mask, _dungeonConditionFlag); }

    bool BattleSimulator::CanClickBattleUi(BattleUiCategory) const
    {
        // Needs an enemy that can be targeted, so the buttons are dead between waves too. In the
        // arena the player never acts by hand.
        return !HasHold() && _state == BattleState::Combat && HasTargetableEnemies() && !battleCtx->arenaCtx;
    }

    void BattleSimulator::OnAfterExitProtocol()
    {
        _hasGotExitProtocol = true;
        // Leaving the tower without a result keeps the saved points as they were. Otherwise
        // they're written only if they have changed.
        const bool hasLeftTower = battleCtx->lostTowerCtx && _victory == VictoryType::None;
        if (_guardianChar && !_isGuaridanForTutorial && !hasLeftTower && _guardianMP != ports.options->GetGuardianMP())
            ports.options->SaveGuardianMP(_guardianMP);
    }

    // By what a boss is remembered whose scene the player has seen.
    int BattleSimulator::GetBossKey() const { return battleCtx->raidCtx ? battleCtx->raidCtx->charId : int(battleCtx->stageId); }
    // In a raid the key is the boss's charId, so the scene counts as seen in other stages with the
    // same boss.
    bool BattleSimulator::CheckBattleFirstCutScene() const { return CheckBoss() && ports.options->HasSeenBoss(GetBossKey()); }
    void BattleSimulator::SetBattleFirstCutScene()
    {
        // Saves a boss once; further calls with the same key write nothing.
        if (CheckBoss() && !ports.options->HasSeenBoss(GetBossKey()))
            ports.options->SaveSeenBoss(GetBossKey());
    }

}
