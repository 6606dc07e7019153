/*
 * Counts events and popup openings within a day, in two maps keyed by the decimal text of a
 * number. The getters and changers run CheckTimestamp first, so that counts of an earlier day are
 * gone before they are read or changed.
 */
#include "Logic/Option/PopupStatus.h"

#include "DB/MiscDB.h"
#include "Framework/Time/ClockManager.h"

// Looks without inserting: an id that was never counted gives 0 and leaves no entry behind.
static int CountOf(const TextMap<int>& counts, int id)
{
    const int* count = counts.Find(std::to_string(id));
    return count ? *count : 0;
}

int PopupStatus::GetConditionCount(int conditionType)
{
    CheckTimestamp();
    return CountOf(conditionDict, conditionType);
}
void PopupStatus::IncreaseConditionCount(int conditionType)
{
    CheckTimestamp();
    conditionDict[std::to_string(conditionType)]++;
}
void PopupStatus::ResetConditionCount(int conditionType)
{
    CheckTimestamp();
    if (int* count = conditionDict.Find(std::to_string(conditionType)))
        *count = 0;
}
int PopupStatus::GetPopupOpenCount(int popupDbId)
{
    CheckTimestamp();
    return CountOf(openCountDict, popupDbId);
}
void PopupStatus::IncreasePopupOpenCount(int popupDbId)
{
    CheckTimestamp();
    openCountDict[std::to_string(popupDbId)]++;
}

void PopupStatus::Clear()
{
    timestamp = 0;
    conditionDict.entries.clear();
    openCountDict.entries.clear();
}

void PopupStatus::CheckTimestamp()
{
    const int64_t now = ClockManager::serverTime();
    const int resetHour = MiscDB::Get().resetDailyLimitHour();
    // A day begins at the reset hour: with hour 5, 04:59 on the 10th still belongs to the 9th.
    const auto dayOf = [&](int64_t time) {
        return (ClockManager::TimestampToServerDateTime(time) - TimeSpan::FromHours(resetHour)).GetDate();
    };
    // Clear sets timestamp to 0, so the current time has to be stored after it.
    if (timestamp > 0 && dayOf(now) > dayOf(timestamp))
        Clear();
    timestamp = now;
}
