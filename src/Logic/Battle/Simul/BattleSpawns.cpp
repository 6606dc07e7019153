/*
 * Turns a wish for an actor into an actor on the field, and answers where things stand in a room.
 * The spawn functions each find a place and a character, fill an ActorSpawn and hand it to
 * CreateActor, which takes an actor from the pool or makes one, initialises it, lists it,
 * announces it and gives it a mover and an AI. Back in the spawn function follows what ActorSpawn
 * does not carry, such as force, goal, owner and life time. WelcomeActor comes last where it is
 * used, because it reads flags that the earlier steps may set. Null means that nobody came.
 */
#include "DB/CharacterDB.h"
#include "DB/NpcDB.h"
#include "DB/SkillDef.h"
#include "Engine/Scene/Object.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Math/QvUtilRules.h"
#include "Framework/Text/Format.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Actor/ActorAI.h"
#include "Logic/Battle/Actor/Beacon.h"
#include "Logic/Battle/Move/ActorMover.h"
#include "Logic/Battle/Move/NavMeshUtil.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/Battle/Skill/BattleUtil.h"
#include "Logic/Battle/Skill/SkillCoolManager.h"

#include <algorithm>

namespace GameLogicInternal {

    using QvUtil::SafePercentMul;

    // The actor limit is tested with "more than": with 500 in the list one more is still made,
    // with 501 the next is refused. The other number refuses nothing, it just brings a line in the
    // log.
    static constexpr size_t maxActorCnt = 500, manyCoolManagers = 100;

    // ---- The common road ----

    static std::unique_ptr<ActorAI> MakeAI(AIType type, Actor& actor, int defaultSkillId)
    {
        // A type without a case leaves the actor with no AI at all. Whoever adds an AIType that
        // should act has to add it here.
        switch (type) {
        case AIType::Default: return std::make_unique<ActorAI>(actor, defaultSkillId);
        case AIType::EscortAttack: return std::make_unique<EscortAttackAI>(actor, defaultSkillId);
        case AIType::GimmickDefault: return std::make_unique<SkillGimmickAI>(actor, defaultSkillId);
        case AIType::Summon: return std::make_unique<SummonAI>(actor, defaultSkillId);
        default: return nullptr;
        }
    }

    // Both kinds of actor, pooled and new, run through the same steps, so whatever a pooled one
    // must not keep from its former use has to be set anew on this road.
    Actor* BattleSimulator::CreateActor(const ActorSpawn& spawn)
    {
        // Comes before the id, the pool and the cool manager are touched, so a refusal leaves
        // nothing behind.
        if (_totalActors.size() > maxActorCnt) {
            QvDebug::Warning("너무 많은 액터가 생성되었습니다");
            return nullptr;
        }
        const CharacterDef& charDef = *spawn.charDef;
        // Drawn for pooled actors too: an id belongs to one stay on the field and not to the
        // object. Somebody who remembers an old id does not meet the new user of the same object.
        const int actorId = _actorIdGen++;
        const std::string poolKey = GetPoolKey(charDef, spawn.costumeDef);
        // Hidden characters go past the pool even when they have a key.
        const bool mayPool = !poolKey.empty() && !Has(charDef.flags, CharacterFlags::IsHidden);
        Actor* const pooled = mayPool ? AcqureActorFromPool(poolKey, spawn.team, spawn.partyIdx) : nullptr;
        Actor& actor = pooled ? *pooled : MakeActor(charDef, spawn.costumeDef);

        // The manager is made in this expression only if none was given, so an actor with a
        // manager of its own adds nothing to the team's table.
        ActorInit init{.coolMgr = spawn.coolMgr ? spawn.coolMgr : MakeCoolManager(spawn.team, actorId),
            .isNpc = spawn.isNpc,
            .actorId = actorId,
            .teamType = spawn.team,
            .position = spawn.position,
            .heading = spawn.heading,
            .charDef = &charDef,
            .skillLvs = spawn.skillLvs,
            .externalStat = spawn.externalStat,
            .lv0 = spawn.lv,
            .grade = spawn.grade,
            .partyIdx = spawn.partyIdx,
            .costumeDef = spawn.costumeDef,
            .externalBuff = spawn.externalBuff,
            .revived = spawn.revived};
        // Has to come before Init, which receives the stats. It changes the copy in init, so the
        // caller's ActorSpawn can be used again.
        if (spawn.isNpc)
            BattleUtil::AddNpcStats(init.externalStat, spawn.lv);
        actor.Init(init);
        actor._debugName = spawn.debugName;
        if (charDef.cnbt != CNBTTeamFlags::None)
            actor.SetCNBTFlag(CNBTFlags::Static, charDef.cnbt);
        actor._actorNo = spawn.actorNo;
        // Both parts are needed: a numbered actor in an ordinary stage is not marked, nor is an
        // actor without a number in a raid.
        actor._isBigSizeBoss = spawn.actorNo >= 1 && (battleCtx->raidCtx || battleCtx->guildwarCtx);

        // The actor enters the lists before it gets a target and before it is announced, so those
        // who hear the message already find it there.
        AddUnit(actor);
        if (spawn.initialTarget)
            SetAttackTarget(actor, spawn.initialTarget);
        if (spawn.proxy)
            actor._proxy = spawn.proxy;
        // The mover and the AI are set further down. A listener must not count on either of them
        // yet.
        Raise(GMActorCreated{.actor = &actor});

        actor.RestoreMoveSpeed();
        // Make may give nothing, hence the test below. An actor without a mover is a regular case.
        actor._mover = ActorMover::Make(spawn.moveType == MoveType::Invalid ? charDef.move : spawn.moveType, actor);
        // Holds the actor by reference. The mover is stored in that same actor, which is why the
        // callback may do so.
        if (actor._mover)
            actor._mover->onMoveComplete = [&actor](Actor* goal, bool goalReached) { actor.OnMoveComplete(goal, goalReached); };
        actor._AI = MakeAI(spawn.aiType == AIType::Invalid ? charDef.ai : spawn.aiType, actor, spawn.defaultSkillId);
        if (!actor._statusEffects.empty())    // kept through a revival: they count again
            actor.OnAddOrRemoveStatusEffect();
        return &actor;
    }

