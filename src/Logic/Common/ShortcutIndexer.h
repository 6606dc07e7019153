/*
 * Numbers the places a shortcut can lead to, in runs that count up by one from 1, 100 and 1000.
 * Because a table refers to these numbers, a new name belongs at the end of a run, not between
 * existing ones.
 */
#pragma once

// Where shortcuts lead. The numbers stand in the shortcut table.
namespace ShortcutIndexer {
    enum : int {
        worldMap = 1, bossDungeon, level, skill, promotion, reinforcement, refinement, carving, evolution, mecenaryTab, gardianTab,
        kingdom, conquestBattle, raid, battleField, lostInAbyss, packageShopPremium, miscellaneousGoodsShop, crystalShop, goldShop,
        kingdomGoodsShop, battleFieldGoodsShop, lostInAbyssGoodsShop, mileagePointShop,

        // Both bounds are inclusive and share their values with real entries: 25 is
        // challengeTower, 30 is siegeWarfare.
        CHALLENGE_DUNGEON_FIRST, challengeTower = CHALLENGE_DUNGEON_FIRST, treasureHunt, guardMission, cleanAltar, monsterRush,
        siegeWarfare, CHALLENGE_DUNGEON_LAST = siegeWarfare,

        // 31 names no day; 32 to 38 run from Monday to Sunday.
        DAILY_DUNGEON_FIRST, dailyDungeon = DAILY_DUNGEON_FIRST, dailyDungeonMon, dailyDungeonTue, dailyDungeonWed, dailyDungeonThu,
        dailyDungeonFri, dailyDungeonSat, dailyDungeonSun, DAILY_DUNGEON_LAST = dailyDungeonSun,

        dailyMission, weeklyMission, achievementQuest, buyStamina, invenEquipmentTab, invenJewelTab, summonTab,
        explorerStoneSummonTab, fighterStoneSummonTab, dragonHunterStoneSummonTab, conquerorStoneSummonTab, itemSummon, kingdomBuild,
        chapter1, chapter2, chapter3, chapter4, chapter5, chapter6, chapter7, chapter8, chapter9, chapter10, chapter11, chapter12,
        chapter13, chapter14, chapter15, chapter16, maxEnterableStage, kingdomEnginnerWeapon, kingdomEnginnerRampart,
        packageShopGrowth, packageShopHero, packageShopEquipment, packageShopJewel, packageShopGoods, packageShopRecommend,
        packageShopSpecial,

        // Six numbers for each kind: monsterRush0 is 100, siegeWarfare5 is 123.
        monsterRush0 = 100, monsterRush1, monsterRush2, monsterRush3, monsterRush4, monsterRush5,
        cleanAltar0, cleanAltar1, cleanAltar2, cleanAltar3, cleanAltar4, cleanAltar5,
        guardMission0, guardMission1, guardMission2, guardMission3, guardMission4, guardMission5,
        siegeWarfare0, siegeWarfare1, siegeWarfare2, siegeWarfare3, siegeWarfare4, siegeWarfare5,
        // Two names for 124; GuildTrainning1 goes on with 125.
        guildWarMain, GuildTrainning0 = guildWarMain, GuildTrainning1, GuildTrainning2,

        NEW_CHAPTER_BEGIN = 1000, new_chapter1, NEW_CHAPTER_END = 1999
    };
    // A name slipped in before one of these points shifts it and stops the build. Swaps between
    // two points pass, so mind the order.
    static_assert(mileagePointShop == 24 && dailyMission == 39 && kingdomBuild == 51 && packageShopSpecial == 77 && guildWarMain == 124);
}
