/*
 * Answers the enter and exit requests of expeditions without a server, by writing into the
 * result's change record what a reply would carry. Entering charges stamina and records an
 * expedition with its start time and heroes; leaving records one that has only the sheet id and
 * adds rewards if the Reward state was reached. Both take the current state from
 * IExpeditionManager, and leaving also looks in the player's status list for the type that was
 * chosen.
 */
#include "Protocol/ExpeditionCommands.h"

#include "DB/ExpeditionDB.h"
#include "DB/ItemDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Time/ClockManager.h"
#include "Ports/IExpeditionManager.h"
#include "Ports/IPlayerManager.h"
#include "Protocol/UnifiedChangedUtil.h"

#include <algorithm>

void NetExpeditionEnter::DoRequestOffline()
{
    const auto data = IExpeditionManager::Get().FindExpeditionData(param.sheetId);
    // No data at all counts as free to enter, just like the Wait state.
    if (data && data->state != ExpeditionState::Wait)
        Refuse(ErrorCode::AlreadyProcess);
    const auto fees = ExpeditionDB::Get().GetDef(param.sheetId).enterFees();
    // Type 1 uses the first fee row. A type of 0 wraps round to a huge size_t, fails the range
    // check and costs nothing.
    if (const size_t choice = size_t(param.type) - 1; choice < fees.size() && !fees[choice].empty())
        UnifiedChangedUtil::ModifyStamina(*result.changed, fees[choice].front().sheetId, fees[choice].front().quantity);
    result.changed->expedition = {
        std::make_shared<Expedition>(Expedition{param.sheetId, param.type, ClockManager::serverTime(), param.characterNos})};
}

// The long way takes ten hours instead of two.
static bool IsLong(int sheetId)
{
    const auto& list = IPlayerManager::Get().GetPlayerData().expeditionListStatus;
    return list && std::ranges::any_of(list->expeditions, [=](const auto& each) {
        return each->sheetId == sheetId && each->type == ExpeditionType::EXPEDITION_TYPE_10_HOUR;
    });
}

// Each hero brings as much as the others; who is called back early brings nothing. The long way brings three times as much as the short one.
void NetExpeditionExit::DoRequestOffline()
{
    const auto data = IExpeditionManager::Get().FindExpeditionData(param.sheetId);
    const int ways = IsLong(param.sheetId) ? 3 : 1;
    const auto kind = [](int itemId) {
        const ItemType type = ItemDB::GetItemType(itemId);
        return type == ItemType::Gear ? RewardType::Gear : type == ItemType::Soulstone ? RewardType::Soul : RewardType::Material;
    };
    if (data && data->state == ExpeditionState::Reward) {
        // Empty hero slots hold 0 and don't count. Four heroes on the long way make 3 * 4 = 12
        // shares: 60000 gold and 24 of each listed item.
        const int shares = ways * int(std::ranges::count_if(data->characterNos, [](int64_t charNo) { return charNo != 0; }));
        std::vector<Reward> rewards{Reward(RewardType::General, 5000 * shares, PredefinedItemId::Gold)};
        for (const int itemId : data->rewardIds)
            rewards.emplace_back(kind(itemId), 2 * shares, itemId);
        result.rewards = UnifiedChangedUtil::CreateRewards(*result.changed, rewards);
    }
    result.changed->expedition = {std::make_shared<Expedition>(Expedition{.sheetId = param.sheetId})};
}