    // The table and the actor share the manager. A manager already entered under the same id would
    // be replaced; the running ids prevent that.
    std::shared_ptr<SkillCoolManager> BattleSimulator::MakeCoolManager(TeamType team, int actorId)
    {
        const auto coolManager = std::make_shared<SkillCoolManager>();
        CoolManagers& ofTeam = GetCoolManagers(team);
        ofTeam[actorId] = coolManager;
        if (ofTeam.size() > manyCoolManagers)
            QvDebug::Log(Format("Too many {0} CoolManagers created.", team == TeamType::Ally ? "Ally" : "enemy"));
        return coolManager;
    }

    // Whoever joins a fight gets what everybody's passive skills gave when it began.
    void BattleSimulator::WelcomeActor(Actor& actor, const std::string& spawnSfx)
    {
        // Without a model there is nothing to show an effect on, and an empty name means that the
        // caller wants none.
        if (!spawnSfx.empty() && !actor._charDef->model.empty() && !cheats.turnOffBattleSfx)
            actor.ShowSpawnEffect(spawnSfx);
        // Before the combat begins nothing is to be done, since the exchange at its beginning
        // reaches those present. An actor that still carries UntilReachGoal is passed over here.
        if (_state == BattleState::Combat && !Has(actor._cnbtFlags, CNBTFlags::UntilReachGoal))
            ExchangePassiveSkills(false, &actor);
    }

    static bool IsNpc(const CharacterDef& charDef) { return charDef.charType == CharacterType::NPC; }

    // ---- Actors of the scenario ----

    // The level and the values that the scenario gives go before those of the table.
    static CharacterDef GetScenarioCharDef(const TS::ActorDef& def, StageDifficultyType difficulty)
    {
        // The scenario's value has 64 bits and the character's hp is an int. The limit keeps the
        // conversion in range: 3,000,000,000 would not fit and becomes 100,000,000.
        constexpr int64_t maxHp = 100'000'000;
        // A clone, because the changes below must not reach the table that other actors read.
        CharacterDef charDef = CharacterDB::Get().GetDef(def.GetCharIdForDifficulty(difficulty)).Clone();
        charDef.nameKey = def.GetCharNameForDifficulty(difficulty);
        charDef.SetName({});
        // A value above 0 replaces the table's and makes the addition void; otherwise the addition
        // counts. With 3000 in the table and hpAdd 500, an hp of 0 gives 3500, while an hp of 8000
        // gives 8000. Attack and defence follow the same rule.
        charDef.hp = def.hp > 0 ? int(std::min(def.hp, maxHp)) : charDef.hp + def.hpAdd;
        charDef.atk = def.atk > 0 ? def.atk : charDef.atk + def.atkAdd;
        charDef.def = def.def > 0 ? def.def : charDef.def + def.defAdd;
        return charDef;
    }

