#pragma once
#include "Framework/Time/DateTime.h"
#include "Logic/Battle/ModeContexts.h"
#include "Ports/IGuildwarManager.h"

#include <span>

namespace TS {
    class ScenarioSystem;
}
struct ArenaBattlePlayer;
struct GuildwarRankingTeamInfo;
struct GuildwarResource;
struct GuildwarSpotBuff;
struct GuildwarSpotData;
struct GWarGuildRankingData;
struct GwarStabilityDef;
enum class GwarTechEffectType : int;

// What the guild war's manager, its screens and its battles work out alike.
namespace GuildwarUtil {
    constexpr int64_t warZoneMsec = 9 * 3'600'000;    // the hours of the war stand in one zone for everybody: UTC+9

    // ---- Spots ----

    // Brings a spot up to date from the details that the server sent of it.
    void UpdateSpotData(GuildwarSpotData& spot, const GuildwarSpotDetailData& detail);
    const GuildwarSpotDataChange* GetCurrentSpotData(
        const std::vector<GuildwarSpotDataChange>& changes, int x, int y);    // or none
    inline bool IsMonsterSpot(int spotId) { return spotId >= 700 && spotId <= 799; }
    // The spot as its level makes it.
    const GuildwarSpotDef& GetSpotLevelDef(const GuildwarSpotDef& spot, int lv);

    // Who won a battle, by what it changed. `occuCount`: the spot's counter before it.
    int GetMonsterSpotWinnerTeam(const GuildwarSpotDataChange& change);    // -1: nobody
    bool IsOccuTeamChangedOnMonsterSpot(const GuildwarSpotDataChange& change);
    bool IsOccuTeamChangedOnNormalSpot(const GuildwarSpotDataChange& change, int occuCount);
    bool IsWinnerOwnerTeamFromNormalSpot(const GuildwarSpotDataChange& change, int occuCount, int ownerTeamIdx);

    float CalcTeamScore(const GuildwarResource* resource);
    int GetRearEnemiesPower(const BattlePlayerInfo& enemies);
    // The numbers by which the scenario of a spot's battle asks for its technologies; the server drew some of them.
    std::vector<int> ConvertSkillIDForSenarioCondition(
        const std::vector<GuildwarSpotBuff>& spotBuffs, const std::vector<int>& skillIDServer);

    // What a skill does to the enemies: `rounds` are the players of both rounds.
    void ProcCustomEnemyByGuildwarSkill(
        CustomEnemyDeployOption option, const std::vector<std::shared_ptr<ArenaBattlePlayer>>& rounds);
    void ProcCharacterSpawnDelay(CustomEnemyDeployOption option, TS::ScenarioSystem& scenario);

    // ---- Effects ----

    // What the war adds to a battle on a spot: technologies, monsters, the guild's war tower and its stability.
    std::vector<GwarBattleBuff> GatherBattleEffect(
        const GuildwarSpotData& spot, const std::vector<GuildwarSpotBuff>& oppyTeamMonsterBuffs);
    std::vector<GwarBattleBuff> GatherWarTowerDonationEffect();
    std::vector<GwarBattleBuff> GatherStabilityEffect();    // one or none
    std::string GetDescString(const GwarBattleBuff& buff);
    void FixMonsterBuffs(std::vector<GuildwarSpotBuff>& buffs);    // their strength is that of the first level

    float GetMyTeamStability();    // 0 outside the war and the home
    const GwarStabilityDef* FindStabilityDef(int stabilityPnt);
    int GetSupplyEffect();

    // ---- The player ----

    GwarResPnt GetMyResourcePnt(const GuildwarStatus& status, GwarResType type, int64_t currTime = 0 /* now */);
    int GetTechLv(const GwarPlayerData& player, int techId);                          // -1: not learned
    float GetLearnedEffect(const GwarPlayerData& player, GwarTechEffectType type);    // of a passive technology; 0: not learned
    int64_t GetWeaponCoolLeft(const GwarTechDef& weapon, int64_t lastUseTime);        // milliseconds
    int GetTowerLevel(int towerType);

    // What heroes bring who govern a spot, a minute.
    struct Governance {
        float stability = 0, growth = 0;
    };
    Governance CalcGovernance(std::span<const int64_t> charNos);

    // ---- Texts ----

    struct RemainTime {
        TimeSpan time;    // until the war closes, or else opens
        bool isOpen = false;
        int deltaRound = 0;    // 1: it opens for the next round
    };
    RemainTime GetGuildWarRemainTime();
    std::string GetClosedText();                           // for whoever wants to fight outside the hours
    std::string GetRankDiff(int curRank, int prevRank);    // a rank below 0: none
    GuildwarRankingTeamInfo MakeRankingTeamInfo(const GWarGuildRankingData& guild);
    std::string GetStabilityString(float stability);
    std::string GetGrowthString(float growth);
    std::string BuildStatPntTextForDashboard(GwarResType type);
    std::string BuildGuildStabilityPntTextForDashboard();
    std::string GetStabilityTypeString(int stabilityId);    // "A time of peace"
    void ShowGuildwarGuildMemberPage(int64_t guildUId = 0 /* the player's */);
}

namespace GuildwarSpotDataUtil {
    struct LowestHP {
        int64_t hp;
        int teamIdx;    // -1: the spot has none
    };
    LowestHP CalcLowestHP(const GuildwarSpotData& spot);
    bool IsAllHPZero(const GuildwarSpotData& spot);
    bool IsAtLeastOneHPZero(const GuildwarSpotData& spot);
    int64_t GetHP(const GuildwarSpotData& spot, int teamIdx);    // 0 where the server told none
    inline bool IsPlundered(int pluderageTeam) { return pluderageTeam > GwarConst::lastPlunderedTeam; }
}

// A spot changed hands, and with it the way to a base was cut.
struct GwarDisconnectAlarmInfo {
    int newTeam = 0, oldTeam = 0;
    int x = 0, y = 0;
};
