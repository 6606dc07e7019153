/*
 * Decides who enters a room or wave, and when. SpawnRoomActorsNoDelay brings the forces due at a
 * given moment, and SpawnRoomActorsWithDelay, called on each tick, brings those whose delay has
 * run out. Both ask EntersNow, and autoSpawned on a definition keeps the late path from bringing
 * an actor twice. Heroes of an opposing player can replace scenario enemies. ApplyBossActorDef
 * writes level and HP into the definitions, so it must run before the bosses spawn to have an
 * effect.
 */
#include "DB/CharacterDef.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/ModeContexts.h"
#include "Logic/Battle/Simul/BattleSimulator.h"

namespace GameLogicInternal {

    static const std::string spawnSfx = "Spawn";

    // The hero of an opposing player that takes the place of an actor which the scenario names. `round` is that of a room, or
    // the wave within it.
    static std::shared_ptr<BattleCharacterInfo> GetCustomEnemy(
        const BattlePlayerInfo* party, size_t forceIdx, int round, size_t defIdx)
    {
        // Only the force right after the round's number is replaced: in round 0 that is force 1.
        // Other forces get null and keep their scenario actors.
        const bool takesParty = party && int(forceIdx) == round + 1;
        return takesParty && defIdx < party->chars.size() ? party->chars[defIdx] : nullptr;
    }

    // Some modes carry HP from battle to battle: a hero without any left stays away.
    static bool IsDefeated(const BattleCharacterInfo& hero) { return hero.externalBuff && hero.externalBuff->hpPer == 0; }

    bool BattleSimulator::EntersNow(const TS::Force& force, int round, AnyOrOneMoment moment) const
    {
        // The main party enters only at the start, while both the given round and _roundIdx are 0
        // or less. Other forces need an exact match. An empty moment accepts every moment.
        const bool isItsRound = force.isMainParty ? round <= 0 && _roundIdx <= 0 && force.spawnRoundId != BattleRoundId::Invalid
                                                  : int(force.spawnRoundId) == round;
        return isItsRound && (!moment || *moment == force.spawnMoment);
    }

    void BattleSimulator::SpawnRoomActorsNoDelay(int roundOrWaveIdx, AnyOrOneMoment moment)
    {
        // The scenario and the size of its list are tested at each turn, since a spawn may change
        // both.
        for (size_t i = 0; _sss && i < _sss->_forces.size(); i++) {
            TS::Force& force = *_sss->_forces[i];
            if (!EntersNow(force, roundOrWaveIdx, moment))
                continue;
            // A main party set to manual is placed by its definitions, like any other force, and
            // not from the player's chosen heroes.
            if (force.isMainParty && !force.mainPartyManual)
                SpawnParty(force);
            else
                for (size_t d = 0; d < force.actorDefs.size(); d++)
                    SpawnAtOnce(i, d, roundOrWaveIdx);
        }
    }

    void BattleSimulator::SpawnParty(TS::Force& force)
    {
        for (int i = 0; i < int(std::size(_allyParty.charNos)); i++) {
            // An empty slot is skipped but keeps its number: with slot 1 empty, the hero of slot 2
            // still comes to MainSpawn2.
            if (_allyParty.charNos[i] == 0)
                continue;
            BattleCharacterInfo hero = ports.heroes->GetHero(_allyParty.charNos[i]);
            if (battleCtx->lostTowerCtx)
                hero.externalBuff = battleCtx->lostTowerCtx->allyExternalBuffs[i];
            SpawnCharacterActor(hero, i, GetMainSpawnName(i), &force, TeamType::Ally);
        }
    }

    std::string BattleSimulator::GetMainSpawnName(int slotIdx) const
    {
        // Room 1 and slot 2 give "1.MainSpawn2". The beacons of the scene must bear these names.
        return std::to_string(GetRoomIdx()) + ".MainSpawn" + std::to_string(slotIdx);
    }

    void BattleSimulator::SpawnAtOnce(size_t forceIdx, size_t defIdx, int round)
    {
        TS::Force& force = *_sss->_forces[forceIdx];
        TS::ActorDef& def = *force.actorDefs[defIdx];
        const auto party = force.team == TeamType::Enemy ? battleCtx->GetCustomEnemyForRound(round) : nullptr;
        // An opposing party of three leaves places 0 to 2, so a fourth definition is switched off.
        // This holds for each enemy force that enters in the round, not just the one whose actors
        // are replaced.
        if (party && defIdx >= party->chars.size()) {
            def.enabled = false;
        } else if (force.isMainParty) {
            if (!def.enabled)
                return;
            const TS::LocationDef place{TS::LocationType::Beacon, GetMainSpawnName(int(defIdx))};
            SpawnScenarioActor(def, nullptr, int(defIdx), place, nullptr, true, {});
            // Without this mark SpawnRoomActorsWithDelay would bring the same actor again.
            def.autoSpawned = true;
        } else if (def.delayTime <= 0) {
            // Definitions with a delay are not touched here and stay for the late path. One
            // without a position counts as spawned though nobody comes, so that it is not tried
            // again.
            def.autoSpawned =
                !def.spawnPos || SpawnEnemyOrScenarioActor(def, defIdx, GetCustomEnemy(party.get(), forceIdx, round, defIdx));
        }
    }

