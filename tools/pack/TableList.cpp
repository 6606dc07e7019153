/*
 * Lists the tables of the game in a form that code can use without knowing their classes. Describe
 * turns a database class into a TableInfo: its name, id, record layout, a function that reads all
 * rows, and the first id if rows are found by their place. AllTables does this once for every
 * class named in it and returns the same list from then on. Rows are read only when somebody calls
 * readAll, which also refuses texts that came out as errors.
 */
#include "tools/pack/TableList.h"

#include "DB/AchievementDB.h"
#include "DB/AdviceGuideDB.h"
#include "DB/ArenaAchievementDB.h"
#include "DB/ArenaDailyQuestDB.h"
#include "DB/ArenaRankingRewardDB.h"
#include "DB/BuildingDB.h"
#include "DB/BuildingQuestDB.h"
#include "DB/ChapterDB.h"
#include "DB/CharAchievementDB.h"
#include "DB/CharLevelDB.h"
#include "DB/CharLvStatDB.h"
#include "DB/CharSynergyDB.h"
#include "DB/CharacterDB.h"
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
#include "DB/DailyMissionDB.h"
#include "DB/EventPlayTimeDB.h"
#include "DB/ExpeditionDB.h"
#include "DB/FriendQuestDB.h"
#include "DB/GachaDB.h"
#include "DB/GearItemDB.h"
#include "DB/GuardianDB.h"
#include "DB/GuideListDB.h"
#include "DB/GuildFlagDB.h"
#include "DB/GuildLevelDB.h"
#include "DB/GuildwarSpotDB.h"
#include "DB/GwarDailyQuestDB.h"
#include "DB/GwarDiplomacyQuestDB.h"
#include "DB/GwarRankingRewardDB.h"
#include "DB/GwarSiegeLevelDB.h"
#include "DB/GwarStabilityDB.h"
#include "DB/GwarTechDB.h"
#include "DB/GwarTechTeamLevelDB.h"
#include "DB/HelpDB.h"
#include "DB/InitialHeroDB.h"
#include "DB/InitialItemDB.h"
#include "DB/ItemAlchemyDB.h"
#include "DB/ItemBreakDB.h"
#include "DB/ItemCraftDB.h"
#include "DB/ItemEnhanceDB.h"
#include "DB/JewelItemDB.h"
#include "DB/LeagueLevelDB.h"
#include "DB/LeagueNationDB.h"
#include "DB/LeagueTierDB.h"
#include "DB/LoadingScreenDB.h"
#include "DB/LobbyButtonDB.h"
#include "DB/LocalizeDB.h"
#include "DB/LootingLocationDB.h"
#include "DB/LostTowerAchievementDB.h"
#include "DB/LostTowerDB.h"
#include "DB/MaterialItemDB.h"
#include "DB/MiscDB.h"
#include "DB/MonsterRushNpcDB.h"
#include "DB/MonsterRushRankingRewardDB.h"
#include "DB/NobilityDB.h"
#include "DB/NpcDB.h"
#include "DB/NpcLvStatDB.h"
#include "DB/OpenQuestDB.h"
#include "DB/PackageDB.h"
#include "DB/PartyDeckDB.h"
#include "DB/PartySkillDB.h"
#include "DB/PlayerLevelDB.h"
#include "DB/PopUpDB.h"
#include "DB/RewardGroupDB.h"
#include "DB/RewardTypeDB.h"
#include "DB/SetItemDB.h"
#include "DB/SfxDB.h"
#include "DB/ShopDB.h"
#include "DB/ShortcutDB.h"
#include "DB/SiegeItemDB.h"
#include "DB/SkillDB.h"
#include "DB/SoulstoneDB.h"
#include "DB/SoundDB.h"
#include "DB/SpecialLobbyDB.h"
#include "DB/SpotDB.h"
#include "DB/StageAccRewardDB.h"
#include "DB/StageClearRewardDB.h"
#include "DB/StageDB.h"
#include "DB/StageGuideListDB.h"
#include "DB/StatueItemDB.h"
#include "DB/StockItemDB.h"
#include "DB/TowerDB.h"
#include "DB/TowerQuestDB.h"
#include "DB/TutorialRewardsDB.h"
#include "DB/TutorialTaskDB.h"
#include "DB/UpgradeDB.h"
#include "DB/UpgradeStatDB.h"
#include "DB/VIPLevelDB.h"
#include "DB/WeeklyLobbyDB.h"
#include "DB/WorldRaidDB.h"

// Takes the first id out of the template arguments of a base class. The compiler prefers this
// overload for a class derived from SequentialDB, because a conversion to a base pointer ranks
// above one to void. The pointer carries only the type, so it may be null.
template<class D, class Def, DBLoad loading, int first>
static std::optional<int> GetFirstId(const SequentialDB<D, Def, loading, first>*)
{
    return first;
}
// Chosen for every other table. The empty result tells the packer that the ids needn't follow the
// order of the rows.
static std::optional<int> GetFirstId(const void*) { return {}; }