    static int GetLevel(const TS::ActorDef& def, StageDifficultyType difficulty)
    {
        // The list is indexed by difficulty and may be shorter than the number of difficulties.
        // With levels 10 and 20, difficulty 1 gives 20 and difficulty 2 falls back to def.lv.
        return def.lvs && size_t(difficulty) < def.lvs->size() ? (*def.lvs)[size_t(difficulty)] : def.lv;
    }

    Actor* BattleSimulator::SpawnScenarioActor(TS::ActorDef& actorDef, const CostumeItemDef* costumeDef, int indexInForce,
        const TS::LocationDef& spawnLoc, const TS::LocationDef* goalLoc, bool isMainParty, const std::string& spawnSfx)
    {
        Vec3 position;
        float heading = 0;
        // First of all, so that without a place no definition is kept and no party place is given
        // away.
        if (!BattleUtil::DetermineSpawnLocation(*this, spawnLoc, position, heading))
            return nullptr;
        const TS::Force& force = *actorDef.force;
        // The clone would end with this function, while the actor goes on using its definition.
        // KeepDef makes it last as long as the battle.
        const CharacterDef& charDef = KeepDef(GetScenarioCharDef(actorDef, _difficulty));
        const int partyIdx = DeterminePartyIdx(actorDef, charDef, isMainParty, indexInForce);
        Actor* const actor = CreateActor({.team = force.team,
            .position = position,
            .heading = heading,
            .isNpc = IsNpc(charDef),
            .charDef = &charDef,
            .costumeDef = costumeDef,
            .lv = GetLevel(actorDef, _difficulty),
            .actorNo = actorDef.actorNo,
            .debugName = charDef.nameKey,
            .partyIdx = partyIdx});
        if (!actor)
            return nullptr;
        // For an actor that enters with part of its HP gone. The maximum is set first, so that the
        // current value is measured against it. It is actorDef.hp itself, not the value that
        // GetScenarioCharDef has limited.
        if (actorDef.currHp > 0) {
            actor->ChangeBaseMaxHP(actorDef.hp, false);
            actor->ChangeHP(actorDef.currHp);
        }
        actor->_force = actorDef.force;
        // Drops are given to enemies who belong to a round or have a number; others, such as
        // reinforcements bound to no round, carry none.
        if (force.team == TeamType::Enemy && (force.spawnRoundId != BattleRoundId::Invalid || actorDef.actorNo >= 1))
            actor->dropBoxInfo = actorDef.dropBoxInfo;
        // The nearest word counts: the caller's goal, then the actor's own, then that of its
        // force. With none of the three it gets no order to walk.
        const TS::LocationDef* const ownGoal = actorDef.goalPos ? actorDef.goalPos.get() : force.goalPos.get();
        if (goalLoc || ownGoal)
            BattleUtil::SetGoalLocation(*this, *actor, goalLoc ? *goalLoc : *ownGoal, [](Actor&) {});
        ApplyGuildwarBuff(*actor);
        WelcomeActor(*actor, spawnSfx);
        return actor;
    }

