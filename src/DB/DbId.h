#pragma once
#include "DB/LangType.h"

#include <string>

// Every data table by its number. A table's class and file are named after it.
ENUM(DbId, int, InvalidId = -1, CharacterDB, NpcDB, SoundDB, SkillDB, PartySkillDB, SfxDB, InitialHeroDB, InitialItemDB, StageDB,
    StageAccRewardDB, StageClearRewardDB, CapDB, ResourcePathDB, ResourcesDB, BuildingDB, WorldRaidDB, ItemDB, GearItemDB,
    JewelItemDB, StockItemDB, ReelItemDB, MaterialItemDB, SoulstoneDB, ConstructionItemDB, StatueItemDB, CostumeItemDB, SetItemDB,
    CharLevelDB, PlayerLevelDB, ItemDropDB, ItemEnhanceDB, ItemCraftDB, ItemBreakDB, ItemAlchemyDB, MiscDB, TowerDB, EmblemDB,
    LeagueLevelDB, LeagueNationDB, LeagueTierDB, SpotDB, ShopDB, DailyMissionDB, AchievementDB, ChapterDB, VIPLevelDB,
    SpecialLobbyDB, WeeklyLobbyDB, SpecialStageDB, BuildingQuestDB, GuildwarSpotDB, GwarSiegeLevelDB, GwarTechDB,
    GwarTechTeamLevelDB, GwarWeaponDB, ArenaDailyQuestDB, ArenaAchievementDB, ArenaRankingRewardDB, GwarDailyQuestDB,
    GwarRankingRewardDB, GuardianDB, OpenQuestDB, UpgradeDB, UpgradeStatDB, UiLocalDB, QuestLocalDB, StageLocalDB,
    CharNameLocalDB, CharStoryLocalDB, SkillLocalDB, MaterialItemLocalDB, EquipItemLocalDB, GuideLocalDB, DirectionLocalDB,
    ShopLocalDB, ContentsUnlockDB, HelpDB, RewardTypeDB, GuideListDB, ContentsOpenGuideListDB, ContentsGoalGuideDB, CharLvStatDB,
    CharSynergyDB, NpcLvStatDB, StageGuideListDB, LoadingScreenDB, ChapterDialogDB, StageDialogDB, LostTowerDB,
    LostTowerAchievementDB, FriendQuestDB, CurrencyCodeDB, AdviceGuideDB, LootingLocationDB, NobilityDB, CostumeEnhanceDB,
    GachaDB, SiegeItemDB, GuildLevelDB, TowerQuestDB, RewardGroupDB, TutorialRewardsDB, TutorialTaskDB, PackageDB, ShortcutDB,
    ConstraintDB, TerritoryDialogDB, GwarDiplomacyQuestDB, LobbyButtonDB, GwarStabilityDB, CharAchievementDB, CharacterImageDB,
    CurrencyDescriptionDB, ExpeditionDB, EventPlayTimeDB, MonsterRushNpcDB, MonsterRushRankingRewardDB, PopUpDB, PartyDeckDB)

// "DB/CharacterDB" and, for the texts of a language, "DB/Local_Ui/UiLocalDB_ko": the table's file without its ending.
std::string GetDbPath(DbId id, LangType language);
