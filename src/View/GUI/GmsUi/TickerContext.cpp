/*
 * Works out from the server's time when a notice is due, which of its repeats that is and when it
 * is over.
 */
#include "View/GUI/GmsUi/TickerContext.h"

#include <algorithm>

static constexpr int64_t delayTime = 10'000;    // milliseconds that a notice may come late

TickerContext::TickerContext(std::shared_ptr<TickerNotice> notice, int64_t serverTime) : ticker(std::move(notice))
{
    // A notice heard of less than ten seconds after its start keeps count 0, so CheckTime can
    // still fire its first showing.
    const int64_t elapsed = serverTime - ticker->beginTime;
    if (GetDuration() != 0 && elapsed >= delayTime)
        prevRepeatCnt = GetSlot(elapsed);
}

int64_t TickerContext::GetDuration() const { return int64_t(ticker->repeatMin) * 60'000; }

int64_t TickerContext::GetSlot(int64_t elapsed) const
{
    // With repeatMin 5, an elapsed time of 309'999 is still slot 1 and 310'000 is slot 2.
    return GetDuration() == 0 ? 1 : (elapsed - delayTime) / GetDuration() + 1;
}

TickerContext::CheckTimeResult TickerContext::CheckTime(int64_t serverTime)
{
    const int64_t elapsed = serverTime - ticker->beginTime;
    if (elapsed < 0)
        return CheckTimeResult::None;
    const int64_t slot = GetSlot(elapsed), repeatCnt = std::max(1, ticker->repeatCnt);
    if (slot > repeatCnt || prevRepeatCnt >= repeatCnt || ticker->endTime + delayTime < serverTime)
        return CheckTimeResult::HasExpired;
    if (slot <= prevRepeatCnt)
        return CheckTimeResult::None;
    // Takes over the slot itself, so slots missed between two calls are not made up.
    prevRepeatCnt = slot;
    return CheckTimeResult::ItsFireTime;
}
