/*
 * Turns the locations of a scenario into positions and goals, and gives enemies what they bring
 * into battle. Places come from beacons or from actors found by name, and callers have to allow
 * for a name that finds nothing. The functions keep no state of their own and change the actors,
 * scenario definitions or stats passed to them. Random draws are made in a fixed order, which
 * later draws rely on.
 */
#include "Logic/Battle/Skill/BattleUtil.h"

#include "DB/SkillDef.h"
#include "Engine/Scene/Object.h"
#include "Entity/DropItem.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Math/ArrayUtil.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Actor/Beacon.h"
#include "Logic/Battle/Simul/BattleSimulator.h"

#include <algorithm>

namespace GameLogicInternal {

    bool BattleUtil::DetermineSpawnLocation(
        BattleSimulator& simul, const TS::LocationDef& spawnLoc, Vec3& spawnPos, float& spawnHeading)
    {
        if (spawnLoc.type == TS::LocationType::Beacon) {
            const BeaconPos place = simul.GetBeaconPos(spawnLoc.name);
            spawnPos = place.pos;
            spawnHeading = place.heading;
            return true;
        }
        // Any type other than a beacon is taken as the name of an actor. If nobody bears it, the
        // place is zeroed and the answer is false.
        const Actor* const actor = simul.FindActorByName(spawnLoc.name);
        spawnPos = actor ? actor->_position : Vec3{};
        spawnHeading = actor ? actor->_heading : 0;
        return actor;
    }

    void BattleUtil::SetGoalLocation(
        BattleSimulator& simul, Actor& actor, const TS::LocationDef& goalLoc, ActorCallback onReachGoal)
    {
        if (goalLoc.type == TS::LocationType::Actor) {
            // When the name finds nobody, the actor keeps the goal it has and the callback is
            // dropped without a call.
            if (Actor* goal = simul.FindActorByName(goalLoc.name))
                actor.SetMoveGoalActor(*goal, true, std::move(onReachGoal));
        } else if (const Beacon* beacon = simul.FindBeacon(goalLoc.name)) {
            const BeaconPos place = beacon->GetBeaconPos();
            actor.SetMoveGoalPos(place.pos, place.heading, true, std::move(onReachGoal), goalLoc.name);
            actor.SetInitialCNBT();
        }
    }

    void BattleUtil::GetTeamRandomPosForNpcActor(TeamType team, int roomIdx, Vec3& pos, float& heading)
    {
        const std::string name = team == TeamType::Ally ? "MainStand" : "Enemy";
        const Beacon* stands[4];
        // The two draws between the look-ups decide nothing, but those after them count on them.
        for (int i : {0, 3})
            stands[i] = Beacon::FindBeacon(roomIdx, name + std::to_string(i));
        BattleRandom::GetFloat(0.2f, 0.8f);
        for (int i : {1, 2})
            stands[i] = Beacon::FindBeacon(roomIdx, name + std::to_string(i));
        BattleRandom::GetFloat(-0.3f, 1.3f);
        // A single missing beacon is enough to leave the place untouched. The two draws above have
        // been made by then, the two below have not.
        if (std::ranges::count(stands, nullptr))
            return QvDebug::Error("Room " + std::to_string(roomIdx) + " lacks beacons: " + name + "0 to 3");

        const auto place = [&](int i) { return stands[i]->GetObject().GetPosition(); };
        // Two variables fix the order of the draws. Inside the one expression below, it would be
        // left to the compiler.
        const float along = BattleRandom::GetFloat(-0.4f, 0.4f), across = BattleRandom::GetFloat(-0.4f, 0.4f);
        // Starts at the middle of the four stands and moves along both diagonals by up to 0.4 of
        // their length. If stands 0 and 3 are 10 apart, that is at most 4 to either side.
        pos = (place(0) + place(1) + place(2) + place(3)) / 4 + (place(3) - place(0)) * along + (place(2) - place(1)) * across;
        heading = stands[0]->_heading;
    }