    // Gives the place in the party, or -1 for none. Enemies are numbered on by a counter, allies
    // get the index they have in their force, and only the main party may push somebody out of a
    // place.
    int BattleSimulator::DeterminePartyIdx(
        const TS::ActorDef& actorDef, const CharacterDef& charDef, bool isMainParty, int indexInForce)
    {
        const TS::Force& force = *actorDef.force;
        const bool isBoundToRound = force.spawnRoundId != BattleRoundId::Invalid;
        // Tested before anything is counted, so actors without a model or a team use up no number.
        if (charDef.model.empty() || force.team == TeamType::None)
            return -1;
        // Counts up first: with the maximum at 2 the newcomer becomes 3. Nothing is given back
        // here when an enemy dies, so numbers are not used twice.
        if (force.team == TeamType::Enemy)
            return isBoundToRound || Has(force.flags, TS::ForceFlags::SetPartyIdx) ? ++_enemyPartyIdxMax : -1;

        const Actors& allies = _teamActors[int(TeamType::Ally)];
        const auto holder = std::ranges::find(allies, indexInForce, &Actor::_slotIdx);
        // The main party owns its places. If a guest holds place 2 and the party's own member with
        // index 2 arrives, the guest goes to -1 and the member gets 2.
        if (isMainParty) {
            if (holder != allies.end())
                (*holder)->_slotIdx = -1;
            return indexInForce;
        }
        // Everybody else has to be content with a free place, and gets one only if the force
        // belongs to a round.
        return isBoundToRound && holder == allies.end() ? indexInForce : -1;
    }

    // ---- Heroes ----

    Actor* BattleSimulator::SpawnCharacterActor(
        const BattleCharacterInfo& hero, int indexInForce, const std::string& beaconFullName, TS::Force* force, TeamType team)
    {
        const CharacterDef& charDef = CharacterDB::Get().GetDef(hero.charId);
        const BeaconPos place = GetBeaconPos(beaconFullName);
        // A copy, because the buffs of the buildings are added to it below. Added to the hero's
        // own data, they would count again at each further spawn.
        ExternalStat externalStat = hero.externalStat;
        const std::vector<int>& ofBuildings = battleCtx->buildingBuff;
        // Runs to the end of the shorter of the two, so buildings with more values than there are
        // options do not write past the array.
        if (team == TeamType::Ally)
            for (size_t i = 0; i < std::min(ofBuildings.size(), std::size(externalStat.opts)); i++)
                externalStat.opts[i] += ofBuildings[i];
        // Points straight at the table's definition, which needs no KeepDef since nothing in it is
        // changed. A hero on another side than the allies' gets -1 and no party place.
        Actor* const actor = CreateActor({.team = team,
            .position = place.pos,
            .heading = place.heading,
            .isNpc = IsNpc(charDef),
            .charDef = &charDef,
            .costumeDef = hero.costumeDef,
            .skillLvs = hero.skillLvs,
            .externalStat = std::move(externalStat),
            .lv = hero.lv,
            .grade = hero.grade,
            .debugName = charDef.nameKey,
            .partyIdx = team == TeamType::Ally ? indexInForce : -1,
            .externalBuff = hero.externalBuff});
        if (!actor)
            return nullptr;
        actor->_force = force;
        ApplyGuildwarBuff(*actor);
        WelcomeActor(*actor, {});
        return actor;
    }

    Actor* BattleSimulator::SpawnCustomEnemyActor(const BattleCharacterInfo& info, int partyIdx, const TS::LocationDef& spawnLoc,
        const TS::LocationDef* goalLoc, TS::Force* force, const std::string& spawnSfx)
    {
        // Just the name of the location is used below, and only a beacon can be found by it.
        if (spawnLoc.type != TS::LocationType::Beacon) {
            QvDebug::Error("BattleSimulator.SpawnCustomEnemyActor() only support 'Beacon' type as Spawn LocationType.");
            return nullptr;
        }
        const CharacterDef& charDef = CharacterDB::Get().GetDef(info.charId);
        const BeaconPos place = GetBeaconPos(spawnLoc.name);
        Actor* const actor = CreateActor({.team = TeamType::Enemy,
            .position = place.pos,
            .heading = place.heading,
            .isNpc = IsNpc(charDef),
            .charDef = &charDef,
            .costumeDef = info.costumeDef,
            .skillLvs = info.skillLvs,
            .externalStat = info.externalStat,
            .lv = info.lv,
            .grade = info.grade,
            .debugName = charDef.nameKey,
            .partyIdx = partyIdx,
            .externalBuff = info.externalBuff});
        if (!actor)
            return nullptr;
        actor->_force = force;
        // Without a goal, or with a name that no beacon bears, the actor stays where it came in
        // and no error is raised here.
        if (const Beacon* const goal = goalLoc ? FindBeacon(goalLoc->name) : nullptr) {
            const BeaconPos goalPlace = goal->GetBeaconPos();
            actor->SetMoveGoalPos(
                goalPlace.pos, goalPlace.heading, true, [](Actor&) {}, goalLoc->name);
            // Has to be done before WelcomeActor, which decides by _cnbtFlags whether the passive
            // skills are exchanged now.
            actor->SetInitialCNBT();
        }
        ApplyGuildwarBuff(*actor);
        WelcomeActor(*actor, spawnSfx);
        return actor;
    }

