/*
 * Declares the object that is one battle: the state it keeps between steps, the orders it takes
 * and the questions it answers. The lists, counters and timers that the inline getters read are
 * not declared here but inherited, most visibly _teamActors, _roundIdx and _random. Code that
 * wants an actor fills an ActorSpawn or calls one of the Spawn methods, and gets a plain pointer
 * that may be null. Outside callers see the overrides, which speak of IActor, while the battle's
 * own code works with Actor. The context arrives with InitSimul, and several getters read through
 * it, so they have to wait for that call.
 */
#pragma once
#include "Logic/Battle/ActorMoveCtx.h"
#include "Logic/Battle/BattleContext.h"
#include "Logic/Battle/GameMsg.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "Logic/Battle/Simul/BattleMemory.h"
#include "Logic/Battle/Skill/ChainEffectManager.h"
#include "Logic/TS/IScenarioSystem.h"

// Named here without their contents, because the declarations below use them just as references or
// return types. Whoever calls GetBeaconPos needs the full BeaconPos, since it comes back by value.
struct BeaconPos;
struct CmdCreateActor;
struct CmdReserveSkill;
struct CmdUseSkill;

namespace GameLogicInternal {

    // What a skill calls to its caster's side, measured by the caster.
    struct SpawnNpcActorParam {
        // Looked up in NpcDB by SpawnNpcActor. An id without a definition is logged as an error
        // and no actor is made, so the default 0 has to be replaced unless the table knows it.
        int npcId = 0;
        // Taken once, at the call, from the caster's maxHp, atk.live and def.live; what happens to
        // the caster later does not change the one it called. With a maxHp of 8000, an hpPer of 25
        // asks for 2000. Left at 0 it means zero percent, not "like the caster".
        int atkPer = 0, defPer = 0, hpPer = 0;    // percent of the caster's
        // Goes into _ttl unchanged, together with SummonLifeType::DecayOnTimeout. Unlike the time
        // of a gimmick, 0 is not replaced by a usual value here.
        int timeoutSec = 0;
    };

    // How an actor is created. What is not given comes from the character.
    struct ActorSpawn {
        // Also decides in which team's table a new cool manager is entered, so it has to be right
        // before the actor is created.
        TeamType team{};
        Vec3 position;
        float heading = 0;
        // A manager given here is used as it is and is not entered again in the team's table. One
        // that CreateActor has to make is entered there under the new actor's id.
        std::shared_ptr<SkillCoolManager> coolMgr;    // none: a new one
        bool isNpc = false;
        // Must be set: CreateActor dereferences it without a test. The actor is given this
        // pointer, so a definition put together for one spawn has to go through KeepDef first and
        // must not be a local variable.
        const CharacterDef* charDef = nullptr;
        // Together with charDef it makes the pool key, so a pooled actor is looked for by
        // character and costume, not by character alone.
        const CostumeItemDef* costumeDef = nullptr;
        // An absent list is something else than an empty one. Heroes bring their own levels;
        // actors of the scenario, called NPCs, summons and gimmicks leave it absent.
        std::optional<std::vector<int>> skillLvs;
        ExternalStat externalStat;
        int lv = 0, grade = 0;
        // From 1 on it marks a numbered actor; in a raid or a guild war CreateActor then sets
        // _isBigSizeBoss. The default 0 means no number.
        int actorNo = 0;
        // The Spawn methods put the character's nameKey here, while a gimmick gets a text that
        // names its caster, its skill and the actor it was made on.
        std::string debugName;
        // -1 stands for no place in the party. The value also goes into the search of the pool,
        // before it reaches the actor.
        int partyIdx = -1;
        // Invalid means "take it from charDef". It is not the same as MoveType::None, which is a
        // choice of its own and is kept.
        MoveType moveType = MoveType::Invalid;
        // Invalid falls back to charDef here too. Summons set it, because the same character may
        // be fielded with another AI elsewhere.
        AIType aiType = AIType::Invalid;
        // Set as attack target once the actor is in the lists, but before its creation is
        // announced, so those who hear of it find the target in place.
        Actor* initialTarget = nullptr;
        // Handed to the AI when it is made. CreateGimmickActor puts the gimmick's skill here; -1
        // names none.
        int defaultSkillId = -1;
        // Attached before GMActorCreated is raised. When null, CreateActor leaves the actor's
        // _proxy as it was.
        ActorProxy* proxy = nullptr;
        std::shared_ptr<const BattleExternalBuff> externalBuff;
        bool revived = false;
    };

