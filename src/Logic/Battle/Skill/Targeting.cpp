/*
 * Answers whom a skill reaches and at whom it is aimed. GetActorsInArea decodes the area type,
 * gathers the actors that its ground touches and then strikes out those the skill may not reach;
 * TryTargetChange picks a single target by taunt, confusion or a row of the target change table.
 * Both swap sides for a confused caster and both rely on IsRestrictedTarget. The remaining
 * functions are small rules on distance, aggro and kinds of skills.
 */
#include "Logic/Battle/Skill/BattleUtil.h"

#include "DB/CharacterDef.h"
#include "DB/SkillDef.h"
#include "Framework/Math/MathUtil.h"
#include "Framework/Math/QvUtilRules.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Actor/ActorAI.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/Battle/Skill/TargetChange.h"

#include <algorithm>

namespace GameLogicInternal {

    using Actors = BattleUtil::Actors;

    namespace {

        // An area type names a side and a shape: five shapes for each side.
        enum class Side { Oppy, Self, All };
        // The order of both enums must match that of AreaType, since their values are computed
        // from it and cast.
        enum class Shape { TargetCircle, CasterCircle, HalfRay, Fanwise, All };
        constexpr int shapeCnt = 5;

        // The flags hold two things: the area type under this mask, and the inclusion rule for the
        // caster from bit 8 upward.
        AreaType GetAreaType(const SkillDef& skillDef) { return AreaType(skillDef.areaFlags & AreaFlagMasks::AreaType); }
        // Types count from 1, five to a side: type 8 gives (8 - 1) % 5 = 2, HalfRay, and its side
        // is (8 - 1) / 5 = 1, Self. None has no shape, so callers must rule it out first.
        Shape GetShape(AreaType type) { return Shape((int(type) - 1) % shapeCnt); }

        // Confusion is ignored while passive skills are being exchanged, so these reach the side
        // they were meant for.
        bool IsConfused(const Actor& caster)
        {
            return caster.HasCC(CCType::Confusion) && caster._simul._passiveExchangeType == PassiveExchangeType::None;
        }

        bool IsDamage(const SkillDef& skillDef)
        {
            return skillDef.deal == DealType::Damage || skillDef.deal == DealType::DamageDiv;
        }

        // The ground that a skill covers.
        class Ground {
        public:
            // Only TargetCircle lies around the target, or around the given position if there is
            // no target; the other shapes start at the caster. An areaValue2 of 0 means that the
            // caster's own radius serves as the width.
            Ground(const BattleUtil::Area& area, Shape shape)
                : _shape(shape),
                  _center(shape != Shape::TargetCircle ? area.caster._position
                          : area.target                ? area.target->_position
                                                       : area.targetPos.value_or(Vec3{})),
                  _length(area.skillDef.areaValue),
                  _width(area.skillDef.areaValue2 == 0 ? area.caster.GetRadius() : area.skillDef.areaValue2),
                  _forward(MathUtil::GetHeadingVector(area.caster._heading * MathUtil::RadianPerDegree))
            {
            }

            bool Touches(const Actor& actor) const
            {
                const Vec3 way = actor._position - _center;
                const float radius = actor.GetRadius();
                if (_shape == Shape::All)
                    return true;
                // The edge of the body counts, not its centre: at distance 5.5 with radius 1, an
                // actor is hit by a circle of 5, since 4.5 < 5.
                if (_shape == Shape::TargetCircle || _shape == Shape::CasterCircle)
                    return way.Length() - radius < _length;

                // Splits the way to the actor into the part along the heading and the part across
                // it, both on the ground plane.
                const float ahead = Dot(way, _forward), aside = std::abs(way.x * _forward.z - way.z * _forward.x);
                // The body may reach in from either end, so its radius is allowed behind the start
                // as well as beyond the length.
                if (ahead < -radius || ahead > _length + radius)
                    return false;
                constexpr float tanOfHalfFan = 0.8390996f;    // 40 degrees to each side
                // A ray keeps its width, while a fan widens with the distance. With radius 0.5,
                // width 1 and an actor 10 ahead, the ray reaches 1.5 to the side and the fan 1.5 +
                // 8.39 = 9.89.
                return aside <= radius + _width + (_shape == Shape::Fanwise ? ahead * tanOfHalfFan : 0);
            }

        private:
            Shape _shape;
            Vec3 _center;
            float _length, _width;
            Vec3 _forward;
        };

