/*
 * Turns a deed for the guild into points towards the next rank, cut to what the day's limit
 * leaves, and writes them into the given change set. The member's count of deeds is raised
 * directly and before the limit is looked at, so deeds that bring no more points still count.
 */
#include "Protocol/OfflineNobility.h"

#include "DB/MiscDB.h"
#include "DB/NobilityDB.h"
#include "Entity/Guild.h"
#include "Ports/IGuildManager.h"
#include "Protocol/UnifiedChangedUtil.h"

#include <algorithm>

// The members' list counts how often each was in the war and in raids, attended and donated.
static void CountDeed(GuildMember& member, PlayerGuildNobilityPntIdx source)
{
    using enum PlayerGuildNobilityPntIdx;
    static constexpr PlayerGuildNobilityPntIdx columns[] = {Guildwar, Raid, Attention, Donation};
    member.contents.resize(std::size(columns));
    if (const auto column = std::ranges::find(columns, source); column != std::end(columns))
        member.contents[size_t(column - columns)]++;
}

void OfflineNobility::Earn(UnifiedChanged& uc, PlayerGuildNobilityPntIdx source, int points)
{
    const IGuildManager& guild = IGuildManager::Get();
    if (guild.isJoined())
        CountDeed(*guild.self(), source);
    const std::vector<int>& today = guild.own().todayPnts;
    if (!guild.isJoined() || size_t(source) >= today.size())
        return;
    const int before = today[size_t(source)];
    // With a limit of 100, 90 earned today and 20 offered, 10 are added; points must not be
    // negative, as std::clamp needs ordered bounds.
    const int earned = std::clamp(MiscDB::Get().GetDailyMaxNobilityPnt(source) - before, 0, points);
    GuildChange& change = UnifiedChangedUtil::ModifyGuild(uc);
    change.todayPnts.push_back({.idx = int(source), .now = before + earned});
    int64_t sum = guild.self()->pnt + earned;
    const NobilityDef* rank = NobilityDB::Get().FindDef(guild.GetMyNobility());
    // At most one rank per call, and the rest carries over: 110 against 100 leaves 10. At the last
    // rank the sum just grows.
    if (rank && sum >= rank->pnt && NobilityDB::Get().FindDef(rank->id + 1)) {
        sum -= rank->pnt;
        change.nobility = IntChange{rank->id + 1};
    }
    change.pnt = LongChange{sum};
}
