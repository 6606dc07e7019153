#pragma once
#include "Entity/Item.h"
#include "Entity/Reward.h"
#include "Logic/UnifiedReward.h"
#include "Net/NetProtocolGeneric.h"

// Selling items and breaking them down.

ENUM(RemoveType, int, NONE, SELL, BREAK)

struct RemoveItemParam : DefaultParam {
    int type = 0;                                // a RemoveType
    std::vector<std::shared_ptr<Item>> items;    // of a stack, as many as its copy here says
    FIELDS_ON(RemoveItemParam, DefaultParam, type, items)
};

struct RemoveItemResult : DefaultResult {
    std::vector<Reward> basicRewards;    // what was left of broken items
    FIELDS_ON(RemoveItemResult, DefaultResult, basicRewards)
};

struct UnifiedChanged;
// Without a server: what is left of a broken item. The item itself stays.
std::vector<Reward> BreakOffline(UnifiedChanged& uc, const Item& item);

// Shows by itself what the player got.
struct NetItemSell : NetProtocolGeneric<RemoveItemParam, RemoveItemResult> {
    using Items = std::vector<std::shared_ptr<Item>>;

    NetItemSell(RemoveType removeType, int64_t itemNo, int quantity);
    NetItemSell(RemoveType removeType, Items items, bool hideResult = false);
    void HandleResult() override;
    void DoRequestOffline() override;

private:
    std::vector<Reward> GetRewardsToShow() const;

    bool _hasJewel = false;    // jewels in what is removed come back
    bool _hideResult = false;
};

// The forge's way to break gear: it shows the result itself.
struct NetItemBreak : NetProtocolGeneric<RemoveItemParam, DefaultResult> {
    explicit NetItemBreak(std::vector<std::shared_ptr<Item>> items);
    void HandleResult() override { ur = NetLogic::ExtractReward(result); }
    void DoRequestOffline() override;

    UnifiedReward ur;
};
