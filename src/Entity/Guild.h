/*
 * Holds the state of a guild, of its members and of the player's own membership, nearly all of it
 * as plain data. GuildStatueBase is the common part of GuildStatus, the full view, and
 * GuildIntroStatus, the search result. The enumerations sit in namespaces as plain ints, so
 * records store their values in int fields without a cast.
 */
#pragma once
#include "Entity/ArenaBattlePlayer.h"

namespace GuildJobType {
    // Values count up from 0, so ELDER is 2. A name put in between would shift the numbers after
    // it.
    enum : int { NONE, NORMAL, ELDER, LEADER };
}
namespace GuildJoinType {
    enum : int { NONE, OPEN, CONFIRM, CLOSED };
}
namespace GuildLeagueType {
    // C1 is 0, so a league of 0 is a real league and not "none". Whether the player is in a guild
    // shows in PlayerGuild's id, not in its league.
    enum : int { C1, C2, C3, B1, B2, B3, A1, A2, A3, SS };
}
namespace GuildNobilityType {
    enum : int { NORMAL, KNIGHT, BARONET, BARON, VISCOUNT, COUNT, MARQUIS, DUKE, ARCHDUKE, GOVERNOR, PRINCE_ELECTOR };
}
namespace GuildTendencyType {
    enum : int { NONE, WAR, FRIENDSHIP, EXPLORATION };
}
namespace GuildWarTimeType {
    enum : int { GuildWarTimeTypeNone, GuildWarTimeType1, GuildWarTimeType2, GuildWarTimeType3 };
}
namespace GuildTowerType {
    enum : int { None, Growth, Tech, Luck, War };
}

// ---- The player as a member ----

struct PlayerGuildNobilityBonus {
    int productId = 0;
    int64_t lastTime = 0;    // of the last purchase
    FIELDS(PlayerGuildNobilityBonus, productId, lastTime)
};

// A hero that the player lends to the other members.
struct RentCharacter {
    int64_t charNo = 0, rentTime = 0;
    int rentCnt = 0;    // how often it was taken
    FIELDS(RentCharacter, charNo, rentTime, rentCnt)
};

struct TowerDonation {
    int sheetId = 0;
    int64_t quantity = 0;
    FIELDS(TowerDonation, sheetId, quantity)
};

// Repeats the guild's name, badge, level, league and war standing from GuildStatueBase, so these
// can be read without a GuildStatus. They are separate copies: changing one leaves the other as it
// was.
struct PlayerGuild {
    int64_t id = 0;    // 0: in no guild
    std::string name;
    int nobility = 0;
    int64_t pnt = 0;               // what the player contributed
    // Empty until filled, so check the size before using an index.
    std::vector<int> todayPnts;    // by PlayerGuildNobilityPntIdx
    int job = 0;                   // a GuildJobType
    int64_t joinTime = 0;
    std::vector<int> badgeUnits;
    int league = 0, lv = 0, nationId = 0;
    int gwarTime = 0, gwarRank = 0, gwarTier = 0, gwarRoundCount = 0;
    int attentionCnt = 0, lastAttentionDayNo = 0;
    // Indexes of the rewards taken, not a mark for each reward: {0, 2} means the first and the
    // third.
    std::vector<int> acceptedAttentionRewardIdxes;
    std::vector<PlayerGuildNobilityBonus> nobilityBonuses;
    std::vector<RentCharacter> rents;    // by slot
    std::vector<TowerDonation> curTowerDonation, totalTowerDonation;
    int totalTowerPnt = 0;
    int dayNo = 0;
    FIELDS(PlayerGuild, id, name, nobility, pnt, todayPnts, job, joinTime, badgeUnits, league, lv, nationId, gwarTime, gwarRank,
        gwarTier, gwarRoundCount, attentionCnt, lastAttentionDayNo, acceptedAttentionRewardIdxes, nobilityBonuses, rents,
        curTowerDonation, totalTowerDonation, totalTowerPnt, dayNo)
};

// ---- The guild itself ----

// What a search and the full status both tell.
struct GuildStatueBase {
    int64_t id = 0;
    std::string name;
    int64_t createTime = 0;
    std::vector<int> badgeUnits;
    int league = 0, lv = 0, tier = 0;
    int gwarTime = 0, nationId = 0, leagueRank = 0;
    int gwarRank = 0, gwarTier = 0, gwarRoundCount = 0;
    FIELDS(GuildStatueBase, id, name, createTime, badgeUnits, league, lv, tier, gwarTime, nationId, leagueRank, gwarRank,
        gwarTier, gwarRoundCount)
};

