/*
 * Jumps to screens by shortcut, stage number or popup, and checks that the right one opens. Each
 * test builds a Road of its own, starts the game and lets it run for a while before it jumps.
 * Going home between jumps gives each the same starting point. The last test also compares the
 * scene's light, which the screens share.
 */
#include "Engine/Draw/SceneLight.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Logic/Common/ShortcutIndexer.h"
#include "Logic/Quest/QuestUtil.h"
#include "Ports/IShortcutManager.h"
#include "View/GUI/Barrack/HeroParams.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Home/EstateBuildingParams.h"
#include "View/GUI/TerritoryQuest/TerritoryQuestPopUpUiParam.h"
#include "View/GUI/World/MapParams.h"
#include "tests/App/Road.h"

#include <gtest/gtest.h>

// Missions, guides and prompts point to these places. Each opens from the realm, and the back key leads home again.
TEST(RoadTest, EveryShortcutLeadsToItsPlaceAndHomeAgain)
{
    using namespace ShortcutIndexer;
    // A row covers each number from the first to the last, both included, that leads to the same
    // screen; a single place is written twice. A shortcut added between two ends is therefore
    // tested too, and must open that row's screen.
    static constexpr struct {
        int from, to;
        UiId screen;
    } places[] = {{worldMap, worldMap, UiId::WorldMapMainUi}, {bossDungeon, bossDungeon, UiId::BossMapMainUi},
        {level, evolution, UiId::HeroMainUi}, {mecenaryTab, gardianTab, UiId::BarrackMainUi},
        {kingdom, kingdom, UiId::GuildLobbyUi}, {conquestBattle, conquestBattle, UiId::GuildWarLeagueMainUi},
        {raid, raid, UiId::RaidMainUi}, {battleField, battleField, UiId::ArenaMainUi},
        {lostInAbyss, lostInAbyss, UiId::LostTowerMainUi}, {packageShopPremium, packageShopPremium, UiId::PackageShopMainUi},
        {miscellaneousGoodsShop, mileagePointShop, UiId::ShopMainUi},
        {challengeTower, challengeTower, UiId::ChallengeWorldMainUi}, {treasureHunt, siegeWarfare, UiId::SDBattleReadyPopupUi},
        {dailyDungeon, dailyDungeonSun, UiId::WDBattleReadyPopupUi}, {dailyMission, achievementQuest, UiId::QuestMainUi},
        {buyStamina, buyStamina, UiId::PurchaseStaminaPopUpUi}, {invenEquipmentTab, invenJewelTab, UiId::InvenMainUi},
        {summonTab, itemSummon, UiId::SummonMainUi_Renewal1}, {kingdomBuild, kingdomBuild, UiId::GuildTowerMainUi},
        {chapter1, chapter16, UiId::ChapterMapMainUi}, {maxEnterableStage, maxEnterableStage, UiId::BattleReadyPopupUi},
        {kingdomEnginnerWeapon, kingdomEnginnerRampart, UiId::GuildSiegeCraftMainUi},
        {packageShopGrowth, packageShopSpecial, UiId::PackageShopMainUi},
        {monsterRush0, siegeWarfare5, UiId::SDBattleReadyPopupUi},
        {NEW_CHAPTER_BEGIN, NEW_CHAPTER_BEGIN, UiId::ChapterMapMainUi}};
    Road road;
    DeveloperConfig::Get().misc.contentsUnlock = true;
    road.Start();
    road.Wait(3);
    for (const auto& [from, to, screen] : places)
        for (int index = from; index <= to; index++) {
            // Without going home first, a jump that does nothing could pass on the screen that the
            // previous one left open, as neighbours in a row expect the same.
            road.GoHome();
            IShortcutManager::Get().GoTo(index);
            road.Wait(1);
            EXPECT_TRUE(road.IsOpen(screen)) << index << ": " << road.Describe();
        }
    // These are stage numbers and not shortcut indexes, and the kind of stage decides the screen:
    // 10101 opens the ordinary ready popup, 1000100 the arena.
    static constexpr std::pair<int, UiId> stages[] = {{10101, UiId::BattleReadyPopupUi}, {500102, UiId::SDBattleReadyPopupUi},
        {510202, UiId::WDBattleReadyPopupUi}, {1000100, UiId::ArenaMainUi}, {2000101, UiId::RaidMainUi},
        {3000101, UiId::GuildWarLeagueMainUi}, {4000101, UiId::LostTowerMainUi}};
    for (const auto& [stage, screen] : stages) {    // where an item can be found
        road.GoHome();
        IShortcutManager::Get().DoShortCutByLootingLocationID(stage);
        road.Wait(1);
        EXPECT_TRUE(road.IsOpen(screen)) << stage << ": " << road.Describe();
    }
    road.GoHome();
    // The training center has a call of its own, which takes the index of a training place. It is
    // awaited for up to 5, where the jumps above get a fixed wait of 1.
    IShortcutManager::Get().GoToGuildTrainingCenter(GuildTrainning1);
    road.WaitFor(UiId::GuildTrainingMainUi, 5);
    road.GoHome();
    EXPECT_TRUE(road.GetErrors().empty()) << road.GetErrors().front();
}

// The forge's popup is opened directly, without a touch on the building. What is tested is the way
// from its gear button to the bag.
TEST(RoadTest, TheSmithLeadsToTheGearInTheBag)
{
    Road road;
    road.Start();
    road.Wait(3);
    GuiManager::Get().ShowPopup(EstateBuildingUiParam{.type = BuildingType::Forge});
    road.WaitFor(UiId::HomeBuilding, 5);
    road.Tap("_gearBt");
    road.WaitFor(UiId::InvenMainUi, 5);
}

TEST(RoadTest, ThePeopleOfTheRealmSendThePlayerToHisNextStage)
{
    Road road;
    road.Start();
    road.Wait(3);
    road.GoHome();
    // The popup's parameters come from the quest state of the game just started, so this relies on
    // a quest being there for him.
    GuiManager::Get().ShowPopup(*QuestUtil::GetTerritoryQuestPopUpUiParam());
    road.WaitFor(UiId::TerritoryQuestPopUpUi, 5);
    road.Tap("Go");
    road.WaitFor(UiId::BattleReadyPopupUi, 10);
}

// The light is one global value, so a screen that changes it must put it back for the one below.
// The test looks at a hero from home, opens a map, looks at an enemy from there and returns.
TEST(RoadTest, AMapIsAsLightAsBeforeOnceAnEnemyHasBeenLookedAt)
{
    Road road;
    DeveloperConfig::Get().misc.contentsUnlock = true;
    road.Start();
    road.Wait(3);
    // Opens the hero screen, checks it and goes back. The wait after the back key lets the screen
    // below return before the caller reads anything.
    const auto look = [&](int charId) {
        UiCtrl::GoTo(HeroMainUiParam{.charId = charId});
        road.Wait(2);
        EXPECT_TRUE(road.IsOpen(UiId::HeroMainUi));
        road.PressBack();
        road.Wait(2);
    };
    road.GoHome();
    look(110010);
    UiCtrl::GoTo(ChapterMapMainUiParam{.goChapter = 5});
    road.Wait(2);
    // This is a copy, so it keeps the map's light from before the enemy is shown. It is taken
    // after the wait, when the map has had time to set its light.
    const Color night = sceneLight.ambient;
    look(5101010);
    // Makes sure that the back key led to the map, since comparing the light of another screen
    // would prove nothing.
    EXPECT_TRUE(road.IsOpen(UiId::ChapterMapMainUi));
    EXPECT_EQ(night, sceneLight.ambient);
}
