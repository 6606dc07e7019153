#pragma once
#include "Framework/Port.h"
#include "Net/Entity/Item.h"

struct ServerStatus;

// The player's items.
class IItemManager : public Port<IItemManager> {
public:
    virtual ~IItemManager() = default;

    virtual std::shared_ptr<Item> FindItem(int64_t /*itemNo*/) const { return nullptr; }
    virtual std::shared_ptr<Item> FindStackItem(int /*itemId*/) const { return nullptr; }

    virtual void OnServerStatus(const ServerStatus&) {}    // says how much the inventories hold
};
