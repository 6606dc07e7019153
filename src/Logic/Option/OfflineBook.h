#pragma once
#include "Entity/Arena.h"
#include "Entity/CharacterBoard.h"
#include "Entity/Chat.h"
#include "Entity/GuildwarLog.h"
#include "Entity/GuildwarSeason.h"
#include "Entity/Ranking.h"
#include "Entity/Shop.h"

// A shop whose goods change. It has a few of its products at a time, some of them for less.
struct OfflineShop {
    int shopId = 0;
    std::vector<int> productIds, boughtIds;
    std::vector<int> discounts;    // percent, by product
    int64_t stockedTime = 0;
    int renewCount = 0;    // that day
    FIELDS(OfflineShop, shopId, productIds, boughtIds, discounts, stockedTime, renewCount)
};

// What the player has done in this round of events, as far as his own status has no place for it.
struct EventDeeds {
    int64_t beginTime = 0;                             // of the round
    std::vector<int> playTimeRewards, newHeroBoxes;    // taken, by their places
    int newHeroPoints = 0;
    int boosterCount = 0;
    std::vector<ProductStatus> packages;    // bought by steps, or in the package shops
    FIELDS(EventDeeds, beginTime, playTimeRewards, newHeroBoxes, newHeroPoints, boosterCount, packages)
};

// A raid in which the player fights beside four knights. Each day begins a new one.
struct OfflineRaid {
    int64_t currHp = 0, killedTime = 0;
    int dayNo = 0, regenCount = 0, battleCnt = 0;
    std::vector<int64_t> scores;                                 // of the day, the player's first
    int prevBattleCnt = 0, prevRank = -1, prevGuildRank = -1;    // in the raid before
    bool isRewardTaken = false;                                  // for that one
    FIELDS(OfflineRaid, currHp, killedTime, dayNo, regenCount, battleCnt, scores, prevBattleCnt, prevRank, prevGuildRank,
        isRewardTaken)
};

struct OfflineArena {
    int dayNo = 0, rank = 5'359, renewCnt = 0;    // how often he asked for other opponents that day
    int wins = 0, losses = 0;
    std::vector<ArenaEnemy> enemies;
    int64_t opponent = 0;    // who is being fought
    std::vector<ArenaLog> logs;
    FIELDS(OfflineArena, dayNo, rank, renewCnt, wins, losses, enemies, opponent, logs)
};

// What the player wrote on a board of heroes.
struct OfflineBoard {
    int stoneId = 0, grade = 0;    // 0: he has not rated the hero
    Comments comments;             // the newest first
    FIELDS(OfflineBoard, stoneId, grade, comments)
};

// The season of the guild war. His first kingdom has fought one before he came.
struct OfflineWarSeason {
    int no = 2;
    std::vector<GuildwarRoundRanking> rounds;    // that are over
    std::vector<GuildwarSeasonRanking> seasons = {{.season = 1, .tier = 9, .rank = 240, .point = 311'520}};
    std::shared_ptr<GWarGuildRankingData> champion;     // of the last one
    int todayFights = 0, fights = 0, lastFights = 1;    // his own; those of the last season decide whether he is rewarded
    int64_t endTime = 0;                                // of the last season
    int64_t settledRound = 0;                           // when the last one that is over had opened
    std::vector<GuildwarLog> logs;                      // of this round
    std::vector<int> governedSpots;                     // that have counted for the day's mission, as x * 1000 + y
    FIELDS(OfflineWarSeason, no, rounds, seasons, champion, todayFights, fights, lastFights, endTime, settledRound, logs,
        governedSpots)

    static OfflineWarSeason OfNewKingdom() { return {.no = 1, .seasons = {}, .lastFights = 0}; }
};

// What the player has done since his game began, for goals that ask how often.
struct OfflineDeeds {
    int64_t summons = 0, paidCrystals = 0, paidGold = 0;
    std::vector<int64_t> counted;    // what the goals know of already, in the order of OfflineQuests
    FIELDS(OfflineDeeds, summons, paidCrystals, paidGold, counted)
};

// A line that the player wrote.
struct OfflineChat : Chat {
    int channel = 0;    // 0: older games didn't keep it
    FIELDS_ON(OfflineChat, Chat, channel)
};

// What a server would keep beside the player's own status. Without one it stands in his saved game.
struct OfflineBook {
    EventDeeds events;
    std::vector<OfflineShop> shops;
    std::vector<OfflineRaid> raids;
    OfflineArena arena;
    std::vector<OfflineBoard> boards;
    int64_t seasonRewardTime = 0;    // when the last one of the war was taken
    OfflineWarSeason warSeason;
    int64_t lastId = 0;                        // of comments and letters
    std::vector<std::string> claimedOrders;    // of the store: each gives its goods once
    int enteredStage = 0;    // where he fights; 0: nowhere. For tools/server, which hears only how a fight ended
    int openUntilLv = 0;     // what opens up to this level is open: the game began when it was so at once
    int rushFloor = 0;       // the last wave that he reached today in the monster rush
    std::vector<int64_t> friends = {21, 58, 117, 203}, friendRequests = {34, 77, 152};    // by their numbers
    std::vector<BlockedPlayer> blockedPlayers;
    std::vector<std::shared_ptr<OfflineChat>> chats;    // the player's last lines
    std::vector<int64_t> invitedPlayers;                // into his guild: they come the next day
    int64_t requestedGuild = 0;                         // which answers the next day
    std::vector<int64_t> helpedHeroes;                  // of other members: each as often as the player has helped him today
    int rentedHeroes = 0;                               // today, from other members
    OfflineDeeds deeds;
    FIELDS(OfflineBook, events, shops, raids, arena, boards, seasonRewardTime, warSeason, lastId, claimedOrders, enteredStage,
        openUntilLv, rushFloor, friends, friendRequests, blockedPlayers, chats, invitedPlayers, requestedGuild, helpedHeroes,
        rentedHeroes, deeds)

    static OfflineBook& Get();
};
