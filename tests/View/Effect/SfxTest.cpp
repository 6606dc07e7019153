/*
 * Follows effects from loading to their end, mostly with templates made in the code. An effect is
 * loaded by SfxManager or taken from a pool, may get a callback, and then lives through frames
 * until time, its clip, Decay or Unload ends it. The events are gathered as text in `heard`, so a
 * test can check their kind and order in one comparison. A pooled copy isn't destroyed at its end
 * but put aside and handed out again, so several tests check what one use leaves to the next.
 */
#include "Engine/Draw/Particles.h"
#include "Engine/Scene/Animation.h"
#include "Engine/Scene/Layers.h"
#include "Engine/Scene/TemplateReader.h"
#include "Engine/Ui/UILabel.h"
#include "View/Effect/SfxManager.h"
#include "View/Effect/SfxPool.h"
#include "View/Effect/SkillVisualSfxPool.h"
#include "tests/Engine/Data/ContentFolder.h"
#include "tests/Engine/Scene/SceneTest.h"

#include <utility>

namespace {
    // Effects of an own making, without the content.
    class SfxTest : public SceneTest {
    protected:
        SfxTest() { world::Create("SFX Root"); }

        Ref<Sfx> MakeTemplate(float decayTime, float decayDuration)
        {
            const Ref<Object> object = world::CreateTemplate("Spark");
            const Ref<Sfx> sfx = object->Add<Sfx>();
            // The fields are looked up by names written as text, so a renamed one shows only when
            // the tests run.
            SetField(*ClassOf<Sfx>().Find("m_decayTime"), sfx.Get(), decayTime);
            SetField(*ClassOf<Sfx>().Find("m_decayDuration"), sfx.Get(), decayDuration);
            return sfx;
        }
        SfxEventCallback Note()
        {
            // Each event becomes its name, its parameter and a space, such as "Impact3 " or, with
            // no parameter, "Decay ".
            return [this](Sfx&, SfxEventType type, const std::string& param) { heard += EnumName(type) + param + " "; };
        }
        Ref<Sfx> Load(const Ref<Sfx>& templ) { return SfxManager::Get().LoadSfx(templ, 0, nullptr, Note()); }

        std::string heard;
    };

    TEST_F(SfxTest, DecaysByTimeAndIsGoneAfterItsDuration)
    {
        // Decay is due at 0.2 s and the end 0.3 s later: nothing at 0.15 s, Decay at 0.25 s, all
        // over at 0.65 s.
        const Ref<Sfx> sfx = Load(MakeTemplate(0.2f, 0.3f));
        EXPECT_EQ(SfxManager::Get().GetSfxes().size(), 1u);
        Frames(3);
        EXPECT_EQ(heard, "");
        Frames(2);
        EXPECT_EQ(heard, "Decay-1 ");
        Frames(8);
        EXPECT_FALSE(sfx);
        EXPECT_EQ(heard, "Decay-1 Destroy ");
        EXPECT_TRUE(SfxManager::Get().GetSfxes().empty());
    }

    TEST_F(SfxTest, ACorrectedEffectIsSeenAtItsNextUse)
    {
        const ContentFolder content;
        const auto write = [&](std::string_view text, int seconds) {
            content.Write("Effects/Base.json", text);
            // Two quick writes may carry the same file time, so it is set by hand; 2 s ahead makes
            // the second one newer.
            std::filesystem::last_write_time(content.path + "/Effects/Base.json",
                std::filesystem::file_time_type::clock::now() + std::chrono::seconds(seconds));
        };
        const auto play = [] {
            const Ref<Sfx> sfx = SkillVisualSfxPool::Get().Play("Effects/Spark");
            const std::string shown = sfx->GetObject().GetChildren().front()->name;
            SkillVisualSfxPool::Get().ReleaseObj(*sfx);
            return shown;
        };
        content.Write("Effects/Spark.json", R"({"use": "Effects/Base", "Sfx": {}})");
        write(R"({"children": [{"name": "wrong"}]})", 0);
        EXPECT_EQ(play(), "wrong");
        templates::ReloadChanged();
        write(R"({"children": [{"name": "right"}]})", 2);
        // A changed file alone does nothing. ReloadChanged must also see that Spark uses Base, for
        // Spark's own file stays as it was.
        EXPECT_EQ(play(), "wrong");
        templates::ReloadChanged();
        EXPECT_EQ(play(), "right");
    }

