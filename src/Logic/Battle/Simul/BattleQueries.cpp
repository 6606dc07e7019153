/*
 * Answers who is in the battle, where and how many, by scanning _totalActors or one list of
 * _teamActors anew at each call. Small templates do the scanning with a predicate, so the methods
 * differ mainly in the list they read and in whether the dead are included. That last point varies
 * between methods that look alike, so check it before swapping one for another. The functions at
 * the end use the same lists to hide effects and to play skill visuals for cut scenes.
 */
#include "DB/CharacterDef.h"
#include "DB/CostumeItemDB.h"
#include "DB/SkillDB.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Math/CRC32.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Actor/ActorAI.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/Battle/Skill/BattleUtil.h"

#include <algorithm>
#include <limits>

namespace GameLogicInternal {

    using Actors = BattleSimulator::Actors;

    // ---- One actor ----

    template<class Match> static Actor* FindFirst(const Actors& actors, Match match)
    {
        // Ties go to the actor that stands first in the list, so the order of the list decides
        // when several match.
        const auto found = std::ranges::find_if(actors, match);
        return found == actors.end() ? nullptr : *found;
    }
    template<class Match> static Actors FindAll(const Actors& actors, Match match)
    {
        Actors found;
        std::ranges::copy_if(actors, std::back_inserter(found), match);
        return found;
    }

    static bool IsDead(const Actor* actor) { return actor->_actorState == ActorState::Dead; }
    static bool IsPartyMember(const Actor* actor) { return actor->_slotIdx >= 0; }
    // The predicate refers to the caller's string and doesn't copy it, so it must be used while
    // that string lives. The callers here pass it straight into a search.
    static auto HasName(const std::string& nameKey)
    {
        return [&](const Actor* actor) { return actor->IsAlive() && actor->_charDef->nameKey == nameKey; };
    }

    // "#2" is the player's hero in slot 2, or the one that stands in for it; "$2" is an enemy's.
    static std::optional<TeamType> GetPartyOf(const std::string& nameKey)
    {
        if (nameKey.size() < 2 || (nameKey[0] != '#' && nameKey[0] != '$'))
            return {};
        return nameKey[0] == '#' ? TeamType::Ally : TeamType::Enemy;
    }
    // Reads just the one character after the sign, so "#2" gives 2. Call it after GetPartyOf has
    // accepted the name, which ensures that this character exists.
    static int GetSlotOf(const std::string& nameKey) { return nameKey[1] - '0'; }

    Actor* BattleSimulator::FindActor(int actorId) const
    {
        return FindFirst(_totalActors, [&](const Actor* actor) { return actor->_actorId == actorId && actor->IsAlive(); });
    }
    // Tells whether a pointer still stands for a living actor in play. The pointer is compared and
    // not followed, and a pooled actor gives null because RemoveActor has taken it off the list.
    Actor* BattleSimulator::FindActor(const IActor* actor) const
    {
        return FindFirst(_totalActors, [&](const Actor* other) { return other == actor && other->IsAlive(); });
    }
    // Unlike FindActor, this and FindEnemyActor also return a dead actor as long as it is in the
    // team's list.
    Actor* BattleSimulator::FindAllyActor(const IActor* actor) const
    {
        return FindFirst(_teamActors[int(TeamType::Ally)], [&](const Actor* ally) { return ally == actor; });
    }
    Actor* BattleSimulator::FindEnemyActor(const IActor* actor) const
    {
        return FindFirst(_teamActors[int(TeamType::Enemy)], [&](const Actor* enemy) { return enemy == actor; });
    }
    Actor* BattleSimulator::FindActorByActorNo(int actorNo) const
    {
        return FindFirst(_totalActors, [&](const Actor* actor) { return actor->_actorNo == actorNo; });
    }
    IActor* BattleSimulator::FindActorByDebugName(const std::string& debugName) const
    {
        return FindFirst(_totalActors, [&](const Actor* actor) { return actor->IsAlive() && actor->_debugName == debugName; });
    }
    Actor* BattleSimulator::FindActorByName(const std::string& nameKey) const
    {
        // A slot name may resolve to a neighbour when its own slot has nobody living, whereas a
        // plain name needs an exact match with a living actor.
        if (const auto team = GetPartyOf(nameKey))
            return GetActorAtNearPartyIdx(*team, GetSlotOf(nameKey));
        return FindFirst(_totalActors, HasName(nameKey));
    }
    IActor* BattleSimulator::FindIActorByName(const std::string& nameKey) const { return FindActorByName(nameKey); }

