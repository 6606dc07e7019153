/*
 * Computes when purchase limits reset, decides whether a product can still be bought, and opens
 * personal offers. The reset of a limit is found from the last purchase: the next reset after it
 * is computed, and once the server's time has reached it the counts are cleared. IsAvailable does
 * this itself when a limit looks used up, so asking can change the status. The offers build on
 * that: an offer is checked against the player's progress, then its product against the limits,
 * and only then is the popup shown and counted.
 */
#include "Logic/Shop/ShopUtil.h"

#include "DB/MiscDB.h"
#include "DB/PopUpDB.h"
#include "DB/ShopDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Framework/Time/PastTime.h"
#include "Logic/Option/PopupStatus.h"
#include "Ports/IPackageShopManager.h"
#include "Ports/IPersonalizedShopManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IScreens.h"
#include "Ports/IWorldManager.h"
#include "View/GUI/PackageShop/PackageShopParams.h"

#include <algorithm>
#include <limits>

static DateTime AtHour(DateTime day, int hour) { return day.GetDate() + TimeSpan::FromHours(hour); }

DateTime ShopUtil::CalculateDailyLimitTime(DateTime now, int resetHour)
{
    // From the reset hour on, the next reset is tomorrow's. With hour 5, 04:59 gives 05:00 of the
    // same day and 05:00 gives 05:00 of the next.
    return AtHour(now.GetHour() >= resetHour ? now + TimeSpanConst::OneDay : now, resetHour);
}

DateTime ShopUtil::CalculateWeeklyLimitTime(DateTime now, int resetDayOfWeek, int resetHour)
{
    // The remainder can be negative, hence the added 7: from day 3 to reset day 1 it is -2, thus 5
    // days.
    const int daysLeft = ((resetDayOfWeek - now.GetDayOfWeek()) % 7 + 7) % 7;
    const DateTime reset = AtHour(now + TimeSpan::FromDays(daysLeft), resetHour);
    // On the reset day itself daysLeft is 0, and after the hour that reset is already over, so the
    // one a week later is meant.
    return reset < now ? reset + TimeSpanConst::OneWeek : reset;
}

DateTime ShopUtil::CalculateMonthlyLimitTime(DateTime now, int resetHour)
{
    // The first of a month plus 31 days falls into the next month whatever its length: from
    // February 1 it reaches early March. Only its year and month are used.
    const DateTime first = DateTime::Of(now.GetYear(), now.GetMonth(), 1), later = first + TimeSpan::FromDays(31);
    return AtHour(DateTime::Of(later.GetYear(), later.GetMonth(), 1), resetHour);
}

DateTime ShopUtil::CalculateLastWeeklyLimitTime(DateTime now, int resetDayOfWeek, int resetHour)
{
    // Counts backwards: from day 2 to reset day 5 it is -3 + 7 = 4 days ago.
    const int daysSince = ((now.GetDayOfWeek() - resetDayOfWeek) % 7 + 7) % 7;
    const DateTime reset = AtHour(now - TimeSpan::FromDays(daysSince), resetHour);
    // On the reset day before the hour, the latest reset is still that of last week.
    return reset > now ? reset - TimeSpanConst::OneWeek : reset;
}

static bool HasPassed(DateTime reset) { return DateUtil::TimestampToServerDateTime(ClockManager::serverTime()) >= reset; }

bool ShopUtil::AdjustProductStatusBuyCount(PackageResetTime resetType, ProductStatus& status)
{
    // Without a purchase time there is nothing to reset.
    if (status.lastRenewTime <= 0)
        return false;
    const DateTime last = DateUtil::TimestampToServerDateTime(ToPast(status.lastRenewTime));
    const int hour = MiscDB::Get().resetShopProductDailyLimitHour(), weekday = MiscDB::Get().resetShopProductWeeklyLimitDay();
    // Other reset types keep this date, so their counts are never cleared.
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
    // Clearing the time as well makes further calls return at the first check until something is
    // bought again.
    status.lastRenewTime = 0;
    return true;
}

