/*
 * Answers the guild requests offline by filling each command's result from the managers, the
 * sample guilds and the OfflineBook. Most news travels as a UnifiedChanged, while founding,
 * joining and a new leader also bring a whole GuildStatus. Requests and invitations that take
 * effect later are kept in the OfflineBook, and leaving clears them. Refusals go through Refuse,
 * which has to leave the method, because the lines after it use what was just checked.
 */
#include "DB/MiscDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Guild/GuildUtil.h"
#include "Logic/Guild/SampleGuilds.h"
#include "Logic/Option/OfflineBook.h"
#include "Ports/IGuildManager.h"
#include "Ports/IGuildwarManager.h"
#include "Ports/IPlayerManager.h"
#include "Protocol/GuildCommands.h"
#include "Protocol/GuildDailyCommands.h"
#include "Protocol/GuildHeroCommands.h"
#include "Protocol/GuildwarCommands.h"
#include "Protocol/OfflineOpponents.h"
#include "Protocol/OfflineRaids.h"
#include "Protocol/OfflineSeason.h"
#include "Protocol/UnifiedChangedUtil.h"

#include <algorithm>

using UnifiedChangedUtil::ModifyGuild;
// In milliseconds, which is why hours are multiplied by HourInMillisec before they are taken off.
static int64_t Now() { return ClockManager::serverTime(); }

// ---- In and out ----

static std::shared_ptr<GuildMember> MakeSelf(int job)
{
    // Builds a new member from the player's data instead of changing the one the manager holds.
    // Only the nobility comes from that earlier one, so self() has to give an object even before
    // the player is in a guild.
    const IPlayer& player = IPlayerManager::Get().GetPlayerData();
    const std::shared_ptr<GuildMember> before = IGuildManager::Get().self();
    const auto self = std::make_shared<GuildMember>();
    self->name = player.name;
    self->uid = player.playerNo;
    self->portrait = player.portrait;
    self->lv = player.lv;
    self->job = job;
    // Keeps a higher nobility from before and lifts a lower one to KNIGHT.
    self->nobility = std::max<int>(before->nobility, GuildNobilityType::KNIGHT);
    self->rank = 1;
    self->modifiedTime = Now();
    return self;
}

static void TellMembership(UnifiedChanged& uc, const GuildStatus& status, int job)
{
    // Writes the membership into the change as new values, not as differences. The status has to
    // be complete by now, as its id, name, badge and level are copied from it.
    GuildChange& guild = ModifyGuild(uc);
    guild.id = LongChange{status.id};
    guild.joinTime = LongChange{Now()};
    guild.name = status.name;
    guild.job = IntChange{job};
    guild.badgeUnits = status.badgeUnits;
    guild.lv = IntChange{status.lv};
}

// The player is here, and the others were so a while ago.
static int64_t GetLastSeen(const GuildMember& member)
{
    constexpr int longest = 20;    // hours
    // The uid picks the hours, from 1 to 20, so a member keeps the same distance at each call: uid
    // 45 gives 45 % 20 + 1 = 6 hours ago.
    return member.uid == IGuildManager::Get().self()->uid ? Now() : Now() - (member.uid % longest + 1) * DateUtil::HourInMillisec;
}

void NetGuildGetInfo::DoRequestOffline()
{
    // Without a guild the result stays without a status, and self is not touched.
    if (!IGuildManager::Get().isJoined())
        return;
    // A reference to the manager's own object. It is brought up to date before the status is
    // copied below.
    GuildMember& self = *IGuildManager::Get().self();    // he grows outside of the guild
    const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    self.lv = player.lv;
    self.intro = player.intro;
    // Gives the list a place for each deed, so that it can be indexed by GuildDeed; counts already
    // there stay.
    self.contents.resize(GuildDeed::Count);
    const ArenaEnemy card = OfflineOpponents::Get(player.playerNo, CharacterPartyType::ArenaDefense);    // so his card calls it
    self.party = card.party;
    self.leaderIdx = card.fixedLeaderIdx();
    self.guardian = card.guardian;
    result.status = std::make_shared<GuildStatus>(IGuildManager::Get().status());
    result.status->raidGuildRank = OfflineRaids::GetGuildPlace();
    // Asks the war command for its offline answer directly, so its result can be read in the next
    // lines without sending anything.
    NetGetMyGwarGuildRanking war(result.status->id);    // the war's own rankings say the same
    war.DoRequestOffline();
    // The war counts ranks from 0 and the status from 1, so a rank of 0 there becomes 1 here.
    result.status->gwarRank = war.result.myRanking->rank + 1;
    result.status->leagueRank = war.result.guildRankingInNation + 1;
    for (const auto& member : result.status->members)
        member->modifiedTime = GetLastSeen(*member);
    result.settingStatus = std::make_shared<GuildSettingStatus>(IGuildManager::Get().setting());
    // A joinType of 0 stands for settings that were not filled in, so those of the sample guild
    // with this id are taken.
    if (result.settingStatus->joinType == 0)    // of a guild that he has joined
        *result.settingStatus = SampleGuilds::GetSettings(result.status->id);
    // The day number needs the clock, so it is left alone while there is no clock instance.
    if (ClockManager::Instance)
        result.status->dayNo = ClockManager::Get().GetDayNo(MiscDB::Get().guildResetHour());
}

