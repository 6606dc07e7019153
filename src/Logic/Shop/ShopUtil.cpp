#include "Logic/Shop/ShopUtil.h"

#include "DB/MiscDB.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"

#include <limits>

static DateTime AtHour(DateTime day, int hour) { return day.GetDate() + TimeSpan::FromHours(hour); }

DateTime ShopUtil::CalculateDailyLimitTime(DateTime now, int resetHour)
{
    return AtHour(now.GetHour() >= resetHour ? now + TimeSpanConst::OneDay : now, resetHour);
}

DateTime ShopUtil::CalculateWeeklyLimitTime(DateTime now, int resetDayOfWeek, int resetHour)
{
    const int daysLeft = ((resetDayOfWeek - now.GetDayOfWeek()) % 7 + 7) % 7;
    const DateTime reset = AtHour(now + TimeSpan::FromDays(daysLeft), resetHour);
    return reset < now ? reset + TimeSpanConst::OneWeek : reset;
}

DateTime ShopUtil::CalculateMonthlyLimitTime(DateTime now, int resetHour)
{
    const DateTime first = DateTime::Of(now.GetYear(), now.GetMonth(), 1), later = first + TimeSpan::FromDays(31);
    return AtHour(DateTime::Of(later.GetYear(), later.GetMonth(), 1), resetHour);
}

static bool HasPassed(DateTime reset) { return DateUtil::TimestampToServerDateTime(ClockManager::serverTime()) >= reset; }

bool ShopUtil::AdjustProductStatusBuyCount(PackageResetTime resetType, ProductStatus& status)
{
    if (status.lastRenewTime <= 0)
        return false;
    const DateTime last = DateUtil::TimestampToServerDateTime(status.lastRenewTime);
    const int hour = MiscDB::Inst().resetShopProductDailyLimitHour(), weekday = MiscDB::Inst().resetShopProductWeeklyLimitDay();
    DateTime reset{std::numeric_limits<int64_t>::max()};    // never
    if (resetType == PackageResetTime::Daily)
        reset = CalculateDailyLimitTime(last, hour);
    else if (resetType == PackageResetTime::Weekly)
        reset = CalculateWeeklyLimitTime(last, weekday, hour);
    else if (resetType == PackageResetTime::Monthly)
        reset = CalculateMonthlyLimitTime(last, hour);
    if (!HasPassed(reset))
        return false;
    status.boughtCount = status.boughtCountTotal = 0;
    status.lastRenewTime = 0;
    return true;
}

bool ShopUtil::AdjustProductStatusBuyCount(int resetHour, ProductStatus& status)
{
    if (status.boughtCount < 1 || status.lastRenewTime <= 0)
        return false;
    if (!HasPassed(CalculateDailyLimitTime(DateUtil::TimestampToServerDateTime(status.lastRenewTime), resetHour)))
        return false;
    status.boughtCount = 0;
    return true;
}
