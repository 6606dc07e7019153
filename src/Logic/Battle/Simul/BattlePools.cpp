/*
 * Keeps Actor and SkillAction objects for reuse and owns definitions that were changed during
 * play. PreCreateActors counts what the forces need by pool key and fills the pools ahead; later
 * RemoveActor puts leaving actors back under their key, and AcqureActorFromPool takes them out
 * again. The team and slot left on a pooled actor decide who may take it, so a change to either
 * also changes what the pool can give. Ownership lies in _allActors and _allSkillActions, while
 * the pools hold plain pointers.
 */
#include "DB/CharacterDB.h"
#include "DB/CostumeItemDB.h"
#include "DB/SkillDB.h"
#include "Framework/Log/QvDebug.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Move/ProjectileMove.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/Battle/Skill/SkillAction.h"
#include "Logic/Battle/SkillVisualDef.h"

#include <algorithm>

namespace GameLogicInternal {

    // ---- Actors made ahead, because models take long to load ----

    namespace {
        struct ActorInfo {
            const CharacterDef* charDef = nullptr;
            const CostumeItemDef* costumeDef = nullptr;
            TeamType teamType{};
            int partyIdx = -1;
            int finalCnt = 0;          // the greatest number that one force needs
            int maxCntPerForce = 0;    // what the force needs that is being counted
        };

        // By model.
        class ActorInfos : public TextMap<ActorInfo> {
        public:
            // Adds to the need of the current force and keeps the peak over the forces. If one
            // force needs 3 of a model and the next needs 2 and then 2 more, maxCntPerForce
            // reaches 3, then 2 and 4, and finalCnt ends at 4, not 7. The first actor counted
            // under a key fixes the definition, team and slot of the entry.
            void Count(const ActorInfo& actor, int cnt = 1)
            {
                const std::string key = BattleSimulator::GetPoolKey(*actor.charDef, actor.costumeDef);
                ActorInfo* info = Find(key);
                if (!info)
                    info = &((*this)[key] = actor);
                info->maxCntPerForce += cnt;
                info->finalCnt = std::max(info->finalCnt, info->maxCntPerForce);
            }
            // Must run before a force is counted, or its need would be added to that of the force
            // before.
            void StartForce()
            {
                for (auto& [model, info] : *this)
                    info.maxCntPerForce = 0;
            }
        };
    }

    static void CountParty(ActorInfos& infos, const IBattleHeroes& heroes)
    {
        const IBattleHeroes::Party party = heroes.GetCurrParty();
        for (int i = 0; i < int(std::size(party.charNos)); i++)
            if (party.charNos[i] != 0) {
                const BattleCharacterInfo hero = heroes.GetHero(party.charNos[i]);
                infos.Count({&CharacterDB::Get().GetDef(hero.charId), hero.costumeDef, TeamType::Ally, i});
            }
    }

    // A custom enemy of the round takes the place of the ActorDef at the same index, and then the
    // tests for enabled, cut scenes and an empty model are skipped. A missing one falls back to
    // the ActorDef.
    static void CountForce(ActorInfos& infos, const BattleSimulator& simul, const TS::Force& force)
    {
        const auto party = simul.battleCtx->GetCustomEnemyForRound(int(force.spawnRoundId));
        for (int i = 0; i < int(force.actorDefs.size()); i++) {
            const TS::ActorDef& def = *force.actorDefs[i];
            const BattleCharacterInfo* const enemy = party && i < int(party->chars.size()) ? party->chars[i].get() : nullptr;
            if (enemy) {
                infos.Count({&CharacterDB::Get().GetDef(enemy->charId), enemy->costumeDef, TeamType::Enemy, i});
                continue;
            }
            const bool takesPart = simul.IsCutScenePermitted() || !Has(def.flags, TS::ActorDefFlags::IsForCutScene);
            if (!def.enabled || !takesPart)
                continue;
            const CharacterDef& charDef = CharacterDB::Get().GetDef(def.charId);
            // Slot -1 lets anybody but a hero take the actor from the pool. An enemy made here
            // with a real slot isn't given out until its slot has been reset to -1.
            const bool hasSlot = force.isMainParty || int(force.spawnRoundId) >= 0;
            const TeamType team = force.isMainParty ? TeamType::Ally : TeamType::Enemy;
            constexpr int mostPreloaded = 50;
            // The count is held between 1 and 50, so a preloadCnt of 0 counts as 1 and one of 80
            // as 50.
            if (!charDef.model.empty())
                infos.Count({&charDef, nullptr, team, hasSlot ? i : -1}, std::clamp(def.preloadCnt, 1, mostPreloaded));
        }
    }