    TEST_F(SfxTest, AnEffectOfTheOldFormatGetsSlots)
    {
        // In version 1 the slots are called resourceSlots and their object targetObj; reading
        // turns them into parameter slots in the same order, so index 1 is still `name`.
        const Ref<Object> read = TemplateReader("Old.json").Read(R"({"name": "Old", "layer": "TransparentFX",
            "Sfx": {"version": 1, "resourceSlots": [{"name": "dust"}, {"name": "name", "targetObj": "label"}]},
            "children": [{"name": "label", "UILabel": {}, "SfxNode": {"resourceSlotIdx": 1}}]})");
        const Ref<Sfx> sfx = Load(read->Get<Sfx>());
        const Ref<Object> label = sfx->GetObject().FindChild("label");
        ASSERT_EQ(sfx->FindParamSlotIdxByName("name"), 1);
        EXPECT_EQ(sfx->GetParamSlot(1).innerObj, label);
        sfx->SetParam("name", SfxParam(std::string("Maelis")));
        Frames(1);
        EXPECT_EQ(label->Get<UILabel>()->GetText(), "Maelis");
        EXPECT_FALSE(sfx->TryUpgradeVersion());
        world::DestroyNow(read);
    }

    TEST_F(SfxTest, EndsWithItsClipAndWaitsForTheEffectsInside)
    {
        // A decay time of 0 sets no limit, so only the clip and the child decide when this effect
        // ends.
        const Ref<Sfx> templ = MakeTemplate(0, 0);
        const auto clip = std::make_shared<Clip>();
        clip->name = "play";
        clip->length = 0.2f;
        clip->events.push_back({0.1f, "AnimEvent_Impact", Value(3)});
        templ->GetObject().Add<Animation>().AddClip(clip);
        const Ref<Sfx> sfx = Load(templ), child = SfxManager::Get().LoadSfx(MakeTemplate(0.6f, 0));
        child->isChild = true;
        sfx->AddChildContainer(*child);
        // At 0.4 s the clip of 0.2 s is over, but the child decays only at 0.6 s and holds its
        // parent until then.
        Frames(8);
        EXPECT_EQ(heard, "Impact3 ");
        EXPECT_TRUE(sfx);
        Frames(8);
        EXPECT_FALSE(sfx);
    }

    TEST_F(SfxTest, APlayEndsThoughItsCopyLivesOnInThePool)
    {
        const Ref<Sfx> templ = MakeTemplate(0.1f, 0);
        SkillVisualSfxPool& pool = SkillVisualSfxPool::Get();
        const Ref<Sfx> first = pool.AcquireObj(templ);
        // The play is an object apart from the copy: its Ref turns empty at the end, while the
        // copy waits inactive in the pool.
        const Ref<SfxPlay> play = first->GetPlay();
        Frames(5);
        EXPECT_TRUE(first);
        EXPECT_FALSE(play);
        EXPECT_FALSE(first->GetObject().IsActive());
        EXPECT_EQ(pool.AcquireObj(templ), first);
        EXPECT_TRUE(first->GetPlay());
        EXPECT_NE(pool.AcquireObj(templ), first);
        // RemoveAll takes the copies in use too: both are out of the pool at this moment.
        pool.RemoveAll();
        Frames(1);
        EXPECT_FALSE(first);
        EXPECT_TRUE(SfxManager::Get().GetSfxes().empty());
    }

    // It was hidden with its actor, in a close-up and large in somebody's hand, and its sparks had gone out.
    TEST_F(SfxTest, ACopyBeginsItsNextUseLikeNew)
    {
        const Ref<Object> templ = TemplateReader("Sparks.json").Read(R"({"layer": "TransparentFX", "Sfx": {},
            "children": [{"name": "sparks", "Particles": {"rate": 100}, "SfxParticleNode": {"timeout": 0.3}},
                {"name": "waits", "Particles": {"rate": 100, "playOnWake": false}}]})");
        const Ref<Object> hand = world::Create("Hand");
        SkillVisualSfxPool& pool = SkillVisualSfxPool::Get();
        const Ref<Sfx> sfx = pool.AcquireObj(templ->Get<Sfx>());
        sfx->eventCallback = Note();
        sfx->SetAttachOffset({.scale = {3, 3, 3}});
        sfx->Attach(hand, hand, SfxAttachType::FixedPos);
        sfx->GetObject().SetLayerDeep(layers::Find("SkillActionFocus"));
        // Half a second is longer than the timeout of 0.3 s, so the sparks have stopped when the
        // copy goes back.
        Frames(10);
        sfx->SetVisible(false);
        sfx->Unload();
        // The exchange also empties `heard`. It must still be empty after the second use, which
        // set no callback of its own.
        EXPECT_EQ("Decay Destroy ", std::exchange(heard, {}));
        ASSERT_EQ(sfx, pool.AcquireObj(templ->Get<Sfx>()));
        Frames(2);
        const auto count = [&](std::string_view name) {
            return sfx->GetObject().FindDeep(name)->Get<Particles>()->GetParticles().size();
        };
        EXPECT_GT(count("sparks"), 0u);
        EXPECT_EQ(0u, count("waits"));
        EXPECT_EQ(layers::Find("TransparentFX"), sfx->GetObject().layer);
        EXPECT_FLOAT_EQ(1, sfx->GetObject().GetLocalScale().x);
        sfx->Unload();
        EXPECT_EQ("", heard);
        world::DestroyNow(templ);
    }

    TEST_F(SfxTest, AnEndThatWasCutShortPlaysWholeTheNextTime)
    {
        const Ref<Object> templ = TemplateReader("Shield.json").Read(R"({"layer": "TransparentFX",
            "Sfx": {"keepAlive": true, "decayDuration": 9}, "clips": {"play": {"length": 0.1}, "end": {"length": 1}}})");
        SkillVisualSfxPool& pool = SkillVisualSfxPool::Get();
        for (int use = 0; use < 2; use++) {
            const Ref<Sfx> sfx = pool.AcquireObj(templ->Get<Sfx>());
            Frames(2);
            // keepAlive holds the effect though its play clip lasts just 0.1 s. The end clip then
            // runs for 0.15 s of its 1 s before Unload, and the next use must find it at 0 again.
            sfx->Decay();
            EXPECT_EQ(0, sfx->GetObject().Get<Animation>()->FindState("end")->time);
            Frames(3);
            sfx->Unload();
        }
        world::DestroyNow(templ);
    }

    // A scenario clears the field, and the effect's end is told once.
    TEST_F(SfxTest, WhoHearsOfAnEndMayUnloadAllEffects)
    {
        int ends = 0;
        const Ref<Sfx> sfx = SkillVisualSfxPool::Get().AcquireObj(MakeTemplate(0, 0));
        // The callback runs for Decay as well, so UnloadAllSfxes comes back to this very effect
        // while its Unload is still at work; Destroy must be sent once all the same.
        sfx->eventCallback = [&](Sfx&, SfxEventType type, const std::string&) {
            ends += type == SfxEventType::Destroy;
            SfxManager::Get().UnloadAllSfxes(SceneId::None);
        };
        sfx->Unload();
        EXPECT_EQ(1, ends);
    }

    TEST_F(SfxTest, StartsLaterInItsOwnTime)
    {
        const Ref<Sfx> sfx = Load(MakeTemplate(0.1f, 0));
        sfx->SetPlaybackSpeed(2);
        sfx->SetStartDelay(0.5f);
        // A second call replaces the delay. At speed 2, four frames are 0.4 s of the effect's own
        // time and six are 0.6 s, past the 0.5 s.
        sfx->SetStartDelay(0.5f);
        Frames(4);
        EXPECT_FALSE(sfx->GetObject().IsActive());
        Frames(2);
        EXPECT_TRUE(sfx->GetObject().IsActive());
        sfx->SetStartDelay(0.5f);
        sfx->Decay();    // before it began
        Frames(1);
        EXPECT_FALSE(sfx);
    }

    TEST_F(SfxTest, OneThatNobodyKnowsSendsItsImpactAndEnds)
    {
        // An unknown id still gives an effect, a new one for each call, so a flow that waits for
        // its Impact goes on.
        const Ref<Sfx> first = SfxManager::Get().LoadSfxById("no such effect"), other = SfxManager::Get().LoadSfxById("none");
        EXPECT_NE(first, other);
        first->eventCallback = Note();
        Frames(4);
        EXPECT_EQ(heard, "Impact0 Decay Destroy ");
        EXPECT_FALSE(first);
    }

    TEST_F(SfxTest, GoesWithItsSceneUnlessItMayStay)
    {
        const Ref<Sfx> templ = MakeTemplate(0, 0);
        const Ref<Sfx> here = Load(templ), elsewhere = Load(templ), stays = Load(templ);
        here->_relatedScene = SceneId::BattleScene;
        elsewhere->_relatedScene = SceneId::HomeScene;
        stays->_relatedScene = SceneId::BattleScene;
        stays->_isDestorySceneLoading = false;
        SfxManager::Get().UnloadAllSfxes(SceneId::BattleScene);
        Frames(1);
        EXPECT_FALSE(here);
        EXPECT_TRUE(elsewhere);
        EXPECT_TRUE(stays);
    }

    TEST_F(SfxTest, ACopyInUseOutlivesItsPool)
    {
        SfxPool2& pool = SfxPoolManager::Get().GetPool("no such effect");
        pool.Preload(3);
        // Preload fills up to the number asked for and doesn't add: three are there, so asking for
        // two makes none.
        pool.Preload(2);
        EXPECT_EQ(pool.GetIdleList().size(), 3u);
        SfxManager::Get().UnloadAllSfxes(SceneId::None);    // none of them plays
        EXPECT_EQ(pool.GetIdleList().size(), 3u);
        const Ref<Sfx> inUse = pool.AcquireObj();
        EXPECT_EQ(pool.GetPreloadCnt(), 2);
        EXPECT_EQ(pool.GetMaxActiveCnt(), 1);
        SfxPoolManager::Get().ResetContent();
        Frames(1);
        EXPECT_TRUE(inUse);
        // With its pool reset the copy has nowhere to go back to, so Unload ends in its
        // destruction.
        inUse->Unload();
        Frames(1);
        EXPECT_FALSE(inUse);
    }

    TEST_F(SfxTest, FollowsABoneWithItsOffset)
    {
        const Ref<Object> model = world::Create("Model"), hand = world::Create("Hand", model.Get());
        hand->SetLocalPosition({0, 1, 0});
        model->SetRotation(Quat::Euler({0, 90, 0}));
        const Ref<Sfx> sfx = Load(MakeTemplate(0, 0));
        // The model is turned by 90 degrees about y, so the 2 along the hand's z point along the
        // world's x. Attach places the effect at once; later moves of the model are followed in
        // the next frame.
        sfx->SetAttachOffset({.position = {0, 0, 2}});
        sfx->Attach(model, hand, SfxAttachType::FollowPosAndRot);
        EXPECT_NEAR(sfx->GetObject().GetPosition().x, 2, 1e-4);
        model->SetPosition({5, 0, 0});
        Frames(1);
        EXPECT_NEAR(sfx->GetObject().GetPosition().x, 7, 1e-4);
    }

    // Listeners hear of it after the slot's own callback.
    TEST_F(SfxTest, ASlotGivesItsCallbackTheObjectInside)
    {
        const Ref<Object> text = TemplateReader("Banner").Read(
            R"({"Sfx": {"paramSlots": [{"name": "first"}, {"name": "title", "innerObj": "label"}]}, "children": [{"name": "label"}]})");
        const Ref<Sfx> sfx = world::Clone(*text)->Get<Sfx>();
        std::string name;
        sfx->SetParam("title", [&](Ref<Object> inner) { name = inner->name; });
        EXPECT_EQ(name, "label");
        // A clone's slot must point into the clone, not to the label of the template.
        EXPECT_NE(sfx->GetParamSlot(1).innerObj, text->FindDeep("label"));
        sfx->SetParam(0, std::string("Hello"));
        // There is no slot 7: setting it does nothing and reading it gives an empty one.
        sfx->SetParam(7, std::string("nowhere"));
        EXPECT_EQ(*sfx->GetParamSlot(0).Get<std::string>(), "Hello");
        EXPECT_TRUE(sfx->GetParamSlot(7).IsEmpty());
    }
}