    struct TimeScaler {
        float value = 0;
    };

    // Runs one battle: its rooms and waves, who enters and who leaves, and how it ends. It advances in steps of 0.05 seconds and
    // depends on nothing but its context, its seed and the orders that come between the steps.
    class BattleSimulator final : public IBattleSimulator, BattleMemory {
    public:
        using Actors = BattleMemory::Actors;

        static inline BattleSimulator* Instance = nullptr;    // the running battle, or none
        // Dereferences without a test. Code that may also run while no battle exists has to look
        // at Instance first.
        static BattleSimulator& Get() { return *Instance; }

        // Each argument has a default, so a simulator can be built without ports, settings or
        // cheats. The context is not among them; it is InitSimul that receives it.
        explicit BattleSimulator(
            const BattlePorts& ports = {}, const BattleSettings& settings = {}, const BattleCheats& cheats = {});
        ~BattleSimulator() override;

        // Constant members, like the settings below: they are fixed in the constructor for the
        // whole life of the object, and they also rule out assigning one simulator to another.
        const BattlePorts ports;
        const BattleSettings settings;
        BattleCheats cheats;    // developers change them while it runs

        // ---- Life and states: BattleSimulator.cpp ----
        static void Prepare();    // at every login
        // Open one in whatever draws between the steps and belongs to the battle.
        BattleRandom::Scope UseRandom() { return BattleRandom::Scope(_random); }
        // The bare source that UseRandom wraps in a scope. A draw made here moves the battle's
        // sequence on, so an additional one changes what later draws give for the same seed.
        BattleRandom::Source& GetRandom() { return _random; }
        // A scenario that is there already goes before the stage's file.
        void InitSimul(std::shared_ptr<BattleContext> ctx, int seed, std::unique_ptr<IScenarioSystem> scenario = nullptr);
        void StartBattle();
        void ChangeState(BattleState newState);
        bool SetPlaybackSpeedExceptActor(Actor* exceptActor, float speed);
        void OnTriggerCustomCmd(const std::string& cmd);
        // A set of reasons and not a yes or no; ask HasHold when the reason does not matter.
        BattleHoldFlags GetHoldFlags() const { return _holdFlags; }
        StageDifficultyType GetBattleDifficulty() const { return _difficulty; }
        bool IsMatchDungeon(const SkillDef& skillDef) const;
        bool IsMatchDungeon(DungeonConditionFlags mask) const;
        // Tells the actors, then the scenario, then everybody outside.
        void Raise(const GameMsg& msg);

        // Shared with whoever started the battle. Its raid, guild war, arena and lost tower parts
        // are null when the battle is not of that kind.
        std::shared_ptr<BattleContext> battleCtx;
        // Owned here; GetScenario lends out the bare pointer, which is null as long as there is no
        // scenario.
        std::unique_ptr<IScenarioSystem> _sss;
        BattleState _state{};
        BattleHoldFlags _holdFlags{};
        int _holdSeqNo = 0;        // counts the holds
        bool _hasError = false;    // a step has failed: the battle stands still
        bool _enableUpdate = true;
        bool allowSkillFocus = true;    // the scenario's word on it

        // ---- One step: BattleTick.cpp ----
        void OnSimUpdate(float deltaTime);
        float GetTime() const;    // seconds since its first step, also while it is held
        int GetTickCnt() const { return _battleTickCnt; }
        // 20 steps of 0.05 seconds make one second, so it is true at counts 0, 20 and 40 and false
        // at 21 to 39. It tests the count and not a change of it: while the count stands at 40,
        // repeated calls all answer true.
        bool IsEachSecond() const { return _battleTickCnt % 20 == 0; }
        // Takes the projectile over; the caller's pointer is empty afterwards, so whatever it
        // still needs from the projectile must be read before.
        void AddProjectile(std::unique_ptr<ProjectileMove> projectile);