    // A main party is made together with the force after it.
    void BattleSimulator::PreCreateActors()
    {
        ActorInfos infos;
        for (const auto& force : _sss->_forces) {
            infos.StartForce();
            if (force->isMainParty && !force->mainPartyManual) {
                CountParty(infos, *ports.heroes);
                continue;
            }
            CountForce(infos, *this, *force);
            // Compares with what the pool holds already, so actors made for an earlier force
            // count. With 3 pooled and a finalCnt of 4, one more is made.
            for (const auto& [model, info] : infos)
                while (GetPoolSizeForModel(model) < info.finalCnt) {
                    Actor& actor = MakeActor(*info.charDef, info.costumeDef);
                    actor._teamType = info.teamType;
                    actor._slotIdx = info.partyIdx;
                    Raise(GMActorCreated{.actor = &actor, .preCreate = true});
                    AddToActorPool(model, actor);
                }
        }
        if (!cheats.dontUseSkillSfxPool)
            for (const auto& [model, actors] : _actorPool)
                PreloadSkillSfxes(*actors.front());
    }

    // Covers attacks, skills and the skills named by skillMods, with visuals looked up for the
    // actor's costume. PreCreateActors passes the front actor of a pool, which stands for the
    // others under that key.
    void BattleSimulator::PreloadSkillSfxes(const Actor& actor)
    {
        std::vector<int> skillIds = actor._charDef->attackIds;
        skillIds.insert(skillIds.end(), actor._charDef->skillIds.begin(), actor._charDef->skillIds.end());
        for (const SkillMod& mod : actor._externalStat.skillMods)
            skillIds.push_back(mod.skillId);
        for (const int skillId : skillIds) {
            const SkillDef* const skillDef = SkillDB::Get().FindDef(skillId);
            if (!skillDef)
                continue;
            const SkillVisualDef& visual = SkillDB::Get().GetSkillVisualDef(*skillDef, actor._costumeDef);
            for (const auto* entries : {&visual.precastSfxes, &visual.castSfxes, &visual.castLoopSfxes, &visual.targetSfxes,
                     &visual.wideTargetSfxes, &visual.projectileSfxes, &visual.stateSfxes})
                for (const SfxEntry& entry : *entries)
                    if (!entry.sfx.empty())
                        ports.sfx->Preload(entry);
        }
    }

    // The unique_ptr keeps the Actor at a fixed address when _allActors grows. RemoveActor leaves
    // this owner alone, which is why the plain pointers in the pools stay valid.
    Actor& BattleSimulator::MakeActor(const CharacterDef& charDef, const CostumeItemDef* costumeDef)
    {
        return *_allActors.emplace_back(std::make_unique<Actor>(*this, charDef, costumeDef));
    }

    // ---- Actors that wait for their next appearance ----

    std::string BattleSimulator::GetPoolKey(const CharacterDef& charDef, const CostumeItemDef* costumeDef)
    {
        // The suffix keeps costumes in separate pools: model "knight" with suffix "_red" gives
        // "knight_red", without a costume "knight".
        return costumeDef ? charDef.model + costumeDef->varResSuffix : charDef.model;
    }

    int BattleSimulator::GetPoolSizeForModel(const std::string& poolKey) const
    {
        const Actors* const actors = _actorPool.Find(poolKey);
        return actors ? int(actors->size()) : 0;
    }

    void BattleSimulator::AddToActorPool(const std::string& poolKey, Actor& actor)
    {
        actor.poolKey = poolKey;
        actor.SetPooled(true);
        _actorPool[poolKey].push_back(&actor);
    }

    // A hero gets back the actor that it had. Everybody else takes one that belongs to nobody.
    Actor* BattleSimulator::AcqureActorFromPool(const std::string& poolKey, TeamType team, int partyIdx)
    {
        Actors* const actors = _actorPool.Find(poolKey);
        if (!actors || actors->empty())
            return nullptr;
        // A hero needs an ally with its own slot. For anybody else the slot must be below 0 and
        // the team isn't looked at, so an enemy still bearing slot 2 is passed over.
        const bool isHero = team == TeamType::Ally && partyIdx >= 0;
        const auto fits = [&](const Actor* actor) {
            return isHero ? actor->_teamType == TeamType::Ally && actor->_slotIdx == partyIdx : actor->_slotIdx < 0;
        };
        const auto found = std::find_if(actors->rbegin(), actors->rend(), fits);
        if (found == actors->rend()) {
            if (isHero)
                QvDebug::Log("<color=yellow>시체를 찾지 못함</color>");
            return nullptr;
        }
        Actor* const actor = *found;
        // The base() of a reverse iterator lies one past its element, so it is moved on by one
        // first to erase the actor that was found. The pointer is copied before, because the erase
        // invalidates the iterator.
        actors->erase(std::next(found).base());
        actor->SetPooled(false);
        return actor;
    }

