/*
 * Lets shop code ask which bonus events there are; unless an implementation overrides them, the
 * setters do nothing and each query answers that there is none.
 */
#pragma once
#include "Entity/TimedEvent.h"
#include "Framework/Port.h"

#include <memory>

enum class CashEventType : int;

// Events during which purchases bring a bonus.
class IShopBonusEventsManager : public Port<IShopBonusEventsManager> {
public:
    virtual ~IShopBonusEventsManager() = default;

    virtual void ClearEvents() {}
    virtual void AddEvents(std::shared_ptr<TimedEvent>) {}

    // Null stands for no event, so test it before asking about its time.
    virtual std::shared_ptr<TimedEvent> FindBonusEvent(CashEventType) const { return nullptr; }    // it may be over
    virtual bool HasRubyBonusEvent() const { return false; }
    virtual bool HasMileageBonusEvent() const { return false; }
    virtual bool HasGoldBonusEvent() const { return false; }
    virtual bool HasPackageBonusEvent() const { return false; }
};
