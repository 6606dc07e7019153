#include "Logic/Option/OfflineBook.h"

#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"

OfflineBook& OfflineBook::Get()
{
    static OfflineBook book;
    return book;
}

bool OfflineBook::CanTakeSeasonReward()
{
    const auto getMonth = [](int64_t time) { return DateUtil::TimestampToServerDateTime(time).GetMonth(); };
    const int64_t last = Get().seasonRewardTime, now = ClockManager::serverTime();
    return last == 0 || getMonth(last) != getMonth(now);
}
