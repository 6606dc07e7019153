#pragma once
#include "Framework/Port.h"
#include "Net/Entity/Quest.h"

// The events around what players buy.
class IChargingEventsManager : public Port<IChargingEventsManager> {
public:
    virtual ~IChargingEventsManager() = default;

    virtual std::shared_ptr<Quest> GetChargingCrystalEventByIndex(int /*index*/) const { return nullptr; }
    virtual bool HasSpecialEventsRedMarkable() const { return false; }    // a reward of a special one waits
};
