#pragma once
#include "DB/LevelDB.h"
#include "Entity/ArenaBattlePlayer.h"
#include "Logic/Battle/BattleRules.h"
#include "Ports/Party.h"

#include <span>

struct BattleExternalBuff;
struct ExternalStat;
struct SkillDef;
struct UpgradeDef;
enum class BattleType : int;

// The rules of heroes: what makes them strong, and what the player can do with them next. Levels are counted from 0, the last
// digit of a hero's id is its rarity, and its skill levels are those of its own skills, then those of its job skills.
namespace CharacterUtil {
    // ---- Ids ----

    constexpr int GetCharBaseId(int charId) { return charId / 10 * 10; }
    constexpr bool IsCharBaseIdEqual(int a, int b) { return a / 10 == b / 10; }
    constexpr int CharIdToSoulstoneId(int charId) { return charId / 10 + 500000; }
    int SoulstoneIdToMinRarityCharId(int soulstoneId);
    const CharacterDef& GetMinRarityCharDef(int charId);    // of the same family
    const CharacterDef* GetMaxRarityCharDef(int charId);
    Character MakeCharacter(int charId, int64_t charNo);    // a hero or guardian at its first level

    // ---- Battle power: the number by which heroes, parties and opponents are shown and compared ----

    // What comes from outside the hero: gear with its jewels and sets, colleagues, and friends in the player's collection.
    ExternalStat BuildExternalStat(ICharacter& hero);
    std::vector<std::shared_ptr<Item>> GetEquipItems(ICharacter& hero);
    const CostumeItemDef* FindCostumeItemDef(ICharacter& hero);    // that it wears, or none

    int GetTotalPower(ICharacter& hero, DungeonConditionFlags flags = {}, const BattleExternalBuff* buff = nullptr);
    int GetTotalPower(const CharacterDef& def, int lv, int grade, DungeonConditionFlags flags = {});    // without gear and skills
    int GetCharTotalPowerCore(const CharacterDef& def, int lv, int grade, const ExternalStat* stat, std::span<const int> skillLvs,
        const BattleExternalBuff* buff, DungeonConditionFlags flags);
    int CalcJobPower(ICharacter& hero, const CharacterDef& def);

    int GetSkillLv(ICharacter& hero, int skillId);               // 0 for a skill that it does not have
    int CalculateColleagueSkillFactor(ICharacter& colleague);    // percent of its skills that it lends

    // ---- Levels ----

    // A hero never passes the player's level: what it would gain beyond is lost.
    LvAndExp CalcNewLvAndExp(LvAndExp hero, int rewardExp, int playerLv);
    bool CheckLevelMaxExp(int playerLv, int lv, int exp, int addExp);    // some of the experience would be lost
    float GetExpGauge(int lv, int64_t expInThousandths);                 // 0 to 1
    bool CanLevelUp(ICharacter& hero);
    bool CanSkillLevelUp(ICharacter& hero);

    // ---- Summoning a hero from its soul stones, and evolving it to the next rarity ----

    int GetSummonableNeedSoulStoneCount(const CharacterDef& def);
    int CalcGoldForSummon(const CharacterDef& def);
    bool IsSummonable(const CharacterDef& def, bool goldCheck);
    int GetSoulStoneCountForEvolution(const CharacterDef& def);    // 0 at the highest rarity
    int GetGoldForEvolution(const CharacterDef& def);
    bool IsEvolvable(const CharacterDef& def, bool withoutGold);
    bool IsEvolvable(ICharacter& hero);

    // ---- Promotion ----

    using Materials = std::array<int, 4>;
    bool IsPromotable(ICharacter& hero);
    bool IsPromotable(const UpgradeDef& step, int lv);    // level -1: whatever the hero's level is
    Materials GetNeedMaterialItemCounts_Promotion(const UpgradeDef& step);
    Materials GetHaveMaterialItemCounts_Promotion(const UpgradeDef& step);
    Materials GetMaterialItemIds_Promotion(const UpgradeDef* step);    // -1: none

    // ---- Gear: whether something better could be made of what the hero wears ----

    bool WearEquipments(ICharacter& hero);     // gear of a higher rarity or quality lies unused
    bool HasStrongerGear(ICharacter& hero);    // gear of more power does, as the button for the best gear finds it
    bool CanReinforcement(ICharacter& hero);
    bool CanSmelt(ICharacter& hero);
    bool HasCarvableItemInEquip(ICharacter& hero);

    int GetGuardianSkillUpRequiredMtrlCnt(int skillLv);    // of each material

    // ---- Job skills: those that only count in some dungeons ----

    struct JobSkillQueryInfo {
        const SkillDef* skillDef = nullptr;
        bool enabled = false;    // the hero has it already
        int needRarity = 0;      // the first with it
    };
    int GetJobSkillsCnt(ICharacter& hero);
    std::vector<JobSkillQueryInfo> BuildJobSkillsDetail(ICharacter& hero, DungeonConditionFlags flags);

    // ---- Leaders: heroes whose leader skills work for the whole party ----

    using CharNos = std::vector<int64_t>;
    std::string BuildLeaderSkillDesc(const CharacterDef& def, int lv);
    int64_t FindPartyLeader(const Party& party, bool firstCheckLeaderNo, const CharNos& banned = {});    // 0: nobody can lead
    bool CanBeLeader(const Party& party, int64_t charNo, const CharNos& banned = {});

    // ---- Parties ----

    bool HasColleague(const CharacterDef& def);    // others can lend it their skills
    int BattleOrder(BattleType type);              // defenders first
    void SortPartyList(std::span<int64_t> charNos, DungeonConditionFlags flags);
    Party GetPartyFilteredByBannedChars(const Party& party, const CharNos& banned);
}
