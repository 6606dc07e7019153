#pragma once
#include "DB/BattleVocabulary.h"
#include "Engine/Base/Vec.h"
#include "Logic/Battle/BattleFwd.h"
#include "Logic/Battle/SfxRef.h"

#include <vector>

namespace GameLogicInternal {

    // What one cast shows and plays: effects, sounds, shakes of the camera and the close-up of its caster. It keeps all that it has
    // started, and ends it.
    class SkillShow {
    public:
        explicit SkillShow(BattleSimulator& simul) : _simul(simul) {}
        void Begin(Actor& caster, const SkillDef& skillDef, const SkillVisualDef& visual);

        // Effects of a phase on an actor; some of them are placed on the target of the cast.
        void CreateEffects(Actor& actor, Actor* target, SkillVisualPhase phase, bool supressSound = false);
        void CreateEffectsWideTarget(Vec3 position);
        SfxRef StartProjectile(Actor& origin, const SfxEntry& entry);
        void EndProjectile(SfxRef sfx);
        void PlayProjectileSounds();
        void PlayImpactSound(int impactIdx);
        void PlayMiscFXs(FxStartStage stage);
        void SetAllSfxesPlaybackSpeed(float speed);
        void GetAllActiveSkillTargetSfxes(std::vector<SfxRef>& sfxes) const;

        // The close-up. The impact that counts for it comes so many seconds after the cast has begun.
        void StartActionFocus(Actor* target, float impactTime, bool isForced);
        void UpdateActionFocus(float sinceImpact);
        void StopActionFocus();

        void EndPhase(SkillVisualPhase phase);
        void RemoveLoopSounds(SkillVisualPhase phase);
        void RemoveCastEffects(bool decayEffectNow);
        void Cancel();
        void End();    // of everything but the effects of projectiles, which fly on

    private:
        struct LoopSndInfo {
            int handle = -1;
            SkillVisualPhase phase{};
        };

        SfxRef CreateSfx(Actor* actor, const SfxEntry& entry);
        SfxRef CreateSfx(Vec3 position, const SfxEntry& entry);
        void PrepareSfx(SfxRef sfx, const SfxEntry& entry);
        void DecaySfxes(SkillVisualPhase phase);
        void DecayAllSfxes();
        void RunOutCastSfxes();
        void PlaySound(const SoundEntry& entry, SkillVisualPhase phase);
        const SkillFocusTimes& GetFocusTimes() const;
        void StopBackPause();
        void ChangeSfxesLayer(bool isFocused);

        BattleSimulator& _simul;
        Actor* _caster = nullptr;
        const SkillDef* _skillDef = nullptr;
        const SkillVisualDef* _visDef = nullptr;
        std::vector<SfxRef> _sfxes[int(SkillVisualPhase::Projectile) + 1];    // by phase
        std::vector<LoopSndInfo> _loopSndHandles;
        std::vector<Actor*> _focusActors;
        bool _isDoingActionFocus = false;    // the camera is on the caster
        bool _isDoingBackPause = false;      // and everybody else stands still
    };

}
