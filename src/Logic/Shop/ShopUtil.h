#pragma once
#include "Framework/Time/DateTime.h"
#include "Net/Entity/Shop.h"

// How often the count of a product's purchases begins anew.
ENUM(PackageResetTime, int, None, Daily, Weekly, Monthly)

// When shops begin anew. Times are of the server's zone.
namespace ShopUtil {
    DateTime CalculateDailyLimitTime(DateTime now, int resetHour);
    DateTime CalculateWeeklyLimitTime(DateTime now, int resetDayOfWeek, int resetHour);
    DateTime CalculateMonthlyLimitTime(DateTime now, int resetHour);

    // Forgets what was bought before the last reset. True when there was something to forget.
    bool AdjustProductStatusBuyCount(PackageResetTime resetType, ProductStatus& status);
    bool AdjustProductStatusBuyCount(int resetHour, ProductStatus& status);    // only the count of its period
}
