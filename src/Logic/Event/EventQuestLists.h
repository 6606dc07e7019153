/*
 * Tables that tie each paid event to its place in PlayerStatus and in UnifiedChanged by pointers
 * to members, so that one piece of code can serve them all. There is a table for each kind of
 * quest list, since the list type is part of the row's type. ForEach runs a visitor over the three
 * tables, and the visitor applies the pointers to the status or change it holds. The tables hold
 * no player data and are fixed at compile time.
 */
#pragma once
#include "Entity/PlayerStatus.h"
#include "Entity/UnifiedChanged.h"
#include "Ports/IChargingEventsManager.h"

// Where the player's status and its changes have the quests of each paid event.
template<class List> struct EventQuestList {
    CashEventType type;
    // Read it as (*status).*list. The result is a shared pointer that can be empty, so test it
    // before use.
    std::shared_ptr<List> PlayerStatus::*list;
    // All kinds of list share this one type for their changes, which is why only the status side
    // depends on the template parameter.
    UnifiedChanged::QuestList UnifiedChanged::*changes;
    // Only the rows of levelEvents set it. Test it for null before applying it to a status.
    std::shared_ptr<ShopProduct> PlayerStatus::*product = nullptr;    // that opens the rewards
};

namespace eventQuests {
    using enum CashEventType;
    using Status = PlayerStatus;
    using Changed = UnifiedChanged;

    constexpr EventQuestList<LevelInvestQuestListStatus> levelEvents[] = {
        {LevelInvest, &Status::levelInvestQuestListStatus, &Changed::levelInvestQuestListStatus, &Status::productsInLevelInvest},
        {LevelInvest2, &Status::levelInvestQuestListStatus2, &Changed::levelInvestQuestListStatus2, &Status::levelInvestProduct2},
        {LevelGrow, &Status::levelGrowQuestListStatus, &Changed::levelGrowQuestListStatus, &Status::levelGrowProduct},
        {LevelGrow2, &Status::levelGrowQuestListStatus2, &Changed::levelGrowQuestListStatus2, &Status::levelGrowProduct2},
    };
    // The numbers of type and field part ways after AttainmentReward1: AttainmentReward5 reads
    // attainmentReward2, and AttainmentReward10 reads attainmentReward7. Don't derive one from the
    // other.
    constexpr EventQuestList<UsedQuestListStatus> goalEvents[] = {
        {CrystalCharging, &Status::chargingCrystalQuestsStatus, &Changed::chargingCrystalQuestListStatus},
        {CrystalUsed, &Status::crystalUsedQuestsStatus, &Changed::crystalUsedQuestListStatus},
        {ItemAcquisition, &Status::itemAcquisitionQuestsStatus, &Changed::itemAcquisitionQuestListStatus},
        {ItemUsed, &Status::itemUsedQuestsStatus, &Changed::itemUsedQuestListStatus},
        {AttainmentReward0, &Status::attainmentReward0QuestsStatus, &Changed::attainmentReward0QuestListStatus},
        {AttainmentReward1, &Status::attainmentReward1QuestsStatus, &Changed::attainmentReward1QuestListStatus},
        {AttainmentReward5, &Status::attainmentReward2QuestsStatus, &Changed::attainmentReward2QuestListStatus},
        {AttainmentReward6, &Status::attainmentReward3QuestsStatus, &Changed::attainmentReward3QuestListStatus},
        {AttainmentReward7, &Status::attainmentReward4QuestsStatus, &Changed::attainmentReward4QuestListStatus},
        {AttainmentReward8, &Status::attainmentReward5QuestsStatus, &Changed::attainmentReward5QuestListStatus},
        {AttainmentReward9, &Status::attainmentReward6QuestsStatus, &Changed::attainmentReward6QuestListStatus},
        {AttainmentReward10, &Status::attainmentReward7QuestsStatus, &Changed::attainmentReward7QuestListStatus},
    };
    constexpr EventQuestList<ItemExchangeQuestListStatus> exchangeEvents[] = {
        {ItemSwap, &Status::itemExchangeQuestsStatus, &Changed::itemExchangeQuestListStatus},
        {ItemSwap2, &Status::itemExchange2QuestsStatus, &Changed::itemExchange2QuestListStatus},
        {ItemSwap3, &Status::itemExchange3QuestsStatus, &Changed::itemExchange3QuestListStatus},
    };

    // A subscription's quest is done once it is bought. From then on a mission pays it out every day.
    struct Subscription {
        int quest, mission;
    };
    // The quest comes first, the mission second. Both are ints, so a swapped pair would still
    // compile. Quest 710002 belongs to mission 298002.
    constexpr Subscription subscriptions[] = {{710002, 298002}, {710001, 298001}};

    // The visitor gets rows of three different types, so it needs a generic parameter such as
    // const auto&. It is called many times and so is not forwarded.
    template<class F> void ForEach(F&& visit)
    {
        for (const auto& event : levelEvents)
            visit(event);
        for (const auto& event : goalEvents)
            visit(event);
        for (const auto& event : exchangeEvents)
            visit(event);
    }
}