        // An areaFilter of 1 or more is the id of a status effect the actor must have. Siege
        // engines of the caster's own team are left out of areas, those of the other team are not.
        bool CanBeHit(const BattleUtil::Area& area, const Actor& actor)
        {
            const TeamType team = area.caster._teamType;
            return actor.CanTargetBy(team)
                && (area.skillDef.areaFilter < 1 || actor.FindStatusEffectById(area.skillDef.areaFilter))
                && !(actor.IsSiege() && actor._teamType == team);
        }

        const Actors& GetCandidates(const Actor& caster, Side side)
        {
            const BattleSimulator& simul = caster._simul;
            return side == Side::All ? simul.GetAllActors()
                : side == Side::Self ? simul.GetAllActorsForTeam(caster._teamType)
                                     : simul.GetAllOppyActors(caster._teamType);
        }

        void Gather(Actors& result, const BattleUtil::Area& area, AreaType type)
        {
            if (type == AreaType::None) {
                // Without an area the skill reaches its target or nobody. A target with actor id
                // -1 is taken without asking whether it can be targeted.
                if (area.target && (area.target->_actorId == -1 || area.target->CanTargetBy(area.caster._teamType)))
                    result.push_back(area.target);
                return;
            }
            // Without this, the circle would be drawn around the origin of the world.
            if (GetShape(type) == Shape::TargetCircle && !area.target && !area.targetPos)
                return;
            const Ground ground(area, GetShape(type));
            for (Actor* actor : GetCandidates(area.caster, Side((int(type) - 1) / shapeCnt)))
                if (ground.Touches(*actor) && CanBeHit(area, *actor))
                    result.push_back(actor);
        }

        // Moves a type by one block of five, so 3 becomes 8 and 8 becomes 3: the side changes and
        // the shape stays. None and the types for both sides have nothing to swap.
        AreaType SwapSides(AreaType type)
        {
            if (type == AreaType::None || type > AreaType::SelfAll)
                return type;
            return AreaType(int(type) + (type <= AreaType::OppyAll ? shapeCnt : -shapeCnt));
        }

        // While a newcomer exchanges passive skills with the others, a skill for a whole team reaches the newcomer alone.
        bool ReachesExchangeTarget(const BattleUtil::Area& area, AreaType type, const Actor& target)
        {
            // No ground is tested, as a shape for a whole team covers any distance. SelfAll asks
            // for an actor of the caster's team, the other types for one of the opposing team.
            const TeamType team = area.caster._teamType;
            return target._teamType == (type == AreaType::SelfAll ? team : BattleUtil::GetOppyTeam(team))
                && CanBeHit(area, target);
        }

        // A leader's skill may be for some of its party only.
        bool IsForFollower(const Actor& leader, const SkillDef& skillDef, const Actor& actor)
        {
            // A skill that is not among the leader's skills is open to everybody. For one that is,
            // all three lists must allow the actor; a list that is not set allows everyone, but
            // one that is set and empty allows no one.
            const auto property = std::ranges::find(leader.leaderSkills, skillDef.id, &LeaderSkillProperty::id);
            if (property == leader.leaderSkills.end())
                return true;
            const auto allows = [](const auto& list, auto value) { return !list || std::ranges::count(*list, value); };
            const CharacterDef& charDef = *actor._charDef;
            const DmgRangeType range = Has(charDef.flags, CharacterFlags::IsRange) ? DmgRangeType::Far : DmgRangeType::Near;
            return allows(property->battle, charDef.battle) && allows(property->job, charDef.job)
                && allows(property->range, range);
        }

        void ApplyCasterInclusionRule(const Actor& caster, Actors& actors, ActorInclusionType rule)
        {
            // Defer keeps the caster only when it is the sole actor left, so the list must already
            // be filtered when this is called.
            if (rule == ActorInclusionType::Never || (rule == ActorInclusionType::Defer && actors.size() > 1))
                std::erase(actors, &caster);
        }

