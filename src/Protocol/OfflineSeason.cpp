/*
 * Plays a season of the kingdoms' war in which 999 kingdoms exist only as numbers, with results
 * drawn from their id, the season and the round. What must last is kept in the warSeason of
 * OfflineBook: the rounds so far, the fights, past seasons and the last champion. A standing is
 * the sum of the recorded rounds plus a share of the one that is on, and ranking, tiers and rivals
 * are derived from it on each call. EndRound turns the current war into a recorded round once,
 * sends the letters and, after the last round, closes the season. Its order matters, since the
 * standings read the same state that it changes.
 */
#include "Protocol/OfflineSeason.h"

#include "DB/GwarDiplomacyQuestDB.h"
#include "DB/GwarRankingRewardDB.h"
#include "DB/LeagueTierDB.h"
#include "Entity/Guildwar.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Guild/SampleGuilds.h"
#include "Logic/Guildwar/GuildwarOfflineWar.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Logic/Item/RewardUtil.h"
#include "Logic/Option/OfflineBook.h"
#include "Net/NetError.h"
#include "Ports/IGuildManager.h"
#include "Ports/IGuildwarManager.h"
#include "Protocol/OfflineMails.h"
#include "Protocol/OfflineOpponents.h"

#include <algorithm>
#include <map>
#include <utility>

static constexpr int kingdoms = 1000;             // with the player's own
// Ids run from 10'000 to 10'998, the strongest first. Whatever lies below is treated as the
// player's side, so his own kingdom's id has to stay under this.
static constexpr int64_t firstId = 10'000;        // of the others
static constexpr int64_t usualPoints = 47'000;    // of a round

static OfflineWarSeason& Season() { return OfflineBook::Get().warSeason; }

void OfflineSeason::RefuseOutsideHours()
{
    // Refuses only while there is time left to count and the war is closed; with a remaining time
    // of zero the call passes.
    const auto [time, isOpen, deltaRound] = GuildwarUtil::GetGuildWarRemainTime();
    if (time != TimeSpan() && !isOpen)
        Refuse(ErrorCode::ERROR_GWAR_NOT_OPEN_TIME);
}

// ---- What the others do. A kingdom always fares alike in the same round. ----

namespace {
    struct Result {
        int place = 0;    // from 1, of eight. Below the third all are alike
        int64_t points = 0;
    };
    struct Standing {
        int64_t id = 0;
        int64_t points = 0, before = 0;                   // with the round that is on, and without it
        std::vector<int> places = std::vector<int>(3);    // how often it was first, second and third
    };
}

static double Draw(int64_t number, int season, int round)
{
    // Mixes the three numbers into a value from 0 up to but not including 1. The same input gives
    // the same value, which is why the others' results need not be stored; changing a constant
    // would change results of rounds already counted.
    uint64_t dice = uint64_t(number * 1009 + season * 31 + round) * 0x9E3779B97F4A7C15u;
    dice = (dice ^ (dice >> 30)) * 0xBF58476D1CE4E5B9u;
    dice = (dice ^ (dice >> 27)) * 0x94D049BB133111EBu;
    return double((dice ^ (dice >> 31)) >> 11) / double(1ull << 53);
}

static Result GetUsualResult(int64_t id, int season, int round)
{
    constexpr double leastForPlace[] = {0.75, 0.646, 0.567};    // each place is as frequent as the others
    // Half strength, half luck: kingdom 10'500 has strength 0.5, and with a draw of 0.5 its form
    // is 0.5. That is below the three limits, so find_if ends behind them and the place is 4, with
    // 47'000 * (0.5 + 0.5) = 47'000 points. Points lie between about 23'500 and 70'500.
    const double strength = 1 - double(id - firstId) / kingdoms, form = (strength + Draw(id, season, round)) / 2;
    const auto place = std::ranges::find_if(leastForPlace, [form](double least) { return form >= least; });
    return {int(place - leastForPlace) + 1, int64_t(double(usualPoints) * (0.5 + form))};
}

