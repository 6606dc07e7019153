/*
 * Answers the guild war requests from the offline book, the managers and random draws instead of a
 * server. The status request is the root: if no war is on, it builds one in BeginWar, where teams
 * come first, then spots, diplomacy and finally the player's stores, each step using the ones
 * before. Rankings and season pages are derived from OfflineSeason at each request. The season
 * record in OfflineBook is shared state: AddForOffline writes its logs and NetGwarLog reads them
 * back in pages.
 */
#include "DB/GuildwarSpotDB.h"
#include "DB/GwarDiplomacyQuestDB.h"
#include "DB/GwarMapInfo.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Math/Random.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Framework/Time/PastTime.h"
#include "Logic/Guildwar/DiplomacyDefinitions.h"
#include "Logic/Guildwar/GuildwarDiplomacyClock.h"
#include "Logic/Guildwar/GuildwarOfflineWar.h"
#include "Logic/Guildwar/SpotGrossPnt.h"
#include "Logic/Option/OfflineBook.h"
#include "Ports/IGuildManager.h"
#include "Ports/IGuildwarManager.h"
#include "Ports/IPlayerManager.h"
#include "Protocol/GuildwarActionCommands.h"
#include "Protocol/GuildwarCommands.h"
#include "Protocol/OfflineGarrison.h"
#include "Protocol/OfflineOpponents.h"
#include "Protocol/OfflineSeason.h"

#include <algorithm>

// What the guild war looks like without a server: four guilds, each with the land around its base.

static int Between(int first, int last) { return first + Random::Below(last - first + 1); }

// ---- Teams ----

static std::vector<std::shared_ptr<GuildwarTeamData>> MakeTeams(const GwarMapInfo& map, int myTeamIdx)
{
    // The map tells the number of teams: bases are numbered from 0 without gaps, and the first
    // number without a base yields a negative x. With bases 0 to 3, the loop stops at 4.
    int teamCnt = 0;
    while (map.GetBasePosition(teamCnt).x >= 0)
        teamCnt++;
    // A team number beyond the bases means that the player has no team here, so rivals fill every
    // place. Otherwise one rival fewer is made and the own guild goes in at its number, which
    // keeps the position in the list equal to the team number. With four bases and team 2, three
    // rivals are made and the own guild becomes the third entry.
    const bool takesPart = myTeamIdx < teamCnt;
    auto teams = OfflineSeason::MakeRivals(takesPart ? teamCnt - 1 : teamCnt);
    if (takesPart)
        teams.insert(teams.begin() + myTeamIdx, OfflineSeason::Describe(OfflineSeason::GetOwn()));
    for (const auto& team : teams) {
        team->resource->lastTotalPoint = 0;
        team->resource->lastUpdateTime_Resource = ClockManager::serverTime();
    }
    return teams;
}

// ---- Spots ----

// The land between the guilds belongs to nobody, and some outlying spots have been taken by a neighbour.
static int DrawOccupier(const GwarMapInfo& map, int x, int y, int teamCnt)
{
    // Distances stay squared, so no root is needed. The search starts at 26, which lets a base
    // exactly 5 tiles away (25) still count, while anything farther leaves the spot at -1,
    // nobody's. As only a smaller distance replaces the nearest, the lower team number wins a tie.
    constexpr int reach = 5, strays = 8;
    int nearest = -1, shortest = reach * reach + 1;
    for (int team = 0; team < teamCnt; team++) {
        const IntPoint2 base = map.GetBasePosition(team);
        const int distance = (base.x - x) * (base.x - x) + (base.y - y) * (base.y - y);
        if (distance < shortest) {
            shortest = distance;
            nearest = team;
        }
    }
    // Spots within two tiles of the nearest base (squared distance up to 4) are never strays.
    // Farther out one in eight is drawn anew among all teams, the nearest included, so with four
    // teams about one in eleven really changes hands.
    const bool isStray = nearest >= 0 && shortest > 4 && Random::Below(strays) == 0;
    return isStray ? Random::Below(teamCnt) : nearest;
}

