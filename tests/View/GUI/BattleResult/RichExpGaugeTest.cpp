/*
 * Plays the gauge that shows the experience a hero has gained, and reads its labels as time
 * passes. The fixture is itself the player manager and the character manager, so the gauge finds
 * the player and hero that Show has just set. A test calls Show, then StartAnim, and lets time run
 * with ReadAfter.
 */
#include "Engine/Base/Log.h"
#include "Entity/PlayerStatus.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IPlayerManager.h"
#include "View/GUI/BattleResult/RichExpGaugeUiCtrl.h"
#include "tests/View/GUI/Base/Screens.h"

namespace {
    // Experience to leave a hero's levels: 60, 190, 380.
    class ExpGaugeTest : public ScreensTest, public IPlayerManager, public ICharacterManager {
    protected:
        ExpGaugeTest()
        {
            IPlayerManager::Fill(this);
            ICharacterManager::Fill(this);
        }
        // Takes the fixture out again, so that no manager points to a destroyed object when the
        // next test runs.
        ~ExpGaugeTest() override
        {
            IPlayerManager::Fill(nullptr);
            ICharacterManager::Fill(nullptr);
        }
        PlayerStatus& GetPlayerData() override { return player; }
        std::shared_ptr<Character> FindCharacter(int64_t) const override { return hero; }

        // lv and exp describe the hero after the reward. They are set before InitWithCharExp,
        // which gets just his number and looks up the rest.
        void Show(int playerLv, int lv, int exp, int reward, std::optional<int> gainedBefore = {})
        {
            player.lv = playerLv;
            hero->charNo = 1;
            hero->charId = 110010;
            hero->lv = lv;
            hero->exp = exp;
            gauge = gui->LoadChildUi({}, "Gauge", "GUI/Test/RichExpGaugeUiCtrl")->GetObject().Get<RichExpGaugeUiCtrl>();
            gauge->InitWithCharExp(1, reward, gainedBefore);
        }
        std::string Read(std::string_view label) const
        {
            return gauge->FindUIWidget(label, true)->GetObject().Get<UILabel>()->GetText();
        }
        // With 0 seconds no frame runs, and the labels are read as they stand.
        std::string ReadAfter(double seconds)
        {
            for (double t = 0; t < seconds; t += 0.05)
                Frame(0.05);
            return Read("_lvLb") + " " + Read("_expPlusLb");
        }

        PlayerStatus player;
        std::shared_ptr<Character> hero = std::make_shared<Character>();
        Ref<RichExpGaugeUiCtrl> gauge;
    };
}

TEST_F(ExpGaugeTest, FillsALevelASecondUpToWhereTheHeroIsNow)
{
    // Levels count from 0 here and from 1 on the label. The hero has 60 + 190 + 50 = 300 in total,
    // so a reward of 300 takes the start back to nothing: label 1. He ends at lv 2, label 3.
    Show(10, 2, 50, 300);
    EXPECT_EQ("1 +0", ReadAfter(0));
    gauge->StartAnim();
    EXPECT_EQ('2', ReadAfter(1.1)[0]);
    EXPECT_EQ("3 +300", ReadAfter(2));
    EXPECT_TRUE(gauge->IsCompleted());
}

TEST_F(ExpGaugeTest, WhoIsFullTakesNoMoreAndDoesNotRiseAgain)
{
    // At player level 1 the hero is full with 190 of 190. Without a value for gainedBefore the
    // gauge starts at the end, and no level-up effect may appear.
    Show(1, 1, 190, 5000);
    gauge->StartAnim();
    EXPECT_EQ("2 MAX", ReadAfter(0.05));
    EXPECT_FALSE(gauge->FindUIWidget("_levelUpEffectRoot", true)->GetObject().IsActive());
    EXPECT_TRUE(gauge->IsCompleted());
}

TEST_F(ExpGaugeTest, WhoBecomesFullShowsHowHeGrew)
{
    // The same hero and reward as in the test before. The last argument alone makes the gauge
    // start at level 1 and rise.
    Show(1, 1, 190, 5000, 50);
    EXPECT_EQ("1 +0", ReadAfter(0));
    gauge->StartAnim();
    EXPECT_EQ("2 MAX", ReadAfter(3));
    EXPECT_TRUE(gauge->FindUIWidget("_levelUpEffectRoot", true)->GetObject().IsActive());
    EXPECT_TRUE(gauge->IsCompleted());
}

TEST_F(ExpGaugeTest, AFullHeroMayGainNothing)
{
    std::string errors;
    // Listens while Show runs, because a reward of 0 must not lead to an error while the gauge is
    // being set up.
    const auto log = enginelog::onLine.Add([&](std::string_view text, std::string_view, enginelog::Type type) {
        if (type == enginelog::Type::Error)
            errors += text;
    });
    Show(1, 1, 190, 0);
    enginelog::onLine.Remove(log);
    EXPECT_EQ("2 MAX", ReadAfter(0));
    EXPECT_EQ("", errors);
}
