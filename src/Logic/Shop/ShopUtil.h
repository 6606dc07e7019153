#pragma once
#include "Entity/Shop.h"
#include "Framework/Time/DateTime.h"

// How often the count of a product's purchases begins anew.
ENUM(PackageResetTime, int, None, Daily, Weekly, Monthly)

struct PopUpDef;

// What holds for all shops: when they begin anew, what can still be bought, which offers pop up. Times are of the server's zone.
namespace ShopUtil {
    DateTime CalculateDailyLimitTime(DateTime now, int resetHour);
    DateTime CalculateWeeklyLimitTime(DateTime now, int resetDayOfWeek, int resetHour);
    DateTime CalculateMonthlyLimitTime(DateTime now, int resetHour);
    DateTime CalculateLastWeeklyLimitTime(DateTime now, int resetDayOfWeek, int resetHour);    // the one that has passed

    // Forgets what was bought before the last reset. True when there was something to forget.
    bool AdjustProductStatusBuyCount(PackageResetTime resetType, ProductStatus& status);
    bool AdjustProductStatusBuyCount(int resetHour, ProductStatus& status);    // only the count of its period

    // Whether the player may still buy it. Begins its counts anew when their time has come.
    bool IsAvailable(const ShopProduct& product, ProductStatus* status);

    // ---- Offers for this player alone. After a login, a defeat …: at most one opens, and true tells that ----

    bool IsPersonalizedProductAvailable(const PopUpDef& offer);
    bool TryOpenPersonalizedPackagePopup(const PopUpDef& offer);
    bool TryOpenPersonalizedPackagePopupByCondition(int condition);    // a PopupConditionType
}
