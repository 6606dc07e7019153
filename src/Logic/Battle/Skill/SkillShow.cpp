/*
 * Shows and sounds a skill while it is cast: effects, sounds, camera shakes and the close-up on
 * the caster. Begin has to come first, because the other methods rely on the caster and
 * definitions it stores. Effects are kept by phase in _sfxes, and sounds that loop or start late
 * in _loopSndHandles, so that a phase can be ended without touching the others. While a close-up
 * runs, _isDoingActionFocus puts new effects on its layer as well, and End closes it before it
 * lets the effects go.
 */
#include "Logic/Battle/Skill/SkillShow.h"

#include "DB/SkillDef.h"
#include "DB/SoundDB.h"
#include "Framework/Math/MathUtil.h"
#include "Framework/Settings/SettingsObject.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/Battle/Skill/BattleUtil.h"
#include "Logic/Battle/SkillVisualDef.h"

#include <algorithm>

namespace GameLogicInternal {

    using Phase = SkillVisualPhase;

    namespace {

        // Holds references into the visual definition, not copies, so it must not outlive that
        // definition.
        struct PhaseLook {
            const std::vector<SfxEntry>& sfxes;
            const std::vector<SoundEntry>& sounds;
        };

        PhaseLook GetLook(const SkillVisualDef& visual, Phase phase)
        {
            switch (phase) {
            case Phase::Precast: return {visual.precastSfxes, visual.precastSounds};
            case Phase::Cast: return {visual.castSfxes, visual.castSounds};
            case Phase::CastLoop: return {visual.castLoopSfxes, visual.castLoopSounds};
            case Phase::Target: return {visual.targetSfxes, visual.targetSounds};
            case Phase::WideTarget: return {visual.wideTargetSfxes, visual.wideTargetSounds};
            default: return {visual.projectileSfxes, visual.projectileSounds};
            }
        }

    }

    // Only forgets the handles of an earlier cast; it stops nothing that is still playing. That is
    // the work of End or Cancel, which must have run before.
    void SkillShow::Begin(Actor& caster, const SkillDef& skillDef, const SkillVisualDef& visual)
    {
        _caster = &caster;
        _skillDef = &skillDef;
        _visDef = &visual;
        for (auto& sfxes : _sfxes)
            sfxes.clear();
        _loopSndHandles.clear();
        _isDoingActionFocus = _isDoingBackPause = false;
    }

    // ---- Effects ----

    void SkillShow::CreateEffects(Actor& actor, Actor* target, Phase phase, bool supressSound)
    {
        const PhaseLook look = GetLook(*_visDef, phase);
        for (const SfxEntry& entry : look.sfxes) {
            const bool isOnTarget = Has(entry.flags, SfxEntryFlags::LocateOnTarget);
            const SfxRef sfx = CreateSfx(isOnTarget ? target : &actor, entry);
            // Also catches a missing target: CreateSfx returns nothing for a null actor, so target
            // isn't null where the heading is set below.
            if (!sfx)
                continue;
            _sfxes[int(phase)].push_back(sfx);
            if (isOnTarget && entry.attachSite == AttachmentSite::Base)
                _simul.ports.sfx->SetHeading(sfx, MathUtil::GetHeading360FromVector(target->_position - actor._position));
        }
        if (!supressSound)
            for (const SoundEntry& sound : look.sounds)
                if (sound.impactIdx == -1)
                    PlaySound(sound, phase);
        // Shakes follow for each actor hit, even if his sounds are suppressed.
        if (phase == Phase::Target)
            PlayMiscFXs(FxStartStage::temp_AtEveryTargetSfx);
    }

    // One above the other, so that they don't flicker.
    void SkillShow::CreateEffectsWideTarget(Vec3 position)
    {
        for (const SfxEntry& entry : _visDef->wideTargetSfxes) {
            // The height adds up over the entries: the first lies 0.2 above the position, the
            // second 0.4. An entry that can't be created still takes up its step.
            position.y += 0.2f;
            if (const SfxRef sfx = CreateSfx(position, entry))
                _sfxes[int(Phase::WideTarget)].push_back(sfx);
        }
        for (const SoundEntry& sound : _visDef->wideTargetSounds)
            PlaySound(sound, Phase::WideTarget);
    }

    SfxRef SkillShow::StartProjectile(Actor& origin, const SfxEntry& entry)
    {
        const SfxRef sfx = CreateSfx(&origin, entry);
        if (sfx)
            _sfxes[int(Phase::Projectile)].push_back(sfx);
        return sfx;
    }

    void SkillShow::EndProjectile(SfxRef sfx)
    {
        // Taken out of the list once it fades, so that later changes of speed or layer don't reach
        // an effect whose flight is over.
        _simul.ports.sfx->Decay(sfx);
        std::erase(_sfxes[int(Phase::Projectile)], sfx);
    }