    // ---- Whom skills call ----

    Actor* BattleSimulator::SpawnNpcActor(Actor& caster, const TS::LocationDef& spawnLoc, const TS::LocationDef* goalLoc,
        const SpawnNpcActorParam& param, const std::string& spawnSfx, ActorCallback onReachGoal)
    {
        Vec3 position;
        float heading = 0;
        if (!BattleUtil::DetermineSpawnLocation(*this, spawnLoc, position, heading))
            return nullptr;
        // FindDef answers null for an unknown id, so a wrong number in a skill costs a log entry
        // and not the battle.
        const CharacterDef* const charDef = NpcDB::Get().FindDef(param.npcId);
        if (!charDef) {
            QvDebug::Error(Format("There is no character {0} to call.", param.npcId));
            return nullptr;
        }
        Actor* const actor = CreateActor({.team = caster._teamType,
            .position = position,
            .heading = heading,
            .isNpc = true,
            .charDef = charDef,
            .lv = caster._lv0,
            .grade = caster._grade,
            .debugName = charDef->nameKey});
        if (!actor)
            return nullptr;
        actor->_ttl = float(param.timeoutSec);
        actor->_summonLifeType = SummonLifeType::DecayOnTimeout;
        actor->_ownerActor = &caster;
        // Follows CreateActor, so these values take the place of those from the NPC's own
        // definition. With atk.live at 400, an atkPer of 50 asks for 200.
        actor->ChangeBaseMaxHP(SafePercentMul(caster.maxHp, param.hpPer), true);
        actor->atk.ChangeBaseVal(SafePercentMul(caster.atk.live, param.atkPer));
        actor->def.ChangeBaseVal(SafePercentMul(caster.def.live, param.defPer));
        if (goalLoc) {
            BattleUtil::SetGoalLocation(*this, *actor, *goalLoc, std::move(onReachGoal));
        } else {
            // The two variables are used again: they held the place of entry, which CreateActor
            // has already taken, and now hold the goal. The callback is moved in just one of the
            // two branches, so it is not used after the move.
            BattleUtil::GetTeamRandomPosForNpcActor(actor->_teamType, GetRoomIdx(), position, heading);
            actor->SetMoveGoalPos(position, heading, true, std::move(onReachGoal));
            actor->SetInitialCNBT();
        }
        WelcomeActor(*actor, spawnSfx);
        return actor;
    }

    // Does not go through WelcomeActor, so a summon that comes during a fight gets no exchange of
    // passive skills here. Level and grade come from the caller and not from the owner.
    Actor* BattleSimulator::SpawnSummonActor(
        Actor& owner, const CharacterDef& charDef, Vec3 position, float heading, int lv, int grade, int ttl)
    {
        Actor* const actor = CreateActor({.team = owner._teamType,
            .position = position,
            .heading = heading,
            .isNpc = owner._isNpc,
            .charDef = &charDef,
            .lv = lv,
            .grade = grade,
            .debugName = charDef.nameKey,
            .aiType = AIType::Summon});
        if (!actor)
            return nullptr;
        // Sets the life time and its kind together. With a ttl of 0 neither is touched.
        if (ttl >= 1) {
            actor->_ttl = float(ttl);
            actor->_summonLifeType = SummonLifeType::GimmickStyle;
        }
        actor->_force = owner._force;
        actor->_ownerActor = &owner;
        if (!actor->GetModelNameKey().empty())
            actor->ShowSpawnEffect("Spawn");
        return actor;
    }

    // A thing that is nobody, but can cast.
    static CharacterDef MakeBareGimmickDef(float radius)
    {
        // Starts from an empty definition, so it has no model and its own values stay at their
        // defaults. It stands still, because its move type is None and not Invalid, and the flags
        // in cnbt make CreateActor set its static flags.
        CharacterDef charDef;
        charDef.id = -1;
        charDef.move = MoveType::None;
        charDef.ai = AIType::GimmickDefault;
        charDef.radius = radius;
        charDef.cnbt = CNBTTeamFlags::StaticAll;
        return charDef;
    }