static int64_t GetPoints(const GuildwarTeamData& team) { return int64_t(GuildwarUtil::CalcTeamScore(team.resource.get())); }

// ---- The standing ----

static std::shared_ptr<GuildwarStatus> FindWar()
{
    // A settled war counts as none. Its round is already among the recorded ones and would
    // otherwise be added a second time.
    const auto war = IGuildwarManager::Get().gameStatus() ? IGuildwarManager::Get().GetGuildwarStatus() : nullptr;
    return war && !OfflineSeason::IsSettled(*war) ? war : nullptr;
}

static void AddRound(Standing& kingdom, const Result& result)
{
    // For finished rounds only: both sums move together, and they part when GetStanding adds the
    // running round to points alone.
    kingdom.before = kingdom.points += result.points;
    if (result.place <= int(kingdom.places.size()))
        kingdom.places[size_t(result.place - 1)]++;
}

// What the player has seen himself is what counts.
static Result GetResult(int64_t id, int season, const GuildwarRoundRanking& round)
{
    // A recorded team keeps its score and rank. Without a record the player's kingdom gets no
    // points and a place that counts for nothing, while the others get their drawn result.
    for (const auto& team : round.teamDataArray)
        if (team && team->guildUId == id)
            return {team->rank, team->score};
    return id < firstId ? Result{5, 0} : GetUsualResult(id, season, round.round);
}

static Standing GetStanding(int64_t id, const GuildwarStatus* war)
{
    Standing kingdom{.id = id};
    for (const GuildwarRoundRanking& round : Season().rounds)
        AddRound(kingdom, GetResult(id, Season().no, round));
    // Without a war at hand the opening time is computed, so the others' points go on growing
    // while the player stays away.
    const int64_t opening = war ? war->openTimeMS : GuildwarOfflineWar::GetOpening();
    const int round = OfflineSeason::GetRound();
    const bool isMissed = !war && round > 1;    // a day on which nobody looks at the war is no round
    // In these cases no round is running, and points stay equal to before.
    if (opening == Season().settledRound || round > OfflineSeason::ROUNDS || isMissed)
        return kingdom;
    if (war)
        for (const auto& team : war->teamDataArray)
            if (team && team->guildUId == id) {
                kingdom.points += GetPoints(*team);
                return kingdom;
            }
    // The part of the day since the opening, from 0 to 1: after six hours it is 0.25, and a
    // kingdom that will end with 60'000 points shows 15'000. For teams on the player's map the
    // real points above are used instead.
    const double day = std::clamp(double(ClockManager::serverTime() - opening) / DateUtil::DayInMillisec, 0., 1.);
    if (id >= firstId)
        kingdom.points += int64_t(double(GetUsualResult(id, Season().no, round).points) * day);
    else if (!war && id != 0)    // the player has not looked at it today: his kingdom's land brings about as much
        kingdom.points += int64_t(double(usualPoints) * day);
    return kingdom;
}

// The player's own comes last, so that it isn't first while nobody has points.
static std::vector<Standing> GetStandings()
{
    // Looked up once for all thousand standings. Callers rely on the order made here: the player's
    // kingdom is the one at back().
    const auto war = FindWar();
    std::vector<Standing> standings;
    for (int number = 0; number < kingdoms - 1; number++)
        standings.push_back(GetStanding(firstId + number, war.get()));
    standings.push_back(GetStanding(IGuildManager::Get().guildId(), war.get()));
    return standings;
}

// From 0. Who has as many points stands beside the others.
static int GetPlace(const std::vector<Standing>& standings, int64_t Standing::*points, int64_t own)
{
    // Counts those with strictly more: 50, 50 and 40 points give places 0, 0 and 2.
    return int(std::ranges::count_if(standings, [=](const Standing& each) { return each.*points > own; }));
}

