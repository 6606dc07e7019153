#pragma once
#include "Entity/Arena.h"
#include "Entity/CharacterBoard.h"
#include "Entity/Chat.h"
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

// What a server would keep beside the player's own status. Without one it stands in his saved game.
struct OfflineBook {
    EventDeeds events;
    std::vector<OfflineShop> shops;
    std::vector<OfflineRaid> raids;
    OfflineArena arena;
    std::vector<OfflineBoard> boards;
    int64_t seasonRewardTime = 0;              // when the last one of the war was taken
    bool hasWarGifts = false;                  // some nation has rewarded him
    int64_t lastId = 0;                        // of comments and letters
    std::vector<std::string> claimedOrders;    // of the store: each gives its goods once
    int enteredStage = 0;                      // where he fights; 0: nowhere
    int openUntilLv = 0;                       // what opens up to this level is open: the game began when it was so at once
    int rushFloor = 0;                         // the last wave that he reached today in the monster rush
    std::vector<int64_t> friends = {21, 58, 117, 203}, friendRequests = {34, 76, 152};    // by their numbers
    std::vector<BlockedPlayer> blockedPlayers;
    FIELDS(OfflineBook, events, shops, raids, arena, boards, seasonRewardTime, hasWarGifts, lastId, claimedOrders, enteredStage,
        openUntilLv, rushFloor, friends, friendRequests, blockedPlayers)

    static constexpr int lastSeasonTier = 9;
    static OfflineBook& Get();
    static bool CanTakeSeasonReward();    // the war's seasons are months
};