        // ---- Rooms and waves: BattleRooms.cpp, RoomSpawns.cpp ----
        // True: a move to the next room has begun, and the callback comes when the party sets off.
        bool NextWaveOrStartMoveRoom(std::function<void()> cbOnMoveStart);
        void StartRoomBattle();

        // ---- The end: BattleOutcome.cpp ----
        void ReserveVictory(TS::SuccessType result);
        void OnBossDied(Actor& actor);
        bool CheckBoss() const;    // whether the stage is one of a boss
        bool IsDamageAllowableState() const;

        // ---- Pools: BattlePools.cpp ----
        Actor& MarkPlaceOf(const Actor& target);    // what a skill leaves there may refer to it until the battle ends
        // Gives a reference, so there is no "none" to test for. ReleaseSkillActionObj is the way
        // back.
        SkillAction& AcquireSkillActionObj();
        void ReleaseSkillActionObj(SkillAction& action);
        void GetSkillActionPoolSize(int& pooled, int& waiting) const;    // free casts, and those whose projectiles still fly
        void RemoveActorReferencing(Actor& actor);                       // it dies or leaves: nobody knows it any more
        void DecayActor(Actor& actor, float delay);
        // An empty key means that such an actor does not come from the pool: CreateActor then
        // makes a new one.
        static std::string GetPoolKey(const CharacterDef& charDef, const CostumeItemDef* costumeDef);
        // Definitions that somebody has changed for this battle. They stay good until it ends.
        const CharacterDef& KeepDef(CharacterDef charDef);
        // Takes the definition by value, so a temporary will do. Go on with the returned reference
        // and not with your own copy, since that is what an actor can hold on to.
        const SkillDef& KeepDef(SkillDef skillDef);

        // ---- Who enters: BattleSpawns.cpp ----
        Actor* CreateActor(const ActorSpawn& spawn);    // none when there are too many
        // Also returns null when no place can be determined from spawnLoc. A goalLoc goes before
        // the goals that the actor's definition and its force carry.
        Actor* SpawnScenarioActor(TS::ActorDef& actorDef, const CostumeItemDef* costumeDef, int indexInForce,
            const TS::LocationDef& spawnLoc, const TS::LocationDef* goalLoc, bool isMainParty, const std::string& spawnSfx);
        // Takes the name of a beacon instead of a location. indexInForce becomes the party place
        // of an ally; for the other teams it is not used.
        Actor* SpawnCharacterActor(const BattleCharacterInfo& hero, int indexInForce, const std::string& beaconFullName,
            TS::Force* force, TeamType team);
        // Here partyIdx is used as given, while SpawnScenarioActor works it out for itself. Spawn
        // locations other than beacons are refused.
        Actor* SpawnCustomEnemyActor(const BattleCharacterInfo& info, int partyIdx, const TS::LocationDef& spawnLoc,
            const TS::LocationDef* goalLoc, TS::Force* force, const std::string& spawnSfx);
        // With no goalLoc the actor is sent to a random position for its team in the current room.
        // onReachGoal goes along with either goal.
        Actor* SpawnNpcActor(Actor& caster, const TS::LocationDef& spawnLoc, const TS::LocationDef* goalLoc,
            const SpawnNpcActorParam& param, const std::string& spawnSfx, ActorCallback onReachGoal);
        // ttl is in whole seconds. Below 1 it sets no life time at all.
        Actor* SpawnSummonActor(
            Actor& owner, const CharacterDef& charDef, Vec3 position, float heading, int lv, int grade, int ttl);
        // Null without a caster. A charId of -1 asks for a bare thing without a character of its
        // own, and a gimmickTTL of 0 for the usual 10 seconds.
        Actor* CreateGimmickActor(Actor* caster, int charId, Actor& baseActor, bool bindToBaseActor, int gimSkillId,
            float gimmickTTL, Actor* defaultTarget, int castingSkillLv);
        void SetActorPosition(const std::string& actorName, const std::string& beaconFullName);
        // The index of a round, not of a room: it is wrapped by the number of rooms before the
        // search.
        Beacon* FindBeacon(int roundIdx, const std::string& name) const;
        BeaconPos GetBeaconPos(const std::string& fullName) const;