// The bool becomes 1 for a taken name and 0 for a free one.
void NetGuildCheckName::DoRequestOffline() { result.result = SampleGuilds::IsNameTaken(param.name); }

void NetGuildCreate::DoRequestOffline()
{
    constexpr int members = 10;
    // Checked again here, as the command can be sent without NetGuildCheckName before it.
    if (SampleGuilds::IsNameTaken(param.name))
        Refuse(ErrorCode::GuildNameAlreadyExist);
    auto& status = *(result.status = std::make_shared<GuildStatus>());
    status.id = 1;
    status.name = param.name;
    status.notice = param.intro;
    status.createTime = Now();
    status.league = GuildLeagueType::B1;
    status.size = members;
    status.leagueRank = -1;
    status.badgeUnits = param.badgeUnits;
    status.nationId = param.nationId;
    status.gwarTime = param.gwarTime;
    // The founder is the only member, so nine of the ten places are free.
    status.members = {MakeSelf(GuildJobType::LEADER)};
    result.settingStatus = std::make_shared<GuildSettingStatus>(GuildSettingStatus{
        .intro = param.intro, .joinType = param.joinType, .tendency = param.tendency, .lvLimit = param.lvLimit});
    TellMembership(*result.changed, status, GuildJobType::LEADER);
}

void NetGuildGetList::DoRequestOffline()
{
    constexpr int guildsOnPage = 6;
    const std::vector<GuildIntroStatus> found = SampleGuilds::Find(param.name, param.joinType, param.tendency);
    // Cuts one page out of the list. With 14 guilds, page 1 runs from 6 to 12, and the total below
    // is (14 + 5) / 6 = 3 pages. A page past the end starts at 14 and is empty, and a negative one
    // counts as the first.
    const int begin = std::min(std::max(param.page, 0) * guildsOnPage, int(found.size()));
    const int end = std::min(begin + guildsOnPage, int(found.size()));
    result.page = {.cur = param.page, .total = (int(found.size()) + guildsOnPage - 1) / guildsOnPage};
    result.guilds.assign(found.begin() + begin, found.begin() + end);
}

// Open guilds take everybody. Others have to think about it, until the next day.
void NetGuildJoin::DoRequestOffline()
{
    // No text and zeros for the filters give the full list, so the id is looked for among all
    // sample guilds.
    const std::vector<GuildIntroStatus> guilds = SampleGuilds::Find({}, 0, 0);
    const auto guild = std::ranges::find(guilds, param.id, &GuildIntroStatus::id);
    if (guild == guilds.end())
        Refuse(ErrorCode::RemovedGuild);
    if (guild->joinType == GuildJoinType::CLOSED)
        Refuse(ErrorCode::ClosedGuild);
    // 0 means that no request is open. Joining an open guild therefore also drops a request made
    // to another one, and a new request replaces the old.
    OfflineBook::Get().requestedGuild = guild->joinType == GuildJoinType::OPEN ? 0 : guild->id;
    if (OfflineBook::Get().requestedGuild != 0)
        return;
    // Reached only for open guilds. The player is added before TellMembership, so the status and
    // the change describe the same membership.
    result.status = SampleGuilds::Visit(param.id);
    result.status->members.push_back(MakeSelf(GuildJobType::NORMAL));
    TellMembership(*result.changed, *result.status, GuildJobType::NORMAL);
}

// What the kingdom owes him he takes along.
static void PayLeaver(UnifiedChanged& uc)
{
    // Has to come first, because a war that ends now can make the season's reward ready to take.
    IGuildwarManager::Get().GoOnForOffline();    // its last day may be over
    if (OfflineSeason::CanTakeReward())
        OfflineSeason::SendReward();
    int64_t income = 0;
    // Sums up what the lent heroes have earned. This needs the rents of the guild he is still in,
    // so it runs before the change that takes him out.
    for (const RentCharacter& lent : IGuildManager::Get().own().rents)
        income += GuildUtil::GetLendIncome(lent).GetSum();
    if (income > 0)
        UnifiedChangedUtil::ModifyGold(uc, int(income));
}