    // Whoever lives in the slot or one after it, or else in the first slot before it.
    Actor* BattleSimulator::GetActorAtNearPartyIdx(TeamType team, int slotIdx) const
    {
        constexpr int slotCnt = 4;
        const auto findBetween = [&](int from, int to) -> Actor* {
            for (int i = from; i < to; i++) {
                const auto holdsSlot = [&](const Actor* actor) { return actor->_slotIdx == i; };
                if (Actor* const actor = FindFirst(_teamActors[int(team)], holdsSlot); actor && actor->IsAlive())
                    return actor;
            }
            return nullptr;
        };
        // For slot 2 the order is 2, 3, 0, 1: the slots before it are searched from 0 upwards, not
        // from the nearest one down.
        Actor* const next = findBetween(slotIdx, slotCnt);
        return next ? next : findBetween(0, slotIdx);
    }

    Actor* BattleSimulator::FindAllyActorByIdx(int slotIdx) const
    {
        return FindFirst(
            _teamActors[int(TeamType::Ally)], [&](const Actor* actor) { return actor->_slotIdx == slotIdx && actor->IsAlive(); });
    }
    IActor* BattleSimulator::FindAllyIActorByIdx(int slotIdx) const { return FindAllyActorByIdx(slotIdx); }

    // Returns the holder of the slot even if it is dead, unlike FindAllyActorByIdx. A team other
    // than Ally is read as Enemy.
    Actor* BattleSimulator::GetActorByPartyIdx(TeamType team, int slotIdx) const
    {
        return FindFirst(_teamActors[int(team == TeamType::Ally ? TeamType::Ally : TeamType::Enemy)],
            [&](const Actor* actor) { return actor->_slotIdx == slotIdx; });
    }
    IActor* BattleSimulator::GetIActorByPartyIdx(TeamType team, int slotIdx) const { return GetActorByPartyIdx(team, slotIdx); }

    IActor* BattleSimulator::FindBossActor() const
    {
        // An _actorNo of 1 or more marks a boss. Enemies are searched before allies, and a dead
        // boss is found too.
        const auto isBoss = [](const Actor* actor) { return actor->_actorNo >= 1; };
        Actor* const enemy = FindFirst(_teamActors[int(TeamType::Enemy)], isBoss);
        return enemy ? enemy : FindFirst(_teamActors[int(TeamType::Ally)], isBoss);
    }

    Actor* BattleSimulator::GetClosestActor(
        const Actor& actor, TeamType targetTeam, bool includeUntargetable, const std::vector<int>* excludedActorIds) const
    {
        Actor* closest = nullptr;
        float minDistance = std::numeric_limits<float>::max();
        for (Actor* other : _teamActors[int(targetTeam == TeamType::Ally ? TeamType::Ally : TeamType::Enemy)]) {
            if (other == &actor || (!includeUntargetable && !other->CanTargetBy(actor._teamType)))
                continue;
            if (excludedActorIds && std::ranges::count(*excludedActorIds, other->_actorId))
                continue;
            // Squared lengths order actors the same way as real ones and need no root. As the
            // comparison is strict, the earlier of two equally close actors stays. Radii play no
            // part here, unlike in FindActorInRange.
            if (const float distance = (other->_position - actor._position).SqrLength(); distance < minDistance) {
                minDistance = distance;
                closest = other;
            }
        }
        return closest;
    }

    Actor* BattleSimulator::GetClosestEnemy(const Actor& actor, bool forcibly, const std::vector<int>* excludedActorIds) const
    {
        return GetClosestActor(actor, BattleUtil::GetOppyTeam(actor._teamType), forcibly, excludedActorIds);
    }

    // ---- Several actors ----

    Actors BattleSimulator::FindAllActorsByName(const std::string& nameKey) const
    {
        // A slot name stands for one actor at most, so it goes through FindActorByName; a plain
        // name can match several.
        if (!GetPartyOf(nameKey))
            return FindAll(_totalActors, HasName(nameKey));
        Actor* const actor = FindActorByName(nameKey);
        return actor ? Actors{actor} : Actors{};
    }

    Actors BattleSimulator::FindTeamActorsByName(TeamType team, const std::string& nameKey) const
    {
        // An empty optional equals no team, so plain names take the second branch. So does a slot
        // name of the other party: "$1" asked for Ally is compared with the allies' nameKeys as it
        // stands and doesn't reach the enemy in slot 1.
        return GetPartyOf(nameKey) == team ? FindAllActorsByName(nameKey) : FindAll(_teamActors[int(team)], HasName(nameKey));
    }

    static auto HasBuffGroup(int buffGroup)
    {
        // Captured by value because buffGroup is a parameter that is gone by the time the
        // predicate runs.
        return [=](const Actor* actor) { return actor->HasStatusEffectWithSkillBuffGroup(buffGroup); };
    }
    Actors BattleSimulator::FindActorsHasStatusEffectWithBuffGroup(int buffGroup) const
    {
        return FindAll(_totalActors, HasBuffGroup(buffGroup));
    }
    Actors BattleSimulator::FindActorsHasStatusEffectWithBuffGroup(TeamType team, int buffGroup) const
    {
        return FindAll(_teamActors[int(team)], HasBuffGroup(buffGroup));
    }

