// What a player does for his heroes and guardians, with one finger.
#include "DB/CharacterDB.h"
#include "DB/ItemDB.h"
#include "DB/SoulstoneDB.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/UICamera.h"
#include "Entity/ArenaBattlePlayer.h"
#include "Entity/LostTower.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Logic/Common/GameRules.h"
#include "Logic/Common/ShortcutIndexer.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Player/OfflineItemNoGen.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuardianManager.h"
#include "Ports/IItemManager.h"
#include "Ports/ILikesHeroManager.h"
#include "Ports/ILostTowerManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IShortcutManager.h"
#include "View/GUI/Barrack/HeroMainUi.h"
#include "View/GUI/Barrack/HeroPortraitPanelUi.h"
#include "View/GUI/Barrack/HeroWideListEntryUi.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/LostTower/LostTowerTreasureSelectionUi.h"
#include "View/Model/CharacterModel.h"
#include "tests/App/Road.h"

#include <gtest/gtest.h>
#include <numeric>

namespace {
    PlayerStatus& GetPlayer() { return IPlayerManager::Get().GetPlayerData(); }

    // Adds to the stack he has. A new item starts from a stack of 0, so exactly count is added in
    // both cases.
    void Give(int itemId, int count)
    {
        auto item = IItemManager::Get().FindStackItem(itemId);
        if (!item) {
            item = IItemManager::Get().CreateItem(ItemDB::Get().GetDef(itemId), OfflineItemNoGen::GetNextItemNo(), false);
            item->stack = 0;
        }
        item->stack += count;
    }

    int GetSkillSum(const Character& hero) { return std::accumulate(hero.skillLvs.begin(), hero.skillLvs.end(), 0); }

    // Unlocks the contents before the start, then waits and goes home before setting gold and
    // level, so that a test begins with enough of both.
    void BeginRich(Road& road)
    {
        DeveloperConfig::Get().misc.contentsUnlock = true;
        road.Start();
        road.Wait(3);
        road.GoHome();
        GetPlayer().gold = 10'000'000;
        GetPlayer().lv = 20;
    }
}

// Takes one hero through levels, a skill, promotion, evolution and gear on the screens, then
// restarts the game to see that it was kept.
TEST(RoadTest, AHeroGrowsInEveryWay)
{
    Road road;
    BeginRich(road);
    // The same object is watched throughout: the screens change it in place, so its numbers are
    // copied before each step that should alter them.
    const auto hero = ICharacterManager::Get().GetCharacterList().front();
    const int charId = hero->charId;
    hero->lv = 10;
    // Ids that are not above 0 stand for no material and are skipped.
    for (int id : CharacterUtil::GetMaterialItemIds_Promotion(UiUtil::GetUpgradeDef(*hero)))
        if (id > 0)
            Give(id, 100);
    Give(SoulstoneDB::Get().GetDefIdByCharId(charId), 500);
    const int otherSkills = GetSkillSum(*hero), grade = hero->grade;

    HeroMainUi::Open({.hero = hero});
    road.WaitFor(UiId::HeroMainUi, 5);
    road.Tap("GrowthPanel");
    road.Wait(1);
    road.Tap("_levelupBt");
    road.Wait(1);
    road.Tap("Tab_Skill");
    road.Wait(1);
    // Read after the level-up, as its result isn't known beforehand; after the restart the hero
    // must have this same level.
    const int lv = hero->lv;
    EXPECT_GT(lv, 10);
    const auto gold = GetPlayer().gold;
    road.Tap("_lvupBt");
    road.Tap("Tab_Promote");
    road.Wait(1);
    // Exactly one skill may have risen by one, and it must have cost gold.
    EXPECT_EQ(GetSkillSum(*hero), otherSkills + 1);
    EXPECT_LT(GetPlayer().gold, gold);
    road.Tap("_promoteBt");
    // These presses go to a fixed pixel right after the tap, and the grade may still rise by just
    // 1.
    for (int i = 0; i < 2; i++)    // a hasty finger pays for no second one
        road.Press({963, 645});
    road.Wait(1);
    EXPECT_EQ(hero->grade, grade + 1);
    road.Press({640, 300});
    road.Wait(1);
    road.Tap("EvolvePanel");
    road.Wait(1);
    road.Tap("_evolveBt");
    road.Wait(0.5);
    road.Tap("_okBt");
    road.WaitFor(UiId::EvolutionProgressUi, 10);
    // The evolved hero has the next charId, and both the hero and the open screen must show it.
    EXPECT_EQ(hero->charId, charId + 1);
    road.Tap("_CloseBt");
    road.WaitFor(UiId::HeroMainUi, 10);
    road.Wait(1);
    EXPECT_EQ(HeroMainUi::Instance->GetCurrCharDef()->id, charId + 1);
    road.Tap("GearPanel");
    road.Wait(1);
    road.TapIfThere("_autoEquipBt");
    road.Wait(1);
    // A number of 0 is an empty place, so this counts what he wears.
    EXPECT_GT(std::ranges::count_if(hero->equipItems, [](auto no) { return no != 0; }), 0);
    road.Tap("InfoPanel");
    road.Wait(1);
    road.Tap("Tab_Power");
    road.Wait(1);
    road.Tap("Tab_Story");
    road.Wait(1);
    road.Tap("_right");
    road.Wait(1);
    // One step to the right shows someone else, and one to the left must come back to the evolved
    // hero.
    EXPECT_NE(HeroMainUi::Instance->GetCurrCharDef()->id, charId + 1);
    road.Tap("_left");
    road.Wait(1);
    EXPECT_EQ(HeroMainUi::Instance->GetCurrCharDef()->id, charId + 1);

    road.GoHome();
    road.Restart();
    // Looked up by charNo, which stays the same while the evolution changed charId.
    const auto again = ICharacterManager::Get().FindCharacter(hero->charNo);
    ASSERT_TRUE(again);
    EXPECT_EQ(again->charId, charId + 1);
    EXPECT_EQ(again->lv, lv);
    EXPECT_EQ(again->grade, grade + 1);
    EXPECT_EQ(GetSkillSum(*again), otherSkills + 1);
    EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
}