        // ---- Who is there: BattleQueries.cpp ----
        // Alive, unless said otherwise. The first in the order in which they came.
        Actor* FindActor(int actorId) const;
        // The way back from the interface pointer that outside callers hold to the Actor the
        // battle works with.
        Actor* FindActor(const IActor* actor) const;
        Actor* FindAllyActor(const IActor* actor) const;    // itself, when it is one; alive or not
        Actor* FindEnemyActor(const IActor* actor) const;
        Actor* FindActorByActorNo(int actorNo) const;    // alive or not
        Actor* FindActorByName(const std::string& nameKey) const;
        Actor* GetActorAtNearPartyIdx(TeamType team, int slotIdx) const;
        Actor* FindAllyActorByIdx(int slotIdx) const;
        Actor* GetActorByPartyIdx(TeamType team, int slotIdx) const;    // alive or not
        Actor* GetClosestActor(
            const Actor& actor, TeamType targetTeam, bool includeUntargetable, const std::vector<int>* excludedActorIds) const;
        Actor* GetClosestEnemy(const Actor& actor, bool forcibly, const std::vector<int>* excludedActorIds) const;
        Actors FindAllActorsByName(const std::string& nameKey) const;
        Actors FindTeamActorsByName(TeamType team, const std::string& nameKey) const;
        Actors FindActorsHasStatusEffectWithBuffGroup(int buffGroup) const;
        Actors FindActorsHasStatusEffectWithBuffGroup(TeamType team, int buffGroup) const;
        Actors FindActorInRange(const Actor& actor, RelTeamType relation, Actor* currTarget, float min, float max) const;
        Actors GetAllActorsExcept(bool includeDead, const Actors& excluded) const;
        Actors GetAllPartyActorsForTeam(TeamType team) const;
        Actors GetAllActorsInRadius(Vec3 position, float radius, TeamType team) const;    // of allies or enemies
        // The lists themselves. They change while you walk them: go by index, with the size of the moment.
        const Actors& GetAllActors() const { return _totalActors; }
        // The numeric value of the team is the index, without a range check. A new TeamType needs
        // its own entry in the lists before it may be asked for here.
        const Actors& GetAllActorsForTeam(TeamType team) const { return _teamActors[int(team)]; }
        const Actors& GetAllOppyActors(TeamType team) const;
        int GetActorCount(TeamType team, bool onlyAlive) const;
        int GetActorCount(const TS::Force& force, bool onlyAlive) const;
        int GetActorCount(const std::string& nameKey, bool onlyAlive) const;
        int GetAliveActorCount() const;
        int GetDeadPartyActorCount(TeamType team) const;
        int GetDeadActorCount(TeamType team) const;
        bool DoStatusEffectTest(int skillId) const;

        // ---- Orders: BattleCommands.cpp ----
        void SetAttackTarget(Actor& actor, Actor* target);
        void SetPosToMove(Actor& actor, Vec3 position);
        void AddUnit(Actor& actor);             // to the lists of those who are on the field
        void RemoveTargetFor(Actor& target);    // nobody attacks it any more
        // Indexed by the numeric value of the team as well, so three entries hold just as long as
        // those values run from 0 to 2. Null means that the team has nobody who draws its
        // attackers.
        Actor* _aggroSuctionActors[3]{};        // by team: draws what its team would draw

        // ---- Coming back: BattleRevival.cpp ----
        void AddReviveInfo(ReviveInfo info);
        bool HasRevivableActorBySkill(TeamType team) const;
        // Hands out copies, so the result may be walked while a revival changes the lists that
        // GetRevivables refers to.
        std::vector<ReviveInfo> FindRevivableActors(const Actor& caster, TargetChangeType targetChange);
        void DoReviveActor(const ReviveInfo& info, Actor& caster, const SkillDef& skillDef, int skillLv, bool showCastingSfx);