        // What a change of target compares; -1 for somebody who does not come into question.
        int64_t GetComparedValue(const Actor& caster, const Actor& actor, const SkillDef& skillDef, TCTStatType stat)
        {
            // All values are whole numbers so that one comparison serves every criterion.
            // Distances are multiplied by 1000 before the fraction is cut off, and mostly stay
            // squared, which keeps their order: 1.2 becomes about 1440.
            const Vec3 way = actor._position - caster._position;
            switch (stat) {
            // Compared as a whole percentage, so 359 and 350 of 1000 both count as 35 and tie. A
            // maxHp of 0 must not be divided by.
            case TCTStatType::CurrHP: return actor.maxHp == 0 ? 0 : actor.hp * 100 / actor.maxHp;
            case TCTStatType::HP: return actor.maxHp;
            case TCTStatType::MP: return actor.mp;
            case TCTStatType::ATK: return actor.atk.live;
            case TCTStatType::DEF: return actor.def.live;
            case TCTStatType::Buffed:
                // Among actors with the wanted buff the distance decides, so with scope Min the
                // nearest of them is chosen.
                return actor.HasStatusEffectWithSkillBuffGroup(skillDef.tcParam) ? int64_t(way.SqrLength() * 1000) : -1;
            case TCTStatType::DistanceInRange: {
                // Range is measured between the edges of the two bodies: centres 6 apart with
                // radii of 0.5 leave a gap of 5, which a skill distance of 5 does not reach but
                // 5.5 does.
                const float gap = std::max(0.0f, way.Length() - actor.GetRadius() - caster.GetRadius());
                return gap < skillDef.distance ? int64_t(way.Length() * 1000) : -1;
            }
            default: return int64_t(way.SqrLength() * 1000);
            }
        }

        // For these the scope is not looked at. The first test relies on the order of TCTStatType,
        // where everything before CurrHP has no value to compare.
        bool PicksAtRandom(TCTStatType stat)
        {
            return stat < TCTStatType::CurrHP || stat == TCTStatType::Siege || stat == TCTStatType::DeadMember;
        }

        struct TargetSearch {
            TCTStatType stat{};
            TCTValueScope scope{};
            bool exceptMe = false, exceptSiegeEnemy = false;
        };

        bool IsCandidate(Actor& caster, const Actor& actor, const SkillDef& skillDef, const TargetSearch& search)
        {
            if (!actor.CanTargetBy(caster._teamType) || BattleUtil::IsRestrictedTarget(skillDef, caster, &actor))
                return false;
            if (search.exceptMe && &actor == &caster)
                return false;
            // A search for siege engines takes nothing else. In other searches those of the
            // caster's team are out, and those of the enemy come in only if exceptSiegeEnemy is
            // off.
            if (search.stat == TCTStatType::Siege)
                return actor.IsSiege();
            return !actor.IsSiege() || (actor._teamType != caster._teamType && !search.exceptSiegeEnemy);
        }

        // One pass serves both ways of choosing. Criteria with a value track the best actor and
        // leave the candidates empty; the others collect candidates, from which one is drawn at
        // the end. Null means that nobody qualified.
        Actor* FindActorForChangeTarget(Actor& caster, const Actors& actors, const SkillDef& skillDef, const TargetSearch& search)
        {
            // Keeps its memory between calls, hence the need to clear it first.
            static Actors candidates;    // one search at a time
            candidates.clear();
            Actor* best = nullptr;
            int64_t bestValue = 0;
            for (Actor* actor : actors) {
                if (!IsCandidate(caster, *actor, skillDef, search))
                    continue;
                if (PicksAtRandom(search.stat)) {
                    candidates.push_back(actor);
                    continue;
                }
                const int64_t value = GetComparedValue(caster, *actor, skillDef, search.stat);
                // The comparison is strict, so of equal actors the first in the list stays. Any
                // scope other than Min looks for the highest value.
                if (value != -1 && (!best || (search.scope == TCTValueScope::Min ? value < bestValue : value > bestValue))) {
                    best = actor;
                    bestValue = value;
                }
            }
            return candidates.empty() ? best : candidates[size_t(BattleRandom::GetInt(int(candidates.size())))];
        }

        // Siege engines come last, unless they are what the skill looks for.
        Actor* FindNewTarget(Actor& caster, const Actors& actors, const SkillDef& skillDef, const TargetChangeTypeAttrib& attrib)
        {
            // ExceptMeIfOthersExist also shuts the caster out here; TryTargetChange brings it back
            // if both searches find nobody.
            const bool exceptMe = attrib.me != TCTExcludingMe::NoCare, wantsSiege = attrib.stat == TCTStatType::Siege;
            if (Actor* found =
                    FindActorForChangeTarget(caster, actors, skillDef, {attrib.stat, attrib.scope, exceptMe, !wantsSiege}))
                return found;
            // When no siege engine is found, any other member will do, the caster excepted. For
            // the other criteria the same search is repeated with enemy siege engines allowed.
            return wantsSiege
                ? FindActorForChangeTarget(caster, actors, skillDef, {TCTStatType::Member, TCTValueScope::Any, true})
                : FindActorForChangeTarget(caster, actors, skillDef, {attrib.stat, attrib.scope, exceptMe});
        }

