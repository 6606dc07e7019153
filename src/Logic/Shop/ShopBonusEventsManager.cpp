/*
 * Keeps one bonus event for each type and tells whether it is running now. The events are put in
 * from outside, and ClearEvents empties the map before a new list. ShopProductUtil asks the Has
 * functions before it grants a bonus.
 */
#include "Framework/Fills.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/DataManager.h"
#include "Ports/IChargingEventsManager.h"
#include "Ports/IShopBonusEventsManager.h"

#include <map>

namespace {
    // Keeps the events during which purchases bring more. Whoever gets the list of events tells it.
    class ShopBonusEventsManager final : public DataManager, public Fills<IShopBonusEventsManager> {
    public:
        void ClearEvents() override { _bonusEventMap.clear(); }
        void AddEvents(std::shared_ptr<TimedEvent> event) override
        {
            // A later event of the same type replaces the earlier one. The move only hands over a
            // reference, so eventType is still readable for the key. The event must not be null.
            _bonusEventMap[CashEventType(event->eventType)] = std::move(event);
        }

        // Returns the event even before it begins or after it ends; only HasBonusEvent looks at
        // the clock.
        std::shared_ptr<TimedEvent> FindBonusEvent(CashEventType type) const override
        {
            const auto found = _bonusEventMap.find(type);
            return found == _bonusEventMap.end() ? nullptr : found->second;
        }
        bool HasRubyBonusEvent() const override { return HasBonusEvent(CashEventType::CrystalBonus); }
        bool HasMileageBonusEvent() const override { return HasBonusEvent(CashEventType::MileageProductBonus); }
        bool HasGoldBonusEvent() const override { return HasBonusEvent(CashEventType::GoldBonus); }
        bool HasPackageBonusEvent() const override { return HasBonusEvent(CashEventType::PackageBonus); }

    private:
        bool HasBonusEvent(CashEventType type) const
        {
            const auto event = FindBonusEvent(type);
            const int64_t now = ClockManager::serverTime();
            // The begin counts and the end doesn't: an event from 100 to 200 runs at 100 and at
            // 199, but no longer at 200.
            return event && event->beginTime <= now && now < event->endTime;
        }

        std::map<CashEventType, std::shared_ptr<TimedEvent>> _bonusEventMap;
    };
}

DATA_MANAGER(ShopBonusEventsManager)