static int FindTier(int place)
{
    const auto tiers = LeagueTierDB::Get().GetAllDefs();
    // Searched from the end of the table, and the first tier that admits the place wins, so the
    // table's order matters. A tier admits by number or by percentage: place 49 is the 50th of
    // 1000, that is 5 percent.
    for (size_t i = tiers.size(); i-- > 0;)
        if (place < tiers[i]->range_num || float(place + 1) * 100 / kingdoms <= tiers[i]->acc_range_rate)
            return tiers[i]->id;
    return 1;
}

// Other kingdoms share their few names; so do their people's kingdoms wherever else they are met.
std::vector<int64_t> OfflineSeason::GetMembers(int64_t kingdom)
{
    // Kingdom number 3 has the players 3, 1'011, 2'019, 3'027 and 4'035. Number 0 starts one step
    // later, at 1'008, and ends at 5'040, still within the people of OfflineOpponents. Numbers
    // reach 998 and so stay below the step, which keeps the members apart.
    constexpr int members = 5, apart = 1008;    // a multiple of the number of names, and nobody is in two kingdoms
    std::vector<int64_t> uids;
    if (kingdom == IGuildManager::Get().guildId())
        for (const auto& member : IGuildManager::Get().members())
            uids.push_back(member->uid);
    else if (const int64_t number = kingdom - firstId; number >= 0)
        for (int place = 0; place < members; place++)
            uids.push_back(number + apart * (place + (number == 0)));    // players count from 1
    return uids;
}

static GWarGuildRankingData TellStanding(const Standing& kingdom)
{
    constexpr int nations = 28;
    // Name, level, nation and badge follow from the number: number 100 has level 25 - 2 = 23 and
    // nation 1 + 100 % 28 = 17. Rank and tier are left to the caller, who knows the whole ranking.
    if (const int64_t number = kingdom.id - firstId; number >= 0) {
        const int64_t leader = OfflineSeason::GetMembers(kingdom.id).front();
        return {.guildUId = kingdom.id,
            .name = SampleGuilds::GetName(leader),
            .leaderName = OfflineOpponents::GetName(leader),
            .nationCode = 1 + int(number % nations),
            .lv = 25 - int(number / 50),
            .score = kingdom.points,
            .badgeUnits = {1 + int(number * 3 % 20), 1001 + int(number * 5 % 19), int(number % 10), int((number * 7 + 4) % 10)},
            .matchRecords = kingdom.places};
    }
    const GuildStatus& own = IGuildManager::Get().status();
    const auto leader = IGuildManager::Get().leader();
    return {.guildUId = kingdom.id,
        .name = IGuildManager::Get().guildName(),
        .leaderName = leader ? leader->name : "",
        .nationCode = own.nationId,
        .lv = own.lv,
        .score = kingdom.points,
        .badgeUnits = own.badgeUnits.size() == 4 ? own.badgeUnits : std::vector{1, 1001, 0, 1},
        .matchRecords = kingdom.places};
}

int OfflineSeason::GetRound() { return int(Season().rounds.size()) + 1; }

// Before the first round is over, the last season's holds.
static int GetTierOf(int placeBefore)
{
    if (!Season().rounds.empty())
        return FindTier(placeBefore);
    return Season().seasons.empty() ? 0 : Season().seasons.back().tier;
}

int OfflineSeason::GetTier()
{
    // Uses the points before the running round, so the tier holds still while a round is on.
    const auto standings = GetStandings();
    return GetTierOf(GetPlace(standings, &Standing::before, standings.back().before));
}