        // ---- Passive skills and the guardian: BattlePassives.cpp ----
        PassiveExchangeType _passiveExchangeType{};
        Actor* _passiveExchangeTarget = nullptr;    // when set, nobody else is reached
        // WelcomeActor calls it for a latecomer with isEntrance false and the newcomer as
        // onlyTarget.
        void ExchangePassiveSkills(bool isEntrance, Actor* onlyTarget);
        bool PassiveExchangeConditionMatchTest_ForAddSkillsAndSiblingSkills(const SkillDef& skillDef) const;
        void FillGuardianMP(int delta);

        // ---- Game modes: BattleModes.cpp ----
        std::shared_ptr<BattlePlayerInfo> GetNextBattlePlayerFromGuildwarSpawnQueue();
        void DoFieldItemDrop(Actor& actor, const FieldDropBoxInfo& dropInfo);

        // ---- What the server is told: CombatLog.cpp ----
        void TryWriteActorCombatLog(int index, const Actor& caster, const Actor& target, const CombatResult& result);
        void AddCastTime(int slotIdx);
        void GatherDmgStatictics(
            int64_t dealPnt, int64_t hpPnt, int partyNo, TeamType targetTeam, TeamType casterTeam, int actorNo);

        ChainEffectManager _chainEffectMgr;
        // Null until they are made, so test them before use.
        Actor* _dummyAllyActor = nullptr;    // stand in for whole teams
        Actor* _dummyEnemyActor = nullptr;
        Actor* _dummyNeutralActor = nullptr;

        // ---- What others see of it ----
        void GiveCommand(const Cmd& cmd) override;
        void TurnOffAllySkillReservations() override;
        void PrepareTacticData() override;
        void SetTacticGoalPos(IActor& actor, Vec3 position) override;
        void SetTacticAttackTarget(IActor& actor, IActor* target) override;
        void GetTacticData(const IActor& actor, IActor*& attackTarget, Vec3& goalPos) const override;
        void ApplyTacticData() override;

        IActors GetAllIActors() const override;
        IActors GetAllIActorsForTeam(TeamType team) const override;
        IActors GetAllIActorsExcept(bool includeDead, const IActors& excluded) const override;
        // Counts what is in the team's list without asking whether anybody in it is alive;
        // GetAlivePartyActorCount asks that, for the party.
        int GetTeamActorCount(TeamType team) const override { return int(_teamActors[int(team)].size()); }
        int GetAlivePartyActorCount(TeamType team) const override;
        IActor* FindActorByDebugName(const std::string& debugName) const override;
        IActor* FindIActorByName(const std::string& nameKey) const override;
        IActor* FindAllyIActorByIdx(int slotIdx) const override;
        IActor* GetIActorByPartyIdx(TeamType team, int slotIdx) const override;
        IActor* FindBossActor() const override;
        IActor* CreateSkillTestActor(TeamType team, const std::string& name, const CharacterDef& charDef, int lv,
            const std::string& beaconName, int partyIdx, ActorProxy* proxy) override;

        Beacon* GetCenterBeacon() const override;
        // A full name may carry a room of its own. Without one, the room of the current round is
        // searched.
        Beacon* FindBeacon(const std::string& fullName) const override;
        Ref<Object> GetBeaconTransform(const std::string& fullName) const override;
        bool IsPositionInBattleArea(Vec3 position) const override;
        const std::string& GetRoomCameraName() const override { return _roomCameraName; }

        // True while a single flag is set. With two reasons set and one of them cleared, the
        // battle still counts as held.
        bool HasHold() const override { return _holdFlags != BattleHoldFlags{}; }
        // This simulator knows no suppression of the AI apart from a hold, so both questions have
        // one answer.
        bool HasHoldOrAISupressed() const override { return HasHold(); }
        void HoldBattle(BattleHoldFlags reason) override;
        void ResumeBattle(BattleHoldFlags reason) override;
        void StopPlayback() override;
        void ResumePlayback() override;
        bool IsFirstUpdateCalled(int& frameNo) const override;
        void OnRoomCameraMoveDone() override;
        void OnActorDialog(IActor* talkingActor, bool isBegin) override;

