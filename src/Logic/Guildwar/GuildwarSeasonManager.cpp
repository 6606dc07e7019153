/*
 * The update methods take a reply apart and rewrite the fields that the getters hand out. A war
 * status becomes a ranked list of guilds by way of MakeTeamInfo and RankTeams, and a member reply
 * becomes a ranked list of members. The missions work otherwise: OnPlayerStatus has to bind them
 * to the player's status first, and from then on a new list or a change is written straight into
 * that status. The spots of the war become a graph over the tiles of the map.
 */
#include "Logic/Guildwar/GuildwarSeasonManager.h"

#include "DB/GwarDailyQuestDB.h"
#include "Entity/Guildwar.h"
#include "Entity/PlayerStatus.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Session/FrontInfo.h"
#include "Logic/Guildwar/GWPathFinder.h"
#include "Logic/Guildwar/GWarQuestDataManager.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Logic/LogicEvents.h"
#include "Logic/Quest/QuestUtil.h"
#include "Ports/IGuildManager.h"
#include "Protocol/GuildwarCommands.h"

#include <algorithm>

DATA_MANAGER(GuildwarSeasonManager)

GuildwarSeasonManager::GuildwarSeasonManager()
    : EntityDataManager(DataKeeper::GuildwarSeasonManager),
      _gwarMissionQuest(std::make_shared<Quests>())
{
}

// False as well while no status is held.
bool GuildwarSeasonManager::canGetReward() const { return _guildwarStatus && _guildwarStatus->canGetReward; }

// ---- The guilds of this round ----

static GuildwarTeamInfo MakeTeamInfo(const GuildwarTeamData& team)
{
    // The same limit for every guild, since it isn't read from the team's data.
    constexpr int mostMembers = 50;
    // The score is cut to a whole number here, so a guild with less than one point counts as
    // having none when RankTeams looks at it. A team without a resource scores 0.
    return {.guildUId = team.guildUId,
        .guildName = team.guildName,
        .badgeUnits = team.badgeUnits,
        .nationalFlag = team.nationId,
        .gulidTier = team.tier,
        .guildLeader = team.leaderName,
        .guildMemberCnt = team.memberCnt,
        .guildMemberMaxCnt = mostMembers,
        .guildRankingValue = team.ranking,
        .guildPointValue = int64_t(GuildwarUtil::CalcTeamScore(team.resource.get()))};
}

// Equal points share the rank of the first of them; nobody has a rank without points.
static std::vector<GuildwarTeamInfo> RankTeams(const GuildwarStatus& status)
{
    // Ranks count from 0. Points of 50, 50, 30 and 0 give the ranks 0, 0, 2 and -1: the third
    // guild takes its own position because two stand before it.
    std::vector<GuildwarTeamInfo> teams;
    // The flag value is the team's index in the status. It has to be stored before the sort, which
    // loses that position; empty slots are skipped but still count in the index.
    for (size_t i = 0; i < status.teamDataArray.size(); i++)
        if (status.teamDataArray[i])
            teams.emplace_back(MakeTeamInfo(*status.teamDataArray[i])).teamFlagValue = int(i);
    // Stable, so guilds with equal points stay in the order of the status.
    std::ranges::stable_sort(teams, std::greater(), &GuildwarTeamInfo::guildPointValue);
    int rank = 0;
    for (size_t i = 0; i < teams.size(); i++) {
        if (i > 0 && teams[i].guildPointValue != teams[i - 1].guildPointValue)
            rank = int(i);
        teams[i].guildRankingValue = teams[i].guildPointValue ? rank : -1;
    }
    return teams;
}

// A null status is allowed: the numbers are still taken over, the list of guilds becomes empty,
// and the player's guild and the best teams stay as they were.
void GuildwarSeasonManager::UpdateGuildwarStatus(int season, int round, int totalRoundCnt, std::shared_ptr<GuildwarStatus> status)
{
    // -1 means that the reply doesn't tell this number, so the old one stays.
    const auto keep = [](int& value, int now) { value = now == -1 ? value : now; };
    keep(_currentSeason, season);
    keep(_currentRound, round);
    keep(_totalRoundCnt, totalRoundCnt);
    _guildwarStatus = std::move(status);
    _matchings.clear();
    if (!_guildwarStatus)
        return;
    // The player's guild is taken out of the ranking order and kept apart, to be put in front
    // below. It keeps the rank it got among all the guilds.
    for (GuildwarTeamInfo& team : RankTeams(*_guildwarStatus))
        if (team.guildUId == IGuildManager::Get().guildId())
            _myGuildInfo = std::move(team);
        else
            _matchings.push_back(std::move(team));
    _matchings.insert(_matchings.begin(), _myGuildInfo);    // also when it doesn't take part this time

    // Without a team the former info stays. The rank here is the one the team's data brings,
    // raised by one, not one worked out by RankTeams.
    const auto takeBest = [](GuildwarTeamInfo& info, const std::shared_ptr<GuildwarTeamData>& team) {
        if (!team)
            return;
        info = MakeTeamInfo(*team);
        info.guildRankingValue++;
    };
    takeBest(_prevSeasonBestTeamInfo, _guildwarStatus->prevSeasonBestTeamData);
    takeBest(_currSeasonBestTeamInfo, _guildwarStatus->currSeasonBestTeamData);
}

// ---- One guild and its members ----

