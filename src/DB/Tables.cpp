// Makes the tables that need no file of their own.
#include "DB/AdviceGuideDB.h"
#include "DB/ArenaAchievementDB.h"
#include "DB/ArenaDailyQuestDB.h"
#include "DB/ArenaRankingRewardDB.h"
#include "DB/ChapterDB.h"
#include "DB/CharLevelDB.h"
#include "DB/CharLvStatDB.h"
#include "DB/CharSynergyDB.h"
#include "DB/CharacterImageDB.h"
#include "DB/CommonDialogDB.h"
#include "DB/ConstraintDB.h"
#include "DB/ConstructionItemDB.h"
#include "DB/ContentsGoalGuideDB.h"
#include "DB/ContentsOpenGuideListDB.h"
#include "DB/ContentsUnlockDB.h"
#include "DB/CostumeEnhanceDB.h"
#include "DB/CostumeItemDB.h"
#include "DB/CurrencyCodeDB.h"
#include "DB/CurrencyDescriptionDB.h"
#include "DB/DBBase.h"
#include "DB/EventPlayTimeDB.h"
#include "DB/ExpeditionDB.h"
#include "DB/FriendQuestDB.h"
#include "DB/GachaDB.h"
#include "DB/GuideListDB.h"
#include "DB/GuildFlagDB.h"
#include "DB/GuildLevelDB.h"
#include "DB/GuildwarSpotDB.h"
#include "DB/GwarDailyQuestDB.h"
#include "DB/GwarDiplomacyQuestDB.h"
#include "DB/GwarRankingRewardDB.h"
#include "DB/GwarSiegeLevelDB.h"
#include "DB/GwarStabilityDB.h"
#include "DB/GwarTechTeamLevelDB.h"
#include "DB/HelpDB.h"
#include "DB/InitialHeroDB.h"
#include "DB/InitialItemDB.h"
#include "DB/ItemAlchemyDB.h"
#include "DB/ItemBreakDB.h"
#include "DB/ItemCraftDB.h"
#include "DB/ItemEnhanceDB.h"
#include "DB/LeagueLevelDB.h"
#include "DB/LeagueNationDB.h"
#include "DB/LeagueTierDB.h"
#include "DB/LevelDB.h"
#include "DB/LoadingScreenDB.h"
#include "DB/LobbyButtonDB.h"
#include "DB/LocalizeDB.h"
#include "DB/LootingLocationDB.h"
#include "DB/LostTowerAchievementDB.h"
#include "DB/LostTowerDB.h"
#include "DB/MaterialItemDB.h"
#include "DB/MonsterRushNpcDB.h"
#include "DB/MonsterRushRankingRewardDB.h"
#include "DB/NobilityDB.h"
#include "DB/NpcLvStatDB.h"
#include "DB/OpenQuestDB.h"
#include "DB/OpenTable.h"
#include "DB/PackageDB.h"
#include "DB/PartyDeckDB.h"
#include "DB/PartySkillDB.h"
#include "DB/PopUpDB.h"
#include "DB/RewardGroupDB.h"
#include "DB/RewardTypeDB.h"
#include "DB/SetItemDB.h"
#include "DB/ShortcutDB.h"
#include "DB/SiegeItemDB.h"
#include "DB/SpecialLobbyDB.h"
#include "DB/SpotDB.h"
#include "DB/StageAccRewardDB.h"
#include "DB/StageClearRewardDB.h"
#include "DB/StageGuideListDB.h"
#include "DB/StatueItemDB.h"
#include "DB/TowerDB.h"
#include "DB/TowerQuestDB.h"
#include "DB/TutorialRewardsDB.h"
#include "DB/TutorialTaskDB.h"
#include "DB/UpgradeDB.h"
#include "DB/VIPLevelDB.h"
#include "DB/WeeklyLobbyDB.h"
#include "DB/WorldRaidDB.h"

// One line for each table class, whose header must be included above. Tables with a source file of
// their own, such as SoundDB, StageDB or StockItemDB, have their TABLE line there and are left out
// here; move the line along when a table gains such a file. The text tables at the end are not
// written out: FOR_EACH applies TEXT_TABLE to each entry of TEXT_TABLES, and the macro drops its
// first argument, which is passed empty, and hands the second to TABLE. A text table added to that
// list therefore needs no line here, while ShopLocalDB is named by itself.
TABLE(AdviceGuideDB)
TABLE(ArenaAchievementDB)
TABLE(ArenaDailyQuestDB)
TABLE(ArenaRankingRewardDB)
TABLE(ChapterDB)
TABLE(CharLvStatDB)
TABLE(CharSynergyDB)
TABLE(CharacterImageDB)
TABLE(ChapterDialogDB)
TABLE(CharLevelDB)
TABLE(ConstraintDB)
TABLE(ConstructionItemDB)
TABLE(ContentsGoalGuideDB)
TABLE(ContentsOpenGuideListDB)
TABLE(ContentsUnlockDB)
TABLE(CostumeEnhanceDB)
TABLE(CostumeItemDB)
TABLE(CurrencyCodeDB)
TABLE(CurrencyDescriptionDB)
TABLE(EventPlayTimeDB)
TABLE(ExpeditionDB)
TABLE(FriendQuestDB)
TABLE(GachaDB)
TABLE(GuideListDB)
TABLE(GuildFlagDB)
TABLE(GuildLevelDB)
TABLE(GuildwarSpotDB)
TABLE(GwarDailyQuestDB)
TABLE(GwarDiplomacyQuestDB)
TABLE(GwarRankingRewardDB)
TABLE(GwarSiegeLevelDB)
TABLE(GwarStabilityDB)
TABLE(GwarTechTeamLevelDB)
TABLE(HelpDB)
TABLE(InitialHeroDB)
TABLE(InitialItemDB)
TABLE(ItemAlchemyDB)
TABLE(ItemBreakDB)
TABLE(ItemCraftDB)
TABLE(ItemEnhanceDB)
TABLE(LeagueLevelDB)
TABLE(LeagueNationDB)
TABLE(LeagueTierDB)
TABLE(LoadingScreenDB)
TABLE(LobbyButtonDB)
TABLE(LootingLocationDB)
TABLE(LostTowerAchievementDB)
TABLE(LostTowerDB)
TABLE(MaterialItemDB)
TABLE(MonsterRushNpcDB)
TABLE(MonsterRushRankingRewardDB)
TABLE(NobilityDB)
TABLE(NpcLvStatDB)
TABLE(OpenQuestDB)
TABLE(PackageDB)
TABLE(PartyDeckDB)
TABLE(PartySkillDB)
TABLE(PopUpDB)
TABLE(RewardGroupDB)
TABLE(RewardTypeDB)
TABLE(SetItemDB)
TABLE(ShortcutDB)
TABLE(SiegeItemDB)
TABLE(SpecialLobbyDB)
TABLE(SpotDB)
TABLE(StageAccRewardDB)
TABLE(StageClearRewardDB)
TABLE(StageGuideListDB)
TABLE(StatueItemDB)
TABLE(TerritoryDialogDB)
TABLE(TowerDB)
TABLE(TowerQuestDB)
TABLE(TutorialRewardsDB)
TABLE(TutorialTaskDB)
TABLE(UpgradeDB)
TABLE(VIPLevelDB)
TABLE(WeeklyLobbyDB)
TABLE(WorldRaidDB)

#define TEXT_TABLE(Unused, LocalDB) TABLE(LocalDB)
FOR_EACH(TEXT_TABLE, , TEXT_TABLES)
TABLE(ShopLocalDB)