    // So that every enemy of the next room can take one.
    void BattleSimulator::InitEnemyActorPoolActorsForNextRound()
    {
        for (auto& [model, actors] : _actorPool)
            for (Actor* actor : actors)
                if (actor->_teamType != TeamType::Ally) {
                    actor->_slotIdx = -1;
                    actor->ClearEntrancePassiveSkillIds();
                }
    }

    // ---- Who leaves ----

    void BattleSimulator::RemoveActor(Actor& actor)
    {
        const bool mayPool = !Has(actor._charDef->flags, CharacterFlags::IsHidden) && !cheats.dontUseActorPool;
        if (mayPool && actor.poolKey.empty())
            actor.poolKey = actor.GetModelNameKey();
        // References are dropped and listeners told while the actor is still listed and before
        // Destroy, so they can still read its state.
        RemoveActorReferencing(actor);
        Raise(GMActorWillDestroy{.actor = &actor});
        for (const auto& projectile : _projectiles)
            projectile->OnActorWillDestroy(actor);
        std::erase(_totalActors, &actor);
        std::erase(_teamActors[int(actor._teamType)], &actor);
        for (size_t i = 0; i < _totalActors.size(); i++)
            _totalActors[i]->StopFollowing(actor);
        actor.Destroy();
        const bool isOnTheWay = _state == BattleState::MoveRoom || _state == BattleState::CombatStandby1;
        // In these two states the enemy can be taken again at once. Otherwise it keeps its slot
        // until InitEnemyActorPoolActorsForNextRound resets it.
        if (actor._teamType == TeamType::Enemy && isOnTheWay)
            actor._slotIdx = -1;

        if (mayPool && actor.poolKey.empty())
            QvDebug::Log("Cannot insert into pool: " + actor._debugName);
        else if (mayPool)
            AddToActorPool(actor.poolKey, actor);
        // Comes last because the body must have left _totalActors by now; otherwise
        // ReviveActorWithReviveInfo would find it and remove it again.
        ReviveInstantly(actor);
    }

    // Don't call this for an actor that may still rise: ReviveActorWithReviveInfo gives up when
    // the id has no manager.
    void BattleSimulator::RemoveCoolMgr(TeamType team, int actorId) { GetCoolManagers(team).erase(actorId); }

    void BattleSimulator::RemoveActorReferencing(Actor& actor)
    {
        actor.RemoveActorReferencing();
        RemoveTargetFor(actor);
        for (Actor* other : _totalActors)
            other->RemoveActorReferencing(actor);
    }

    void BattleSimulator::DecayActor(Actor& actor, float delay) { actor.Decay(delay); }

    // ---- Casts ----

    Actor& BattleSimulator::MarkPlaceOf(const Actor& target)
    {
        return *_allActors.emplace_back(std::make_unique<Actor>(*this, target._position, target._teamType));
    }

    SkillAction& BattleSimulator::AcquireSkillActionObj()
    {
        if (_skillActionsPool.empty())
            return *_allSkillActions.emplace_back(std::make_unique<SkillAction>(*this));
        SkillAction* const action = _skillActionsPool.back();
        _skillActionsPool.pop_back();
        return *action;
    }

    // One whose projectiles still fly, or whose hits are still being dealt, waits until a later release.
    void BattleSimulator::ReleaseSkillActionObj(SkillAction& action)
    {
        const auto isBusy = [](const SkillAction* cast) { return cast->_flyingProjectileCnt > 0 || cast->IsAtWork(); };
        action.ReleaseSiblings();
        if (isBusy(&action))
            return _skillActionsWaitForProjectileEnd.push_back(&action);
        // Releasing an idle action also frees waiting ones that have finished; releasing a busy
        // one returns above without looking at them. Going backwards keeps the remaining indexes
        // right after an erase.
        for (size_t i = _skillActionsWaitForProjectileEnd.size(); i-- > 0;)
            if (SkillAction* const waiting = _skillActionsWaitForProjectileEnd[i]; !isBusy(waiting)) {
                _skillActionsPool.push_back(waiting);
                _skillActionsWaitForProjectileEnd.erase(_skillActionsWaitForProjectileEnd.begin() + ptrdiff_t(i));
            }
        _skillActionsPool.push_back(&action);
    }

    void BattleSimulator::GetSkillActionPoolSize(int& pooled, int& waiting) const
    {
        pooled = int(_skillActionsPool.size());
        waiting = int(_skillActionsWaitForProjectileEnd.size());
    }

    // ---- Changed definitions ----

    const CharacterDef& BattleSimulator::KeepDef(CharacterDef charDef)
    {
        // The definition lives behind a unique_ptr, so the returned reference stays good when
        // further definitions are added to the list.
        return *_keptCharDefs.emplace_back(std::make_unique<CharacterDef>(std::move(charDef)));
    }
    const SkillDef& BattleSimulator::KeepDef(SkillDef skillDef)
    {
        return *_keptSkillDefs.emplace_back(std::make_unique<SkillDef>(std::move(skillDef)));
    }

}