void GuildwarSeasonManager::UpdateMyGuildwarRankingInfo(const GetMyGwarGuildRankingResult& result)
{
    // Levels are shown one higher than they arrive. Unlike guilds, members with equal scores get
    // different ranks, counted from 1: scores of 90, 90 and 40 give 1, 2 and 3.
    _members.clear();
    for (const GWarMemberRankingData& member : result.guildMembers)
        _members.push_back({.name = member.name, .lv = member.lv + 1, .attendCount = member.attendCount, .score = member.score});
    std::ranges::stable_sort(_members, std::greater(), &GuildwarMyGuildMemberRankingInfo::score);
    for (int rank = 0; auto& member : _members)
        member.rank = ++rank;
    // The leader stands for the guild if the reply names one who is found among the members,
    // otherwise the member with the highest score. This comes after the ranking so that the copy
    // carries its rank. With no members the former one stays.
    if (!_members.empty()) {
        const auto leader = result.guildLeader
            ? std::ranges::find(_members, result.guildLeader->name, &GuildwarMyGuildMemberRankingInfo::name)
            : _members.end();
        _bestMember = leader == _members.end() ? _members.front() : *leader;
    }

    // This replaces the whole info, so the member count has to be set after it; it is then right
    // even when the reply has no ranking.
    _myGwarRankingTeamInfo = result.myRanking ? GuildwarUtil::MakeRankingTeamInfo(*result.myRanking) : GuildwarRankingTeamInfo{};
    _myGwarRankingTeamInfo.guildMemberCnt = int(result.guildMembers.size());
    _myNationalRankingValue = result.guildRankingInNation;
    _myGuildTendency = result.tendency;
    _myGuildCreateTime = result.createTime;
}

// ---- Missions ----

// A new player's, without a server.
static std::shared_ptr<QuestListStatus> MakeMissions()
{
    const auto missions = std::make_shared<QuestListStatus>();
    for (const GwarDailyQuestDef* def : GwarDailyQuestDB::Get().GetAllDefs())
        missions->quests.push_back(std::make_shared<Quest>(def->id, QuestState::GOING, def->value, 0));
    return missions;
}

void GuildwarSeasonManager::OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status)
{
    // Put into the status itself, so that the binding below finds it like a list that a server
    // sent.
    if (FrontInfo::_offlineTest() && !status->gwarDailyQuestListStatus)
        status->gwarDailyQuestListStatus = MakeMissions();
    if (const auto& missions = status->gwarDailyQuestListStatus) {
        // This pointer shares ownership with the mission status but points at the list inside it.
        // The list therefore lives as long as this manager needs it, and sorting or replacing its
        // contents changes the player's status too. A status without missions leaves the former
        // list bound.
        _gwarMissionQuest = std::shared_ptr<Quests>(missions, &missions->quests);
        GWarQuestDataManager::SortQuests(*_gwarMissionQuest);
    }
}

// Replaces the contents and not the pointer; a new pointer would cut the tie to the player's
// status.
void GuildwarSeasonManager::DoProcessLeagueMission(Quests quests)
{
    *_gwarMissionQuest = std::move(quests);
    GWarQuestDataManager::SortQuests(*_gwarMissionQuest);
}

// In the sorted order of the list. The quests are the same objects, not copies.
Quests GuildwarSeasonManager::GetResolvedQuestList() const
{
    Quests resolved;
    std::ranges::copy_if(
        *_gwarMissionQuest, std::back_inserter(resolved), [](const auto& quest) { return quest->state == QuestState::RESOLVED; });
    return resolved;
}

void GuildwarSeasonManager::OnUnifiedChanged(const UnifiedChanged& changed)
{
    if (!changed.gwarDailyQuests)
        return;
    // The list is changed before the event is raised, so that listeners who ask for the missions
    // get the new state.
    QuestUtil::ModifyQuestList(*_gwarMissionQuest, *changed.gwarDailyQuests);
    LogicEvents::onQuestModified();
    if (!changed.deplomacyQuests)
        return;
    // Stored before the callback runs, so the getter already agrees with what the callback
    // receives.
    _unifiedChangedDiplomacyQuests = changed.deplomacyQuests->changed;
    if (_onUnifiedChangedDiplomacyQuests)
        _onUnifiedChangedDiplomacyQuests(_unifiedChangedDiplomacyQuests);
}

// ---- The map ----

void GuildwarSeasonManager::BuildSpotNodes()
{
    // Without a map nothing is touched, and the former nodes and bases stay.
    const auto map = IGuildwarManager::Get().mapInfo();
    if (!map)
        return;
    // Tiles without a team or with one beyond the array are passed over. If a team has several
    // base tiles, the last one counts.
    for (int i = 0; i < map->TileCnt(); i++)
        if (const GwarTileAttrib& tile = map->tileAttribs[i];
            tile.IsBase() && tile.teamIdx >= 0 && tile.teamIdx < std::ssize(_teamBaseSpotIdxes))
            _teamBaseSpotIdxes[tile.teamIdx] = i;
    // One node for each tile, at its full size from the start: the neighbours are pointers into
    // this vector, which would dangle if it grew while the links are being set.
    _spotNodes = std::vector<GuildwarSpotNode>(map->TileCnt());
    if (!_guildwarStatus)
        return;
    for (const auto& spot : _guildwarStatus->spotDataArray) {
        if (!spot || !map->Contains(spot->x, spot->y))
            continue;
        const int index = map->GetTileIdx(spot->x, spot->y);
        const IntPoint2 middle = GuildwarPathFindUtil::GetSimplifiedTilePos(spot->x, spot->y);
        GuildwarSpotNode& node = _spotNodes[index];
        // Assigning the node clears its neighbours, so the links follow it. A link may point at a
        // node that is filled later, or at one that stays blank because its tile has no spot; the
        // address holds either way.
        node = {.spotData = spot, .X = middle.x, .Y = middle.y, .index = index};
        for (const int link : map->tileAttribs[index].links)
            node.neighbours.push_back(&_spotNodes[link]);
    }
}