    // The distance is that between the edges of the actors.
    Actors BattleSimulator::FindActorInRange(
        const Actor& actor, RelTeamType relation, Actor* currTarget, float min, float max) const
    {
        const auto isInRange = [&](const Actor* other) {
            // Overlapping actors give a negative gap, which is taken as 0. A distance of 5 with
            // radii 1 and 1.5 leaves 2.5, inside a range from 0 to 3; a distance of 2 leaves -0.5,
            // which counts as 0 and is inside as well.
            const float gap = BattleUtil::GetActorDistance(actor, *other) - actor.GetRadius() - other->GetRadius();
            return min <= std::max(0.0f, gap) && std::max(0.0f, gap) <= max;
        };
        if (relation == RelTeamType::Current)
            return currTarget && isInRange(currTarget) ? Actors{currTarget} : Actors{};
        // The asking actor isn't left out of its own team or of Any, and the dead aren't either,
        // so callers must filter them if they matter.
        return FindAll(relation == RelTeamType::Any ? _totalActors
                : relation == RelTeamType::Self     ? _teamActors[int(actor._teamType)]
                                                    : _teamActors[int(BattleUtil::GetOppyTeam(actor._teamType))],
            isInRange);
    }

    Actors BattleSimulator::GetAllActorsExcept(bool includeDead, const Actors& excluded) const
    {
        return FindAll(_totalActors,
            [&](const Actor* actor) { return (includeDead || !IsDead(actor)) && !std::ranges::count(excluded, actor); });
    }

    Actors BattleSimulator::GetAllPartyActorsForTeam(TeamType team) const
    {
        return FindAll(_teamActors[int(team)], [](const Actor* actor) { return IsPartyMember(actor) && !IsDead(actor); });
    }

    Actors BattleSimulator::GetAllActorsInRadius(Vec3 position, float radius, TeamType team) const
    {
        // Measures to the actor's centre and ignores its radius. An actor at exactly the given
        // radius is outside.
        const auto isNear = [&](const Actor* actor) { return (actor->_position - position).Length() < radius; };
        return team == TeamType::None ? Actors{} : FindAll(_teamActors[int(team)], isNear);
    }

    // Returns the team's own list, not a copy, so adding or removing actors while walking through
    // it breaks the loop. The static empty list gives None something that outlives the call.
    const Actors& BattleSimulator::GetAllOppyActors(TeamType team) const
    {
        static const Actors none;
        return team == TeamType::None ? none : _teamActors[int(BattleUtil::GetOppyTeam(team))];
    }

    static BattleSimulator::IActors ToIActors(const Actors& actors) { return {actors.begin(), actors.end()}; }

    BattleSimulator::IActors BattleSimulator::GetAllIActors() const { return ToIActors(_totalActors); }
    BattleSimulator::IActors BattleSimulator::GetAllIActorsForTeam(TeamType team) const
    {
        return ToIActors(_teamActors[int(team)]);
    }
    BattleSimulator::IActors BattleSimulator::GetAllIActorsExcept(bool includeDead, const IActors& excluded) const
    {
        // The exclusion is done afterwards, since the caller's list holds IActor pointers and
        // GetAllActorsExcept takes Actor pointers.
        IActors actors = ToIActors(GetAllActorsExcept(includeDead, {}));
        std::erase_if(actors, [&](const IActor* actor) { return std::ranges::count(excluded, actor) > 0; });
        return actors;
    }

    // ---- How many ----

    template<class List, class Match> static int Count(const List& list, Match match)
    {
        return int(std::ranges::count_if(list, match));
    }

    // Gimmicks and actors driven by EscortAttackAI don't count as fighters. An actor without an AI
    // does, because the cast of a null pointer gives null.
    static bool IsFighter(const Actor* actor)
    {
        return !actor->isGimmick && !dynamic_cast<const EscortAttackAI*>(actor->_AI.get());
    }

    // Whoever is about to rise again counts as living.

    int BattleSimulator::GetActorCount(TeamType team, bool onlyAlive) const
    {
        const auto counts = [&](const Actor* actor) { return !(onlyAlive && IsDead(actor)) && IsFighter(actor); };
        const int cnt = Count(_teamActors[int(team)], counts);
        // The body of someone about to rise is dead and was left out above, so adding its
        // ReviveInfo counts it once. With 2 living and 1 such body the result is 3. Without
        // onlyAlive the body itself was counted, and the infos would count it twice.
        return cnt + (onlyAlive ? Count(_instantReviveInfos, [&](const ReviveInfo& info) { return info.teamType == team; }) : 0);
    }