// The cards lie in a list that the screen fills itself.
TEST(RoadTest, HeroesAreScrolledByTheirCards)
{
    Road road;
    BeginRich(road);
    road.Tap("Characters");
    road.WaitFor(UiId::BarrackMainUi, 5);
    road.Wait(1);
    const Ref<HeroWideListEntryUi> card = world::First<HeroWideListEntryUi>();
    const float before = card->GetObject().GetPosition().y;
    Vec2 finger{400, 300};
    UICamera::Press(0, finger);
    // Ten steps of 10 pixels, a frame apart, move the finger from 300 to 400. The list has to
    // follow it gradually, as under a real finger.
    for (int i = 0; i < 10; i++) {
        finger.y += 10;
        UICamera::Move(0, finger);
        road.Wait(Road::frame);
    }
    UICamera::Release(0);
    road.Wait(0.5);
    // Lifting the finger after a drag must not count as a tap that opens the hero.
    EXPECT_TRUE(road.IsOpen(UiId::BarrackMainUi));
    EXPECT_GT(card->GetObject().GetPosition().y, before);
}

TEST(RoadTest, AHeroStandsInHisPlaceAgainAfterOthers)
{
    Road road;
    BeginRich(road);
    const auto heroes = ICharacterManager::Get().GetCharacterList();
    HeroMainUi::Open({.hero = heroes[0]});
    road.WaitFor(UiId::HeroMainUi, 5);
    road.Wait(1);
    // Names the model that stands in the hero's screen, or gives an empty text while none is
    // loaded. It can be asked while another screen lies above.
    const auto whoStands = [] {
        const auto model = HeroMainUi::Instance->heroPortrait->GetHeroView()->GetLoadedModel();
        return model ? model->GetObject().name : "";
    };
    const std::string before = whoStands();
    const auto other = std::make_shared<ArenaBattlePlayer>();
    // The fourth hero of the list stands for another player's, so at least four are needed, and
    // his model must differ from the first one's.
    other->AddCharacter(ILikesHeroManager::Get().CreateCharacter(heroes[3]->charId));
    ILikesHeroManager::Get().SetPlayerInfo(other);
    GuiManager::Get().LoadMainUi(UiId::LikesHeroUsrDetailViewUiCtrl, {}, UiPush::Push);
    road.Wait(1);
    EXPECT_NE(whoStands(), before);
    road.PressBack();
    road.WaitFor(UiId::HeroMainUi, 5);
    road.Wait(0.5);
    // Going back has to bring the first hero's model again, not leave the other one standing.
    EXPECT_EQ(whoStands(), before);
    EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
}

