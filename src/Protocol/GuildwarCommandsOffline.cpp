#include "DB/CharacterDB.h"
#include "DB/GuildwarSpotDB.h"
#include "DB/GwarDiplomacyQuestDB.h"
#include "DB/GwarMapInfo.h"
#include "DB/I18N.h"
#include "Framework/Math/Random.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Framework/Text/Format.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Guild/SampleGuilds.h"
#include "Logic/Guildwar/DiplomacyDefinitions.h"
#include "Logic/Guildwar/GuildwarOfflineWar.h"
#include "Logic/Guildwar/SpotGrossPnt.h"
#include "Logic/Option/OfflineBook.h"
#include "Ports/IGuildManager.h"
#include "Ports/IGuildwarManager.h"
#include "Protocol/GuildwarActionCommands.h"
#include "Protocol/GuildwarCommands.h"
#include "Protocol/OfflineOpponents.h"

#include <algorithm>

// What the guild war looks like without a server: four guilds, each with the land around its base.

// The ranked guilds and those of the player's war have numbers of their own.
static constexpr int firstRankedId = 30, firstRivalId = 900;

static int Between(int first, int last) { return first + Random::Below(last - first + 1); }

// A guild looks the same whenever it is seen.
static int GetTier(int guildNo) { return 1 + guildNo * 7 % 19; }
static std::vector<int> GetBadge(int guildNo)
{
    return {1 + guildNo * 3 % 20, 1001 + guildNo * 5 % 19, guildNo % 10, (guildNo * 7 + 4) % 10};
}

// ---- Teams ----

static std::shared_ptr<GuildwarTeamData> MakeTeam(std::string name, std::string leader, int nationId, int tier, int memberCnt)
{
    const auto team = std::make_shared<GuildwarTeamData>();
    team->guildName = std::move(name);
    team->leaderName = std::move(leader);
    team->nationId = nationId;
    team->tier = tier;
    team->memberCnt = memberCnt;
    team->ranking = Between(0, 99);
    team->badgeUnits = GetBadge(nationId);
    team->resource = std::make_shared<GuildwarResource>();
    team->resource->addVictoryPnt = 1;
    team->resource->totalStability = 33;
    team->resource->lastUpdateTime_Resource = ClockManager::serverTime();
    return team;
}

static std::shared_ptr<GuildwarTeamData> MakeSampleTeam(int idx)
{
    static constexpr int nations[] = {1, 3, 10, 14};
    const auto team = MakeTeam(
        SampleGuilds::GetName(idx), OfflineOpponents::GetName(idx), nations[size_t(idx) % std::size(nations)], GetTier(idx), 3);
    team->badgeUnits = GetBadge(idx);
    team->guildUId = firstRivalId + idx;
    team->resource->lastTotalPoint = float(idx + 100);
    return team;
}

static std::vector<std::shared_ptr<GuildwarTeamData>> MakeTeams(const GwarMapInfo& map, int myTeamIdx)
{
    std::vector<std::shared_ptr<GuildwarTeamData>> teams;
    for (int i = 0; map.GetBasePosition(i).x >= 0; i++)
        teams.push_back(MakeSampleTeam(i));
    if (myTeamIdx >= int(teams.size()))
        return teams;
    GuildwarTeamData& mine = *teams[myTeamIdx];
    const int64_t now = ClockManager::serverTime();
    mine.mobBuffs = {
        {.teamIdx = myTeamIdx, .techId = 13, .lastTime = now}, {.teamIdx = myTeamIdx, .techId = 14, .lastTime = now}};
    if (IGuildManager::Get().isJoined()) {
        mine.guildUId = IGuildManager::Get().guildId();
        mine.guildName = IGuildManager::Get().guildName();
        mine.tier = OfflineBook::lastSeasonTier;    // not another one at each look
        for (const auto& member : IGuildManager::Get().members())
            if (member->job == GuildJobType::LEADER)
                mine.leaderName = member->name;
        if (const auto& badge = IGuildManager::Get().status().badgeUnits; badge.size() == 4)
            mine.badgeUnits = badge;
        mine.tower = IGuildManager::Get().status().towers;
    }
    return teams;
}

// ---- Spots ----

