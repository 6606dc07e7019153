/*
 * Holds the packed record size of the known tables against a fixed list. AllTables() supplies the
 * names and computed layouts, which go into a map by name; the list is then compared with that map
 * in number and in size. Together the two checks notice a table that was added, removed, renamed
 * or resized. No table file is read.
 */
#include "tools/pack/TableList.h"

#include <gtest/gtest.h>

#include <map>

namespace {
    // Patched tables come from elsewhere: these sizes are an agreement.
    constexpr std::pair<std::string_view, uint32_t> recordSizes[] = {
        {"AchievementDB", 40}, {"AdviceGuideDB", 48}, {"ArenaAchievementDB", 24}, {"ArenaDailyQuestDB", 28},
        {"ArenaRankingRewardDB", 20}, {"BuildingDB", 68}, {"BuildingQuestDB", 72}, {"ChapterDB", 32},
        {"ChapterDialogDB", 20}, {"CharAchievementDB", 44}, {"CharLevelDB", 8}, {"CharLvStatDB", 52},
        {"CharNameLocalDB", 8}, {"CharStoryLocalDB", 8}, {"CharSynergyDB", 52}, {"CharacterDB", 216},
        {"CharacterImageDB", 8}, {"ConstraintDB", 24}, {"ConstructionItemDB", 36}, {"ContentsGoalGuideDB", 28},
        {"ContentsOpenGuideListDB", 20}, {"ContentsUnlockDB", 20}, {"CostumeEnhanceDB", 8}, {"CostumeItemDB", 172},
        {"CurrencyCodeDB", 28}, {"CurrencyDescriptionDB", 12}, {"DailyMissionDB", 36}, {"DirectionLocalDB", 8},
        {"EquipItemLocalDB", 8}, {"EventPlayTimeDB", 8}, {"ExpeditionDB", 44}, {"FriendQuestDB", 24}, {"GachaDB", 16},
        {"GearItemDB", 184}, {"GuardianDB", 232}, {"GuideListDB", 20}, {"GuideLocalDB", 8}, {"GuildFlagDB", 12},
        {"GuildLevelDB", 8}, {"GuildwarSpotDB", 104}, {"GwarDailyQuestDB", 32}, {"GwarDiplomacyQuestDB", 36},
        {"GwarRankingRewardDB", 12}, {"GwarSiegeLevelDB", 20}, {"GwarStabilityDB", 32}, {"GwarTechDB", 48},
        {"GwarTechTeamLevelDB", 16}, {"HelpDB", 16}, {"InitialHeroDB", 32}, {"InitialItemDB", 12}, {"ItemAlchemyDB", 60},
        {"ItemBreakDB", 88}, {"ItemCraftDB", 48}, {"ItemEnhanceDB", 8}, {"JewelItemDB", 84}, {"LeagueLevelDB", 24},
        {"LeagueNationDB", 12}, {"LeagueTierDB", 76}, {"LoadingScreenDB", 28}, {"LobbyButtonDB", 16},
        {"LootingLocationDB", 20}, {"LostTowerAchievementDB", 16}, {"LostTowerDB", 12}, {"MaterialItemDB", 32},
        {"MaterialItemLocalDB", 8}, {"MiscDB", 8}, {"MonsterRushNpcDB", 52}, {"MonsterRushRankingRewardDB", 12},
        {"NobilityDB", 32}, {"NpcDB", 216}, {"NpcLvStatDB", 52}, {"OpenQuestDB", 36}, {"PackageDB", 24},
        {"PartyDeckDB", 20}, {"PartySkillDB", 32}, {"PlayerLevelDB", 20}, {"PopUpDB", 40}, {"QuestLocalDB", 8},
        {"RewardGroupDB", 28}, {"RewardTypeDB", 16}, {"SetItemDB", 52}, {"SfxDB", 8}, {"ShopDB", 64}, {"ShopLocalDB", 8},
        {"ShortcutDB", 12}, {"SiegeItemDB", 88}, {"SkillDB", 284}, {"SkillLocalDB", 8}, {"SoulstoneDB", 36},
        {"SoundDB", 20}, {"SpecialLobbyDB", 16}, {"SpotDB", 26}, {"StageAccRewardDB", 20}, {"StageClearRewardDB", 16},
        {"StageDB", 156}, {"StageGuideListDB", 8}, {"StageLocalDB", 8}, {"StatueItemDB", 44}, {"StockItemDB", 48},
        {"TerritoryDialogDB", 20}, {"TowerDB", 24}, {"TowerQuestDB", 16}, {"TutorialRewardsDB", 8},
        {"TutorialTaskDB", 44}, {"UiLocalDB", 8}, {"UpgradeDB", 44}, {"UpgradeStatDB", 280}, {"VIPLevelDB", 72},
        {"WeeklyLobbyDB", 20}, {"WorldRaidDB", 20},
    };

    // The sizes count packed bytes without padding, not sizeof, which is how SpotDB can have 26. A
    // new field in a record therefore changes its number here, and files with the old size no
    // longer load. Only sizes are compared, so the order of fields plays no part.
    TEST(RecordLayout, EveryTableHasTheAgreedRecordSize)
    {
        std::map<std::string_view, uint32_t> sizes;
        for (const TableInfo& table : AllTables())
            sizes[table.name] = table.layout.size;
        // Has to come before the loop, because sizes[table] inserts a name it does not find and
        // would change the count.
        EXPECT_EQ(sizes.size(), std::size(recordSizes));
        // A listed name that no table has yields 0, which differs from the listed sizes, and the
        // message then names the table.
        for (const auto& [table, size] : recordSizes)
            EXPECT_EQ(sizes[table], size) << table;
    }
}