        void EndBattle(TS::SuccessType result, TS::EndScenarioPostOp postOp, bool byGuildwarNoti) override;
        void CancelBattle() override;
        VictoryType GetVictory() const override { return _victory; }
        int GetVictoryStarCount() const override { return _victoryStarCount; }
        void OnAfterExitProtocol() override;
        bool HasGotExitProtocol() const override { return _hasGotExitProtocol; }

        BattleContext& GetBattleCtx() const override { return *battleCtx; }
        IScenarioSystem* GetScenario() const override { return _sss.get(); }
        const StageDef* GetStageDef() const override { return _stageDef; }
        BattleState GetState() const override { return _state; }
        float GetStateTime() const override { return _stateTime; }
        int GetRoundCnt() const override { return _roundCnt; }
        int GetRoundIdx() const override { return _roundIdx; }
        int GetRoomCnt() const override { return _roomCnt; }
        // Rounds count on while rooms repeat: with 3 rooms, round index 4 is played in room 1.
        // _roomCnt must be at least 1 before this is called, since a remainder by zero is
        // undefined.
        int GetRoomIdx() const override { return _roundIdx % _roomCnt; }
        int GetWaveCnt() const override { return _waveCnt; }
        int GetWaveIdx() const override { return _waveIdx; }
        float GetRoomTime() const override { return _roomTime; }
        float GetPlayTime() const override { return _playTime; }
        // Not clamped at zero: 95 seconds played against a timeout of 90 would give -5. Whoever
        // shows it has to deal with that.
        float GetRemainPlayTime() const override { return _playTimeout - _playTime; }
        float GetRoundTimeout() const override { return _roundTimeout; }
        float GetPlayTimeout() const override { return _playTimeout; }
        float GetBattleTimeout() const override;
        int GetDroppedItemCnt() const override { return _droppedItemCnt; }
        int GetAllyPartyMemberCnt() const override { return _allyPartyMemberCnt; }
        int GetEnemyPartyMemberCnt() const override { return _enemyPartyMemberCnt; }
        // No range check: slotIdx must be a place that the array has, so -1 for "no place" must
        // not get here.
        int64_t GetAllyPartyActorNo(int slotIdx) const override { return _allyParty.charNos[slotIdx]; }

        bool CanClickBattleUi(BattleUiCategory category) const override;
        bool IsAutoSkillMode() const override { return _autoSkillMode; }
        void SetAutoSkillMode(bool isOn) override { _autoSkillMode = isOn; }
        // A constant answer: this simulator does not ask for normal speed in any state.
        bool KeepBattleSpeedNormal() const override { return false; }
        CoolLeftInfo GetSKillCoolLeftInfo(int partyIdx, int skillIdx, bool isExtendedSkill) const override;

        int GetGuardianMP() const override { return _guardianMP; }
        const BattleCharacterInfo* GetGuardianChar() const override { return _guardianChar.get(); }
        const GuardianDef* GetGuardianCharDef() const override { return _guardianCharDef; }
        bool IsGuaridanForTutorial() const override { return _isGuaridanForTutorial; }
        void ReserveGuardianSkill(bool enable) override { _allyGuardianSkillReserved = enable; }
        // There is just the allies' flag, so for every other team the answer is false.
        bool IsGuardianSkillReserved(TeamType team) const override
        {
            return team == TeamType::Ally && _allyGuardianSkillReserved;
        }
        void CastGuardianSkill(int charId, int charLv, int grade, int skillId, const std::vector<int>& skillLvs) override;

        // This getter and the three after it need battleCtx to be set. They lend pointers that the
        // context keeps owning, and null is the usual answer in other kinds of battle, so it
        // doubles as the test for the mode.
        RaidContext* GetRaidContext() const override { return battleCtx->raidCtx.get(); }
        GuildwarBattleCtx* GetGuildwarContext() const override { return battleCtx->guildwarCtx.get(); }
        ArenaBattleCtx* GetArenaBattleContext() const override { return battleCtx->arenaCtx.get(); }
        LostTowerBattleCtx* GetLostTowerBattleContext() const override { return battleCtx->lostTowerCtx.get(); }
        void ApplyGuildwarSpotHpChange(const GuildwarSpotDataChange& spotChange, bool byNoti) override;