static std::shared_ptr<GuildwarSpotData> MakeSpot(const GwarMapInfo& map, int x, int y, int teamCnt)
{
    const GwarTileAttrib& tile = map.tileAttribs[map.GetTileIdx(x, y)];
    const auto spot = std::make_shared<GuildwarSpotData>();
    spot->x = x;
    spot->y = y;
    spot->occuTeam = -1;
    // A tile that is no spot still yields an entry with its coordinates, so the list keeps one
    // entry for each tile.
    if (!tile.IsSpot())
        return spot;
    const GuildwarSpotDef& def = tile.spotDef();
    // One entry for each team, in the order of team numbers; the battle case below finds the
    // attacker's entry by that index.
    for (int team = 0; team < teamCnt; team++)
        spot->hps.emplace_back(team, def.hp);
    spot->attackSiegeIds.assign(teamCnt, 0);
    spot->nominatedChars.resize(4);
    spot->stability = float(Between(-1, 3));
    // Bases and portals have a fixed owner from the map. Monster spots match no branch and stay at
    // -1; all the rest get a drawn occupier.
    if (tile.IsBase()) {
        spot->occuTeam = tile.teamIdx;
        spot->fightTeams = {tile.teamIdx};
        spot->fightTeamNums = {2};
    } else if (def.category == GwarSpotCategory::Potal) {
        spot->occuTeam = tile.potalTeamIdx;
    } else if (def.category != GwarSpotCategory::Monster) {
        spot->occuTeam = DrawOccupier(map, x, y, teamCnt);
        // Six of seven ground spots are left without garrison or battle, though they keep their
        // occupier. Other categories are never left empty this way.
        const bool isEmpty = def.category == GwarSpotCategory::Ground && Random::Below(7) != 0;
        if (spot->occuTeam < 0 || isEmpty)
            return spot;
        // Three of four remaining spots get 1 to 12 standing there; the fourth is shown in the
        // middle of a battle.
        if (Random::Below(4) != 0)
            spot->standCnt = Between(1, 12);
        else {
            // The attacker is the team with the next number, going round at the end: with four
            // teams, team 3 is attacked by team 0.
            const int attacker = (spot->occuTeam + 1) % teamCnt;
            spot->state = GuildwarSpotState::Battle;
            spot->fightTeams = {spot->occuTeam, attacker};
            // Runs parallel to fightTeams: two fighters for each side.
            spot->fightTeamNums = {2, 2};
            // Between three and nine tenths of the full value: 300 to 900 for a spot with 1000.
            // Only the attacker's entry changes.
            spot->hps[size_t(attacker)].newHp = def.hp / 10 * Between(3, 9);
        }
    }
    return spot;
}

// ---- Diplomacy ----

// Four nations with likes and dislikes, and the quests of the table taken in turn.
static std::vector<GuildwarDeplomacyStatus> MakeDeplomacies(int teamCnt)
{
    constexpr int periods = 48;
    std::vector<GuildwarDeplomacyStatus> deplomacies(DiplomacyDefinitions::NATIONS);
    for (GuildwarDeplomacyStatus& nation : deplomacies) {
        nation.nowQuestListStatus = std::make_shared<QuestListStatus>();
        nation.quests.resize(periods);
        // Both lists are indexed by team number, and each agreement follows from the points drawn
        // just before it.
        for (int team = 0; team < teamCnt; team++) {
            nation.friendlyPnts.push_back(Between(-400, 400));
            nation.agreements.push_back(DiplomacyDefinitions::PredictAgreement(nation.friendlyPnts.back()));
        }
    }
    // Quests are dealt out in turn: with four nations the first and the fifth both go to nation 0.
    // Each quest is entered as a going one in the nation's current list and also in all of its
    // periods, so every period offers the same quests.
    for (size_t i = 0; const GwarDiplomacyQuestDef* def : GwarDiplomacyQuestDB::Get().GetAllDefs()) {
        GuildwarDeplomacyStatus& nation = deplomacies[i++ % deplomacies.size()];
        nation.nowQuestListStatus->quests.push_back(std::make_shared<Quest>(def->id, QuestState::GOING, def->value, 0));
        for (auto& ofPeriod : nation.quests)
            ofPeriod.push_back({def->id, def->value});
    }
    return deplomacies;
}

// ---- The replies ----

