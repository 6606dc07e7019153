/*
 * Shows heroes on backdrops and checks their animations, camera, skills and effects. The backdrops
 * come from SfxManager, and each test takes the view it needs out of the loaded object. A view
 * gets its hero through SetCharId, after which GetLoadedModel gives the model whose animator is
 * looked at. Skills are stepped by hand through SkillActionForView, without a battle. The last
 * test binds two pages to one backdrop and follows when it is shown, hidden and destroyed.
 */
#include "DB/CharacterDB.h"
#include "DB/SkillDB.h"
#include "Engine/Draw/Camera.h"
#include "Engine/Ui/UICamera.h"
#include "Logic/Battle/SkillVisualDef.h"
#include "Logic/LogicEvents.h"
#include "Logic/Option/GeneralOption.h"
#include "View/Effect/SfxManager.h"
#include "View/Model/BackdropManager.h"
#include "View/Model/CharacterModel.h"
#include "View/Model/HeroViewFor4Hero.h"
#include "View/Model/HeroViewWithViewport.h"
#include "View/Model/SkillActionViewer.h"
#include "tests/Engine/Scene/SceneTest.h"

namespace {
    constexpr int bram = 110010, ysolde = 130010;

    class HeroViews : public SceneTest {
    protected:
        // The root is there before a test loads its first backdrop or plays a skill.
        HeroViews() { world::Create("SFX Root"); }

        template<class View> static Ref<View> Load(std::string_view backdrop)
        {
            // The id must name an effect that loads and has a View somewhere below it, as the
            // result isn't checked here.
            return SfxManager::Get().LoadSfxById(backdrop)->GetObject().FindDown<View>();
        }
        static AnimKey StateOf(const Ref<CharacterModel>& model) { return model->animator->GetCurrent().id; }
    };

    TEST_F(HeroViews, AHeroShowsWhatItCanTapByTap)
    {
        const auto view = Load<HeroViewWithViewport>("PortraitBackdrop");
        view->SetCharId(bram);
        const Ref<CharacterModel> model = view->GetLoadedModel();
        Frames(2);
        // One tap is one step in this order. The party further down has another order and starts
        // with LobbyAction0.
        for (const AnimatorStateId state : {AnimatorStateId::Victory, AnimatorStateId::LobbyAction0, AnimatorStateId::Attack0}) {
            view->PlayNextAnim();
            EXPECT_EQ(StateOf(model), AnimKey(state));
        }
        view->SetCharId(ysolde);
        Frames(1);
        // A Ref doesn't keep its object alive: once the new hero has replaced the old model, the
        // old Ref reads as false.
        EXPECT_FALSE(model);
        EXPECT_TRUE(view->GetLoadedModel());
        // An id of -1 names no hero and must be taken without an error.
        view->SetCharId(-1);
        EXPECT_EQ(TakeErrors(), std::vector<std::string>());
    }

    TEST_F(HeroViews, TheCameraComesToTheFaceWhenThePlayerWantsIt)
    {
        const auto view = Load<HeroViewWithViewport>("PortraitBackdrop");
        const Ref<Camera> camera = view->GetObject().FindDown<Camera>();
        view->SetCharId(bram);
        Frames(10);
        // Taken after ten frames as the resting place that the camera must return to.
        const float far = camera->GetObject().GetLocalPosition().z;
        GeneralOption::Get().heroViewZoom = true;
        Frames(20);
        // Less than four fifths of the distance may be left: from 5, the camera has to come below
        // 4.
        EXPECT_LT(camera->GetObject().GetLocalPosition().z, far * 0.8f);
        // The option is still on here, so the view's own ban has to win over it.
        view->AllowZoom(false);
        Frames(20);
        EXPECT_FLOAT_EQ(camera->GetObject().GetLocalPosition().z, far);
        // The option belongs to the whole program and would stay on for the tests after this one.
        GeneralOption::Get().heroViewZoom = false;
    }

    TEST_F(HeroViews, OfAPartyOnlyTheTappedHeroMoves)
    {
        const auto party = Load<HeroViewFor4Hero>("PartyBackdrop");
        party->SetCharId(0, bram);
        const Ref<CharacterModel> first = party->GetLoadedModel();
        party->SetCharId(0, bram);
        EXPECT_EQ(party->GetLoadedModel(), first);    // the same hero stays
        party->SetCharId(1, ysolde);
        // The places go from 0 to 3. After this call GetLoadedModel must still give the hero of
        // place 1, whose state is read next.
        party->SetCharId(4, ysolde);    // there is no fifth place
        const Ref<CharacterModel> second = party->GetLoadedModel();
        const AnimKey still = StateOf(second);
        for (const AnimatorStateId state :
            {AnimatorStateId::LobbyAction0, AnimatorStateId::Victory, AnimatorStateId::LobbyAction0}) {
            // The click is raised directly with the model's object, so neither a camera nor a
            // screen position plays a part.
            UICamera::onClick(&first->GetObject());
            EXPECT_EQ(StateOf(first), AnimKey(state));
        }
        EXPECT_EQ(StateOf(second), still);
    }

