/*
 * Builds the requests to sell or break items and shows what a NetItemSell brought. Its
 * constructors note whether a jewel is involved, and after the reply HandleResult uses this to add
 * a notice to the reward popup. With hidden or empty results neither appears.
 */
#include "Protocol/ItemCommands.h"

#include "DB/I18N.h"
#include "Logic/Item/ItemUtil.h"
#include "Ports/IItemManager.h"
#include "Ports/INetScreens.h"
#include "Ports/IScreens.h"
#include "View/GUI/Rewards/RewardParams.h"

NetItemSell::NetItemSell(RemoveType removeType, int64_t itemNo, int quantity) : NetProtocolGeneric(RestUri2::RemoveComposition)
{
    const auto held = IItemManager::Get().GetItem(itemNo);
    // A new item carries the quantity, so the stack of the held one stays as it is.
    const auto item = std::make_shared<Item>();
    item->itemNo = itemNo;
    item->itemId = held->itemId;
    item->stack = quantity;
    param.type = int(removeType);
    param.items = {item};
    // Noted now, as the item may be gone from the manager when the reply comes.
    _hasJewel = ItemUtil::ContainsJewel(*held);
}

NetItemSell::NetItemSell(RemoveType removeType, Items items, bool hideResult)
    : NetProtocolGeneric(RestUri2::RemoveComposition),
      _hideResult(hideResult)
{
    // Must come before items is moved away below.
    _hasJewel = std::ranges::any_of(items, [](const auto& item) { return ItemUtil::ContainsJewel(*item); });
    param.type = int(removeType);
    param.items = std::move(items);
}

std::vector<Reward> NetItemSell::GetRewardsToShow() const
{
    if (param.type == int(RemoveType::BREAK))
        return result.basicRewards;
    // The proceeds of a sale are read from the gold change; no change or no gain gives an empty
    // list.
    const bool hasPrice =
        param.type == int(RemoveType::SELL) && result.changed && result.changed->gold && result.changed->gold->delta > 0;
    if (!hasPrice)
        return {};
    return {Reward(RewardType::General, result.changed->gold->delta, PredefinedItemId::Gold)};
}

void NetItemSell::HandleResult()
{
    const std::vector<Reward> rewards = _hideResult ? std::vector<Reward>{} : GetRewardsToShow();
    if (rewards.empty())
        return;
    if (_hasJewel)
        INetScreens::Get().ShowInstantError(Tr("제련_보석_반환"), 1, 0.7f);
    IScreens::Get().ShowPopup(RewardPopupUiParam{.rewardArray = rewards});
}

NetItemBreak::NetItemBreak(std::vector<std::shared_ptr<Item>> items) : NetProtocolGeneric(RestUri2::RemoveComposition)
{
    param.type = int(RemoveType::BREAK);
    param.items = std::move(items);
}
