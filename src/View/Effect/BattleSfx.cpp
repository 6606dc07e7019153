/*
 * Carries out the battle's requests for effects. Play() takes a copy from a pool, sets it in place
 * and returns a handle to that one play; the other calls turn the handle back into the effect
 * through Find(). A handle whose play is over finds nothing and the call does nothing, so the
 * battle may keep handles longer than the effects last.
 */
#include "View/Effect/BattleSfx.h"

#include "Engine/Scene/Layers.h"
#include "Framework/Settings/BattleVisualSettings.h"
#include "Logic/Battle/ActorProxy.h"
#include "View/Effect/SfxManager.h"
#include "View/Effect/SfxProjectile.h"
#include "View/Effect/SfxUtil.h"
#include "View/Effect/SkillVisualSfxPool.h"

// None once its play is over, even if the copy plays again for somebody else.
static Sfx* Find(const SfxRef& sfx)
{
    const Ref<SfxPlay> play = sfx.To<SfxPlay>();
    return play ? &play->sfx : nullptr;
}

static SfxRef PlaceAt(Ref<Sfx> sfx, Vec3 position)
{
    if (!sfx)
        return {};
    sfx->GetObject().SetPosition(position);
    // After the move, or the trail would stretch from the copy's former place to the new one.
    sfx->ClearTrails();
    return sfx->GetPlay();
}

SfxRef BattleSfx::Play(const SfxEntry& entry, Vec3 position)
{
    return PlaceAt(SkillVisualSfxPool::Get().Play(entry.sfx), position);
}

SfxRef BattleSfx::Play(const std::string& sfxId, Vec3 position) { return PlaceAt(SfxPoolManager::Load(sfxId), position); }

void BattleSfx::Preload(const SfxEntry& entry)
{
    // An entry whose template does not load is passed over.
    if (const Ref<Sfx> templ = SfxManager::LoadTemplate(entry.sfx))
        SkillVisualSfxPool::Get().Preload(templ);
}

void BattleSfx::Decay(SfxRef ref)
{
    if (Sfx* sfx = Find(ref))
        sfx->Decay();
}

void BattleSfx::ForceDecayIfHasNoTimeout(SfxRef& ref)
{
    Sfx* sfx = Find(ref);
    // The caller's handle is emptied only if the effect was really made to decay; otherwise it
    // stays usable.
    if (sfx && SfxUtil::ForceDecayIfHasNoTimeout(*sfx))
        ref = {};
}

void BattleSfx::Unload(SfxRef ref)
{
    if (Sfx* sfx = Find(ref))
        sfx->Unload();
}

void BattleSfx::UnloadAll() { SfxManager::Get().UnloadAllSfxes(SceneId::BattleScene); }

void BattleSfx::SetVisible(SfxRef ref, bool isVisible)
{
    if (Sfx* sfx = Find(ref))
        sfx->SetVisible(isVisible);
}

void BattleSfx::SetPlaybackSpeed(SfxRef ref, float speed)
{
    if (Sfx* sfx = Find(ref))
        sfx->SetPlaybackSpeed(speed);
}

void BattleSfx::SetStartDelay(SfxRef ref, float seconds)
{
    if (Sfx* sfx = Find(ref))
        sfx->SetStartDelay(seconds);
}

void BattleSfx::SetHeading(SfxRef ref, float degrees)
{
    // Replaces the whole rotation, so any tilt the effect had is lost.
    if (Sfx* sfx = Find(ref))
        sfx->GetObject().SetRotation(Quat::Euler({0, degrees, 0}));
}

void BattleSfx::SetSkillFocusLayer(SfxRef ref, bool isFocused)
{
    // Sfx::GoToRest() knows this layer by the same name and takes it back before the copy is used
    // again.
    if (Sfx* sfx = Find(ref))
        sfx->GetObject().SetLayerDeep(layers::Find(isFocused ? "SkillActionFocus" : "TransparentFX"));
}

void BattleSfx::SetTeamColor(SfxRef ref, TeamType caster, bool isDebuff)
{
    Sfx* sfx = Find(ref);
    if (!sfx)
        return;
    const auto& colors = BattleVisualSettings::Get().rangeIndicator;
    // Allied help is useful and an enemy's debuff harmful. An ally's debuff and an enemy's help
    // both get the ignored colour.
    const bool isUseful = caster == TeamType::Ally && !isDebuff, isHarmful = caster == TeamType::Enemy && isDebuff;
    sfx->SetTeamColor(isUseful ? colors.usefulColor : isHarmful ? colors.harmfulColor : colors.ignoredColor);
}

void BattleSfx::SetChainTarget(SfxRef ref, ActorProxy* target)
{
    Sfx* sfx = Find(ref);
    // The lifetime that the Ref watches belongs to the Component side of the actor, hence the cast
    // across. A null target, or one that is no Component, leaves the former chain target in place.
    const auto* component = dynamic_cast<Component*>(target);
    if (sfx && component)
        sfx->_chainTarget = Ref<ActorProxy>(target, component->GetLife());
}

void BattleSfx::Move(SfxRef ref, Vec3 from, Vec3 to)
{
    // A second move reuses the projectile that the first one added.
    if (Sfx* sfx = Find(ref))
        sfx->GetObject().GetOrAdd<SfxProjectile>().Move(from, to);
}