        // A confused caster does the opposite.
        TargetChangeType GetConfusedChange(const SkillDef& skillDef, const TargetChangeTypeAttrib& attrib)
        {
            // If the row names no opposite, as that of Buffed, a harmful skill goes to a random
            // member of the caster's own side, and a helpful one keeps its target.
            const TargetChangeType change = attrib.confusionChangeType;
            if (change != TargetChangeType::None && change != TargetChangeType::Invalid)
                return change;
            return skillDef.isDebuff || IsDamage(skillDef) ? TargetChangeType::SelfAny : TargetChangeType::None;
        }

    }

    // The result is cleared first, so a list can be used again from call to call. Confusion swaps
    // the side before anything is gathered, which makes all later steps work on the swapped type.
    Actors& BattleUtil::GetActorsInArea(Actors& result, const Area& area)
    {
        const Actor& caster = area.caster;
        const SkillDef& skillDef = area.skillDef;
        const AreaType type = IsConfused(caster) ? SwapSides(GetAreaType(skillDef)) : GetAreaType(skillDef);
        Actor* const exchangeTarget = caster._simul._passiveExchangeTarget;

        result.clear();
        // During an exchange a skill for a whole team skips the gathering and tests the one actor
        // directly. Other areas are gathered as usual and cut down to that actor at the end.
        if (!exchangeTarget || type == AreaType::None || GetShape(type) != Shape::All)
            Gather(result, area, type);
        else if (ReachesExchangeTarget(area, type, *exchangeTarget))
            result.push_back(exchangeTarget);

        std::erase_if(result, [&](const Actor* actor) {
            return IsRestrictedTarget(skillDef, caster, actor) || !IsForFollower(caster, skillDef, *actor);
        });
        // Runs after the filters, so that Defer counts only actors the skill can really reach.
        ApplyCasterInclusionRule(
            caster, result, ActorInclusionType((skillDef.areaFlags & AreaFlagMasks::ActorInclusionType) >> 8));
        // Must stay behind the inclusion rule: Defer is to be judged by everybody in the area, not
        // by the one actor that remains.
        if (exchangeTarget)
            std::erase_if(result, [&](const Actor* actor) { return actor != exchangeTarget; });
        return result;
    }

    Actors& BattleUtil::ExecuteForActorsInArea(
        Actors& result, const Area& area, const std::function<void(Actor&, int, int)>& exec)
    {
        GetActorsInArea(result, area);
        // The count is taken before the first call and handed to each one, so exec must not
        // shorten the list while this runs.
        const int count = int(result.size());
        for (int i = 0; i < count; i++)
            exec(*result[size_t(i)], i, count);
        return result;
    }

    // The order of the tests decides which rule wins: confusion beats a taunt, a taunt beats the
    // cheat, and only then come the skill's own wishes. Null means that the skill has no valid
    // target.
    Actor* BattleUtil::TryTargetChange(Actor& caster, Actor* target, const SkillDef& skillDef)
    {
        // Raises anything below None to None, so that an invalid setting counts as no change.
        TargetChangeType change = std::max(skillDef.targetChange, TargetChangeType::None);
        const TargetChangeTypeAttrib* attrib = &TargetChangeTypeUtil::GetAttrib(change);
        Actor* const taunter = caster._AI ? caster._AI->GetTauntDestActor() : nullptr;
        if (IsConfused(caster)) {
            change = GetConfusedChange(skillDef, *attrib);
            attrib = &TargetChangeTypeUtil::GetAttrib(change);
        } else if (taunter && !IsRestrictedTarget(skillDef, caster, taunter)) {
            // A taunt draws only skills aimed at the other side, either by their row in the table
            // or, if that names no team, because the present target is an enemy. Helpful skills
            // keep their way.
            const bool isForEnemy = target && target->_teamType != caster._teamType;
            if (attrib->team == TCTTeamType::Oppy || (attrib->team == TCTTeamType::None && isForEnemy))
                return taunter;
        }

        const BattleSimulator& simul = caster._simul;
        if (simul.cheats.battleCheat && simul.cheats.supressTargetChange)
            return target;
        if (change == TargetChangeType::MySelf)
            return &caster;
        // A missing target is not restricted, so it comes back as null either way.
        if (change == TargetChangeType::None)
            return IsRestrictedTarget(skillDef, caster, target) ? nullptr : target;

        // A row without a team, such as Buffed, searches the opposing side.
        const TeamType team = attrib->team == TCTTeamType::Self ? caster._teamType : GetOppyTeam(caster._teamType);
        const Actors& actors = simul.GetAllActorsForTeam(team);
        if (actors.empty())
            return nullptr;
        if (Actor* found = FindNewTarget(caster, actors, skillDef, *attrib))
            return found;
        // Lets SelfClosest fall back on a caster who has nobody else beside it.
        return attrib->me == TCTExcludingMe::ExceptMeIfOthersExist ? &caster : nullptr;
    }

