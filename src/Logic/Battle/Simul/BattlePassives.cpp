/*
 * Casts passive skills at an entrance or a spawn, and runs the guardian with its MP and its
 * strike. An exchange goes over the actors on the field and those who can be revived; for each it
 * sets the kind of exchange, then offers the skills one by one to a test that lets only fitting
 * ones be cast. Kind and target are members that the condition tests read during a cast, and
 * exchanges can nest, so each must put back what it found.
 */
#include "DB/CharacterDB.h"
#include "DB/GuardianDB.h"
#include "DB/SkillDB.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Actor/Beacon.h"
#include "Logic/Battle/ModeContexts.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/Battle/Skill/SkillAction.h"
#include "Logic/Common/GameConst.h"

#include <algorithm>
#include <utility>

namespace GameLogicInternal {

    // ---- Skills that are cast when a fight begins, or when somebody joins it ----

    void BattleSimulator::ExchangePassiveSkills(bool isEntrance, Actor* onlyTarget)
    {
        // A passive may revive somebody, which is an exchange within this one.
        Actor* const outerTarget = std::exchange(_passiveExchangeTarget, onlyTarget);
        // By index, as a cast may put somebody on the field: growing the vector would break
        // iterators, and the newcomer is reached in the same pass.
        for (size_t i = 0; i < _totalActors.size(); i++)
            ApplyInitialPassiveSkill(*_totalActors[i], isEntrance);
        for (const auto* infos : {&_allyCanReviveInfos, &_enemyCanReviveInfos})
            for (size_t i = 0; i < infos->size(); i++)
                if (const ReviveInfo& info = (*infos)[i]; info.prevActor->_actorId == info.prevActorId)
                    ApplyInitialPassiveSkill(*info.prevActor, isEntrance);
        // Hands the target back to the exchange around this one, or to none.
        _passiveExchangeTarget = outerTarget;
    }

    // Offers the actor its own skills, those added by skill mods, the leader's and the guardian's,
    // in this order. The exchange kind is set for the whole call, as casts made on the way test
    // their follow-up skills against it.
    void BattleSimulator::ApplyInitialPassiveSkill(Actor& actor, bool isEntrance)
    {
        const PassiveExchangeType outerType =
            std::exchange(_passiveExchangeType, isEntrance ? PassiveExchangeType::Entrance : PassiveExchangeType::Spawn);
        for (const int skillId : actor._charDef->exSkillIds)
            TryUsePassiveSkill(actor, actor.GetSkillDef(skillId));
        for (const SkillMod& mod : actor._externalStat.skillMods)
            if (mod.op == SkillModOp::Passive)
                TryUsePassiveSkill(actor, actor.GetSkillDef(mod.skillId));

        const bool isAlly = actor._teamType == TeamType::Ally, isEnemy = actor._teamType == TeamType::Enemy;
        const int leaderIdx = isAlly ? _allyLeaderIdx : isEnemy ? _enemyLeaderIdx : -1;
        // An actor without a slot has -1 too, so the first test keeps it from passing for the
        // leader of a side that has none.
        if (leaderIdx != -1 && leaderIdx == actor._slotIdx) {
            actor.leaderSkills = actor._charDef->leaderSkills();
            for (const LeaderSkillProperty& property : actor.leaderSkills)
                TryUsePassiveSkill(actor, SkillDB::Get().GetDef(property.id));
        }
        // Allies without a party slot get nothing from the guardian; an enemy needs no slot.
        if (isAlly && actor._slotIdx != -1 && _guardianCharDef)
            ApplyGuardianPassiveSkill(*_guardianCharDef, actor);
        if (const GuardianDef* guardian = isEnemy ? FindEnemyGuardian() : nullptr)
            ApplyGuardianPassiveSkill(*guardian, actor);
        _passiveExchangeType = outerType;
    }

    // Only an arena fight has an enemy guardian, and the first custom enemy brings it. Otherwise
    // the result is null.
    const GuardianDef* BattleSimulator::FindEnemyGuardian() const
    {
        const ArenaBattleCtx* const arena = battleCtx->arenaCtx.get();
        const bool hasGuardian = arena && !arena->customEnemy.empty() && arena->customEnemy.front()->guardian;
        return hasGuardian ? GuardianDB::Get().FindDef(arena->customEnemy.front()->guardian->charId) : nullptr;
    }

    void BattleSimulator::ApplyGuardianPassiveSkill(const GuardianDef& guardianDef, Actor& actor)
    {
        for (const int skillId : guardianDef.exSkillIds)
            TryUsePassiveSkill(actor, SkillDB::Get().GetDef(skillId));
    }

    // EntranceAndSpawn fits either kind, while Entrance is refused when somebody merely spawns.
    bool BattleSimulator::IsPassiveExchangeConditionMatchForHeadSkill(const SkillDef& skillDef) const
    {
        return skillDef.eventCondType == SkillEventConditionType::EntranceAndSpawn
            || (skillDef.eventCondType == SkillEventConditionType::Entrance
                && _passiveExchangeType == PassiveExchangeType::Entrance);
    }