    SfxRef SkillShow::CreateSfx(Actor* actor, const SfxEntry& entry)
    {
        if (_simul.cheats.turnOffBattleSfx || entry.sfx.empty() || !actor)
            return {};
        // An actor bound to another shows effects on that other's proxy. Without a proxy the
        // effect is played at the actor's own position.
        ActorProxy* const proxy = actor->_boundActor ? actor->_boundActor->_proxy : actor->_proxy;
        const SfxRef sfx = proxy ? proxy->PlaySfx(entry, _isDoingActionFocus) : _simul.ports.sfx->Play(entry, actor->_position);
        if (sfx) {
            PrepareSfx(sfx, entry);
            _simul.ports.sfx->SetTeamColor(sfx, _caster->_teamType, _skillDef->isDebuff);
        }
        return sfx;
    }

    SfxRef SkillShow::CreateSfx(Vec3 position, const SfxEntry& entry)
    {
        if (_simul.cheats.turnOffBattleSfx || entry.sfx.empty())
            return {};
        const SfxRef sfx = _simul.ports.sfx->Play(entry, position);
        if (sfx)
            PrepareSfx(sfx, entry);
        return sfx;
    }

    // Effects born during a close-up must join its layer here, as ChangeSfxesLayer reaches only
    // those that existed when it began.
    void SkillShow::PrepareSfx(SfxRef sfx, const SfxEntry& entry)
    {
        if (entry.delayTime > 0)
            _simul.ports.sfx->SetStartDelay(sfx, entry.delayTime);
        if (_isDoingActionFocus)
            _simul.ports.sfx->SetSkillFocusLayer(sfx, true);
    }

    void SkillShow::DecaySfxes(Phase phase)
    {
        for (const SfxRef& sfx : _sfxes[int(phase)])
            _simul.ports.sfx->Decay(sfx);
        _sfxes[int(phase)].clear();
    }

    // All but those of projectiles: they end with their flights.
    void SkillShow::DecayAllSfxes()
    {
        for (const Phase phase : {Phase::Precast, Phase::Cast, Phase::CastLoop, Phase::Target, Phase::WideTarget})
            DecaySfxes(phase);
    }

    void SkillShow::EndPhase(Phase phase)
    {
        RemoveLoopSounds(phase);
        DecaySfxes(phase);
    }

    void SkillShow::RemoveCastEffects(bool decayEffectNow)
    {
        // RunOutCastSfxes empties the list of the cast, so the EndPhase after it has only sounds
        // left to stop there. Effects of the loop fade at once either way.
        if (!decayEffectNow)
            RunOutCastSfxes();
        EndPhase(Phase::Cast);
        EndPhase(Phase::CastLoop);
    }

    // Leaves the close-up, the flying projectiles and the sounds of hits alone; End goes further.
    void SkillShow::Cancel()
    {
        DecayAllSfxes();
        for (const Phase phase : {Phase::Precast, Phase::Cast, Phase::CastLoop})
            RemoveLoopSounds(phase);
    }

    // The close-up stops while the effects are still listed, so that they return to their normal
    // layer. Cast effects must run out before DecayAllSfxes, which would otherwise cut them short.
    // Projectile effects remain, but every sound still held stops, theirs included.
    void SkillShow::End()
    {
        StopActionFocus();
        StopBackPause();
        RunOutCastSfxes();
        DecayAllSfxes();
        for (const LoopSndInfo& sound : _loopSndHandles)
            _simul.ports.sound->Stop(sound.handle);
        _loopSndHandles.clear();
    }

    // Leaves effects of the cast that end by themselves.
    void SkillShow::RunOutCastSfxes()
    {
        for (SfxRef& sfx : _sfxes[int(Phase::Cast)])
            _simul.ports.sfx->ForceDecayIfHasNoTimeout(sfx);
        _sfxes[int(Phase::Cast)].clear();
    }

    void SkillShow::SetAllSfxesPlaybackSpeed(float speed)
    {
        // Effects on those who were hit are left out and keep their speed.
        for (const Phase phase : {Phase::Precast, Phase::Cast, Phase::CastLoop, Phase::WideTarget, Phase::Projectile})
            for (const SfxRef& sfx : _sfxes[int(phase)])
                _simul.ports.sfx->SetPlaybackSpeed(sfx, speed);
    }

    void SkillShow::GetAllActiveSkillTargetSfxes(std::vector<SfxRef>& sfxes) const
    {
        // Appends to what the caller's list already holds.
        std::ranges::copy_if(_sfxes[int(Phase::Target)], std::back_inserter(sfxes), [](const SfxRef& sfx) { return bool(sfx); });
    }

    // ---- Sounds and shakes ----

    void SkillShow::PlaySound(const SoundEntry& entry, Phase phase)
    {
        if (_simul.cheats.turnOffBattleSound)
            return;
        SoundDB& sounds = SoundDB::Get();
        // A hash of 0 means that none is stored, and the sound is looked up by its text id.
        const SoundDef* const def =
            entry.soundIdHash ? sounds.FindDef(entry.soundIdHash) : sounds.FindDefByIdString(entry.soundId);
        if (!def)
            return;
        const bool mayLoop = phase == Phase::Precast || phase == Phase::CastLoop || phase == Phase::Projectile;
        const int handle = _simul.ports.sound->Play(*def, mayLoop, entry.volume, entry.delayTime);
        // Sounds that haven't started yet are kept as well, so that ending the phase also silences
        // those still waiting. Others simply play out and are not tracked.
        if (def->loop == 1 || entry.delayTime > 0)
            _loopSndHandles.push_back({handle, phase});
    }

