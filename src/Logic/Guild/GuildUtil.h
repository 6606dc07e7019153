#pragma once
#include "Net/NetError.h"

#include <memory>
#include <string>
#include <vector>

struct CharacterDef;
struct GuildMember;
struct RentCharacter;

// Names and rules of guilds. Texts come translated.
namespace GuildUtil {
    std::string GetStringJoinType(int joinType);
    std::string GetStringTendencyType(int tendencyType);
    std::string GetStringLeague(int league);
    std::string GetStringJob(int job);
    std::string GetStringNobility(int nobility);
    std::string GetStringFoundationDate(int64_t date);    // "2018.05.01"
    std::string GetStringModifiedTime(int64_t date);      // how long ago that was: "3 days ago"
    std::string GetTrainingHelpSendCount();               // "2/5"
    std::string GetTrainingHelpRecvCount();

    // ---- Towers. A row of TowerDB is the tower's type times 100 plus its level, 0 before it is built. ----

    std::string GetGuildTowerName(int towerType);
    std::string GetTowerEffectDesc(int towerType, int lv);
    std::string GetTowerSpriteName(int towerType);
    int GetTowerLevel(int towerType);    // of the player's guild
    constexpr int GetTowerSheetID(int towerType, int level) { return towerType * 100 + level; }
    constexpr int GetTowerLevelBySheetID(int towerType, int sheetID) { return sheetID < 0 ? 0 : sheetID - towerType * 100; }
    bool CanDonateForTower(int towerType);       // it is open, and can grow
    int GetGuildLevelForTower(int towerType);    // that the guild lacks before it can build on; 0: none
    int GetGrowthSlotCount();                    // how many heroes may train

    // ---- Heroes that are lent ----

    int GetRentVarSum(const CharacterDef& charDef, int charLv);    // what a hero is worth to others; levels from 0
    struct LendIncome {
        int64_t forTime = 0, forUsers = 0;    // for every whole hour, and for every member who took him
        int64_t GetSum() const { return forTime + forUsers; }
    };
    LendIncome GetLendIncome(const RentCharacter& slot);

    bool CanUseAttentionContent();    // not for who attended elsewhere and changed the guild today

    // ---- Siege weapons: what the tower of that level allows ----

    int GetSiegeSheetID_Catapult(int techTowerLevel);
    int GetSiegeSheetID_Wall(int techTowerLevel);
    bool HasRedMark_Catapult(int techTowerLevel);    // the materials for one are there
    bool HasRedMark_Wall(int techTowerLevel);

    enum MemberSortType : int { Rank, Name, Level, Job, ModifiedTime, AccumPnt };
    void GuildMemberSort(std::vector<std::shared_ptr<GuildMember>>& list, int sortType, bool ascending);

    NetErrorResult GuildTrainingServerError(int errorCode);    // says what went wrong in the training centre
}