    bool BattleSimulator::PassiveExchangeConditionMatchTest_ForAddSkillsAndSiblingSkills(const SkillDef& skillDef) const
    {
        // Outside an exchange the entrance skills are kept back, so that an ordinary cast can't
        // set them off as follow-ups.
        if (_passiveExchangeType == PassiveExchangeType::None)
            return skillDef.eventCondType != SkillEventConditionType::Entrance
                && skillDef.eventCondType != SkillEventConditionType::EntranceAndSpawn;
        // Within one, a follow-up may also be quite plain: no event, no state condition and no
        // cooldown. A skill with a cooldown of 5 and no entrance condition is refused.
        return IsPassiveExchangeConditionMatchForHeadSkill(skillDef)
            || (!skillDef.HasEventCondition() && !skillDef.HasStateCondition() && skillDef.coolTime == 0);
    }

    void BattleSimulator::TryUsePassiveSkill(Actor& actor, const SkillDef& skillDef)
    {
        if (IsPassiveExchangeConditionMatchForHeadSkill(skillDef))
            CastNow(actor, skillDef);
    }

    void BattleSimulator::CastNow(Actor& actor, const SkillDef& skillDef)
    {
        SkillAction::CastNow({.caster = &actor, .target = actor._currTarget, .skillDef = &skillDef, .skillDepth = 1});
    }

    // ---- The guardian ----

    void BattleSimulator::InitGuardianSkill()
    {
        // The demo has a definition but no character, so the guardian's passives work while no
        // stored MP is read below.
        if (battleCtx->isDemoBattle) {
            _guardianChar = nullptr;
            _guardianCharDef = GuardianDB::Get().FindDef(GameConst::GardianIdForTutorial);
        } else if ((_guardianChar = ports.heroes->GetCurrentGuardian())) {
            _guardianCharDef = GuardianDB::Get().FindDef(_guardianChar->charId);
        }
        ports.listener->OnGuardianMPChanged(0, _guardianCharDef ? _guardianMP : 0);
        if (_guardianChar)
            _guardianMP = ports.options->GetGuardianMP();
    }

    void BattleSimulator::SetGuardianMP(int value)
    {
        // The exchange returns the old value: going from 30 to 50 reports a change of 20.
        const int delta = value - std::exchange(_guardianMP, value);
        ports.listener->OnGuardianMPChanged(delta, value);
    }

    void BattleSimulator::FillGuardianMP(int delta)
    {
        // In the arena the guardian gathers no MP, nor does a party without one.
        if (battleCtx->arenaCtx || !_guardianCharDef)
            return;
        // Capped at the maximum: 10 points short of it, a gain of 30 only fills it up.
        _guardianMP = std::min(GameConst::GuardianSkillMaxPnt, _guardianMP + delta);
        ports.listener->OnGuardianMPChanged(delta, _guardianMP);
    }

    // It strikes from the middle of the room, unseen by the battle.
    void BattleSimulator::CastGuardianSkill(int charId, int charLv, int grade, int skillId, const std::vector<int>& skillLvs)
    {
        const BattleRandom::Scope draws(_random);
        const Beacon* const center = GetCenterBeacon();
        // The skill needs a caster, so an ally is made just for it. Without a center beacon, or if
        // none can be made, nothing is cast and the MP stays.
        Actor* const caster = !center ? nullptr
                                      : CreateActor({.team = TeamType::Ally,
                                          .position = center->GetPos(),
                                          .heading = center->_heading,
                                          .charDef = &CharacterDB::Get().GetDef(charId),
                                          .skillLvs = skillLvs,
                                          .lv = charLv,
                                          .grade = grade,
                                          .debugName = "PartySkillCaster",
                                          .aiType = AIType::EscortAttack});
        if (!caster)
            return;
        // All of this is set before UseSkill, so that the caster is already without collision and
        // marked as a gimmick when the skill starts.
        caster->EnableCollision(false);
        caster->isGimmick = true;
        caster->_summonLifeType = SummonLifeType::GimmickStyle;
        caster->_ttl = 0;
        caster->UseSkill(skillId, false, false);
        // Both cheat switches must be on for the MP to be kept.
        if (!(cheats.battleCheat && cheats.dontConsumeGuardianMP))
            _guardianMP = 0;
        ports.listener->OnGuardianMPChanged(-GameConst::GuardianSkillMaxPnt, 0);
    }

    CoolLeftInfo BattleSimulator::GetSKillCoolLeftInfo(int partyIdx, int skillIdx, bool isExtendedSkill) const
    {
        const Actor* const hero = GetActorByPartyIdx(TeamType::Ally, partyIdx);
        // A slot with no hero gives a default CoolLeftInfo, so callers needn't check first.
        return hero ? hero->GetSkillCoolLeft(skillIdx, isExtendedSkill) : CoolLeftInfo{};
    }

}