TEST(RoadTest, HeroesAreCalledWithTheirSouls)
{
    Road road;
    BeginRich(road);
    const auto count = [] { return ICharacterManager::Get().GetCharacterCnt(); };
    // Serves the guardian and the hero alike. It ends on BarrackMainUi in both cases, even when
    // the summoning began on the hero's own screen.
    const auto summon = [&] {
        road.Tap("_summonBt");
        road.Wait(0.5);
        road.Tap("_okBt");
        road.WaitFor(UiId::SummonProgressUi, 10);
        road.Tap("_CloseBt");
        road.WaitFor(UiId::BarrackMainUi, 10);
        road.Wait(1);
    };
    IShortcutManager::Get().GoTo(ShortcutIndexer::gardianTab);
    road.WaitFor(UiId::BarrackMainUi, 5);
    road.Wait(1);
    const int before = count();
    summon();
    EXPECT_EQ(count(), before + 1);

    // Keeps the last hero whom he lacks in whatever rarity; 0 means that he has them all.
    int missing = 0;
    for (const SoulstoneDef* stone : SoulstoneDB::Get().GetAllDefs())
        if (!ICharacterManager::Get().FindCharacterRegardlessRarity(stone->baseCharId))
            missing = stone->baseCharId;
    ASSERT_NE(missing, 0);
    Give(SoulstoneDB::Get().GetDefIdByCharId(missing), 200);
    HeroMainUi::Open({.charId = missing});
    road.WaitFor(UiId::HeroMainUi, 5);
    road.Wait(1);
    road.Tap("Tab_Skill");
    road.Wait(1);
    // Turning to the next one and back must also work from a hero who isn't his yet, and the
    // summons below relies on being back at him.
    road.Tap("_right");
    road.Wait(1);
    road.Tap("_left");
    road.Wait(1);
    road.Tap("Tab_Location");
    road.Wait(1);
    summon();
    EXPECT_EQ(count(), before + 2);
    EXPECT_TRUE(ICharacterManager::Get().FindCharacterRegardlessRarity(missing));
    road.Tap("Tab_Party");
    road.Wait(1);
    road.GoHome();
    EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
}

TEST(RoadTest, GuardiansGrow)
{
    Road road;
    BeginRich(road);
    IShortcutManager::Get().GoTo(ShortcutIndexer::mecenaryTab);
    road.WaitFor(UiId::BarrackMainUi, 5);
    road.Wait(1);
    const auto guardian = IGuardianManager::Get().GetGuardianList().front();
    const int lv = guardian->lv, charId = guardian->charId;
    // A fixed pixel in the list, so the first guardian's card has to lie there for the checks
    // below to watch the right one.
    road.Press({480, 520});
    road.WaitFor(UiId::GuardianInfoUi, 5);
    road.Wait(1);
    road.Tap("_EnchantBt");
    road.Wait(1);
    EXPECT_EQ(guardian->lv, lv + 1);
    road.GoHome();
    // After the restart the guardian is looked up anew by charNo, so the checks read what was
    // saved and not the old object.
    road.Restart();
    EXPECT_EQ(IGuardianManager::Get().FindGuardian(guardian->charNo)->charId, charId);
    EXPECT_EQ(IGuardianManager::Get().FindGuardian(guardian->charNo)->lv, lv + 1);
    EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
}

TEST(RoadTest, TheTowersChestsAreOpenedAndLeft)
{
    Road road;
    BeginRich(road);
    GetPlayer().ruby = 1000;
    IShortcutManager::Get().GoTo(ShortcutIndexer::lostInAbyss);
    road.WaitFor(UiId::LostTowerMainUi, 5);
    const auto getStatus = [] { return ILostTowerManager::Get().GetLostTowerStatus(); };
    // A changed copy is set in place of the status, and getStatus asks again at each call, so the
    // checks see the current one.
    const auto status = std::make_shared<LostTowerStatus>(*getStatus());
    status->curFloor = 4;
    // One key and four chests: the key pays for one, and rubies pay 10, 20 and 40 for the other
    // three. That leaves 930 of 1000, and the count of opened chests goes from 11 to 15.
    status->goldKey = 1;
    status->accTreasureBox = 11;
    status->boxFloor = {0, 0, 0, 0};
    ILostTowerManager::Get().SetLostTowerStatus(status);
    road.Wait(2);
    road.Tap("LostTowerAction");
    road.Wait(1);
    for (int box = 0; box < 4; box++) {
        road.Tap("_buyBt");
        road.Tap("_okbt");
        road.Wait(1);
    }
    EXPECT_EQ(getStatus()->accTreasureBox, 15);
    EXPECT_EQ(GetPlayer().ruby, 1000 - 10 - 20 - 40);    // and one for the key
    road.Tap("_closeBt");
    road.Tap("_okBt2");    // first the reward for so many
    // Closing the chests doesn't lead upwards yet: the floor stays 4 until the rewards below are
    // chosen.
    EXPECT_EQ(getStatus()->curFloor, 4);
    // The button at index 0 is chosen first and the one at index 1 next, each confirmed, before
    // the window is closed and floor 5 is reached.
    for (int tier = 0; tier < 2; tier++) {
        GuiManager::Get()
            .FindUi(UiId::LostTowerTreasureSelectionUi)
            ->GetObject()
            .FindAllDown<LostTowerRewardButtonUiCtrl>()[size_t(tier)]
            ->OnClickBt();
        road.Tap("_okbt");
        road.Wait(1);
    }
    road.Tap("_closeBt");
    road.WaitFor(UiId::LostTowerMainUi, 5);
    EXPECT_EQ(getStatus()->curFloor, 5);
    EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
}