bool ShopUtil::AdjustProductStatusBuyCount(int resetHour, ProductStatus& status)
{
    // Unlike the overload above, this one clears only the daily count and keeps the total and the
    // time. The check for a count below 1 keeps it from reporting the same reset twice.
    if (status.boughtCount < 1 || status.lastRenewTime <= 0)
        return false;
    const DateTime last = DateUtil::TimestampToServerDateTime(ToPast(status.lastRenewTime));
    if (!HasPassed(CalculateDailyLimitTime(last, resetHour)))
        return false;
    status.boughtCount = 0;
    return true;
}

bool ShopUtil::IsAvailable(const ShopProduct& product, ProductStatus* status)
{
    // No status means that nothing was bought yet.
    if (!status)
        return true;
    if (status->productId != product._id) {
        QvDebug::Warning("invalid id");
        return false;
    }
    const bool isPeriodic = product.dailyLimit >= 1;
    const int limit = isPeriodic ? product.dailyLimit : product.limit;
    // Has to be a reference: the call below may clear the count, and the last line must see that.
    // With a limit of 3 and 3 bought before a reset that has passed, the count becomes 0 and the
    // product is available again.
    const int& bought = isPeriodic ? status->boughtCount : status->boughtCountTotal;
    if (limit >= 1 && bought >= limit)
        AdjustProductStatusBuyCount(PackageResetTime(product.packageResetTime), *status);
    return limit < 1 || bought < limit;
}

// ---- Offers ----

// Two bounds, both inclusive; a negative one is none.
static bool IsWithin(const std::vector<int>& bounds, int value)
{
    // A missing bound counts as none, so an empty list lets everything through and {5} means 5 or
    // more.
    const int low = bounds.empty() ? -1 : bounds[0], high = bounds.size() < 2 ? -1 : bounds[1];
    return (low < 0 || value >= low) && (high < 0 || value <= high);
}

bool ShopUtil::IsPersonalizedProductAvailable(const PopUpDef& offer)
{
    PopupStatus& popups = PopupStatus::Get();
    // The condition must have occurred often enough since the offer last opened, and the offer
    // must have openings left. lv is stored one below the level that the bounds mean.
    return popups.GetConditionCount(offer.condition) >= offer.cnt && popups.GetPopupOpenCount(offer.id) < offer.popUpCount
        && IsWithin(offer.charingPnt, IPersonalizedShopManager::Get().ChargingPnt())
        && IsWithin(offer.level, IPlayerManager::Get().GetPlayerData().lv + 1)
        && IsWithin(offer.finalClearStage, IWorldManager::Get().GetMaxClearedStageId());
}

bool ShopUtil::TryOpenPersonalizedPackagePopup(const PopUpDef& offer)
{
    // Each step yields null if the one before failed, so the single check below covers an offer
    // that isn't due, an unknown product and a shop that hasn't been loaded.
    const ShopDef* def = IsPersonalizedProductAvailable(offer) ? ShopDB::Get().FindDef(offer.shopId) : nullptr;
    const GetShopProductsResult* shop = def ? IPackageShopManager::Get().GetShopInfo(def->type) : nullptr;
    if (!shop)
        return false;
    const auto product = std::ranges::find(shop->products, offer.shopId, &ShopProduct::_id);
    const auto status = IPackageShopManager::Get().FindProductStatusById(def->type, offer.shopId);
    // The status may be null, which IsAvailable takes as not bought yet.
    if (product == shop->products.end() || !IsAvailable(**product, status.get()))
        return false;
    // The popup gets the address of the offer, so the definition must outlive it.
    IScreens::Get().ShowPopup(CustomPackagePopupParam{.popupDef = &offer, .product = *product, .status = status});
    PopupStatus& popups = PopupStatus::Get();
    popups.IncreasePopupOpenCount(offer.id);
    // The condition has to be met anew before it opens an offer again. Both counters are changed
    // only after the popup was shown, so a failed try uses up nothing.
    popups.ResetConditionCount(offer.condition);
    popups.Save();
    return true;
}

bool ShopUtil::TryOpenPersonalizedPackagePopupByCondition(int condition)
{
    // Stops at the first offer that opens, so one call shows at most one popup and leaves the
    // counters of the later offers alone.
    return std::ranges::any_of(IPersonalizedShopManager::Get().FindDefListByCondition(condition),
        [](const PopUpDef* offer) { return TryOpenPersonalizedPackagePopup(*offer); });
}
