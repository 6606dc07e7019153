#include "Protocol/OfflineNobility.h"

#include "DB/MiscDB.h"
#include "DB/NobilityDB.h"
#include "Entity/Guild.h"
#include "Ports/IGuildManager.h"
#include "Protocol/UnifiedChangedUtil.h"

#include <algorithm>

void OfflineNobility::Earn(UnifiedChanged& uc, PlayerGuildNobilityPntIdx source, int points)
{
    const IGuildManager& guild = IGuildManager::Get();
    const std::vector<int>& today = guild.own().todayPnts;
    if (!guild.isJoined() || size_t(source) >= today.size())
        return;
    const int before = today[size_t(source)];
    const int earned = std::clamp(MiscDB::Get().GetDailyMaxNobilityPnt(source) - before, 0, points);
    GuildChange& change = UnifiedChangedUtil::ModifyGuild(uc);
    change.todayPnts.push_back({.idx = int(source), .now = before + earned});
    int64_t sum = guild.self()->pnt + earned;
    const NobilityDef* rank = NobilityDB::Get().FindDef(guild.GetMyNobility());
    if (rank && sum >= rank->pnt && NobilityDB::Get().FindDef(rank->id + 1)) {
        sum -= rank->pnt;
        change.nobility = IntChange{rank->id + 1};
    }
    change.pnt = LongChange{sum};
}