    // No target counts as unrestricted, so callers must test for null themselves. The type filter
    // applies to every target; the flag for regular members, in slots 0 to 3, limits only helpful
    // skills on teammates other than the caster.
    bool BattleUtil::IsRestrictedTarget(const SkillDef& skillDef, const Actor& caster, const Actor* target)
    {
        if (!target)
            return false;
        if (!TestSkillTargetFilter(skillDef, *target))
            return true;
        const bool isRegularMember = target->_slotIdx >= 0 && target->_slotIdx <= 3;
        return Has(skillDef.flags, SkillFlags::TargetOnlyRegularMember) && !skillDef.isDebuff && target != &caster
            && target->_teamType == caster._teamType && !isRegularMember;
    }

    bool BattleUtil::TestSkillTargetFilter(const SkillDef& skillDef, const Actor& target)
    {
        const CharacterDef& charDef = *target._charDef;
        const int rangeBit = Has(charDef.flags, CharacterFlags::IsRange) ? 2 : 1;
        // The filters are bit masks, and all three must match. A battle value of 2 needs bit 2, so
        // a mask of 4 lets it pass; for the range 1 is near, 2 is far and 3 is both. A mask of 0
        // shuts everybody out.
        return skillDef.tf_Battle >> int(charDef.battle) & 1 && skillDef.tf_Job >> int(charDef.job) & 1
            && skillDef.tf_Range & rangeBit;
    }

    // With an aggro of 1200, a multiplier of 150 percent and an addition of 10 this gives 12 * 150
    // / 100 + 10 = 28.
    int BattleUtil::CalcSkillAggro(const Actor& caster, const SkillDef& skillDef)
    {
        return caster._charDef->aggro / 100 * skillDef.aggroMul / 100 + skillDef.aggroAdd;
    }

    TeamType BattleUtil::GetOppyTeam(TeamType team)
    {
        return team == TeamType::Ally ? TeamType::Enemy : team == TeamType::Enemy ? TeamType::Ally : TeamType::None;
    }

    // Measured between centres; whoever needs the gap between bodies must subtract both radii, as
    // SkillNeedMove does.
    float BattleUtil::GetActorDistance(const Actor& a, const Actor& b) { return (a._position - b._position).Flat().Length(); }

    // A distance of -1 reaches everybody.
    bool BattleUtil::SkillNeedMove(const Actor& caster, const Actor& target, float skillDistance)
    {
        // With centres 6 apart and radii of 0.5 the gap is 5: a skill distance of 5 is enough to
        // stay, one of 4 makes the caster move.
        return skillDistance != -1 && skillDistance < GetActorDistance(caster, target) - caster.GetRadius() - target.GetRadius();
    }

    // These areas start at the caster, so no target is needed to place them. Confusion may be left
    // aside here, because swapping sides does not change the shape.
    bool BattleUtil::IsTargetlessSkill(const SkillDef& skillDef)
    {
        const AreaType type = GetAreaType(skillDef);
        return type != AreaType::None && GetShape(type) != Shape::TargetCircle;
    }

    bool BattleUtil::IsInstantPassiveSkill(const SkillDef& skillDef) { return skillDef.IsPassive() && skillDef.castDT == 0; }
    bool BattleUtil::IsPostPassiveSkill(const SkillDef& skillDef)
    {
        return Has(skillDef.flags, SkillFlags::RemoveUnfavorableBuffs) || Has(skillDef.flags, SkillFlags::RemoveCC);
    }

}