    TEST_F(HeroViews, SkillsArePerformedInTheTimesOfABattle)
    {
        const auto view = Load<HeroViewWithViewport>("PortraitBackdrop");
        view->SetCharId(bram);
        CharacterModel& model = *view->GetLoadedModel();
        const CharacterDef& def = CharacterDB::Get().GetDef(bram);
        for (const int skillId : def.skillIds) {
            const SkillDef& skill = SkillDB::Get().GetDef(skillId);
            SkillActionForView action(model, nullptr, skillId);
            float time = 0;
            // The limit of 30 seconds makes a skill that never finishes fail the check below
            // instead of hanging the test.
            for (; !action.IsFinished() && time < 30; time += 0.05f)
                action.OnSimUpdate(0.05f);
            const bool hasPrecast = SkillDB::Get().GetSkillVisualDef(skill).HasFlowFlag(1);
            // Time is counted in steps of 0.05, so the tolerance is a little over three steps. A
            // cast of 1.2 with a precast of 0.3 may take from 1.34 to 1.66.
            EXPECT_NEAR(time, skill.castDT + (hasPrecast ? skill.precastDT : 0), 0.16f) << skillId;
        }
    }

    TEST_F(HeroViews, AStoppedSkillEndsWithItsEffects)
    {
        const auto view = Load<HeroViewWithViewport>("PortraitBackdrop");
        view->SetCharId(bram);
        // The number of effects before any skill. Those from this index on are taken as the
        // skill's own, so each round has to end with the same number.
        const size_t others = SfxManager::Get().GetSfxes().size();
        size_t seen = 0;
        for (const int skillId : CharacterDB::Get().GetDef(bram).skillIds) {
            SkillActionForView action(*view->GetLoadedModel(), nullptr, skillId);
            action.SetAllSfxesPlaybackSpeed(2);
            const auto sfxes = SfxManager::Get().GetSfxes();
            for (size_t i = others; i < sfxes.size(); i++, seen++)
                EXPECT_EQ(sfxes[i]->GetPlaybackSpeed(), 2) << skillId;
            action.Stop();
            // Even a long update after the stop must leave the action finished and start nothing
            // that stays.
            action.OnSimUpdate(100);
            EXPECT_TRUE(action.IsFinished()) << skillId;
            Frames(100);
            EXPECT_EQ(SfxManager::Get().GetSfxes().size(), others) << skillId;
        }
        // Without this, skills that play no effects at all would pass the loop above unnoticed.
        EXPECT_GT(seen, 0u);
    }

    // Screens that share a backdrop.
    class Page : public UiCtrl {};

    TEST_F(HeroViews, ABackdropShowsWhileOneOfItsScreensDoes)
    {
        Page &one = world::Create("One")->Add<Page>(), &other = world::Create("Other")->Add<Page>();
        const Ref<Sfx> backdrop = BackdropManager::BindSfx(one, "PortraitBackdrop");
        EXPECT_EQ(BackdropManager::BindSfx(other, "PortraitBackdrop"), backdrop);
        // The manager learns of the change through the event, which is raised by hand after the
        // page itself has been switched.
        const auto show = [](Page& page, bool isShown) {
            page.SetActive(isShown);
            LogicEvents::onUiEnabled(page, isShown);
        };
        show(one, false);
        EXPECT_TRUE(backdrop->IsActiveAndEnabled());
        show(other, false);
        EXPECT_FALSE(backdrop->IsActiveAndEnabled());
        show(one, true);
        EXPECT_TRUE(backdrop->IsActiveAndEnabled());
        // The page that goes was the only one shown. The other still holds the backdrop, so it is
        // hidden but not yet destroyed; that happens when the last page goes.
        LogicEvents::onUiStateChanged(one, UiState::WillDestroy);
        EXPECT_FALSE(backdrop->IsActiveAndEnabled());
        LogicEvents::onUiStateChanged(other, UiState::WillDestroy);
        Frames(1);
        EXPECT_FALSE(backdrop);
    }
}