// The land between the guilds belongs to nobody, and some outlying spots have been taken by a neighbour.
static int DrawOccupier(const GwarMapInfo& map, int x, int y, int teamCnt)
{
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
    if (!tile.IsSpot())
        return spot;
    const GuildwarSpotDef& def = tile.spotDef();
    for (int team = 0; team < teamCnt; team++)
        spot->hps.emplace_back(team, def.hp);
    spot->attackSiegeIds.assign(teamCnt, 0);
    spot->nominatedChars.resize(4);
    spot->stability = float(Between(-1, 3));
    if (tile.IsBase()) {
        spot->occuTeam = tile.teamIdx;
        spot->fightTeams = {tile.teamIdx};
        spot->fightTeamNums = {2};
    } else if (def.category == GwarSpotCategory::Potal) {
        spot->occuTeam = tile.potalTeamIdx;
    } else if (def.category != GwarSpotCategory::Monster) {
        spot->occuTeam = DrawOccupier(map, x, y, teamCnt);
        const bool isEmpty = def.category == GwarSpotCategory::Ground && Random::Below(7) != 0;
        if (spot->occuTeam < 0 || isEmpty)
            return spot;
        if (Random::Below(4) != 0)
            spot->standCnt = Between(1, 12);
        else {
            const int attacker = (spot->occuTeam + 1) % teamCnt;
            spot->state = GuildwarSpotState::Battle;
            spot->fightTeams = {spot->occuTeam, attacker};
            spot->fightTeamNums = {2, 2};
            spot->hps[size_t(attacker)].newHp = def.hp / 10 * Between(3, 9);
        }
    }
    return spot;
}

// ---- Diplomacy ----

// Four nations with likes and dislikes, and the quests of the table taken in turn. The first two have a reward ready for whoever
// never took one.
static std::vector<GuildwarDeplomacyStatus> MakeDeplomacies(int teamCnt)
{
    constexpr int periods = 48;
    std::vector<GuildwarDeplomacyStatus> deplomacies(DiplomacyDefinitions::NATIONS);
    for (GuildwarDeplomacyStatus& nation : deplomacies) {
        nation.nowQuestListStatus = std::make_shared<QuestListStatus>();
        nation.quests.resize(periods);
        for (int team = 0; team < teamCnt; team++) {
            nation.friendlyPnts.push_back(Between(-400, 400));
            nation.agreements.push_back(DiplomacyDefinitions::PredictAgreement(nation.friendlyPnts.back()));
        }
    }
    for (size_t i = 0; const GwarDiplomacyQuestDef* def : GwarDiplomacyQuestDB::Get().GetAllDefs()) {
        GuildwarDeplomacyStatus& nation = deplomacies[i % deplomacies.size()];
        const bool isDone = i++ < 2 && !OfflineBook::Get().hasWarGifts;
        nation.nowQuestListStatus->quests.push_back(std::make_shared<Quest>(
            def->id, isDone ? QuestState::RESOLVED : QuestState::GOING, def->value, isDone ? def->value : 0));
        for (auto& ofPeriod : nation.quests)
            ofPeriod.push_back({def->id, def->value});
    }
    return deplomacies;
}

// ---- The replies ----

void NetGetGuildwarStatus::DoRequestOffline()
{
    constexpr int usualMap = 2;
    const IGuildwarManager& war = IGuildwarManager::Get();
    if (_usage == UsageType::GuildwarPlay && war.gameStatus() && GuildwarOfflineWar::IsOn(*war.GetGuildwarStatus()))
        return;    // it goes on as the player left it
    result.mapId = _mapId == -1 ? usualMap : _mapId;
    result.curSeason = 1;
    result.curRound = 1;
    result.maxRound = 10;
    _mapForOffline = GwarMapInfo::Load(result.mapId);
    const GwarMapInfo& map = *_mapForOffline;

    const auto status = result.guildwarStatus = std::make_shared<GuildwarStatus>();
    const auto player = status->playerData = std::make_shared<GwarPlayerData>();
    player->teamIdx = DeveloperConfig::Get().misc.guildwarTeamIdx;
    player->friendlyPnt = 60;
    player->lastWeaponTime.assign(GwarConst::NumOfActiveTechs, 0);
    const IntPoint2 base = map.GetBasePosition(player->teamIdx);
    player->x = std::max(0, base.x);
    player->y = std::max(0, base.y);

    status->openTimeMS = status->monsterRegenTimeMS = status->potalMobRegenTimeMS = ClockManager::serverTime();
    status->teamDataArray = MakeTeams(map, player->teamIdx);
    status->prevSeasonBestTeamData = MakeTeam(Tr("이전 최고 길드"), Tr("이전 최고 길드 리더"), 1, 2, 3);
    status->currSeasonBestTeamData = MakeTeam(Tr("현재 최고 길드"), Tr("현재 최고 길드 리더"), 3, 3, 10);
    status->canGetReward = OfflineBook::CanTakeSeasonReward();
    status->todayBattleCnt = status->seasonBattleCnt = status->prevBattleCnt = 1;
    status->prevRanking = 41;
    status->prevTier = OfflineBook::lastSeasonTier;
    const int teamCnt = int(status->teamDataArray.size());
    for (int y = 0; y < map.yTiles; y++)
        for (int x = 0; x < map.xTiles; x++)
            status->spotDataArray.push_back(MakeSpot(map, x, y, teamCnt));
    status->deplomacies = MakeDeplomacies(teamCnt);
    constexpr int guildsOfRound = 8;    // those without a base on this map meet on another one
    for (int i = teamCnt; _usage == UsageType::LobbyUI && i < guildsOfRound; i++)
        status->teamDataArray.push_back(MakeSampleTeam(i));
    if (player->teamIdx >= teamCnt)
        return;
    for (int team = 0; team < teamCnt; team++)
        SpotGrossPnt::Calc(team, status->spotDataArray, map).WriteTo(*status->teamDataArray[size_t(team)]->resource, *player);
    const GuildwarResource& stores = *status->teamDataArray[size_t(player->teamIdx)]->resource;
    player->lastSupply = stores.maxSupply;    // full
    player->lastMana = stores.maxMana;
    player->lastTechPnt = stores.maxTechPnt;
}

