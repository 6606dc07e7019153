/*
 * Plays real battles in the whole application and works the battle screen as a player would.
 * EnterFight loads the scene, plays until the combat has begun and leaves hud pointing to the
 * battle screen; the tests that use a battle call it first. From there they tap skills, pause,
 * give up or raise combat events, and read the outcome from the simulator, the popups and the
 * effects. PlayUntil carries the waiting, since scene changes and results take a varying number of
 * frames.
 */
#include "DB/CharacterDef.h"
#include "DB/SkillDef.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/Ui/UICamera.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Framework/Text/Format.h"
#include "Framework/Time/TimeSystem.h"
#include "Logic/Battle/BattleContext.h"
#include "Logic/Battle/CombatResult.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "Logic/LogicEvents.h"
#include "Ports/IItemManager.h"
#include "View/Battle/BattleSceneManager.h"
#include "View/Effect/SfxManager.h"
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
        // Advances in steps of 0.05 seconds and stops as soon as done holds. The condition is
        // asked once more at the end, so a false return means that the time ran out without it.
        template<class Done> static bool PlayUntil(Done done, double maxSeconds = 120)
        {
            for (double time = 0; !done() && time < maxSeconds; time += 0.05)
                Frames(1, 0.05);
            return done();
        }
        // Dereferences the instance, so it may be used only while a battle exists; EnterFight
        // tests the pointer before it asks for the state.
        static IBattleSimulator& Battle() { return *IBattleSimulator_::Instance; }
        static IActor& Hero(int slot) { return *Battle().FindAllyIActorByIdx(slot); }

        void EnterFight()
        {
            // Set before the scene loads, so that the battle is set up with the fixed seed and
            // runs alike each time.
            DeveloperConfig::Get().oldBattle.fixRandomSeed = true;
            scenes::Load("BattleScene");
            ASSERT_TRUE(PlayUntil([] { return IBattleSimulator_::Instance && Battle().GetState() == BattleState::Combat; }));
            // The combat can begin before the screen is there; then it is loaded here, since the
            // tests need it.
            if (!GuiManager::Get().FindUi(UiId::BattleMainUi))
                GuiManager::Get().LoadMainUi(UiId::BattleMainUi);
            hud = dynamic_cast<BattleMainUi*>(GuiManager::Get().GetCurrMainUi().Get());
            ASSERT_TRUE(hud);
            // Automatic use goes off first and the reservations already made are dropped after it.
            // The other way round, the automatic mode could reserve again, and the tests would see
            // skills that nobody tapped.
            Battle().SetAutoSkillMode(false);
            Battle().TurnOffAllySkillReservations();
            Frames(2);
        }
        void TapSkill(int bar, int slot)
        {
            // The id is the bar and the slot with a space between, such as "0 1". The search fills
            // in the collider, and the button is taken from the same object.
            ButtonFindParam found{.findType = ButtonFindType::ActionBar, .id = std::to_string(bar) + " " + std::to_string(slot)};
            ASSERT_TRUE(hud->FindButtonForTutorial(found));
            found.collider2D->GetObject().Get<UISmartButton>()->OnClick();
        }
        // Gives one digit per active skill, 1 for a reserved one: "01" means that the second of
        // two is waiting.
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
        // The second skill pushes out the first, "10" to "01"; the same tap again clears it.
        TapSkill(0, 1);
        EXPECT_EQ("01", ReservedSlots(Hero(0)));
        TapSkill(0, 1);
        EXPECT_EQ("00", ReservedSlots(Hero(0)));
        EXPECT_EQ("00", ReservedSlots(Hero(1)));
    }

    TEST_F(BattleHudTest, ThePauseGivesTheTimeBackAndGivingUpLeadsOutOfTheBattle)
    {
        EnterFight();
        // Lets two frames pass before it reads the scale, so that an opened or closed popup has
        // had time to act on it.
        const auto isTimeRunning = [] {
            Frames(2);
            return clocks.timeScale > 0;
        };
        hud->OnClickOptionBt();
        // If the second click opened another popup, closing one would leave the time stopped and
        // the check below would fail.
        hud->OnClickOptionBt();    // there is one popup
        EXPECT_FALSE(isTimeRunning());
        FindPopup<BattlePausePopupUi>(UiId::BattlePausePopupUi)->Close();
        EXPECT_TRUE(isTimeRunning());

        hud->OnClickTacticalPauseBt();
        EXPECT_TRUE(BattleSceneManager::Find()->IsTacticalPaused());
        hud->OnClickOptionBt();
        FindPopup<BattlePausePopupUi>(UiId::BattlePausePopupUi)->OnClickQuit();
        // Cancelling the question leads back to the pause popup and leaves the battle undecided.
        FindPopup<MsgBoxUi>(UiId::MsgBoxUi)->OnClickCancel();
        EXPECT_TRUE(FindPopup<BattlePausePopupUi>(UiId::BattlePausePopupUi)->IsShown());
        EXPECT_EQ(VictoryType::None, Battle().GetVictory());

        // Shares ownership of the context, because the scene manager is gone by the time the
        // victory is read.
        const std::shared_ptr<BattleContext> ctx = BattleSceneManager::Find()->GetBattleCtx();
        FindPopup<BattlePausePopupUi>(UiId::BattlePausePopupUi)->OnClickQuit();
        FindPopup<MsgBoxUi>(UiId::MsgBoxUi)->OnClickOK();
        EXPECT_TRUE(PlayUntil([] { return !BattleSceneManager::Find(); }, 20));
        EXPECT_NE(VictoryType::Win, ctx->victory);
        EXPECT_TRUE(isTimeRunning());
        EXPECT_FALSE(WorldSpaceUIDrawManager::Instance);
    }

    // Others can take a spot of the guild war while the player plans how to win it.
    TEST_F(BattleHudTest, ABattleThatIsDecidedEndsTheTacticalPause)
    {
        EnterFight();
        hud->OnClickTacticalPauseBt();
        // Shows that the tactical pause lasts by itself, so that its end below comes from the
        // decided battle.
        Frames(20);
        ASSERT_TRUE(BattleSceneManager::Find()->IsTacticalPaused());
        Battle().EndBattle(TS::SuccessType::Success, TS::EndScenarioPostOp::None, true);
        EXPECT_TRUE(PlayUntil([] { return GuiManager::Get().GetCurrMainUiId() == UiId::BattleResultMainUi; }, 30));
    }

    TEST_F(BattleHudTest, WhatRisesFromAFighterTellsWhatHappenedToHim)
    {
        EnterFight();
        // Static, because the results below keep a pointer to it.
        static const SkillDef slow = [] {
            SkillDef def;
            def.buffName = "버프_이동속도_하락";
            return def;
        }();
        using enum FontMoveLayer;
        const auto hit = [](FontMoveLayer layer, DealType deal, CombatJudgeType judge = {}, ImmunityType immune = {}) {
            CombatResult result;
            result.dealType = deal;
            result.judgeType = judge;
            result.immune = immune;
            result.recvDealPnt = 12;
            result.fontMoveLayer = layer;
            return result;
        };
        // The three are initialised from left to right, so stun can copy buff; it and behind are
        // then changed to get a second text.
        CombatResult buff{.category = CombatResultCategory::Buff, .skillDef = &slow, .fontMoveLayer = Buff},
            stun = buff, behind = hit(Dmg, DealType::Damage);
        stun.ccType = CCType::Stun;
        behind.isBackAttack = true;
        // Each result is paired with the names of the effects it should raise, in the order in
        // which the manager lists them. A stun adds a CC text to the buff's own, a hit from behind
        // adds one to the damage, and a revival shows nothing.
        const std::pair<CombatResult, std::string> cases[] = {
            {hit(Dmg, DealType::Damage), "DmgFontMove "},
            {hit(Dmg, DealType::DamageDiv, CombatJudgeType::Critical), "CritDmgFontMove "},
            {hit(JudgeText, DealType::Damage, CombatJudgeType::Critical), "JudgeTextFontMove_Crit "},
            {hit(JudgeText, DealType::Heal, CombatJudgeType::Miss), "JudgeTextFontMove_Miss "},
            {hit(Dmg, DealType::Heal), "HealFontMove "},
            {hit(Dmg, DealType::Revive), ""},
            {hit(Immune, DealType::Damage, {}, ImmunityType::CC_Stun), "ImmuneFontMove "},
            {buff, "BuffFontMove "},
            {stun, "BuffFontMove CCFontMove "},
            {behind, "DmgFontMove CCFontMove "},
        };
        for (const auto& [result, expected] : cases) {
            // Removes the texts of the case before, so that the names found belong to this result
            // alone.
            SfxManager::Get().UnloadAllFontMove();
            LogicEvents::onCreateFontMove(Hero(0), result);
            std::string shown;
            for (const Ref<Sfx>& sfx : SfxManager::Get().GetSfxes())
                if (sfx && sfx->isFontMove && sfx->GetPlay())
                    shown += sfx->m_sfxId + " ";
            EXPECT_EQ(expected, shown);
        }
    }

    TEST_F(BattleHudTest, WhoGathersAnItemSeesHowManyHeHas)
    {
        constexpr int item = 310001;
        // Must be set before the fight, because the ticker takes its goal from it as the battle
        // screen comes up. It is static, so it is cleared once the fight has begun and does not
        // reach the next test.
        LootingProgressStatus::_ctx = LootingProgressCtx{.type = LootingProgressCtx::Type::Item, .itemId = item, .goalCnt = 9999};
        EnterFight();
        LootingProgressStatus::Clear();
        const Ref<BattleQuestTickerUi> ticker = hud->GetObject().FindDown<BattleQuestTickerUi>();
        ASSERT_TRUE(ticker);
        const Ref<UILabel> count = ticker->GetObject().FindDeep("_desc")->Get<UILabel>();
        // The quantity is read from the item manager, so the test does not depend on what the
        // player happens to own.
        EXPECT_EQ(Format("[ff0000]{0}/9999[-]", IItemManager::Get().GetItemQuantity(item)), count->GetText());
        ticker->OnClickToggleSliding();
        // Once the player has worked the ticker by hand, it may no longer fold by itself.
        EXPECT_FALSE(ticker->AllowsAutoFold());
    }

    TEST_F(BattleHudTest, ABracketedTextIsAListOfDialogsOnlyWhenItHoldsNumbers)
    {
        using Ids = std::vector<int>;
        EXPECT_EQ((Ids{101, 102}), BattleDialogProcess::ReadDialogIds("[101,102]"));
        EXPECT_EQ((Ids{101, 102}), BattleDialogProcess::ReadDialogIds("[101, 102]"));
        // Starts and ends with a bracket like a list, but what lies between is colour markup and
        // text, so no ids come out. "[1]!" holds a number but goes on after the bracket, and is
        // plain text too.
        EXPECT_EQ(Ids{}, BattleDialogProcess::ReadDialogIds("[ff0000]!!![-]"));
        EXPECT_EQ(Ids{}, BattleDialogProcess::ReadDialogIds("[1]!"));
    }
}
