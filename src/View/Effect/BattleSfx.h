/*
 * Declares the battle's way to its effects, which it holds only as SfxRef handles and not as
 * objects.
 */
#pragma once
#include "Logic/Battle/BattlePorts.h"

// What a battle is seen by, beside its actors. Never tells it anything that would change its course.
class BattleSfx : public IBattleSfx {
public:
    // Returns an empty handle if no effect could be had, and the calls below accept that.
    SfxRef Play(const SfxEntry& entry, Vec3 position) override;
    SfxRef Play(const std::string& sfxId, Vec3 position) override;
    void Preload(const SfxEntry& entry) override;
    void Decay(SfxRef sfx) override;
    // Takes the handle by reference because it may empty it.
    void ForceDecayIfHasNoTimeout(SfxRef& sfx) override;
    void Unload(SfxRef sfx) override;
    void UnloadAll() override;

    void SetVisible(SfxRef sfx, bool isVisible) override;
    void SetPlaybackSpeed(SfxRef sfx, float speed) override;
    // Zero or less changes nothing.
    void SetStartDelay(SfxRef sfx, float seconds) override;
    void SetHeading(SfxRef sfx, float degrees) override;
    void SetSkillFocusLayer(SfxRef sfx, bool isFocused) override;
    void SetTeamColor(SfxRef sfx, TeamType caster, bool isDebuff) override;
    void SetChainTarget(SfxRef sfx, ActorProxy* target) override;
    void Move(SfxRef sfx, Vec3 from, Vec3 to) override;
};
