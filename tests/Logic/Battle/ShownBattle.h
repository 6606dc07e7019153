/*
 * Adds an audience to a demo battle, so that tests can check that looking on changes nothing in
 * the fight. When an actor is created it gets a Body as its proxy, which answers questions with
 * simple values, ignores most notices and turns requests for effects into entries of _effects.
 * These entries end in Step after a second of battle time, or earlier when the battle has them
 * decay or unload.
 */
#pragma once
#include "tests/Logic/Battle/DemoBattle.h"

#include <list>

// The same battle with somebody who looks on: actors have bodies, effects are played for a second, and the camera closes up
// on the skills of the heroes.
class ShownBattle : public DemoBattle {
public:
    using DemoBattle::DemoBattle;
    // The members of this class are destroyed before those of its base. Without this line the
    // simulation would outlive the bodies and effects that it still points to.
    ~ShownBattle() override { simul = nullptr; }

    void Step() override
    {
        DemoBattle::Step();
        // Runs after the base has stepped, so the new time counts. An effect started at 12.5 is
        // still there at 13.5 and goes with the first step beyond.
        std::erase_if(_effects, [&](const Effect& effect) { return simul->GetTime() > effect.end; });
    }

    void OnGameMsg(const GameMsg& msg) override
    {
        DemoBattle::OnGameMsg(msg);
        // The base sees the message first, and an actor that already has a proxy keeps it.
        if (const auto* created = msg.As<GMActorCreated>(); created && !created->actor->GetProxy())
            created->actor->SetProxy(&_bodies.emplace_back(*this, *created->actor));
    }
    SfxRef Play(const SfxEntry&, Vec3) override { return PlayEffect(); }
    SfxRef Play(const std::string& sfxId, Vec3 position) override
    {
        // This one sound is left to the base; the others become effects with a lifetime.
        return sfxId == "BattleStart" ? DemoBattle::Play(sfxId, position) : PlayEffect();
    }
    void Decay(SfxRef sfx) override { Remove_(sfx); }
    void Unload(SfxRef sfx) override { Remove_(sfx); }
    bool StartSkillFocus(const SkillFocus&) override { return true; }

private:
    struct Effect : Tracked {
        explicit Effect(float end) : end(end) {}
        float end;
    };

    class Body final : public ActorProxy {
    public:
        Body(ShownBattle& battle, IActor& actor) : _battle(battle), _actor(actor) {}

        SfxRef PlaySfx(const SfxEntry&, bool) override { return _battle.PlayEffect(); }
        SfxRef PlaySfx(const std::string&, AttachmentSite, SfxAttachType) override { return _battle.PlayEffect(); }
        SfxRef PlaySfxWithParam(const std::string&, AttachmentSite, SfxAttachType, const std::vector<std::string>&,
            const std::vector<std::string>&) override
        {
            return _battle.PlayEffect();
        }
        Ref<Object> GetTransform() const override { return {}; }
        Ref<Object> GetAttachSiteTransform(AttachmentSite) const override { return {}; }
        // Taken from the actor at each call, so that the site moves along with him, one unit above
        // his position.
        Vec3 GetAttachSitePosition(AttachmentSite) const override { return _actor.GetPosition() + Vec3{0, 1, 0}; }
        void OnChangeActionState(ActorState, int) override {}
        void OnChangeCastState(CastState, const SkillDef*) override {}
        UnifiedAnimStateInfo GetCurrentAnimStateInfo() const override { return {1, 0.5f}; }
        void SetAnimParamA(int) override {}
        void StartFlash(ModelFlashType) override {}
        void SetVisible(bool) override {}
        void SetPlaybackSpeed(float) override {}
        void MoveToSkillActionFocusLayer(bool) override {}
        void SetModelActive(bool) override {}
        void ReloadModel() override {}
        void SetCharacterScale(float) override {}
        void OnActorDestroy() override {}
        void SetHiding(bool) override {}
        float GetModelHeight() const override { return 3; }
        void CreateFontMove(const CombatResult&) override {}
        void FlushFontMoveQueue() override {}
        void OnSEShaderFxChanged() override {}

    private:
        ShownBattle& _battle;
        IActor& _actor;
    };

    // Before the simulation exists its time is taken as 0, so the effect ends at 1. The reference
    // returned points into _effects.
    SfxRef PlayEffect() { return &_effects.emplace_back(simul ? simul->GetTime() + 1 : 1); }
    void Remove_(const SfxRef& sfx)
    {
        // Found by address, so a reference that does not point into this list removes nothing.
        _effects.remove_if([&](const Effect& effect) { return &effect == sfx.Get(); });
    }

    // Lists, because growing them leaves the other elements where they are: actors keep pointers
    // to their bodies, and effects are known by their address.
    std::list<Body> _bodies;
    std::list<Effect> _effects;
};