// What a member's `contents` count.
namespace GuildDeed {
    // Of type size_t to serve as an index: contents[GuildDeed::Donation] is the fourth entry.
    // Count is 4, the number of kinds, and no kind itself.
    enum : size_t { War, Raid, Attention, Donation, Count };
}

struct GuildMember {
    std::string name;
    int64_t uid = 0;    // his playerNo
    int portrait = 0, badge = 0, lv = 0, job = 0;
    int64_t pnt = 0;    // contributed since the last rise in nobility
    int64_t modifiedTime = 0;
    std::string intro;
    int rank = 0, nobility = 0;
    std::vector<ArenaCharacter> party;
    int leaderIdx = 0;
    std::shared_ptr<ArenaGuardian> guardian;
    std::vector<int> contents, contestPnts;
    FIELDS(GuildMember, name, uid, portrait, badge, lv, job, pnt, modifiedTime, intro, rank, nobility, party, leaderIdx, guardian,
        contents, contestPnts)

    int64_t GetCurrPnt() const { return pnt; }
    int64_t GetAccumPnt() const;    // ever

private:
    // Mutable, so that the const GetAccumPnt can keep its result here. Being optional, it tells
    // "not worked out yet" from a total of 0. It is left out of FIELDS, as it is no part of the
    // member's data.
    mutable std::optional<int64_t> _accumPnt;
};

// As itemNo 0 stands for gold, an untouched record reads as gold with a stack of 0.
struct GuildConstruction {
    int64_t itemNo = 0;    // 0: gold
    int itemId = 0, stack = 0;
    FIELDS(GuildConstruction, itemNo, itemId, stack)
};

struct GuildTower {
    int type = 0;    // a GuildTowerType
    int sheetId = 0, donatePnt = 0;
    FIELDS(GuildTower, type, sheetId, donatePnt)
};

// The guild's side of a bonus, with the count that remains; PlayerGuildNobilityBonus keeps the
// player's last purchase under a productId as well.
struct GuildNobilityBonus {
    int productId = 0, remainCnt = 0;
    FIELDS(GuildNobilityBonus, productId, remainCnt)
};

struct GuildStatus : GuildStatueBase {
    int dayNo = 0;
    std::string notice;
    // Shared pointers, so a member that somebody still holds outlives a replaced list.
    std::vector<std::shared_ptr<GuildMember>> members;
    // The limit, not the current number: with size 30 and 28 members, 2 places are free.
    // members.size() is unsigned, so cast it before subtracting.
    int size = 0;    // how many members it may have
    std::vector<GuildConstruction> constructions;
    std::vector<int> towerIds, buildingTowerIds;    // built, and being built
    std::vector<GuildTower> towers;
    int attentionCnt = 0;
    std::vector<GuildNobilityBonus> nobilityBonuses;
    int exp = 0;
    std::vector<std::string> gwarRanker, raidRanker;
    int raidGuildRank = 0;
    FIELDS_ON(GuildStatus, GuildStatueBase, dayNo, notice, members, size, constructions, towerIds, buildingTowerIds, towers,
        attentionCnt, nobilityBonuses, exp, gwarRanker, raidRanker, raidGuildRank)
};

// Kept apart from GuildStatus, whereas GuildIntroStatus carries the same four fields directly.
// joinType starts as NONE, so an unfilled record doesn't pass for an OPEN guild.
struct GuildSettingStatus {
    std::string intro;
    int joinType = 0, tendency = 0;
    int lvLimit = 0;    // of players who want to join
    FIELDS(GuildSettingStatus, intro, joinType, tendency, lvLimit)
};

// Only the numbers, since a search result brings no list of members to count.
struct MemberSize {
    int cur = 0, max = 0;
    FIELDS(MemberSize, cur, max)
};

// A guild that a search found.
struct GuildIntroStatus : GuildStatueBase {
    std::string intro, leader;
    MemberSize member;
    int joinType = 0, lvLimit = 0, tendency = 0;
    FIELDS_ON(GuildIntroStatus, GuildStatueBase, intro, leader, member, joinType, lvLimit, tendency)
};
