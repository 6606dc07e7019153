/*
 * Works out the texts and times that guild war screens show: time left, opening hours, rank
 * changes, coloured stability and growth, and resource points. The functions keep no state of
 * their own; they read the guild, clock, scene and season managers at each call, so a result holds
 * for that moment. The dashboard texts first ask which scene is on, since that decides which
 * manager's war status counts. The last function sends a request and opens a popup with the reply.
 */
#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "Entity/Guildwar.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Framework/Text/Format.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Common/GameSchedule.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Logic/Guildwar/WeaponAttribs.h"
#include "Ports/IGuildManager.h"
#include "Ports/IGuildwarSeasonManager.h"
#include "Ports/ISceneLoadingManager.h"
#include "Ports/IScreens.h"
#include "Protocol/GuildwarCommands.h"

GuildwarUtil::RemainTime GuildwarUtil::GetGuildWarRemainTime()
{
    // A slot is one-based, and 0 stands for no guild or no war time. A slot outside the table
    // gives an empty result: closed, with deltaRound 0.
    const auto hours = MiscDB::Get().gwarOpenHours();
    const int slot = IGuildManager::Get().isJoined() ? IGuildManager::Get().status().gwarTime : 0;
    if (slot < 1 || slot > int(hours.size()))
        return {};
    const DateTime now = ClockManager::TimestampToLocalDateTime(ClockManager::serverTime(), warZoneMsec);
    // The table holds hours counted from midnight in the war's zone, so `now` must be in that zone
    // too. With hours 20 to 22, 19:30 gives 30 minutes until opening, 21:00 gives one hour until
    // closing, and 23:00 gives 21 hours with deltaRound 1.
    const DateTime opening = now.GetDate() + TimeSpan::FromHours(hours[slot - 1].at(0));
    const DateTime closing = now.GetDate() + TimeSpan::FromHours(hours[slot - 1].at(1));
    if (now < opening)
        return {.time = opening - now};
    if (now < closing)
        return {.time = closing - now, .isOpen = true};
    return {.time = opening + TimeSpan::FromDays(1) - now, .deltaRound = 1};
}

// The hours are those of the player's guild, as his own clock shows them.
std::string GuildwarUtil::GetClosedText()
{
    const int slot = IGuildManager::Get().status().gwarTime;
    if (slot == 0)
        return Tr("정복전_입장불가시간_알림");
    DateUtil::TimeRange hours = DateUtil::CalcGWarLocalTimeRange(slot);
    // In zones west of the war's, the local opening can fall on the day before and come out
    // negative. Both ends move by a day to stay a pair: -6:00 to -4:00 becomes 18:00 to 20:00.
    if (hours.open < TimeSpan())
        hours = {hours.open + TimeSpan::FromDays(1), hours.close + TimeSpan::FromDays(1)};
    return Tr("정복전_입장불가시간_알림")
        + Tr("개방시간_알림", DateUtil::FormatTime_HMM(hours.open), DateUtil::FormatTime_HMM(hours.close));
}

std::string GuildwarUtil::GetRankDiff(int curRank, int prevRank)
{
    // Without an earlier rank there is nothing to subtract: a guild ranked now is "new", and one
    // still without a rank gets "-".
    if (prevRank < 0)
        return curRank < 0 ? "-" : "new";
    // A smaller rank is better, so climbing from 5 to 3 gives "(+ 2)" and falling from 3 to 5
    // gives "(- 2)".
    const int diff = prevRank - curRank;
    if (diff == 0)
        return "-";
    return diff < 0 ? Format("(- {0})", -diff) : Format("(+ {0})", diff);
}

GuildwarRankingTeamInfo GuildwarUtil::MakeRankingTeamInfo(const GWarGuildRankingData& guild)
{
    return {.guildUId = guild.guildUId,
        .guildRankingValue = guild.rank,
        .guildPrevRankingValue = guild.lastRank,
        .guildLeader = guild.leaderName,
        .guildName = guild.name,
        .nationCode = guild.nationCode,
        .classNumber = guild.tier,
        .score = guild.score,
        .badgeUnits = guild.badgeUnits,
        .matchRecords = guild.matchRecords};
}

std::string GuildwarUtil::GetStabilityString(float stability)
{
    return Format(stability < 0 ? "[ff0000]{0}[-]" : stability > 0 ? "[00ff00]{0}[-]" : "[ffffff]{0}[-]", stability);
}

std::string GuildwarUtil::GetGrowthString(float growth)
{
    return Format(growth > 0 ? "[00FF21]{0:F1}[-]" : "[ffffff]{0:F1}[-]", growth);
}

// ---- The bar at the top ----

static std::shared_ptr<GuildwarStatus> FindStatusOfScene()
{
    switch (ISceneLoadingManager::Get().GetCurrSceneId()) {
    case SceneId::GuildwarScene: return IGuildwarManager::Get().GetGuildwarStatus();
    case SceneId::HomeScene: return IGuildwarSeasonManager::Get().GetGuildwarStatus();
    default: return nullptr;
    }
}

std::string GuildwarUtil::BuildStatPntTextForDashboard(GwarResType type)
{
    GwarResPnt pnt{.maxPnt = 1};
    if (const auto status = FindStatusOfScene())
        pnt = GetMyResourcePnt(*status, type);
    // Red marks points at exactly 0, provided the maximum is above 0. The casts below cut off
    // fractions, while the gain keeps one decimal.
    const char* format = pnt.pnt == 0 && pnt.maxPnt > 0 ? "[ff0000]{0}[-]/{1}(+{2:F1})" : "{0}/{1}(+{2:F1})";
    std::string text = Format(format, int(pnt.pnt), int(pnt.maxPnt), pnt.incPnt);
    if (DeveloperConfig::Get().misc.gwarDevMode && pnt.pnt < pnt.maxPnt)
        text += "\n[cccccc]" + DateUtil::FormatTimeLeft_HMMSS(pnt.timeToNext, true);
    return text;
}

std::string GuildwarUtil::BuildGuildStabilityPntTextForDashboard() { return GetStabilityString(GetMyTeamStability()); }

// ---- Words ----

std::string GuildwarUtil::GetStabilityTypeString(int stabilityId)
{
    static constexpr const char* captions[] = {"안정도_난세", "안정도_암흑기", "안정도_쇠퇴기", "안정도_정체기", "안정도_통상",
        "안정도_과도기", "안정도_발전기", "안정도_번영기", "안정도_황금기"};    // by id - 1
    // Ids run from 1 to 9, so id 5 reads captions[4]; other ids give an empty text instead of
    // reading past the table.
    return stabilityId >= 1 && stabilityId <= int(std::size(captions)) ? Tr(captions[stabilityId - 1]) : "";
}

void GuildwarUtil::ShowGuildwarGuildMemberPage(int64_t guildUId)
{
    NetSend(NetGetMyGwarGuildRanking(guildUId ? guildUId : IGuildManager::Get().guildId()),
        [](const GetMyGwarGuildRankingResult&) { IScreens::Get().ShowPopup(UiId::GuildwarSeasonRankingPopupUi); });
}
