/*
 * Keeps the label on its own object showing the time to an event's end: drawn on the first frame,
 * then on each one-second tick, and blank while the end is too far off.
 */
#include "View/GUI/Event/ChargingEventRemainTime.h"

#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/LogicEvents.h"
#include "Ports/IChargingEventsManager.h"

#include <algorithm>

COMPONENT(ChargingEventRemainTime)

void ChargingEventRemainTime::OnFirstFrame()
{
    LogicEvents::onLazyUpdate.Add(
        [this](LazyUpdateType type) {
            if (type == LazyUpdateType::Every1s)
                Show();
        },
        this);
    Show();
}

void ChargingEventRemainTime::Show()
{
    const auto event = IChargingEventsManager::Get().GetEventListByType(_eventType);
    const int64_t left = event ? std::max<int64_t>(0, event->endTime - ClockManager::serverTime()) : 0;
    // With 24 hours, 23:59:59 is shown and exactly 24:00:00 is not. A missing event counts as 0
    // left, so it is formatted as zero time, not blanked.
    const bool isSoon = _remainHoursCondition == 0 || left < _remainHoursCondition * DateUtil::HourInMillisec;
    GetObject().Get<UILabel>()->SetText(isSoon ? DateUtil::FormatTimeLeft_HHMMSS(left, false) : "");
}
