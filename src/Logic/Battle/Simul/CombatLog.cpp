/*
 * Gathers what the battle reports about itself: one sampled hit per index, the times of casts and
 * the damage totals. The samples and cast times pile up in the simulator during the fight, the
 * totals in battleCtx. CreateCombatLog then packs samples and cast times into one log together
 * with versions and times. It takes the values of that moment, so it must run after the last hit
 * that should count.
 */
#include "Entity/CombatLog.h"
#include "DB/CharacterDef.h"
#include "DB/SkillDef.h"
#include "Framework/Session/QvVersion.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/ModeContexts.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/Battle/Skill/StatusEffect.h"

#include <algorithm>

namespace GameLogicInternal {

    // ---- A sampled hit ----

    // The server reads the values by their place. The last ones are for later.
    static std::vector<int64_t> GetStats(const Actor& actor)
    {
        constexpr size_t statCnt = 81, optCnt = 27;
        // Places 0 and 1 hold level and grade, attack starts at 2 and defence at 8, HP takes 14
        // and 15, the 27 options 16 to 42, and the 24 rates 43 to 66. The resize to 14 must come
        // before ToArray, which writes into the existing buffer.
        std::vector<int64_t> stats{actor._lv0, actor._grade};
        stats.resize(14);
        actor.atk.ToArray(stats.data(), 2);
        actor.def.ToArray(stats.data(), 8);
        stats.push_back(actor.maxHp);
        stats.push_back(actor._minHp);
        stats.insert(stats.end(), actor._externalStat.opts, actor._externalStat.opts + optCnt);
        for (const int rate :
            {actor._mpResAtk, actor._mpResHit, actor._caCritRate, actor._taCritRate, actor._hitRate, actor._dodgeRate,
                actor._dodgeAddOver, actor._taPDmgIncAdd, actor._taPDmgIncMul, actor._dmgFixedGiveMul, actor._dmgFixedRecvMul,
                actor._caCritDmgMul, actor._taCritDmgMul, actor._caDmgIncAdd, actor._caDmgIncMul, actor._ccResist,
                actor._curativeStat.GetFinalAdd(), actor._curativeStat.buffMul, actor._recoveryStat.GetFinalAdd(),
                actor._recoveryStat.GetFinalMul(), actor._mpAdd, actor._mpMul, actor._reflectAdd, actor._reflectMul})
            stats.push_back(rate);
        // Fills places 67 to 80 with zeros. A new value belongs right after the last rate, so that
        // the others keep their places.
        stats.resize(statCnt);
        return stats;
    }

    static std::vector<std::vector<int>> GetBuffs(const Actor& actor)
    {
        std::vector<std::vector<int>> buffs;
        // Three numbers per effect, in this order: skill id, overlap count of the skill's
        // definition, level of the caster's skill.
        for (const auto& effect : actor._statusEffects)
            buffs.push_back({effect->GetSkillDef().id, effect->GetSkillDef().overlapCnt, effect->GetCasterSkillLv()});
        return buffs;
    }

    void BattleSimulator::TryWriteActorCombatLog(int index, const Actor& caster, const Actor& target, const CombatResult& result)
    {
        // The first real hit fills the slot and later ones are ignored. A miss or another category
        // leaves it open. The index must lie within the array, as it is not tested here.
        const bool isHit = result.category == CombatResultCategory::DamageOrHealOrMp && result.judgeType != CombatJudgeType::Miss;
        if (!isHit || _actorCombatLog[index])
            return;
        _actorCombatLog[index] = std::make_shared<SvActorCombatLog>(SvActorCombatLog{.caCharId = caster._charDef->id,
            .caStats = GetStats(caster),
            .caBuffs = GetBuffs(caster),
            .taCharId = target._charDef->id,
            .taStats = GetStats(target),
            .taBuffs = GetBuffs(target),
            .combat = {result.skillDef ? result.skillDef->id : 0, result.skillLv, result.isSkill, 0, result.giveDealPnt,
                result.recvDealPnt, result.dmgDiv, int64_t(result.judgeType), result.missDice, result.taH0, result.taH1,
                result.ampBuffOL, 0, result.it, result.protect, 0, int64_t(_playTime)}});
    }

    // ---- Counts ----

    void BattleSimulator::AddCastTime(int slotIdx)
    {
        constexpr size_t maxCnt = 10;
        // The cast to size_t turns a negative slot into a huge number, so one test covers both
        // ends. After ten entries further casts are dropped. Times lose their fraction: 12.9 is
        // stored as 12.
        if (size_t(slotIdx) < std::size(_castTimes) && _castTimes[slotIdx].size() < maxCnt)
            _castTimes[slotIdx].push_back(int(_playTime));
    }

    void BattleSimulator::GatherDmgStatictics(
        int64_t dealPnt, int64_t hpPnt, int partyNo, TeamType targetTeam, TeamType casterTeam, int actorNo)
    {
        BattleContext& ctx = *battleCtx;
        // The boss is the enemy with actor number 1. Hits on it count towards its total whichever
        // team dealt them.
        const bool isByAlly = casterTeam == TeamType::Ally, isOnBoss = targetTeam == TeamType::Enemy && actorNo == 1;
        if (isByAlly) {
            ctx.totalDmg += dealPnt;
            ctx.totalHitPnt += hpPnt;
        }
        if (isOnBoss)
            ctx.bossTotalHitPnt += hpPnt;
        // A party number outside the array, also a negative one, skips only the totals per member.
        // The enemy side is counted only in the arena.
        if (size_t(partyNo) < std::size(ctx.allyPartyDmgs)) {
            if (isByAlly)
                ctx.allyPartyDmgs[partyNo] += dealPnt;
            else if (casterTeam == TeamType::Enemy && _stageType == StageType::Arena)
                ctx.enemyPartyDmgs[partyNo] += dealPnt;
        }
        // Raids add up the damage dealt, guild wars the HP points. Both need their context to
        // exist for the stage type.
        if (isOnBoss && _stageType == StageType::GuildRaid)
            ctx.raidCtx->tempAccumDmg += dealPnt;
        if (isOnBoss && _stageType == StageType::Guildwar)
            ctx.guildwarCtx->tempAccumDmg += hpPnt;
    }

    // ---- The log ----

    void BattleSimulator::CreateCombatLog()
    {
        // Indexes without a sampled hit go in empty, so the places in the log match those of the
        // simulator. The opponent's number is 0 outside the arena.
        battleCtx->combatLog = std::make_shared<SvCombatLog>(SvCombatLog{.cver = QvVersion::Current().ToInt(),
            .bver = ports.scene->GetBundleVersion(),
            .startTime = ports.scene->GetStartTime(),
            .playTime = int(_playTime),
            .taPlayerNo = battleCtx->arenaCtx ? battleCtx->arenaCtx->enemyUid : 0,
            .pow = Actor::pow,
            .actors = {std::begin(_actorCombatLog), std::end(_actorCombatLog)},
            .castTimes = {std::begin(_castTimes), std::end(_castTimes)}});
    }

}
