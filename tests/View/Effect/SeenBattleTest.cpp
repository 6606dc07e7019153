/*
 * Plays the demo battle twice, once with models, effects and sounds and once without, and demands
 * the same hash from both, so that nothing in the view may change how a fight goes. SeenBattle
 * joins the view to DemoBattle by overriding its hooks: each step also runs a frame, new actors
 * get a model, and effect calls go on to BattleSfx.
 */
#include "Framework/Session/MainFrameFacility.h"
#include "View/Effect/BattleSfx.h"
#include "View/Effect/SfxManager.h"
#include "View/Effect/SkillVisualSfxPool.h"
#include "View/Model/CharacterAgent.h"
#include "View/Model/ModelLoader.h"
#include "View/Sound/BattleSound.h"
#include "tests/Logic/Battle/DemoBattle.h"

#include <gtest/gtest.h>

namespace {
    // With models, effects and sounds as in the game, and pictures in between.
    class SeenBattle : public DemoBattle {
    public:
        SeenBattle()
        {
            MainFrameLink::mainFrame = _root->Add<AudioListener>();
            ports.sound = &_sound;
        }
        ~SeenBattle() override
        {
            // Derived members are destroyed before those of the base, so the simulation is
            // released here, while the effects and sounds it plays through still exist.
            simul = nullptr;
            MainFrameLink::mainFrame = nullptr;
        }

        void Step() override
        {
            DemoBattle::Step();
            loop::RunFrame(0.02);
            mostEffects = std::max(mostEffects, SfxManager::Get().GetSfxes().size());
        }
        void OnGameMsg(const GameMsg& msg) override
        {
            DemoBattle::OnGameMsg(msg);
            // An actor that already has a proxy keeps it.
            if (const auto* created = msg.As<GMActorCreated>(); created && !created->actor->GetProxy())
                created->actor->SetProxy(GameViewUtil::CreateCharacterAgent(*_root, *created->actor).Get());
        }
        SfxRef Play(const SfxEntry& entry, Vec3 position) override { return _sfx.Play(entry, position); }
        void Preload(const SfxEntry& entry) override { _sfx.Preload(entry); }
        void Decay(SfxRef sfx) override { _sfx.Decay(sfx); }
        void ForceDecayIfHasNoTimeout(SfxRef& sfx) override { _sfx.ForceDecayIfHasNoTimeout(sfx); }
        void Unload(SfxRef sfx) override { _sfx.Unload(sfx); }
        void SetPlaybackSpeed(SfxRef sfx, float speed) override { _sfx.SetPlaybackSpeed(sfx, speed); }
        void SetStartDelay(SfxRef sfx, float seconds) override { _sfx.SetStartDelay(sfx, seconds); }
        void SetHeading(SfxRef sfx, float degrees) override { _sfx.SetHeading(sfx, degrees); }
        void SetChainTarget(SfxRef sfx, ActorProxy* target) override { _sfx.SetChainTarget(sfx, target); }
        void Move(SfxRef sfx, Vec3 from, Vec3 to) override { _sfx.Move(sfx, from, to); }

        size_t mostEffects = 0;

    private:
        Ref<Object> _root = world::Create("SFX Root");
        BattleSfx _sfx;
        BattleSound _sound;
    };

    TEST(SeenBattles, AreThoseThatNobodySees)
    {
        const auto fight = [](DemoBattle& battle) {
            battle.PlayUntil([] { return false; }, 60);
            return battle.hash;
        };
        uint64_t seen = 0;
        {
            SeenBattle battle;
            seen = fight(battle);
            // Without this a battle that showed nothing would agree with the blind one and prove
            // nothing.
            EXPECT_GT(battle.mostEffects, 5u);
            EXPECT_TRUE(battle.GetErrors().empty()) << battle.GetErrors().front();
        }
        // The first battle ends with its block, before the loop is shut down, and only then the
        // second begins.
        loop::Shutdown();
        DemoBattle blind;
        EXPECT_EQ(seen, fight(blind));
    }
}