static std::shared_ptr<GuildwarStatus> BeginWar(const GwarMapInfo& map)
{
    const auto status = std::make_shared<GuildwarStatus>();
    // Both names refer to one object, so what is set through player below is set in the status as
    // well.
    const auto player = status->playerData = std::make_shared<GwarPlayerData>();
    player->teamIdx = DeveloperConfig::Get().misc.guildwarTeamIdx;
    player->friendlyPnt = 60;
    player->lastWeaponTime.assign(GwarConst::NumOfActiveTechs, 0);
    const IntPoint2 base = map.GetBasePosition(player->teamIdx);
    // A team without a base has a negative position; the player is then put at 0.
    player->x = std::max(0, base.x);
    player->y = std::max(0, base.y);

    status->openTimeMS = GuildwarOfflineWar::GetOpening();
    // Derived from the opening time, which therefore has to be set first.
    status->deplomacySeq = DiplomacyAgreementTime::CalcAgreementStep(status->openTimeMS);
    status->monsterRegenTimeMS = status->potalMobRegenTimeMS = ClockManager::serverTime();
    status->teamDataArray = MakeTeams(map, player->teamIdx);
    const int teamCnt = int(status->teamDataArray.size());
    // Row by row, so the tile at x, y lands at index y * xTiles + x: on a map 10 wide, x 3 and y 2
    // give 23.
    for (int y = 0; y < map.yTiles; y++)
        for (int x = 0; x < map.xTiles; x++)
            status->spotDataArray.push_back(MakeSpot(map, x, y, teamCnt));
    status->deplomacies = MakeDeplomacies(teamCnt);
    // A player without a team has no entry in teamDataArray, so there are no stores to fill.
    if (player->teamIdx >= teamCnt)
        return status;
    GuildwarResource& stores = *status->teamDataArray[size_t(player->teamIdx)]->resource;
    // Needs the finished spots, since the yield is reckoned from the land. The maxima copied below
    // are read from the stores after this call.
    SpotGrossPnt::Calc(player->teamIdx, status->spotDataArray, map).WriteTo(stores, *player);
    player->lastSupply = stores.maxSupply;    // full
    player->lastMana = stores.maxMana;
    player->lastTechPnt = stores.maxTechPnt;
    return status;
}

// The war that is on, with what the pages of the season tell besides.
static std::shared_ptr<GuildwarStatus> DescribeToLobby(const GuildwarStatus& war)
{
    // A copy, so the kingdoms appended below do not become teams of the running war. Whatever the
    // status holds through shared pointers is still shared with it.
    const auto status = std::make_shared<GuildwarStatus>(war);
    const OfflineWarSeason& season = OfflineBook::Get().warSeason;
    status->prevSeasonBestTeamData = OfflineSeason::Describe(OfflineSeason::GetLastChampion());
    status->currSeasonBestTeamData = OfflineSeason::Describe(OfflineSeason::GetRanking().front());
    status->canGetReward = OfflineSeason::CanTakeReward();
    status->todayBattleCnt = season.todayFights;
    status->seasonBattleCnt = season.fights;
    status->prevBattleCnt = season.lastFights;
    // Without a finished season the rank is -1, because 0 is already the first place.
    status->prevRanking = season.seasons.empty() ? -1 : season.seasons.back().rank;
    status->prevTier = season.seasons.empty() ? 0 : season.seasons.back().tier;
    // Appended behind the war's own teams, whose indices therefore still match their team numbers.
    std::ranges::copy(OfflineSeason::FindKingdomsOfOtherMap(war), std::back_inserter(status->teamDataArray));
    return status;
}

void NetGetGuildwarStatus::DoRequestOffline()
{
    constexpr int usualMap = 2;
    IGuildwarManager& war = IGuildwarManager::Get();
    // Comes before the question whether a war is on, so the answer rests on the state after this
    // call.
    war.GoOnForOffline();
    // The opening hours bind only the player who enters; the lobby may ask at any time.
    if (_usage == UsageType::GuildwarPlay)
        OfflineSeason::RefuseOutsideHours();
    // The game status is tested first because the war's status is dereferenced right after.
    const bool isOn = war.gameStatus() && GuildwarOfflineWar::IsOn(*war.GetGuildwarStatus());
    if (!isOn) {
        const int mapId = _mapId == -1 ? usualMap : _mapId;
        _mapForOffline = GwarMapInfo::Load(mapId);
        war.ClearContent();
        // The lobby needs this Init, as its HandleResult does not call one. For GuildwarPlay
        // HandleResult calls Init again with the same status and the map kept in _mapForOffline.
        war.Init(mapId, BeginWar(*_mapForOffline), _mapForOffline);
        war.GoOnForOffline();
    }
    result.mapId = war.mapId();
    result.curSeason = OfflineBook::Get().warSeason.no;
    result.curRound = OfflineSeason::GetRound();
    result.maxRound = OfflineSeason::ROUNDS;
    // The lobby gets an extended copy, while the player who enters a new war gets the very object
    // that the manager holds.
    if (_usage == UsageType::LobbyUI)
        result.guildwarStatus = DescribeToLobby(*war.GetGuildwarStatus());
    else if (!isOn)    // else it goes on as the player left it
        result.guildwarStatus = war.GetGuildwarStatus();
}