    int BattleSimulator::GetActorCount(const TS::Force& force, bool onlyAlive) const
    {
        const auto counts = [&](const Actor* actor) { return actor->_force == &force && !(onlyAlive && IsDead(actor)); };
        const int cnt = Count(_totalActors, counts);
        return cnt + (onlyAlive ? Count(_instantReviveInfos, [&](const ReviveInfo& info) { return info.force == &force; }) : 0);
    }

    int BattleSimulator::GetActorCount(const std::string& nameKey, bool onlyAlive) const
    {
        const auto counts = [&](const Actor* actor) {
            return !(onlyAlive && IsDead(actor)) && actor->_charDef->nameKey == nameKey;
        };
        const int cnt = Count(_totalActors, counts);
        return cnt
            + (onlyAlive ? Count(_instantReviveInfos, [&](const ReviveInfo& info) { return info.charDef->nameKey == nameKey; })
                         : 0);
    }

    int BattleSimulator::GetAliveActorCount() const
    {
        return Count(_totalActors, std::not_fn(IsDead)) + int(_instantReviveInfos.size());
    }

    int BattleSimulator::GetAlivePartyActorCount(TeamType team) const
    {
        const auto counts = [](const Actor* actor) { return IsPartyMember(actor) && !IsDead(actor); };
        return Count(_teamActors[int(team)], counts)
            + Count(_instantReviveInfos, [&](const ReviveInfo& info) { return info.teamType == team && info.partyIdx >= 0; });
    }

    int BattleSimulator::GetDeadPartyActorCount(TeamType team) const
    {
        if (team == TeamType::None) {
            QvDebug::Error("DeadPartyActorCount for the Neutral Team is Not Supported.");
            return 0;
        }
        // Works from the size of the party and not from bodies, so members already removed count
        // as dead. With 4 members, 2 living and 1 about to rise at once, 3 count as alive and the
        // result is 1.
        const int memberCnt = team == TeamType::Ally ? _allyPartyMemberCnt : _enemyPartyMemberCnt;
        return std::max(0, memberCnt - GetAlivePartyActorCount(team));
    }

    // Counts bodies still in the team's list, so the number falls when RemoveActor takes one away.
    // Use GetDeadPartyActorCount for losses that last.
    int BattleSimulator::GetDeadActorCount(TeamType team) const
    {
        return Count(_teamActors[int(team)], [](const Actor* actor) { return IsDead(actor) && IsFighter(actor); });
    }

    // ---- Effects ----

    bool BattleSimulator::DoStatusEffectTest(int skillId) const
    {
        const SkillDef* const skillDef = SkillDB::Get().FindDef(skillId);
        if (!skillDef)
            QvDebug::Log("Invalid skillId: " + std::to_string(skillId));
        return skillDef && _chainEffectMgr.DoTest(*this, *skillDef);
    }

    // Hiding remembers the effects that are active at that moment, and showing brings back just
    // those. Calls must therefore come in pairs, hide first; showing without a hide before it
    // finds an empty list and changes nothing.
    void BattleSimulator::ShowHideAllTargetEffects(bool show)
    {
        if (!show) {
            _hidedSfxes.clear();
            for (const Actor* actor : _totalActors)
                actor->GetAllActiveSkillTargetSfxes(_hidedSfxes);
        }
        for (const SfxRef& sfx : _hidedSfxes)
            ports.sfx->SetVisible(sfx, show);
        if (show)
            _hidedSfxes.clear();
    }

    // Cut scenes show skills that no table names: each look gets a skill of its own.
    void BattleSimulator::PlaySkillVisual(IActor& actor, const std::string& skillVisualName)
    {
        Actor* const caster = FindActor(&actor);
        if (!caster)
            return;
        constexpr int firstId = 100'000'000;
        constexpr float anyDistance = 100'000;
        // The costume is part of the hashed text because the visual depends on it; without the
        // suffix two costumes would share one id and the look registered first.
        const std::string look = skillVisualName + (caster->_costumeDef ? "/" + caster->_costumeDef->varResSuffix : "");
        // Ids run from 100,000,000 to 199,999,999. A hash of 4,000,000,123 leaves 123 and gives
        // 100,000,123. The unsigned cast keeps the remainder from being negative.
        const int skillId = firstId + int(uint32_t(CRC32::GetHash(look)) % firstId);
        // The id is the same for the same look, so the temporary skill is registered on first use
        // and found again later.
        if (!caster->FindSkillDef(skillId)) {
            SkillDef skillDef;
            skillDef.skillVisualName = skillVisualName;
            skillDef.userData.emplace();
            const SkillVisualDef& visual = SkillDB::Get().GetSkillVisualDef(skillDef, caster->_costumeDef);
            SkillDB::Get().RegTempSkill(skillId, visual, anyDistance, false);
        }
        caster->UseSkillForCutScene(skillId);
    }

}