void NetGetGuildwarSpotStatus::DoRequestOffline()
{
    result.detailData = IGuildwarManager::Get().GetSpotDetailStatusForOffline(param.x, param.y);
}

static GWarGuildRankingData MakeRankedGuild(int64_t uid, int number, int rank, int64_t score)
{
    return {.guildUId = uid,
        .rank = rank,
        .lastRank = rank + 2,
        .tier = GetTier(number - 1),
        .name = SampleGuilds::GetName(number - 1),
        .leaderName = OfflineOpponents::GetName(number - 1),
        .nationCode = 1 + (number - 1) % 28,
        .lv = 25,
        .score = score,
        .badgeUnits = GetBadge(number - 1),
        .matchRecords = {12, 14, 5}};
}

static int64_t GetRankedScore(int rank) { return 9'850'000 - 61'000 * int64_t(rank); }

static GWarGuildRankingData MakeOwnRanking()
{
    constexpr int rank = 41;
    const GuildStatus& guild = IGuildManager::Get().status();
    GWarGuildRankingData own = MakeRankedGuild(guild.id, 1, rank, GetRankedScore(rank));
    if (!IGuildManager::Get().isJoined())
        return own;
    own.tier = OfflineBook::lastSeasonTier;
    own.name = guild.name;
    own.nationCode = guild.nationId;
    own.lv = guild.lv;
    if (const auto leader = IGuildManager::Get().leader())
        own.leaderName = leader->name;
    if (guild.badgeUnits.size() == 4)
        own.badgeUnits = guild.badgeUnits;
    return own;
}

void NetGetSpotEnemyInfo::DoRequestOffline()
{
    constexpr int heroes[] = {110011, 210011, 230010, 120011};
    result.player = std::make_shared<ArenaEnemy>();
    result.player->uid = param.uid;
    result.player->name = OfflineOpponents::GetName(param.uid);
    result.player->lv = 24;
    for (int charId : heroes)
        if (CharacterDB::Get().FindDef(charId))
            result.player->party.push_back({.charId = charId, .grade = 2, .lv = 20});
}

void NetGetGuildwarSeasonStatus::DoRequestOffline()
{
    using Guild = GWarGuildRankingData;
    const std::vector<int> badge{1, 1002, 0, 1};
    result.season = 1;
    result.round = 10;
    result.status = std::make_shared<GuildwarSeasonStatus>();
    GuildwarSeasonStatus& status = *result.status;
    status.myRanking = std::make_shared<Guild>(MakeOwnRanking());
    status.prevSeasonBestTeamData = std::make_shared<Guild>(Guild{.tier = 4,
        .name = Tr("이전 최고 길드"),
        .leaderName = Tr("이전 최고 길드 리더"),
        .nationCode = 10,
        .score = 138423,
        .badgeUnits = badge});
    status.currSeasonBestTeamData = std::make_shared<Guild>(Guild{.tier = 5,
        .name = Tr("현재 최고 길드"),
        .leaderName = Tr("현재 최고 길드 리더"),
        .nationCode = 14,
        .score = 39485789,
        .badgeUnits = badge});
    for (int season = 11; season > 0; season--)
        status.seasonRanking.push_back(
            {.season = season, .tier = Between(1, 19), .rank = Between(1, 99), .point = Between(10000, 999999)});
    for (int round = 30; round > 0; round--) {
        status.roundRanking.push_back({.round = round});
        for (int place = 1; place <= 4; place++)
            status.roundRanking.back().teamDataArray.push_back(
                std::make_shared<Guild>(MakeRankedGuild(900 + place, Between(1, 30), place, 1000 / place)));
    }
}

void NetGetGwarGuildRanking::DoRequestOffline()
{
    for (int rank = param.beginRanking; rank < param.endRanking; rank++)
        result.guildRankings.push_back(MakeRankedGuild(firstRankedId + rank, rank + 1, rank, GetRankedScore(rank)));
    result.myRanking = std::make_shared<GWarGuildRankingData>(MakeOwnRanking());
}

void NetGetMyGwarGuildRanking::DoRequestOffline()
{
    result.createTime = ClockManager::serverTime() - 90 * DateUtil::DayInMillisec;
    result.guildRankingInNation = 41;
    result.tendency = GuildTendencyType::WAR;
    for (int i = 0; i < 10; i++)
        result.guildMembers.push_back(
            {.rank = i, .name = OfflineOpponents::GetName(i + 1), .lv = 25, .attendCount = 99, .score = 934'000 - 73'000 * i});
    if (param.findGuildUId == IGuildManager::Get().guildId()) {
        const auto members = IGuildManager::Get().members();
        result.guildMembers.resize(std::min(result.guildMembers.size(), members.size()));
        for (size_t i = 0; i < result.guildMembers.size(); i++) {
            result.guildMembers[i].name = members[i]->name;
            result.guildMembers[i].lv = members[i]->lv;
        }
        result.myRanking = std::make_shared<GWarGuildRankingData>(MakeOwnRanking());
    } else {
        const int64_t first = param.findGuildUId >= firstRivalId ? firstRivalId : firstRankedId;
        const int rank = int(std::max<int64_t>(0, param.findGuildUId - first));
        result.myRanking =
            std::make_shared<GWarGuildRankingData>(MakeRankedGuild(param.findGuildUId, rank + 1, rank, GetRankedScore(rank)));
    }
    if (!result.guildMembers.empty())
        result.guildLeader = std::make_shared<GWarMemberRankingData>(result.guildMembers.front());
}

// A war that has been going on for a while: something has happened every other minute.
static GuildwarLog MakeLog(int64_t uid, int type)
{
    static constexpr int spots[] = {200, 310, 500, 320, 400};
    static constexpr const char* nations[] = {"전쟁", "주술", "기술", "농경"};
    const int team = int(uid * 7 / 3 % 4), spotId = spots[uid % 5];
    const auto getName = [](int idx) {
        const auto data = IGuildwarManager::Get().GetTeamStatus(idx);
        return data ? data->guildName : SampleGuilds::GetName(idx);
    };
    GuildwarLog log{.uid = uid, .guildName = getName(team), .guildIdx = team, .logType = type};
    switch (type) {
    case GWarLogType::OccupationBase:
        log.spot = {.lv = int(uid % 3), .spotId = spotId, .guildName = uid % 2 ? getName((team + 1) % 4) : ""};
        break;
    case GWarLogType::BossKill: log.bossKill = {.spotId = 700 + int(uid % 4), .buffType = 13 + int(uid % 2)}; break;
    case GWarLogType::Ranking: log.ranking.emplace(); break;
    case GWarLogType::Alliance: log.alliance = {.guildName = nations[uid % 4]}; break;
    case GWarLogType::Hostility: log.hostility = {.guildName = nations[uid % 4]}; break;
    case GWarLogType::QuestSpot: log.questSpot = {.spotId = 704}; break;
    }
    return log;
}

// What has happened since the game began, behind what had happened before.
static std::vector<GuildwarLog>& GetOfflineLogs()
{
    constexpr int before = 60;
    static std::vector<GuildwarLog> logs;
    if (logs.empty())
        for (int64_t uid = 1; uid <= before; uid++) {
            logs.push_back(MakeLog(uid, 1 + int(uid * 5 % 6)));
            logs.back().time = ClockManager::serverTime() - (before + 1 - uid) * 2 * DateUtil::MinuteInMillisec;
        }
    return logs;
}

GuildwarLog NetGwarLog::AddForOffline(GuildwarLog log)
{
    std::vector<GuildwarLog>& logs = GetOfflineLogs();
    log.uid = logs.back().uid + 1;
    log.time = ClockManager::serverTime();
    return logs.emplace_back(std::move(log));
}

void NetGwarLog::DoRequestOffline()
{
    constexpr size_t page = 20;
    const std::vector<GuildwarLog>& logs = GetOfflineLogs();
    for (size_t i = logs.size(); i-- > 0 && result.logs.size() < page;)
        if ((param.lastId == 0 || logs[i].uid < param.lastId)
            && (param.logType == GWarLogType::None || param.logType == logs[i].logType))
            result.logs.insert(result.logs.begin(), logs[i]);
}
