#pragma once
#include "Framework/Port.h"
#include "Net/Entity/Quest.h"

struct TimedEvent;

// The kinds of events that screens ask for.
namespace CashEventType {
    enum : int { ItemAcquisition = 15 };
}

// The events around what players buy.
class IChargingEventsManager : public Port<IChargingEventsManager> {
public:
    virtual ~IChargingEventsManager() = default;

    virtual std::shared_ptr<Quest> GetChargingCrystalEventByIndex(int /*index*/) const { return nullptr; }
    virtual bool HasSpecialEventsRedMarkable() const { return false; }    // a reward of a special one waits
    virtual std::shared_ptr<TimedEvent> GetEventListByType(int /*eventType*/) const { return nullptr; }

    // Rewards for getting items, such as those of summons.
    virtual bool HasAcquisitionEvent() const { return false; }
    virtual bool IsCompleteAcquisitionEvent() const { return true; }
    virtual std::shared_ptr<Quest> GetItemAcquisitionEventByIndex(int /*index*/) const { return nullptr; }
    virtual const QuestInfo* GetItemAcquisitionEventInfoById(int /*sheetId*/) const { return nullptr; }
};