    void BattleUtil::AddNpcStats(ExternalStat& externalStat, int lv0)
    {
        // Grows with the cube of the level: 50 at level 10, 400 at level 20. The product is taken
        // in 64 bits because it would pass the range of a 32-bit int from level 278 on.
        const int criticalDamage = int(int64_t(lv0) * lv0 * lv0 * 100 / 2000);
        // The values are added to what is there, so a second call would count them twice.
        externalStat[ItemOptType::HitRate] += 30 * lv0;
        externalStat[ItemOptType::DodgeRate] += 15 * lv0;
        externalStat[ItemOptType::CriticalRate] += 15 * lv0;
        externalStat[ItemOptType::CriticalDamage] += criticalDamage;
        externalStat[ItemOptType::CriticalRateDec] += 20 * lv0;
        externalStat[ItemOptType::CriticalDamageDec] += criticalDamage;
    }

    static void AddFieldDropBoxInfoToActorDef(TS::ActorDef& actorDef, bool isGoldDrop, int itemBoxType)
    {
        // An actor may carry several boxes, so a later one joins the list of the first.
        if (actorDef.dropBoxInfo)
            actorDef.dropBoxInfo->AddInList(isGoldDrop, itemBoxType);
        else
            actorDef.dropBoxInfo = std::make_shared<FieldDropBoxInfo>(isGoldDrop, itemBoxType);
    }

    // Whom the server named carries its boxes; the others are dealt out in turn.
    void BattleUtil::CreateDropBoxInfo(IScenarioSystem& scenario, std::vector<DropItem> dropItems)
    {
        if (dropItems.empty())
            return;
        std::vector<TS::ActorDef*> itemCarriers, goldCarriers;
        for (const auto& force : scenario._forces)
            for (const auto& actorDef : force->actorDefs) {
                // Enemies of a force without a spawn round take part only when their number is 1
                // or more.
                if (force->team != TeamType::Enemy || (force->spawnRoundId == BattleRoundId::Invalid && actorDef->actorNo < 1))
                    continue;
                // Boxes from before have to go, or the new ones would be added to them.
                actorDef->dropBoxInfo = nullptr;
                if (actorDef->itemDrop == 1)
                    itemCarriers.push_back(actorDef.get());
                if (actorDef->goldDrop == 1)
                    goldCarriers.push_back(actorDef.get());
            }
        if (itemCarriers.empty())
            return QvDebug::Warning("드롭할 아이템이 있지만 분배할 적군 액터(고정 스폰 또는 보스)가 없습니다.");
        ListUtil::Shuffle(itemCarriers);

        // First, each box goes to a carrier with the character it names. A carrier takes one box
        // per round, so three boxes for two carriers of the same character are split 2 and 1. The
        // rounds end when one of them matches nothing.
        for (bool hasMatched = true; hasMatched;) {
            hasMatched = false;
            for (TS::ActorDef* carrier : itemCarriers) {
                const auto item = std::ranges::find(dropItems, carrier->charId, &DropItem::charId);
                if (item == dropItems.end())
                    continue;
                // The box type has to be read before the erase, which invalidates the iterator.
                AddFieldDropBoxInfoToActorDef(*carrier, false, item->boxType);
                dropItems.erase(item);
                hasMatched = true;
            }
        }
        // What matched nobody goes around in turn: five boxes among three carriers make 2, 2 and
        // 1. The list of carriers cannot be empty here, which the modulo needs.
        for (size_t i = 0; !dropItems.empty(); i++) {
            AddFieldDropBoxInfoToActorDef(*itemCarriers[i % itemCarriers.size()], false, dropItems.back().boxType);
            dropItems.pop_back();
        }
        for (TS::ActorDef* carrier : goldCarriers)
            AddFieldDropBoxInfoToActorDef(*carrier, true, 0);
    }

    void BattleUtil::DeleteStatusEffects(Actor& caster, Actor* target, const SkillDef& skillDef)
    {
        Actors actors;
        GetActorsInArea(actors, {.caster = caster, .target = target, .skillDef = skillDef});
        // The count limits the actors, not the effects taken from each. The first in the list are
        // kept, and a count of 0 or less leaves nobody.
        if (int(actors.size()) > skillDef.delBuffCnt)
            actors.resize(size_t(std::max(0, skillDef.delBuffCnt)));
        for (Actor* actor : actors)
            actor->RemoveStatusEffectByBuffGroup(skillDef.delBuffGrp, caster.GetSkillLv(skillDef));
    }

}
