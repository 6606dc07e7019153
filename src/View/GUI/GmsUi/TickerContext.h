#pragma once
#include "Entity/Chat.h"

// A notice, and how often it has been shown. A repeat that was due before the client heard of it is not shown any more.
struct TickerContext {
    enum class CheckTimeResult { None, ItsFireTime, HasExpired };

    TickerContext(std::shared_ptr<TickerNotice> notice, int64_t serverTime);
    CheckTimeResult CheckTime(int64_t serverTime);    // the answer that it is due counts as a showing

    std::shared_ptr<TickerNotice> ticker;
    int64_t prevRepeatCnt = 0;

private:
    int64_t GetSlot(int64_t elapsed) const;    // which repeat that is; from 1
    int64_t GetDuration() const;
};
