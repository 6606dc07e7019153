#include "DB/CharacterDef.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/Ui/UICamera.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Framework/Time/TimeSystem.h"
#include "Logic/Battle/BattleContext.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "View/Battle/BattleSceneManager.h"
#include "View/GUI/Base/ButtonFindParam.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Battle/BattleMainUi.h"
#include "View/GUI/Battle/BattlePausePopupUi.h"
#include "View/GUI/Battle/WorldSpaceUIDrawManager.h"
#include "View/GUI/Popups/MsgBoxUi.h"
#include "tests/App/AppTest.h"

namespace {
    class BattleHudTest : public AppTest {
    protected:
        template<class Done> static bool PlayUntil(Done done, double maxSeconds = 120)
        {
            for (double time = 0; !done() && time < maxSeconds; time += 0.05)
                Frames(1, 0.05);
            return done();
        }
        static IBattleSimulator& Battle() { return *IBattleSimulator_::Instance; }
        static IActor& Hero(int slot) { return *Battle().FindAllyIActorByIdx(slot); }

        void EnterFight()
        {
            DeveloperConfig::Instance().sizBattle.fixRandomSeed = true;
            scenes::Load("BattleScene");
            ASSERT_TRUE(PlayUntil([] { return IBattleSimulator_::Instance && Battle().GetState() == BattleState::Combat; }));
            if (!GuiManager::Get().FindUi(UiId::BattleMainUi))
                GuiManager::Get().LoadMainUi(UiId::BattleMainUi);
            hud = dynamic_cast<BattleMainUi*>(GuiManager::Get().GetCurrMainUi().Get());
            ASSERT_TRUE(hud);
            Battle().SetAutoSkillMode(false);
            Battle().TurnOffAllySkillReservations();
            Frames(2);
        }
        void TapSkill(int bar, int slot)
        {
            ButtonFindParam found{.findType = ButtonFindType::ActionBar, .id = std::to_string(bar) + " " + std::to_string(slot)};
            ASSERT_TRUE(hud->FindButtonForTutorial(found));
            found.collider2D->GetObject().Get<UISmartButton>()->OnClick();
        }
        static std::string ReservedSlots(const IActor& hero)
        {
            std::string slots;
            for (int i = 0; i < hero.GetActiveSkillCnt(); i++)
                slots += hero.GetActiveSkillStatus(i)->isReserved ? '1' : '0';
            return slots;
        }
        template<class T> static Ref<T> FindPopup(UiId id)
        {
            return dynamic_cast<T*>(GuiManager::Get().FindCurrPopupUi(id).Get());
        }

        Ref<BattleMainUi> hud;
    };

    TEST_F(BattleHudTest, ATouchReservesOneSkillOfAHeroAndTheNextOneTakesItBack)
    {
        EnterFight();
        TapSkill(0, 0);
        EXPECT_EQ("10", ReservedSlots(Hero(0)));
        TapSkill(0, 1);
        EXPECT_EQ("01", ReservedSlots(Hero(0)));
        TapSkill(0, 1);
        EXPECT_EQ("00", ReservedSlots(Hero(0)));
        EXPECT_EQ("00", ReservedSlots(Hero(1)));
    }

    TEST_F(BattleHudTest, ThePauseGivesTheTimeBackAndGivingUpLeadsOutOfTheBattle)
    {
        EnterFight();
        const auto isTimeRunning = [] {
            Frames(2);
            return clocks.timeScale > 0;
        };
        hud->OnClickOptionBt();
        hud->OnClickOptionBt();    // there is one popup
        EXPECT_FALSE(isTimeRunning());
        FindPopup<BattlePausePopupUi>(UiId::BattlePausePopupUi)->Close();
        EXPECT_TRUE(isTimeRunning());

        hud->OnClickTacticalPauseBt();
        EXPECT_TRUE(BattleSceneManager::Get()->IsTacticalPaused());
        hud->OnClickOptionBt();
        FindPopup<BattlePausePopupUi>(UiId::BattlePausePopupUi)->OnClickQuit();
        FindPopup<MsgBoxUi>(UiId::MsgBoxUi)->OnClickCancel();
        EXPECT_TRUE(FindPopup<BattlePausePopupUi>(UiId::BattlePausePopupUi)->IsShown());
        EXPECT_EQ(VictoryType::None, Battle().GetVictory());

        const std::shared_ptr<BattleContext> ctx = BattleSceneManager::Get()->GetBattleCtx();
        FindPopup<BattlePausePopupUi>(UiId::BattlePausePopupUi)->OnClickQuit();
        FindPopup<MsgBoxUi>(UiId::MsgBoxUi)->OnClickOK();
        EXPECT_TRUE(PlayUntil([] { return !BattleSceneManager::Get(); }, 20));
        EXPECT_NE(VictoryType::Win, ctx->victory);
        EXPECT_TRUE(isTimeRunning());
        EXPECT_FALSE(WorldSpaceUIDrawManager::Instance);
    }
}