        bool IsCutScenePermitted() const override { return _isCutScenePermitted; }
        bool CheckBattleFirstCutScene() const override;
        void SetBattleFirstCutScene() override;
        void PlaySkillVisual(IActor& actor, const std::string& skillVisualName) override;
        void ShowHideAllTargetEffects(bool show) override;

        void DestroySimul() override;

    private:
        // BattleSimulator.cpp
        void InitStage();
        void InitParties();
        void InitOptions();
        void LoadScenario();
        void InitRooms();
        void EnterState(BattleState newState);
        int FindLeaderIdx(const IBattleHeroes::Party& party) const;
        void SetPlaybackSpeed(Actor* exceptActor, float speed);
        void KillAlliesWithoutParty(const IActor& deadActor);
        int GetBossKey() const;

        // BattleTick.cpp
        bool UpdateTimes(float step);
        bool IsPlaying(const Actor& actor) const;
        bool HasDeadActors() const;
        void UpdateDamageReport(float deltaTime);
        void UpdateActors(float deltaTime, bool playTimeUpdated);
        void UpdateProjectiles(float deltaTime);
        void RemoveDestroyedActors();
        void AdvanceState();
        void UpdateScenario(bool playTimeUpdated);
        void TestTimeouts();
        bool AwaitsDeadEnemies() const;

        // BattleRooms.cpp
        bool UseWave() const { return _waveCnt > 1; }
        void MoveRoomOrNextWave();
        void EnterMoveRoom();
        void InitTimeouts();
        float GetRoomTimeout() const;
        int CountEnemyDefs() const;
        void EnterCombat();
        const Beacon* FindStandBeacon(const Actor& actor) const;
        void SendToStandPosition(Actor& actor);
        void WalkOnAfterHold();
        void UpdateOnMoveRoom();
        void UpdateActorOnMoveRoomState(Actor& actor);
        void CleanRoomBattle(bool isFinalRoom);
        bool AllSpawnedActorsHasReachedGoal(ActorSpawnMoment moment) const;
        bool AllActorsSpawned(ActorSpawnMoment moment) const;
        bool HasTargetableEnemies() const;
        void ResetForcesActorDefTempValues();

        // RoomSpawns.cpp
        using AnyOrOneMoment = std::optional<ActorSpawnMoment>;    // none: whatever moment a force waits for
        void SpawnRoomActorsNoDelay(int roundOrWaveIdx, AnyOrOneMoment moment);
        void SpawnRoomActorsWithDelay();
        bool EntersNow(const TS::Force& force, int round, AnyOrOneMoment moment) const;
        void SpawnParty(TS::Force& force);
        std::string GetMainSpawnName(int slotIdx) const;
        void SpawnAtOnce(size_t forceIdx, size_t defIdx, int round);
        void SpawnLate(TS::ActorDef& def, size_t defIdx, std::shared_ptr<BattleCharacterInfo> enemy);
        bool SpawnEnemyOrScenarioActor(TS::ActorDef& def, size_t defIdx, std::shared_ptr<BattleCharacterInfo> enemy);
        void ApplyBossActorDef();

        // BattleOutcome.cpp
        int ComputeVictoryStarCnt() const;
        bool TestStarCondition(int idx, StarAcquisitionCondition condType, const std::vector<std::string>& condArgs) const;
        void EnterBattleSemiFinished();
        void EnterBattleFinished2();
        void WriteResults();

