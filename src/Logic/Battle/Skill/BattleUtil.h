#pragma once
#include "Engine/Base/Vec.h"
#include "Logic/Battle/ActorMoveCtx.h"

#include <optional>

struct DropItem;

// Whom a skill reaches, and where actors are put.
namespace GameLogicInternal::BattleUtil {
    using Actors = std::vector<Actor*>;

    inline void CountDown(float& seconds, float deltaTime) { seconds = seconds > deltaTime ? seconds - deltaTime : 0; }

    // ---- Targets: Targeting.cpp ----

    struct Area {
        Actor& caster;
        Actor* target = nullptr;
        std::optional<Vec3> targetPos;    // the centre when there is no target
        const SkillDef& skillDef;         // gives type, size and filter
    };
    // Fills the given list with those whom the caster may hit, in the order in which they came.
    Actors& GetActorsInArea(Actors& result, const Area& area);
    Actors& ExecuteForActorsInArea(
        Actors& result, const Area& area, const std::function<void(Actor& actor, int index, int count)>& exec);
    // The actor that the skill is to be used on, or none.
    Actor* TryTargetChange(Actor& caster, Actor* target, const SkillDef& skillDef);
    bool IsRestrictedTarget(const SkillDef& skillDef, const Actor& caster, const Actor* target);
    bool TestSkillTargetFilter(const SkillDef& skillDef, const Actor& target);
    int CalcSkillAggro(const Actor& caster, const SkillDef& skillDef);
    TeamType GetOppyTeam(TeamType team);
    float GetActorDistance(const Actor& a, const Actor& b);    // on the ground
    bool IsTargetlessSkill(const SkillDef& skillDef);
    bool IsInstantPassiveSkill(const SkillDef& skillDef);
    bool IsPostPassiveSkill(const SkillDef& skillDef);                                   // takes effects away
    constexpr bool IsWeakenEffectBuff(const SkillDef& /*skillDef*/) { return false; }    // no skill counts as one
    bool SkillNeedMove(const Actor& caster, const Actor& target, float skillDistance);

    // ---- Places: Placement.cpp ----

    bool DetermineSpawnLocation(BattleSimulator& simul, const TS::LocationDef& spawnLoc, Vec3& spawnPos, float& spawnHeading);
    void SetGoalLocation(BattleSimulator& simul, Actor& actor, const TS::LocationDef& goalLoc, ActorCallback onReachGoal);
    // Leaves the given place as it is when the room has no formation.
    void GetTeamRandomPosForNpcActor(TeamType team, int roomIdx, Vec3& pos, float& heading);
    void AddNpcStats(ExternalStat& externalStat, int lv0);
    void CreateDropBoxInfo(IScenarioSystem& scenario, std::vector<DropItem> dropItems);
    void DeleteStatusEffects(Actor& caster, Actor* target, const SkillDef& skillDef);
}