    // False when there is nobody to come.
    bool BattleSimulator::SpawnEnemyOrScenarioActor(TS::ActorDef& def, size_t defIdx, std::shared_ptr<BattleCharacterInfo> enemy)
    {
        // A defeated hero spawns nobody, yet the result is true: its place is settled and the
        // scenario actor must not fill it. The result is false only for a disabled definition
        // without a hero, which stays unmarked and is tried again on later ticks.
        if (enemy && !IsDefeated(*enemy))
            SpawnCustomEnemyActor(*enemy, int(defIdx), *def.spawnPos, def.goalPos.get(), def.force, spawnSfx);
        else if (!enemy && def.enabled)
            SpawnScenarioActor(def, nullptr, int(defIdx), *def.spawnPos, nullptr, false, spawnSfx);
        return enemy || def.enabled;
    }

    // When a force that comes late enters, by the state that the battle has reached.
    static std::optional<ActorSpawnMoment> GetSpawnMoment(BattleState state)
    {
        // States not listed give an empty value, which EntersNow takes as any moment.
        switch (state) {
        case BattleState::WaitDeadActorsDisappear:
        case BattleState::MoveRoom:
        case BattleState::CombatStandby1: return ActorSpawnMoment::RoomMoveStart;
        case BattleState::CombatStandby2: return ActorSpawnMoment::RoomArrived;
        case BattleState::Combat: return ActorSpawnMoment::RoomBattleStart;
        default: return {};
        }
    }

    void BattleSimulator::SpawnRoomActorsWithDelay()
    {
        const int round = UseWave() ? _waveIdx : _roundIdx;
        const AnyOrOneMoment moment = UseWave() ? AnyOrOneMoment() : GetSpawnMoment(_state);
        for (size_t i = 0; _sss && i < _sss->_forces.size(); i++) {
            TS::Force& force = *_sss->_forces[i];
            // Forces with the moment None are tied to no state: their round and the delay alone
            // decide.
            const bool waitsForDelayOnly = force.spawnMoment == ActorSpawnMoment::None;
            if (!EntersNow(force, round, waitsForDelayOnly ? AnyOrOneMoment() : moment))
                continue;
            const auto party = force.team == TeamType::Enemy ? battleCtx->GetCustomEnemyForRound(round) : nullptr;
            for (size_t d = 0; d < force.actorDefs.size(); d++) {
                TS::ActorDef& def = *force.actorDefs[d];
                if (def.autoSpawned)
                    continue;
                // The delay must be exceeded: with a delay of 2 the actor is still missing at
                // exactly 2 and comes on the next step. Even a delay of 0 needs the clock to have
                // started.
                if (party && d >= party->chars.size())
                    def.enabled = false;
                else if (_stateTimeForDelayedSpawn > def.delayTime)
                    SpawnLate(def, d, GetCustomEnemy(party.get(), i, round, d));
            }
        }
    }

    void BattleSimulator::SpawnLate(TS::ActorDef& def, size_t defIdx, std::shared_ptr<BattleCharacterInfo> enemy)
    {
        // Only scenario actors get the guild war's level for NPCs. A hero that takes the place
        // brings its own data.
        if (!enemy && def.enabled && battleCtx->guildwarCtx)
            def.lvs.emplace(3, battleCtx->guildwarCtx->npcLv);
        def.autoSpawned = !def.spawnPos || SpawnEnemyOrScenarioActor(def, defIdx, enemy);
    }

    // The bosses of raids and guild wars come with the HP that the server keeps.
    void BattleSimulator::ApplyBossActorDef()
    {
        const RaidContext* const raid = battleCtx->raidCtx.get();
        // Both contexts are read through RaidContext, and a raid goes first if both are set.
        const RaidContext* const boss = raid ? raid : battleCtx->guildwarCtx.get();
        if (!boss || !_sss)
            return;
        for (const auto& force : _sss->_forces)
            for (const auto& def : force->actorDefs) {
                if (!def->enabled)
                    continue;
                // In a raid only actor 1 is a boss, in a guild war each actor numbered 1 or
                // higher. Level follows another rule than HP: in a guild war an enabled actor with
                // number 0 gets the level but keeps its own HP.
                const bool isBoss = raid ? def->actorNo == 1 : def->actorNo >= 1;
                if (isBoss || !raid)
                    def->lvs.emplace(3, boss->bossLv);
                if (isBoss) {
                    def->hp = boss->maxHp;
                    def->currHp = boss->currHp;
                }
                // An id below 1 means that the raid names no character, and the one from the
                // scenario stays.
                if (isBoss && raid && raid->charId >= 1)
                    def->charId = raid->charId;
            }
    }

}