        // BattlePools.cpp
        void PreCreateActors();
        int GetPoolSizeForModel(const std::string& poolKey) const;
        void AddToActorPool(const std::string& poolKey, Actor& actor);
        // Null when the pool has nothing that fits; CreateActor then turns to MakeActor, which
        // gives a reference and so has no such case.
        Actor* AcqureActorFromPool(const std::string& poolKey, TeamType team, int partyIdx);
        Actor& MakeActor(const CharacterDef& charDef, const CostumeItemDef* costumeDef);
        void InitEnemyActorPoolActorsForNextRound();
        void PreloadSkillSfxes(const Actor& actor);
        void RemoveActor(Actor& actor);
        void RemoveCoolMgr(TeamType team, int actorId);
        // Two tables serve for more than two teams: whatever is not Ally shares the enemies' one.
        // RemoveCoolMgr takes a team too, and has to be given the one the manager was made under.
        CoolManagers& GetCoolManagers(TeamType team) { return team == TeamType::Ally ? _allyCoolManagers : _enemyCoolManagers; }

        // BattleSpawns.cpp
        std::shared_ptr<SkillCoolManager> MakeCoolManager(TeamType team, int actorId);
        void WelcomeActor(Actor& actor, const std::string& spawnSfx);
        // Not a mere query, which is why it is not const: it can raise the enemies' counter or
        // take the place away from an ally. Call it once per spawn.
        int DeterminePartyIdx(const TS::ActorDef& actorDef, const CharacterDef& charDef, bool isMainParty, int indexInForce);

        // BattleCommands.cpp
        void DoCreateActor(const CmdCreateActor& cmd);
        void Order(int actorId, const Cmd& cmd);
        void DoUseSkill(const CmdUseSkill& cmd);
        void DoReserveSkill(const CmdReserveSkill& cmd);

        // BattleRevival.cpp
        std::vector<ReviveInfo>& GetRevivables(TeamType team)
        {
            // Split like the cool managers: Ally has a list of its own, any other team uses the
            // enemies' one. The reference is to the list itself, so changes to it last.
            return team == TeamType::Ally ? _allyCanReviveInfos : _enemyCanReviveInfos;
        }
        bool IsAwaitingRevival(int actorId) const;
        bool IsRevivable(const ReviveInfo& info) const;
        void ReviveInstantly(Actor& deadActor);
        BeaconPos GetRevivalPlace(const ReviveInfo& info, const Actor& caster) const;
        void MakeImmortal(Actor& actor, const SkillDef& revivingSkill);
        void ReviveActorWithReviveInfo(
            const ReviveInfo& info, Actor& caster, const SkillDef& skillDef, int skillLv, bool showCastingSfx);
        void UpdateCoolTimeForRevivableList(const std::vector<ReviveInfo>& infos, float deltaTime);

        // BattlePassives.cpp
        void ApplyInitialPassiveSkill(Actor& actor, bool isEntrance);
        bool IsPassiveExchangeConditionMatchForHeadSkill(const SkillDef& skillDef) const;
        void TryUsePassiveSkill(Actor& actor, const SkillDef& skillDef);
        void CastNow(Actor& actor, const SkillDef& skillDef);
        const GuardianDef* FindEnemyGuardian() const;
        void ApplyGuardianPassiveSkill(const GuardianDef& guardianDef, Actor& actor);
        void InitGuardianSkill();
        void SetGuardianMP(int value);

        // BattleModes.cpp
        void PrepareGuildwar();
        void EnableSiegeWeapon(const std::string& actorName, int siegeItemId);
        void CreatePathTiles();
        void ApplyGuildwarBuff(Actor& actor);
        void SendRaidDamage(RaidContext& raidCtx);
        void OnRaidReply(const IBattleRequests::RaidReply& reply, int64_t sentDamage);
        bool HandleRaidError(RaidContext& ctx, int errorCode);
        void SendGuildwarDamage(GuildwarBattleCtx& ctx);
        void OnGuildwarReply(const GuildwarSpotDataChange* spotChange, int64_t sentDamage);
        bool HandleGuildwarError(int errorCode);
        void SyncGuildwarBossHp(Actor& boss, int64_t damage, int64_t serverHp, const GuildwarSpotDataChange& spotChange);
        void RaiseSpotLevel(GuildwarBattleCtx& ctx, const GuildwarSpotDataChange& spotChange);
        void ApplyGwarBossMaxHpChanged();

        // CombatLog.cpp
        void CreateCombatLog();
    };

}