void NetGetGuildwarSpotStatus::DoRequestOffline()
{
    result.detailData = IGuildwarManager::Get().GetSpotDetailStatusForOffline(param.x, param.y);
}

void NetGetSpotEnemyInfo::DoRequestOffline() { result.player = std::make_shared<ArenaEnemy>(OfflineGarrison::Find(param.uid)); }

// ---- The season ----

void NetGetGuildwarSeasonStatus::DoRequestOffline()
{
    IGuildwarManager::Get().GoOnForOffline();
    const OfflineWarSeason& season = OfflineBook::Get().warSeason;
    result.season = season.no;
    result.round = OfflineSeason::GetRound();
    // The rows are copied into new objects, so the reply is a snapshot that later changes to the
    // season do not touch.
    result.status = std::make_shared<GuildwarSeasonStatus>(
        GuildwarSeasonStatus{.prevSeasonBestTeamData = std::make_shared<GWarGuildRankingData>(OfflineSeason::GetLastChampion()),
            .currSeasonBestTeamData = std::make_shared<GWarGuildRankingData>(OfflineSeason::GetRanking().front()),
            .myRanking = std::make_shared<GWarGuildRankingData>(OfflineSeason::GetOwn()),
            .seasonRanking = season.seasons,
            .roundRanking = season.rounds});
}

// A nation has the points of all its kingdoms.
static std::vector<GWarGuildRankingData> RankNations(const std::vector<GWarGuildRankingData>& kingdoms)
{
    std::vector<GWarGuildRankingData> nations;
    for (const GWarGuildRankingData& kingdom : kingdoms) {
        // A nation gets its row when its first kingdom turns up and takes that kingdom's tier. The
        // result of insert is kept because growing the vector invalidates the old iterator.
        auto nation = std::ranges::find(nations, kingdom.nationCode, &GWarGuildRankingData::nationCode);
        if (nation == nations.end())
            nation = nations.insert(nation, {.tier = kingdom.tier, .nationCode = kingdom.nationCode, .matchRecords = {0, 0, 0}});
        nation->score += kingdom.score;
        // The row starts with three records, so each kingdom has to bring at least three.
        for (size_t i = 0; i < nation->matchRecords.size(); i++)
            nation->matchRecords[i] += kingdom.matchRecords[i];
    }
    // Highest score first; nations with equal scores stay in the order in which they turned up.
    // Kingdoms A 500, B 400 and B 300 become B 700, then A 500.
    std::ranges::stable_sort(nations, std::greater(), &GWarGuildRankingData::score);
    return nations;
}

static void Number(std::vector<GWarGuildRankingData>& ranking)
{
    // Ranks count from 0, and lastRank gets the same value, so a renumbered row shows no rise or
    // fall.
    for (int rank = 0; GWarGuildRankingData & row : ranking)
        row.rank = row.lastRank = rank++;
}

void NetGetGwarGuildRanking::DoRequestOffline()
{
    IGuildwarManager::Get().GoOnForOffline();
    std::vector<GWarGuildRankingData> ranking = OfflineSeason::GetRanking();
    const GWarGuildRankingData own = OfflineSeason::GetOwn();
    // The two nation rankings are renumbered, while the global one of guilds keeps the ranks that
    // it came with.
    if (param.type == int(GWarRankType::GLOBAL_NATION))
        Number(ranking = RankNations(ranking));
    else if (param.type == int(GWarRankType::GUILD_IN_NATION)) {
        // Erasing keeps the order, so the new numbers are the places within the nation.
        std::erase_if(ranking, [&](const auto& kingdom) { return kingdom.nationCode != own.nationCode; });
        Number(ranking);
    }
    // Rows of nations are sums without a guild uid, so the own one is found by its nation. The
    // search runs over the whole ranking, before the requested places are cut out.
    const auto mine = std::ranges::find_if(ranking, [&](const auto& row) {
        return param.type == int(GWarRankType::GLOBAL_NATION) ? row.nationCode == own.nationCode : row.guildUId == own.guildUId;
    });
    if (mine != ranking.end())
        result.myRanking = std::make_shared<GWarGuildRankingData>(*mine);
    // Both ends are clamped to the ranking: places 95 to 115 of 100 rows yield the last five, and
    // a range beyond the end yields none.
    const int end = std::min(param.endRanking, int(ranking.size()));
    for (int rank = std::max(0, param.beginRanking); rank < end; rank++)
        result.guildRankings.push_back(ranking[size_t(rank)]);
}

