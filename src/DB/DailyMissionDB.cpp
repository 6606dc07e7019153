/*
 * Turns a mission's begin and end texts into milliseconds after midnight as the record is read. If
 * either is empty, both stay -1.
 */
#include "DB/DailyMissionDB.h"

#include "DB/OpenTable.h"
#include "Engine/Base/Numbers.h"

TABLE(DailyMissionDB)

static constexpr int64_t minute = 60000, hour = 60 * minute;

// "30 9" is half past nine.
static int64_t ReadTimeOfDay(std::string_view cron)
{
    const size_t blank = std::min(cron.find(' '), cron.size());
    const std::string_view rest = cron.substr(std::min(blank + 1, cron.size()));
    const auto minutes = ParseInt(cron.substr(0, blank)), hours = ParseInt(rest.substr(0, rest.find(' ')));
    if (!minutes || !hours)
        ExceptionUtil::Throw("DailyMissionDef - Invalid time: {0}", cron);
    // "30 9" gives 1800000 + 32400000 = 34200000.
    return *minutes * minute + *hours * hour;
}

void DailyMissionDef::OnFieldsRead()
{
    if (beginCron.empty() || endCron.empty())
        return;
    _begin = ReadTimeOfDay(beginCron);
    // The end is exclusive: "59 23" gives 86400000, a full day.
    _end = ReadTimeOfDay(endCron) + minute;    // the last minute belongs to it
}