    // A snapshot: a gimmick strikes with what its caster had when it was made, and later buffs on
    // the caster do not reach it. HP is not among the copied values.
    static void CopyFightingStats(const Actor& from, Actor& to)
    {
        // The list is kept by hand. A rate added to ActorRates reaches gimmicks only when it is
        // entered here too.
        static constexpr int ActorRates::*rates[] = {&ActorRates::_caCritRate, &ActorRates::_taCritRate, &ActorRates::_hitRate,
            &ActorRates::_dodgeRate, &ActorRates::_dodgeAddOver, &ActorRates::_taPDmgIncAdd, &ActorRates::_taPDmgIncMul,
            &ActorRates::_taPDmgDecAdd, &ActorRates::_taPDmgDecMul, &ActorRates::_taMDmgIncAdd, &ActorRates::_taMDmgIncMul,
            &ActorRates::_taMDmgDecAdd, &ActorRates::_taMDmgDecMul, &ActorRates::_caDmgIncAdd, &ActorRates::_caDmgIncMul,
            &ActorRates::_caDmgDecAdd, &ActorRates::_caDmgDecMul, &ActorRates::_caCritDmgMul, &ActorRates::_taCritDmgMul,
            &ActorRates::_ccResist, &ActorRates::_mpAdd, &ActorRates::_mpMul, &ActorRates::_reflectAdd, &ActorRates::_reflectMul};
        for (int ActorRates::*const rate : rates)
            to.*rate = from.*rate;
        to.atk = from.atk;
        to.def = from.def;
        to._curativeStat = from._curativeStat;
        to._recoveryStat = from._recoveryStat;
    }

    Actor* BattleSimulator::CreateGimmickActor(Actor* caster, int charId, Actor& baseActor, bool bindToBaseActor, int gimSkillId,
        float gimmickTTL, Actor* defaultTarget, int castingSkillLv)
    {
        constexpr float usualTTL = 10, gap = 0.1f;
        if (!caster)
            return nullptr;
        Vec3 position = baseActor._position;
        const CharacterDef* charDef = nullptr;
        // A bare gimmick bound to an actor takes over that actor's radius; an unbound one is a
        // point. Either stands exactly where the base actor is.
        if (charId == -1) {
            charDef = &KeepDef(MakeBareGimmickDef(bindToBaseActor ? baseActor.GetRadius() : 0));
        } else {
            charDef = &CharacterDB::Get().GetDef(charId);
            // A real character would stand inside the base actor, so it is put beside it. With
            // radii of 1.0 and 0.5 the distance asked for is 1.6, the gap included.
            if (!bindToBaseActor)
                position = NavMeshUtil::FindNearPosition(position, baseActor.GetRadius() + charDef->radius + gap, 0, 360, gap);
        }
        // Needed for the debug name alone. A skill the caster does not have shows up as "N/A" and
        // does not stop the gimmick.
        const SkillDef* const skillDef = caster->FindSkillDef(gimSkillId);
        // The level is that of the skill being cast, not that of the caster, and the grade stays
        // 0. The places in the name are numbered, so the order of the arguments is not that of the
        // text.
        Actor* const actor = CreateActor({.team = caster->_teamType,
            .position = position,
            .heading = baseActor._heading,
            .isNpc = caster->_isNpc,
            .charDef = charDef,
            .lv = castingSkillLv,
            .debugName = Format("기믹 on '{2}' (by '{0}', Skill:{1})", caster->_debugName, skillDef ? skillDef->Name() : "N/A",
                baseActor._debugName),
            .initialTarget = defaultTarget,
            .defaultSkillId = gimSkillId});
        if (!actor)
            return nullptr;
        // After CreateActor, because Init has by then given the actor the values of its
        // definition, and the caster's have to replace them.
        CopyFightingStats(*caster, *actor);
        actor->_ttl = gimmickTTL == 0 ? usualTTL : gimmickTTL;
        actor->_summonLifeType = SummonLifeType::GimmickStyle;
        actor->isGimmick = true;
        // The location is taken over at once, so that a bound gimmick is in its place before
        // anybody asks for it.
        if (bindToBaseActor) {
            actor->_boundActor = &baseActor;
            actor->CopyLocationFromBoundActor();
        }
        actor->_ownerActor = caster;
        return actor;
    }