std::vector<GWarGuildRankingData> OfflineSeason::GetRanking()
{
    std::vector<Standing> standings = GetStandings();
    // Has to be read before sorting, as afterwards the last one is no longer the player's.
    const int64_t own = standings.back().id;
    std::ranges::stable_sort(standings, std::greater(), &Standing::before);
    std::map<int64_t, int> placesBefore;
    for (const Standing& kingdom : standings)
        placesBefore.emplace(kingdom.id, int(placesBefore.size()));
    // The second sort is stable as well: with equal points, whoever stood higher before the round
    // stays higher.
    std::ranges::stable_sort(standings, std::greater(), &Standing::points);
    std::vector<GWarGuildRankingData> ranking;
    for (const Standing& kingdom : standings) {
        GWarGuildRankingData& told = ranking.emplace_back(TellStanding(kingdom));
        told.rank = int(ranking.size()) - 1;
        // In the first round there is no earlier place, so the present one is used. The player's
        // tier then still comes from the last season, as GetTierOf sees to.
        told.lastRank = Season().rounds.empty() ? told.rank : placesBefore[kingdom.id];
        told.tier = kingdom.id == own ? GetTierOf(told.lastRank) : FindTier(told.lastRank);
    }
    return ranking;
}

GWarGuildRankingData OfflineSeason::GetOwn()
{
    const auto ranking = GetRanking();
    return *std::ranges::find(ranking, IGuildManager::Get().guildId(), &GWarGuildRankingData::guildUId);
}

GWarGuildRankingData OfflineSeason::GetLastChampion()
{
    // Before a season has ended here, a champion is worked out from the drawn results of the
    // season before, among the hundred strongest kingdoms; with equal points the lower id wins.
    if (Season().champion)
        return *Season().champion;
    constexpr int64_t contenders = 100;
    std::vector<Standing> standings;
    for (int64_t id = firstId; id < firstId + contenders; id++) {
        Standing& kingdom = standings.emplace_back(Standing{.id = id});
        for (int round = 1; round <= ROUNDS; round++)
            AddRound(kingdom, GetUsualResult(id, Season().no - 1, round));
    }
    GWarGuildRankingData champion = TellStanding(*std::ranges::max_element(standings, {}, &Standing::points));
    champion.tier = FindTier(0);
    return champion;
}

// ---- The kingdoms of a round ----

std::shared_ptr<GuildwarTeamData> OfflineSeason::Describe(const GWarGuildRankingData& kingdom)
{
    const auto team = std::make_shared<GuildwarTeamData>();
    team->guildUId = kingdom.guildUId;
    team->guildName = kingdom.name;
    team->leaderName = kingdom.leaderName;
    team->badgeUnits = kingdom.badgeUnits;
    team->nationId = kingdom.nationCode;
    team->tier = kingdom.tier;
    team->ranking = kingdom.rank;
    team->memberCnt = int(GetMembers(kingdom.guildUId).size());
    team->resource = std::make_shared<GuildwarResource>();
    // The score so far goes in as the starting total; FindKingdomsOfOtherMap replaces it with the
    // points of one round.
    team->resource->lastTotalPoint = float(kingdom.score);
    team->resource->addVictoryPnt = 1;
    return team;
}

void OfflineSeason::FollowKingdom(GuildwarTeamData& own)
{
    // Built from the id alone, so score, rank and tier in it are empty. That is why only name,
    // leader, badge, nation and member count are taken over, while the points won in the war stay
    // untouched.
    const auto now = Describe(TellStanding({.id = own.guildUId}));
    own.guildName = now->guildName;
    own.leaderName = now->leaderName;
    own.badgeUnits = now->badgeUnits;
    own.nationId = now->nationId;
    own.memberCnt = now->memberCnt;
    own.tower = IGuildManager::Get().status().towers;
}

