/*
 * Describes updates to a guild as plain records in which an optional member can be absent, so that
 * "not mentioned" stays distinct from a value such as 0. The small records name their target by a
 * key, such as an item, a product, a tower type or a slot, and then hold the values that changed.
 * GuildChange gathers them, and GuildNoti extends it with members who join or leave, so that
 * pushes use the same layout.
 */
#pragma once
#include "Entity/DefaultResult.h"
#include "Entity/ValueChange.h"

struct GuildConstructionChange {
    int itemId = 0;
    std::optional<IntChange> stack;
    FIELDS(GuildConstructionChange, itemId, stack)
};

struct GuildNobilityBonusChange {
    int productId = 0;
    std::string name;
    std::optional<IntChange> remainCnt;
    FIELDS(GuildNobilityBonusChange, productId, name, remainCnt)
};

struct GuildTowerChange {
    int type = 0;    // a GuildTowerType
    // Three separate optionals, so that new points can come alone while sheetId and lv stay
    // absent.
    std::optional<IntChange> sheetId, lv, donatePnt;
    FIELDS(GuildTowerChange, type, sheetId, lv, donatePnt)
};

struct TowerDonationChange {
    int sheetId = 0;
    std::optional<LongChange> quantity;
    FIELDS(TowerDonationChange, sheetId, quantity)
};

struct RentCharacterChange {
    int idx = 0;
    std::optional<LongChange> charNo, rentTime;
    FIELDS(RentCharacterChange, idx, charNo, rentTime)
};

// Changes of the guild and of the player's place in it. An id of 0 means that he is in none any more. Empty texts change
// nothing.
struct GuildChange {
    std::optional<LongChange> id, joinTime;
    std::string name;
    std::optional<IntChange> nobility;
    std::optional<LongChange> pnt;
    std::vector<IntChangeIndexed> todayPnts;
    std::optional<IntChange> job;
    // The optional around the vector tells an absent list from an empty one. A bare vector such as
    // todayPnts cannot do that.
    std::optional<std::vector<int>> badgeUnits;
    std::optional<IntChange> league, lv, joinType;
    std::string intro, notice;
    std::optional<IntChange> tendency, lvLimit, gwarTime, nationId;
    std::vector<GuildConstructionChange> constructions;
    std::optional<std::vector<int>> towerIds, buildingTowerIds;
    std::vector<GuildTowerChange> towers;
    std::optional<IntChange> gwarRank, gwarTier, gwarRoundCount, attentionCnt, lastAttentionDayNo, attentionDayNo;
    std::optional<std::vector<int>> acceptedAttentionRewardIdxes;
    std::optional<GuildNobilityBonusChange> nobilityBonus;
    std::vector<RentCharacterChange> rents;
    std::vector<TowerDonationChange> curTowerDonation, totalTowerDonation;
    std::optional<LongChange> totalTowerPnt;
    std::optional<IntChange> dayNo;
    // Null plays the part here that an empty optional plays above. Both have the same type, so
    // only the member's name tells which case it is.
    std::shared_ptr<TrainingCenterRegCharacterResult> trainingCenterRegResult, trainingCenterChangeResult;
    // FIELDS knows just the members named here, so a new one has to be added to this list too.
    FIELDS(GuildChange, id, joinTime, name, nobility, pnt, todayPnts, job, badgeUnits, league, lv, joinType, intro, notice,
        tendency, lvLimit, gwarTime, nationId, constructions, towerIds, buildingTowerIds, towers, gwarRank, gwarTier,
        gwarRoundCount, attentionCnt, lastAttentionDayNo, attentionDayNo, acceptedAttentionRewardIdxes, nobilityBonus, rents,
        curTowerDonation, totalTowerDonation, totalTowerPnt, dayNo, trainingCenterRegResult, trainingCenterChangeResult)
};