    void SkillShow::PlayProjectileSounds()
    {
        for (const SoundEntry& sound : _visDef->projectileSounds)
            PlaySound(sound, Phase::Projectile);
    }

    // The counterpart of CreateEffects, which plays the cast sounds with index -1; no sound is
    // played by both.
    void SkillShow::PlayImpactSound(int impactIdx)
    {
        for (const SoundEntry& sound : _visDef->castSounds)
            if (sound.impactIdx == impactIdx)
                PlaySound(sound, Phase::Cast);
    }

    void SkillShow::RemoveLoopSounds(Phase phase)
    {
        // The predicate also stops the sound, which works because erase_if asks it exactly once
        // for each entry.
        std::erase_if(_loopSndHandles, [&](const LoopSndInfo& sound) {
            if (sound.phase == phase)
                _simul.ports.sound->Stop(sound.handle);
            return sound.phase == phase;
        });
    }

    void SkillShow::PlayMiscFXs(FxStartStage stage)
    {
        for (const FxEntry& shake : _visDef->miscFXs) {
            if (shake.startStage != stage || !Has(shake.flags, FxEntryFlags::UseCameraShake))
                continue;
            // For effects on targets, each effect that isn't empty gets its own shake, delayed
            // like the effect itself: two effects with delays of 0 and 0.3 shake the camera twice,
            // at those times. Other stages shake once per entry, without delay.
            if (stage != FxStartStage::temp_AtEveryTargetSfx)
                _simul.ports.scene->ShakeCamera(shake, 0);
            else
                for (const SfxEntry& entry : _visDef->targetSfxes)
                    if (!entry.sfx.empty())
                        _simul.ports.scene->ShakeCamera(shake, entry.delayTime);
        }
    }

    // ---- The close-up ----

    const SkillFocusTimes& SkillShow::GetFocusTimes() const
    {
        const std::vector<SkillFocusTimes>& times = _simul.settings.skillFocusTimes;
        return EntryOrFirst(times, _visDef->skillFocusCurveIdx);
    }

    void SkillShow::StartActionFocus(Actor* target, float impactTime, bool isForced)
    {
        const BattleCheats& cheats = _simul.cheats;
        // Simulator, player's options and cheats can each prevent the close-up.
        if (!_simul.allowSkillFocus || !_simul.ports.options->UseSkillDirection() || cheats.noSkillFocus)
            return;
        SkillFocus focus{.skillDef = _skillDef,
            .caster = _caster,
            .duration = GetFocusTimes().endDelay + impactTime,
            .curveIdx = _visDef->skillFocusCurveIdx,
            .camIdx = _visDef->skillFocusCamIdx,
            .actors = {_caster},
            .isForced = isForced};
        if (!cheats.skillFocusNoZoom)
            focus.zoomType = _skillDef->camerafocus;
        BattleUtil::ExecuteForActorsInArea(_focusActors, {.caster = *_caster, .target = target, .skillDef = *_skillDef},
            [&](Actor& actor, int, int) { focus.actors.push_back(&actor); });
        // The scene may refuse. No flag is set and no time stopped until it agrees, so there is
        // nothing to undo.
        if (!_simul.ports.scene->StartSkillFocus(focus))
            return;
        _isDoingActionFocus = true;
        if (cheats.skillFocusTimePause) {
            _simul.SetPlaybackSpeedExceptActor(_caster, 0);
            _isDoingBackPause = true;
        }
        ChangeSfxesLayer(true);
    }

    // The pause and the close-up have separate delays, so the others can move again while the
    // camera still stays on the caster.
    void SkillShow::UpdateActionFocus(float sinceImpact)
    {
        if (!_isDoingActionFocus)
            return;
        const SkillFocusTimes& times = GetFocusTimes();
        if (sinceImpact > times.pauseEndDelay)
            StopBackPause();
        if (sinceImpact > times.endDelay)
            StopActionFocus();
    }

    void SkillShow::StopActionFocus()
    {
        if (!_isDoingActionFocus)
            return;
        _isDoingActionFocus = false;
        ChangeSfxesLayer(false);
        _simul.ports.scene->StopSkillFocus(*_caster);
        // A pause must not outlast its close-up, or everyone but the caster would stay frozen.
        StopBackPause();
    }

    void SkillShow::StopBackPause()
    {
        if (!_isDoingBackPause)
            return;
        _isDoingBackPause = false;
        // With no actor excepted, everyone returns to speed 1, the caster included, whatever speed
        // was set before the pause.
        _simul.SetPlaybackSpeedExceptActor(nullptr, 1);
    }

    void SkillShow::ChangeSfxesLayer(bool isFocused)
    {
        for (const auto& sfxes : _sfxes)
            for (const SfxRef& sfx : sfxes)
                _simul.ports.sfx->SetSkillFocusLayer(sfx, isFocused);
    }

}