void NetGetMyGwarGuildRanking::DoRequestOffline()
{
    IGuildwarManager::Get().GoOnForOffline();
    const auto ranking = OfflineSeason::GetRanking();
    const int64_t ownId = IGuildManager::Get().guildId();
    // An unknown guild falls back on the player's own, which has to be in the ranking, as the
    // iterator is dereferenced below.
    auto kingdom = std::ranges::find(ranking, param.findGuildUId, &GWarGuildRankingData::guildUId);
    if (kingdom == ranking.end())
        kingdom = std::ranges::find(ranking, ownId, &GWarGuildRankingData::guildUId);
    result.myRanking = std::make_shared<GWarGuildRankingData>(*kingdom);
    // Counts the rows of the same nation above this one. With nations A, B, A, A the last guild
    // gets 2, the third place counted from 0.
    result.guildRankingInNation = int(
        std::count_if(ranking.begin(), kingdom, [&](const auto& better) { return better.nationCode == kingdom->nationCode; }));
    const bool isOwn = kingdom->guildUId == ownId;
    result.tendency = isOwn ? IGuildManager::Get().setting().tendency : GuildTendencyType::WAR;
    // Other guilds get a founding month from their uid, so it is the same at each request: uid 26
    // gives 26 % 12 + 1 = 3, the first of March.
    result.createTime = isOwn ? IGuildManager::Get().status().createTime
                              : DateTime::Of(2025, int(kingdom->guildUId % 12) + 1, 1).GetMilliseconds();

    const std::vector<int64_t> members = OfflineSeason::GetMembers(kingdom->guildUId);
    // The guild's score is split into 1 + 2 + ... + count shares, of which member i gets count -
    // i. Four members make 10 shares, so a score of 1000 becomes 400, 300, 200 and 100. Without
    // members the loop does not run, and nothing is divided by zero.
    const int count = int(members.size()), shares = count * (count + 1) / 2;
    const PlayerStatus& self = IPlayerManager::Get().GetPlayerData();
    for (int i = 0; i < count; i++) {    // each has won more than the next one
        const int64_t uid = members[size_t(i)];
        result.guildMembers.push_back({.rank = i,
            .name = OfflineOpponents::GetName(uid),
            .lv = uid == self.playerNo ? self.lv : OfflineOpponents::GetLevel(uid),
            .attendCount = OfflineSeason::GetRound(),
            .score = kingdom->score * (count - i) / shares});
    }
    // Matched by name, so the leader is found only if the ranking and the member list spell it
    // alike; otherwise guildLeader stays null.
    const auto leader = std::ranges::find(result.guildMembers, kingdom->leaderName, &GWarMemberRankingData::name);
    if (leader != result.guildMembers.end())
        result.guildLeader = std::make_shared<GWarMemberRankingData>(*leader);
}

// ---- The history of the round ----

GuildwarLog NetGwarLog::AddForOffline(GuildwarLog log, int64_t time)
{
    constexpr size_t most = 200;
    std::vector<GuildwarLog>& logs = OfflineBook::Get().warSeason.logs;
    // Counts on from the newest log, so numbers keep rising after old logs are dropped. They begin
    // at 1 because 0 as lastId means that the client has none.
    log.uid = logs.empty() ? 1 : logs.back().uid + 1;
    // Times never run backwards in the list: a deed from before the newest log is given that log's
    // time.
    log.time = logs.empty() ? time : std::max(time, ToPast(logs.back().time));    // during his fights the others' deeds wait
    // The oldest log makes room before the new one is added, which holds the list at 200.
    if (logs.size() >= most)
        logs.erase(logs.begin());
    return logs.emplace_back(std::move(log));
}

void NetGwarLog::DoRequestOffline()
{
    constexpr size_t page = 20;
    const std::vector<GuildwarLog>& logs = OfflineBook::Get().warSeason.logs;
    const auto isWanted = [wanted = param.logType](int type) {    // who asks for alliances wants all of diplomacy
        return wanted == GWarLogType::None || type == wanted
            || (wanted == GWarLogType::Alliance && type == GWarLogType::Hostility);
    };
    // Walks from the newest log to the oldest until the page is full; inserting at the front
    // leaves the page in rising order. The index is tested before it is lowered, so the unsigned
    // count ends properly after 0. With logs 1 to 50 of a wanted type, lastId 0 yields 31 to 50,
    // and lastId 31 then yields 11 to 30.
    for (size_t i = logs.size(); i-- > 0 && result.logs.size() < page;)
        if ((param.lastId == 0 || logs[i].uid < param.lastId) && isWanted(logs[i].logType))
            result.logs.insert(result.logs.begin(), logs[i]);
}