// A text with a place that the row does not fill would stand like that on the screen.
static void CheckTexts(const ClassInfo& info, const void* record)
{
    // A text that begins with "Error: " is taken as a failed one and reported with its class and
    // field. Only fields that are texts themselves are looked at, not texts inside lists.
    for (const Field& field : info.fields)
        if (field.type()->kind == Kind::Text)
            if (const auto& text = *static_cast<const std::string*>(field.In(record)); text.starts_with("Error: "))
                throw std::runtime_error(std::string(info.name) + "." + std::string(field.name) + " - " + text);
}

// Reads a table through its singleton, as the game would, and gives up the type of the rows. A
// caller can then reach their members only through the fields of the table's layout, which must
// belong to the same class.
template<class DatabaseT> static std::vector<const void*> ReadAll()
{
    const auto& defs = DatabaseT::Inst().GetAllDefs();
    // The texts are checked on every call, not just the first, because they can depend on the
    // language that is set at the time. A bad text throws, so the caller gets either all rows or
    // none.
    for (const auto* def : defs)
        CheckTexts(ClassOf<typename DatabaseT::DefType>(), def);
    return {defs.begin(), defs.end()};
}

// Stores the address of ReadAll for this class without calling it. This matters because the list
// is needed to pack the tables, before there are files to read.
template<class DatabaseT> static TableInfo Describe()
{
    return {TypeName<DatabaseT>(), DatabaseT::GetDbId(), LayoutOf<typename DatabaseT::DefType>(), &ReadAll<DatabaseT>,
        GetFirstId(static_cast<const DatabaseT*>(nullptr))};
}

// FOR_EACH applies this to each name in the list. The comma at its end separates the entries, and
// the one after the last entry is allowed in an initializer list.
#define DESCRIBE(Unused, DatabaseT) Describe<DatabaseT>(),

// A table that is missing from this list is neither packed nor read back, and a source file with
// its name is refused as unknown. To add one, include its header above and name its class here.
const std::vector<TableInfo>& AllTables()
{
    // Built on the first call and kept until the program ends, so references to the list and its
    // entries stay valid.
    static const std::vector<TableInfo> tables = {FOR_EACH(DESCRIBE, , AchievementDB, AdviceGuideDB, ArenaAchievementDB,
        ArenaDailyQuestDB, ArenaRankingRewardDB, BuildingDB, BuildingQuestDB, ChapterDB, CharAchievementDB, CharLevelDB,
        CharLvStatDB, CharSynergyDB, CharacterDB, CharacterImageDB, ChapterDialogDB, TerritoryDialogDB, ConstraintDB,
        ConstructionItemDB, ContentsGoalGuideDB, ContentsOpenGuideListDB, ContentsUnlockDB, CostumeEnhanceDB, CostumeItemDB,
        CurrencyCodeDB, CurrencyDescriptionDB, DailyMissionDB, EventPlayTimeDB, ExpeditionDB, FriendQuestDB, GachaDB, GearItemDB,
        GuardianDB, GuideListDB, GuildFlagDB, GuildLevelDB, GuildwarSpotDB, GwarDailyQuestDB, GwarDiplomacyQuestDB,
        GwarRankingRewardDB, GwarSiegeLevelDB, GwarStabilityDB, GwarTechDB, GwarTechTeamLevelDB, HelpDB, InitialHeroDB,
        InitialItemDB, ItemAlchemyDB, ItemBreakDB, ItemCraftDB, ItemEnhanceDB, JewelItemDB, LeagueLevelDB, LeagueNationDB,
        LeagueTierDB, LoadingScreenDB, LobbyButtonDB, LootingLocationDB, LostTowerAchievementDB, LostTowerDB, MaterialItemDB,
        MiscDB, MonsterRushNpcDB, MonsterRushRankingRewardDB, NobilityDB, NpcDB, NpcLvStatDB, OpenQuestDB, PackageDB, PartyDeckDB,
        PartySkillDB, PlayerLevelDB, PopUpDB, RewardGroupDB, RewardTypeDB, SetItemDB, SfxDB, ShopDB, ShortcutDB, SiegeItemDB,
        SkillDB, SoulstoneDB, SoundDB, SpecialLobbyDB, SpotDB, StageAccRewardDB, StageClearRewardDB, StageDB, StageGuideListDB,
        StatueItemDB, StockItemDB, TowerDB, TowerQuestDB, TutorialRewardsDB, TutorialTaskDB, UpgradeDB, UpgradeStatDB, VIPLevelDB,
        WeeklyLobbyDB, WorldRaidDB, TEXT_TABLES, ShopLocalDB)};
    return tables;
}