void NetGuildExit::DoRequestOffline()
{
    // Paid before anything is cleared: the lines below empty the war and the season that the
    // reward depends on.
    PayLeaver(*result.changed);
    GuildChange& guild = ModifyGuild(*result.changed);
    // An id of 0 means no guild, and job, league and level go back to 0 with it.
    guild.id = LongChange{0};
    guild.job = guild.league = guild.lv = IntChange{0};
    IGuildwarManager::Get().ClearContent();    // the next guild has a war and a season of its own
    OfflineBook::Get().warSeason = OfflineWarSeason::OfNewKingdom();
    OfflineBook::Get().invitedPlayers.clear();
    OfflineBook::Get().requestedGuild = 0;    // asked before he came here
    // Removes only the guild's lines; the other kinds of chat stay.
    std::erase_if(OfflineBook::Get().chats, [](const auto& line) { return line->type == int(ChatType::Group); });
}

// ---- The members ----

static std::shared_ptr<GuildMember> FindMember(int64_t uid)
{
    // Gives null for a uid that is not in the guild. The pointer leads to the manager's own
    // member, so a caller's changes to it take effect there.
    const auto members = IGuildManager::Get().members();
    const auto member = std::ranges::find(members, uid, &GuildMember::uid);
    return member == members.end() ? nullptr : *member;
}

// A leader who makes another member the leader becomes a normal member himself.
void NetGuildChangeJob::DoRequestOffline()
{
    const std::shared_ptr<GuildMember> member = FindMember(param.uid);
    if (!member)
        Refuse(ErrorCode::NotGuildMember);
    // Also keeps a leader from naming himself leader, which would otherwise make him a normal
    // member further down.
    if (member->job == param.job)
        Refuse(ErrorCode::InvalidID);
    // Written straight to the member. For any job but the leader's this is all, and the result
    // stays without a status.
    member->job = param.job;
    if (param.job != GuildJobType::LEADER)
        return;
    IGuildManager::Get().self()->job = GuildJobType::NORMAL;
    ModifyGuild(*result.changed).job = IntChange{GuildJobType::NORMAL};
    // Copied only after both jobs have been changed, so the status shows the new leader and the
    // old one in his new place.
    result.status = std::make_shared<GuildStatus>(IGuildManager::Get().status());
    result.status->dayNo = 0;    // no new day
    result.settingStatus = std::make_shared<GuildSettingStatus>(IGuildManager::Get().setting());
}

void NetGuildBanishMember::DoRequestOffline()
{
    const std::shared_ptr<GuildMember> member = FindMember(param.uid);
    if (!member)
        Refuse(ErrorCode::NotGuildMember);
    IGuildManager::Get().RemoveMemberManually(member);
}

// He comes the next day.
void NetGuildInvite::DoRequestOffline()
{
    std::vector<int64_t>& invited = OfflineBook::Get().invitedPlayers;
    const GuildStatus& guild = IGuildManager::Get().status();
    // Somebody invited but not yet here counts as a member too, so a second invitation is refused.
    if (FindMember(param.uid) || std::ranges::count(invited, param.uid) > 0)
        Refuse(ErrorCode::AlreadyExistGuildMember);
    if (SampleGuilds::IsLeader(param.uid) && !SampleGuilds::IsOldMember(guild.id, param.uid))    // who was banished may come back
        Refuse(ErrorCode::JoinedAnotherGuild);
    // Open invitations take up places already: with a size of 10, 8 members and 2 invited players
    // leave no room. The signed sizes keep the comparison with the int size plain.
    if (std::ssize(guild.members) + std::ssize(invited) >= guild.size)
        Refuse(ErrorCode::GuildMemberFull);
    invited.push_back(param.uid);
}

void NetGuildUsurpation::DoRequestOffline() { Refuse(ErrorCode::CannotUsurpActiveLeader); }    // no leader stays away

// ---- For leaders ----

void NetGuildChangeNotice::DoRequestOffline() { UnifiedChangedUtil::ModifyGuild(*result.changed).notice = param.notice; }

void NetGuildSetInfo::DoRequestOffline()
{
    // The values replace the present ones as a whole, including those the player did not alter.
    GuildChange& guild = UnifiedChangedUtil::ModifyGuild(*result.changed);
    guild.joinType = IntChange{param.joinType};
    guild.tendency = IntChange{param.tendency};
    guild.lvLimit = IntChange{param.lvLimit};
    guild.gwarTime = IntChange{param.gwarTime};
    guild.nationId = IntChange{param.nationId};
    guild.badgeUnits = param.badgeUnits;
}