std::vector<std::shared_ptr<GuildwarTeamData>> OfflineSeason::MakeRivals(int count)
{
    std::vector<GWarGuildRankingData> ranking = GetRanking();
    std::ranges::sort(ranking, {}, [](const auto& kingdom) -> int64_t {    // as they stood before this round
        return Season().rounds.empty() ? kingdom.guildUId : kingdom.lastRank;
    });
    const auto own = std::ranges::find(ranking, IGuildManager::Get().guildId(), &GWarGuildRankingData::guildUId);
    // Taken before the own entry is erased, which would make the iterator invalid.
    int place = int(own - ranking.begin());
    // The first round of a season goes by the place in the last one, and the very first season
    // starts at the bottom.
    if (Season().rounds.empty())    // nobody has points yet
        place = Season().seasons.empty() ? kingdoms : Season().seasons.back().rank;
    ranking.erase(own);
    std::vector<std::shared_ptr<GuildwarTeamData>> rivals;
    // A window around the player's place, pushed back inside the list at both ends: with 7 rivals,
    // place 500 takes 497 to 503, place 1 takes 0 to 6, and place 1000 takes 992 to 998. The count
    // must not exceed the number of other kingdoms.
    for (int i = std::clamp(place - count / 2, 0, int(ranking.size()) - count); int(rivals.size()) < count; i++)
        rivals.push_back(Describe(ranking[size_t(i)]));
    return rivals;
}

// They are the next in number behind one of the player's rivals, and have the points of this round.
std::vector<std::shared_ptr<GuildwarTeamData>> OfflineSeason::FindKingdomsOfOtherMap(const GuildwarStatus& war)
{
    constexpr size_t kingdomsOfRound = 8;
    const auto isHere = [&](int64_t id) {
        return std::ranges::any_of(war.teamDataArray, [id](const auto& team) { return team->guildUId == id; });
    };
    // Starts at the highest id on the map, or at the first kingdom if there is none above it.
    int64_t id = firstId;
    for (const auto& team : war.teamDataArray)
        id = std::max(id, team->guildUId);
    std::vector<std::shared_ptr<GuildwarTeamData>> others;
    for (const auto ranking = GetRanking(); others.size() + war.teamDataArray.size() < kingdomsOfRound;) {
        // Goes round within the 999 others: after 10'998 comes 10'000. Those on the player's map
        // are skipped until eight are together.
        id = firstId + (id - firstId + 1) % (kingdoms - 1);
        if (isHere(id))
            continue;
        const auto& team = others.emplace_back(Describe(*std::ranges::find(ranking, id, &GWarGuildRankingData::guildUId)));
        // The difference is this round alone. It depends on the round not being settled yet;
        // afterwards it would be 0.
        const Standing standing = GetStanding(id, &war);
        team->resource->lastTotalPoint = float(standing.points - standing.before);
    }
    return others;
}

// ---- The end of a round ----

static void EndSeason()
{
    OfflineWarSeason& season = Season();
    // Has to happen before the new season is added, because SendReward pays for the last one in
    // the list.
    if (OfflineSeason::CanTakeReward())    // he has not asked for that of the last one
        OfflineSeason::SendReward();
    // Ranking and champion are read while the rounds are still there and the season has its old
    // number; once these are cleared or raised, the standings would be those of the new season.
    const GWarGuildRankingData own = OfflineSeason::GetOwn();
    season.champion = std::make_shared<GWarGuildRankingData>(OfflineSeason::GetRanking().front());
    season.seasons.push_back({season.no, FindTier(own.rank), own.rank, int(own.score)});
    season.rounds.clear();
    season.lastFights = std::exchange(season.fights, 0);
    // CanTakeReward compares this with the time of the last reward. If the clock was set back to
    // 300 after a reward at 500, the end is 501, and the new reward can still be taken.
    season.endTime =
        std::max(ClockManager::serverTime(), OfflineBook::Get().seasonRewardTime + 1);    // its reward is another one
    season.no++;
}

// They can be taken only on the map, which the kingdom's hours may have closed long ago.
static void SendGiftsOfNations(const GuildwarStatus& war)
{
    // Gathers the rewards of finished quests that were not collected, and sends them merged in one
    // letter, or no letter if there are none.
    std::vector<std::vector<Reward>> left;
    for (const GuildwarDeplomacyStatus& nation : war.deplomacies)
        if (nation.nowQuestListStatus)
            for (const auto& quest : nation.nowQuestListStatus->quests)
                if (const auto* def = GwarDiplomacyQuestDB::Get().FindDef(quest->sheetId);
                    def && quest->state == QuestState::RESOLVED)
                    left.push_back(def->rewards());
    if (!left.empty())
        OfflineMails::Send("견본우편_민족", RewardUtil::MergeRewards(left));
}