    IActor* BattleSimulator::CreateSkillTestActor(TeamType team, const std::string& name, const CharacterDef& charDef, int lv,
        const std::string& beaconName, int partyIdx, ActorProxy* proxy)
    {
        // Needs its name: it has to live until the return so that the draws made in CreateActor
        // fall under it. A nameless temporary would end at the semicolon.
        const BattleRandom::Scope draws(_random);
        const Beacon* const beacon = FindBeacon(_roundIdx, beaconName);
        if (!beacon) {
            QvDebug::Log("Invalid beacon name: " + beaconName);
            return nullptr;
        }
        return CreateActor({.team = team,
            .position = NavMeshUtil::SamplePosition(beacon->GetPos(), 1),
            .heading = beacon->_heading,
            .charDef = &charDef,
            .lv = lv,
            .debugName = name,
            .partyIdx = partyIdx,
            .proxy = proxy});
    }

    // ---- Places ----

    Beacon* BattleSimulator::FindBeacon(int roundIdx, const std::string& name) const
    {
        // With 3 rooms, round index 5 searches room 2.
        return Beacon::FindBeacon(roundIdx % _roomCnt, name);
    }

    Beacon* BattleSimulator::FindBeacon(const std::string& fullName) const
    {
        std::string name;
        const int roomIdx = BeaconUtil::ParseBeaconFullName(fullName, name);
        // -1 means that the name carries no room. A room given in the name is taken as it is,
        // without wrapping, so it may also point to another room than the current one.
        return roomIdx == -1 ? FindBeacon(_roundIdx, name) : Beacon::FindBeacon(roomIdx, name);
    }

    Ref<Object> BattleSimulator::GetBeaconTransform(const std::string& fullName) const
    {
        const Beacon* const beacon = FindBeacon(fullName);
        // Empty when there is no such beacon; the caller has to test it.
        return beacon ? Ref<Object>(&beacon->GetObject()) : Ref<Object>();
    }

    BeaconPos BattleSimulator::GetBeaconPos(const std::string& fullName) const
    {
        const Beacon* const beacon = FindBeacon(fullName);
        if (!beacon) {
            QvDebug::Assert(false, "Invalid beacon name: " + fullName);
            return {};
        }
        // The height and the exact spot come from the navigation mesh near the beacon, so an actor
        // put there can walk. The heading is the beacon's own.
        return {NavMeshUtil::SamplePosition(beacon->GetPos(), 1), beacon->_heading};
    }

    Beacon* BattleSimulator::GetCenterBeacon() const
    {
        // The order matters: "PartySkill" only stands in for a room that has no "Center".
        for (const char* name : {"Center", "PartySkill"})
            if (Beacon* beacon = FindBeacon(_roundIdx, name))
                return beacon;
        // Serves for the message alone. The manager is tested first, because this may be asked
        // when no manager exists.
        const RoomFlow* const flow = BeaconManager::Instance ? BeaconManager::Get().GetActiveRoomFlow() : nullptr;
        QvDebug::Error(flow ? "Cannot find the Center Beacon for the RoomFlow: " + flow->name : "Cannot find the Center Beacon.");
        return nullptr;
    }

    void BattleSimulator::SetActorPosition(const std::string& actorName, const std::string& beaconFullName)
    {
        // An unknown name is passed over in silence. The search finds the living, so a dead actor
        // is not moved.
        if (Actor* const actor = FindActorByName(actorName)) {
            const BeaconPos place = GetBeaconPos(beaconFullName);
            actor->SetPosition(place.pos, place.heading);
        }
    }

    bool BattleSimulator::IsPositionInBattleArea(Vec3 position) const
    {
        // The inverse matrix brings the point into the frame of the centre beacon, so a turned
        // room needs no special care. In a room of 20 by 12, a local point with x 9 and z -5 is
        // inside, while z 7 lies beyond the half depth of 6. The edge belongs to the area, and
        // height does not count.
        const Vec3 place = _centerBeaconInvMatrix.Point(position);
        const Vec2 size = settings.GetRoomSize(_roomCameraName);
        return std::abs(place.x) <= size.x / 2 && std::abs(place.z) <= size.y / 2;
    }

}
