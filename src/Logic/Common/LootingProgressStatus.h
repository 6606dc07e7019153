#pragma once
#include "Engine/Base/Ref.h"

#include <functional>
#include <memory>
#include <optional>

class Component;
struct Quest;

// The player went off to win an item: screens on the way show how far it is, and which screen asked.
struct LootingProgressCtx {
    enum class Type { None, Item, Quest };
    Type type = Type::None;
    Ref<Component> requesterUi;
    int itemId = -1, locationId = -1;
    int goalCnt = 0;    // 0: as many as there are
    std::shared_ptr<Quest> quest;
    bool stopBattleIfReachGoal = false;
};

namespace LootingProgressStatus {
    inline std::optional<LootingProgressCtx> _ctx;
    inline std::function<int(int itemId)> getItemCount;    // how many the player has; the item manager's answer

    // Who has enough already goes without a goal.
    inline void Create(Ref<Component> requesterUi, int itemId, int locationId, int goalCnt)
    {
        const bool hasEnough = getItemCount && getItemCount(itemId) >= goalCnt;
        _ctx = LootingProgressCtx{LootingProgressCtx::Type::Item, requesterUi, itemId, locationId, hasEnough ? 0 : goalCnt};
    }
    inline void Clear() { _ctx.reset(); }
    inline int GetLootingItemId() { return _ctx && _ctx->type == LootingProgressCtx::Type::Item ? _ctx->itemId : -1; }
}