// The opening time serves as the name of a round.
bool OfflineSeason::IsSettled(const GuildwarStatus& war) { return Season().settledRound == war.openTimeMS; }

void OfflineSeason::EndRound(const GuildwarStatus& war)
{
    OfflineWarSeason& season = Season();
    // Makes a second call for the same war harmless, with no letters or round added twice.
    if (IsSettled(war))
        return;
    SendGiftsOfNations(war);
    GuildwarRoundRanking round{.round = GetRound()};
    auto teams = war.teamDataArray;
    // Fills the round up to eight kingdoms. This must come before settledRound is set below, or
    // the added ones would have no points.
    std::ranges::copy(FindKingdomsOfOtherMap(war), std::back_inserter(teams));
    for (const auto& team : teams)
        round.teamDataArray.push_back(std::make_shared<GWarGuildRankingData>(GWarGuildRankingData{.guildUId = team->guildUId,
            .tier = team->tier,
            .name = team->guildName,
            .leaderName = team->leaderName,
            .nationCode = team->nationId,
            .score = GetPoints(*team),
            .badgeUnits = team->badgeUnits}));
    std::ranges::stable_sort(round.teamDataArray, std::greater(), [](const auto& team) { return team->score; });
    for (int place = 1; const auto& team : round.teamDataArray) {
        team->rank = place++;
        const GwarRankingRewardDef* reward = GwarRankingRewardDB::Get().FindDef(team->rank);
        // The player's kingdom is rewarded for its place only if he fought today, so the counter
        // may be reset only after this loop.
        if (team->guildUId == IGuildManager::Get().guildId() && season.todayFights > 0 && reward)
            OfflineMails::Send("견본우편_정복전_라운드", reward->rewards());
    }
    // Done after the ranks are given, so only the order of the list changes: first the teams of
    // the player's map, then the others, each group still sorted by rank.
    std::ranges::stable_partition(round.teamDataArray, [&](const auto& team) {    // the records show whom he has met
        return std::ranges::count(war.teamDataArray, team->guildUId, &GuildwarTeamData::guildUId) > 0;
    });
    // The mark and the recorded round belong together: from here on the round counts as past, and
    // EndSeason below needs both to find the final standings.
    season.settledRound = war.openTimeMS;
    season.rounds.push_back(std::move(round));
    season.todayFights = 0;
    season.logs.clear();
    season.governedSpots.clear();
    if (season.rounds.size() >= ROUNDS)
        EndSeason();
}

void OfflineSeason::CountFight()
{
    // Two counters, as they are reset at different times: the first decides on the round's reward,
    // the second on the season's.
    Season().todayFights++;
    Season().fights++;
}

// ---- The season's reward ----

bool OfflineSeason::CanTakeReward()
{
    // Needs a fight in the season that ended, and an end later than the last reward; 0 means that
    // none was taken so far.
    const int64_t taken = OfflineBook::Get().seasonRewardTime;
    return Season().lastFights > 0 && !Season().seasons.empty() && (taken == 0 || taken < Season().endTime);
}

void OfflineSeason::SendReward()
{
    const LeagueTierDef& tier = LeagueTierDB::Get().GetDef(Season().seasons.back().tier);
    // At least the season's end, so CanTakeReward says no afterwards even if the clock was set
    // back. The list of seasons must not be empty here.
    OfflineBook::Get().seasonRewardTime =
        std::max(ClockManager::serverTime(), Season().endTime);    // once, whatever the clock says
    OfflineMails::Send("견본우편_정복전", tier.GetRewardsByMonth(ClockManager::Get().clientDateTime().GetMonth()));
}
