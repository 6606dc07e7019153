/*
 * Builds small effects from JSON text and checks how their parts react to what is set on the
 * effect from outside. Values go in through a parameter slot, found by index or by name, and reach
 * the child node tied to it: a label takes text and colour, a proxied part moves to a mark. Other
 * tests drive a digit board, command lines, particle flights and the sums over proxy controllers.
 */
#include "Engine/Scene/TemplateReader.h"
#include "Engine/Ui/UILabel.h"
#include "Logic/Battle/Actor/Beacon.h"
#include "View/Effect/SfxCmdLineHandler.h"
#include "View/Effect/SfxDigitBoard.h"
#include "View/Effect/SfxNode.h"
#include "View/Effect/SfxParticleExtension.h"
#include "View/Effect/SfxProxyController.h"
#include "View/Effect/SkillVisualSfxPool.h"
#include "tests/Engine/Scene/SceneTest.h"

namespace {
    class SfxNodes : public SceneTest {
    protected:
        // Read gives a template; what the tests use is a clone of it.
        static Ref<Object> Make(std::string_view text) { return world::Clone(*TemplateReader("Effect").Read(text)); }
    };

    TEST_F(SfxNodes, ALabelTakesWhatWasSetAndKeepsTheRest)
    {
        const Ref<Object> effect = Make(R"({"Sfx": {"paramSlots": [{"name": "text"}]},
            "children": [{"name": "label", "Label": {"fontSize": 30}, "SfxLabelNode": {"paramSlotIdx": 0}}]})");
        const Ref<Sfx> sfx = effect->Get<Sfx>();
        const Ref<UILabel> label = effect->FindDeep("label")->Get<UILabel>();
        // Only text and colour are set in `look`, so the font size of 30 from the layout must
        // survive.
        SfxLabelProperty look("1,234");
        look.SetColor({1, 0, 0, 1});
        sfx->SetParam(0, look);
        EXPECT_EQ(label->GetText(), "");    // it begins with its first frame
        Frames(1);
        EXPECT_EQ(label->GetText(), "1,234");
        EXPECT_EQ(label->GetColor(), (Color{1, 0, 0, 1}));
        EXPECT_EQ(label->GetFontSize(), 30);
        // The label has had its first frame, so a new value, here by the slot's name, shows
        // without another one.
        sfx->SetParam("text", std::string("Miss"));
        EXPECT_EQ(label->GetText(), "Miss");
    }

    TEST_F(SfxNodes, ABoardCountsToItsNumberInTheGivenTime)
    {
        const Ref<SfxDigitBoard> board = world::Create("Board")->Add<SfxDigitBoard>();
        board->SetNumberWinding(-300, 2);
        // Twenty frames of 0.05 s are half of the 2 s, so the board is halfway: a minus and three
        // digits.
        Frames(20);
        EXPECT_FALSE(board->IsEndWinding());
        EXPECT_EQ(board->GetSpriteNames().size(), 4u);    // "-150" or so
        Frames(21);
        EXPECT_TRUE(board->IsEndWinding());
        EXPECT_EQ(board->GetSpriteNames(), (std::vector<std::string>{"-", "3", "0", "0"}));
        EXPECT_EQ(board->GetNumber(), -300);
    }

    TEST_F(SfxNodes, CommandLinesMoveParticlesAndSurviveNonsense)
    {
        const Ref<Object> effect = Make(R"({"Sfx": {}, "children": [{"name": "sparks", "Particles": {"life": [9, 9]}}]})");
        const Ref<Sfx> sfx = effect->Get<Sfx>();
        const auto count = [&] { return effect->FindDeep("sparks")->Get<Particles>()->GetParticles().size(); };
        // Commands are read without regard to case, as the capitals show here.
        SfxCmdLineHandler::Execute(sfx, "PARTICLEBURST sparks 3");
        EXPECT_EQ(count(), 3u);
        for (const char* line : {"", "particleBurst", "particleBurst sparks x", "show sparks", "Show sparks", "fadeout", "what"})
            SfxCmdLineHandler::Execute(sfx, line);
        // An empty Ref is accepted too. The count stays 3: the burst without a valid number added
        // none.
        SfxCmdLineHandler::Execute({}, "show sparks");
        EXPECT_EQ(count(), 3u);
    }

    TEST_F(SfxNodes, ParticlesFlyToTheirGoalAndBurstThere)
    {
        // With no speed and a life of 9 s the coins can neither drift nor die of age within ten
        // frames: what moves and ends them is the extension. Each of the four arrivals leaves one
        // star.
        const Ref<Object> effect = Make(R"({"Sfx": {}, "children": [{"name": "coins", "Particles": {"burst": 4, "loop": false,
            "duration": 0.01, "life": [9, 9], "speed": [0, 0]}, "SfxParticleExtension": {"lifetimeToStartTraction": 10,
            "subParticleSystem": "stars"}}, {"name": "stars", "Particles": {"life": [9, 9]}}]})");
        effect->Get<Sfx>()->SetParticlePositionFromTo({0, 0, 0}, {100, 0, 0});
        Frames(10);
        EXPECT_EQ(effect->FindDeep("coins")->Get<Particles>()->GetParticles().size(), 0u);
        EXPECT_EQ(effect->FindDeep("stars")->Get<Particles>()->GetParticles().size(), 4u);
        EXPECT_NEAR(effect->FindDeep("stars")->GetPosition().x, 100, 1e-3f);
    }

    // A copy from a pool plays for others later: it must be whole then.
    TEST_F(SfxNodes, APartThatMovedToAMarkComesBackAtTheEnd)
    {
        world::Create("SFX Root");
        const Ref<Object> templ = TemplateReader("Effect").Read(R"({"Sfx": {"paramSlots": [{"name": "place"}]}, "children": [
            {"name": "ring", "pos": [0, 1, 0], "SfxProxy": {"proxyType": "Beacon", "paramSlotName": "place"}}]})");
        SkillVisualSfxPool& pool = SkillVisualSfxPool::Get();
        // The second round uses another place, so a ring left at the first mark would be found
        // out.
        for (const float x : {3.f, 8.f}) {
            const Ref<Object> mark = world::Create("Mark");
            mark->Add<Beacon>();
            mark->SetPosition({x, 0, 0});
            const Ref<Sfx> sfx = pool.AcquireObj(templ->Get<Sfx>());
            const Ref<Object> ring = sfx->GetObject().FindChild("ring");
            ASSERT_TRUE(ring);
            sfx->SetParam("place", SfxParam(mark));
            EXPECT_EQ(ring->GetPosition(), (Vec3{x, 0, 0}));
            // The ring is detached from the effect here, so FindChild would miss it in the next
            // round unless Unload brought it back.
            EXPECT_EQ(ring->GetParent(), nullptr);
            sfx->Unload();
            Frames(1);
            EXPECT_EQ(sfx->GetObject().FindChild("ring"), ring);
            EXPECT_EQ(ring->GetLocalPosition(), (Vec3{0, 1, 0}));
        }
        world::DestroyNow(templ);
    }

    TEST_F(SfxNodes, SeveralControllersOfAWidgetAddUp)
    {
        SfxProxyLinkInfo link{.origLocalPos = {5, 5, 0}};
        for (const auto& [position, scale] : {std::pair{Vec3{1, 0, 0}, Vec3{2, 2, 1}}, {Vec3{0, 2, 0}, Vec3{0.5f, 1, 1}}}) {
            const Ref<Object> object = world::Create("Controller");
            object->SetLocalPosition(position);
            object->SetLocalScale(scale);
            link.proxies.push_back(object->Add<SfxProxyController>());
        }
        // Positions add to the original one, {5, 5, 0} + {1, 0, 0} + {0, 2, 0}, while scales
        // multiply: 2 * 0.5 is 1 and 2 * 1 is 2.
        EXPECT_EQ(link.CalcTargetFinalPos(), (Vec3{6, 7, 0}));
        EXPECT_EQ(link.CalcTargetFinalScale(), (Vec3{1, 2, 1}));
        // Empty as long as no controller has a colour of its own; one that has is enough.
        EXPECT_FALSE(link.CalcTargetColor({}));
        link.proxies[1]->m_widgetColor = {1, 0, 0, 1};
        EXPECT_EQ(link.CalcTargetColor({}), (Color{1, 0, 0, 1}));
        EXPECT_FALSE(link.CalcTargetAlpha(1));
    }
}
