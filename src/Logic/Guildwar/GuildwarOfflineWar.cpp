#include "Logic/Guildwar/GuildwarOfflineWar.h"

#include "DB/GuildwarSpotDB.h"
#include "DB/GwarMapInfo.h"
#include "DB/MiscDB.h"
#include "Entity/GuildNoti.h"
#include "Framework/Math/Random.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Guildwar/DiplomacyDefinitions.h"
#include "Logic/Guildwar/GuildwarDiplomacyClock.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Logic/Guildwar/GwarGameStatus.h"
#include "Logic/Guildwar/SpotGrossPnt.h"
#include "Net/NetEventBroker.h"
#include "Net/NetResponseData.h"
#include "Ports/IGuildwarManager.h"
#include "Protocol/GuildwarCommands.h"

#include <algorithm>

static IGuildwarManager& War() { return IGuildwarManager::Get(); }

static const GuildwarSpotDef& GetLevelDef(const GuildwarSpotData& spot)
{
    return GuildwarUtil::GetSpotLevelDef(*War().GetSpotDef(spot.x, spot.y), spot.lv);
}

bool GuildwarOfflineWar::IsOn(const GuildwarStatus& war)
{
    return ClockManager::serverTime() < war.openTimeMS + DateUtil::DayInMillisec;
}

void GuildwarOfflineWar::OnEverySecond()
{
    constexpr int pause = 10;
    const GWInternalGameStatus* war = War().gameStatus();
    if (!war || war->teamStats.empty())
        return;
    if (const auto clock = War().diplomacyClock(); clock && !clock->seqSyncState())
        return MakeAccords(clock->step());
    BringBeastsBack();
    if (++_seconds % MiscDB::Get().GwarStabilityCheckSec() == 0)
        GovernSpots();
    if (_seconds % pause != 0)
        return;
    const int attacker = Random::Below(int(war->teamStats.size()));
    const GuildwarSpotNode* target = FindTarget(attacker);
    if (!target)
        return;
    const GuildwarSpotData& spot = *target->spotData;
    const int64_t damage = GetLevelDef(spot).hp * (20 + Random::Below(30)) / 100;
    Attack(spot, attacker, spot.hps[size_t(attacker)].newHp - damage, 1 + Random::Below(5));
}

// A spot of a higher level brings more, and has more strength against everybody.
static void Grow(GuildwarSpotDataChange& news, const GuildwarSpotData& spot)
{
    constexpr float calmest = 10;
    const GuildwarSpotDef &base = *War().GetSpotDef(spot.x, spot.y), &now = GetLevelDef(spot);
    const GuildwarSpotDef* next = GuildwarSpotDB::Get().FindDef(base.category, base.start + spot.lv + 1);
    const float exp = spot.exp + spot.expDelta, needed = float(now.reqExp);
    news.stability = FloatChange{std::min(std::max(spot.stability, calmest), spot.stability + spot.stabilityDelta)};
    news.exp = FloatChange{std::min(exp, needed)};
    if (!next || exp < needed)
        return;
    news.exp = FloatChange{exp - needed};
    news.lv = IntChange{spot.lv + 1};
    news.hps.emplace();
    for (const GuildwarSpotHpChange& hp : spot.hps)
        news.hps->emplace_back(hp.teamIdx, hp.newHp + next->hp - now.hp);
}

// Spots grow with the heroes on them, and every guild hears what its land brings by now.
void GuildwarOfflineWar::GovernSpots()
{
    GuildwarStatusChange change;
    change.spotDataArray.emplace();
    change.teamDataArray.emplace();
    for (const auto& spot : War().gameStatus()->spotStats)
        if (spot->expDelta > 0) {
            GuildwarSpotDataChange& news = change.spotDataArray->emplace_back();
            news = {.x = spot->x, .y = spot->y, .occupationCount = spot->occupationCount, .seqNo = spot->seqNo};
            Grow(news, *spot);
        }
    for (int team = 0; team < int(War().gameStatus()->teamStats.size()); team++)
        if (const auto data = War().GetTeamStatus(team); data && data->resource) {
            const auto resource = std::make_shared<GuildwarResource>(*data->resource);
            SpotGrossPnt::Calc(team, War().gameStatus()->spotStats, *War().mapInfo())
                .WriteTo(*resource, team == War().GetMyTeamIdx() ? *War().GetPlayerData() : GwarPlayerData());
            resource->lastUpdateTime_Resource = ClockManager::serverTime();
            change.teamDataArray->push_back({.teamIdx = team, .resource = resource});
        }
    Tell(change, nullptr);
}

// All at once: those of the map, and those of the portals.
void GuildwarOfflineWar::BringBeastsBack()
{
    constexpr int firstOfPortals = 704;
    const GuildwarStatus& status = *War().GetGuildwarStatus();
    const int64_t now = ClockManager::serverTime();
    const bool isMapsTime = now >= status.monsterRegenTimeMS + MiscDB::Get().gwarMonsterRegenTime(),
               isPortalsTime = now >= status.potalMobRegenTimeMS + MiscDB::Get().gwarPotalMonsterRegenTime();
    if (!isMapsTime && !isPortalsTime)
        return;
    GuildwarStatusChange change;
    if (isMapsTime)
        change.monsterRegenTimeMS = LongChange{now};
    if (isPortalsTime)
        change.potalMobRegenTimeMS = LongChange{now};
    change.spotDataArray.emplace();
    for (const auto& spot : War().gameStatus()->spotStats) {
        const int spotId = War().GetTileAttrib(spot->x, spot->y)->spotId;
        if (!GuildwarUtil::IsMonsterSpot(spotId) || !(spotId < firstOfPortals ? isMapsTime : isPortalsTime))
            continue;
        GuildwarSpotDataChange& lair = change.spotDataArray->emplace_back();
        lair = {.x = spot->x, .y = spot->y, .occupationCount = spot->occupationCount, .seqNo = spot->seqNo};
        lair.state = IntChange{GuildwarSpotState::Normal};
        lair.hps.emplace();
        for (int team = 0; team < int(spot->hps.size()); team++)
            lair.hps->emplace_back(team, War().GetSpotDef(spot->x, spot->y)->hp);
    }
    Tell(change, nullptr);
}

// Beside the attacker's land. Where he fights already, he goes on.
const GuildwarSpotNode* GuildwarOfflineWar::FindTarget(int attacker)
{
    std::vector<const GuildwarSpotNode*> borders, fights;
    for (const GuildwarSpotNode& node : War().gameStatus()->spotNodes) {
        const GwarSpotCategory category = War().mapInfo()->tileAttribs[size_t(node.index)].spotDef().category;
        const bool canFall = category != GwarSpotCategory::None && category != GwarSpotCategory::Base
            && category != GwarSpotCategory::Potal && category != GwarSpotCategory::Monster;
        if (!canFall || node.occuTeam() == attacker || node.spotData->state == GuildwarSpotState::Shield
            || attacker >= int(node.spotData->hps.size())
            || !std::ranges::count(node.neighbours, attacker, &GuildwarSpotNode::occuTeam))
            continue;
        borders.push_back(&node);
        if (std::ranges::count(node.spotData->fightTeams, attacker))
            fights.push_back(&node);
    }
    const auto& targets = fights.empty() ? borders : fights;
    return targets.empty() ? nullptr : targets[size_t(Random::Below(int(targets.size())))];
}

void GuildwarOfflineWar::Attack(const GuildwarSpotData& spot, int attacker, int64_t left, int fighters)
{
    const GuildwarSpotDef& def = GetLevelDef(spot);
    const int owner = spot.occuTeam;
    GuildwarStatusChange change;
    GuildwarSpotDataChange& news = change.spotDataArray.emplace().emplace_back();
    news = {.x = spot.x, .y = spot.y, .occupationCount = spot.occupationCount, .seqNo = spot.seqNo};
    if (left > 0) {
        news.hps = {{attacker, left}};
        news.state = IntChange{GuildwarSpotState::Battle};
        news.fightNum = GuildwarSpotFightNumChange{{owner, attacker}, {1 + Random::Below(5), fighters}};
        return Tell(change, nullptr);
    }
    news.occupationCount++;
    news.occuTeam = IntChangeOldNow(owner, attacker);
    news.state = IntChange{GuildwarSpotState::Shield};
    news.lastOccupationTime = LongChange{ClockManager::serverTime()};
    news.fightNum.emplace();
    news.standCnt = IntChange{fighters};
    news.attackSiegeIds.emplace(spot.attackSiegeIds.size(), IntChange{0});
    news.defenseSiegeId = IntChange{0};
    news.expDelta = news.stabilityDelta = FloatChange{0};    // nobody governs it
    news.hps.emplace();
    for (int team = 0; team < int(spot.hps.size()); team++)
        news.hps->emplace_back(team, def.hp);

    const auto winner = War().GetTeamStatus(attacker), loser = War().GetTeamStatus(owner);
    if (winner && winner->resource) {
        const auto resource = std::make_shared<GuildwarResource>(*winner->resource);
        resource->lastTotalPoint += float(def.occuVictoryScore);
        change.teamDataArray = {{.teamIdx = attacker, .resource = resource}};
    }
    GuildwarLog log{.guildName = winner ? winner->guildName : "", .guildIdx = attacker, .logType = GWarLogType::OccupationBase};
    log.spot = {.lv = spot.lv, .spotId = def.id, .guildName = loser ? loser->guildName : ""};
    Tell(change, &log);
}

// A new period has begun: what each nation thinks of the guilds becomes an agreement.
void GuildwarOfflineWar::MakeAccords(int step)
{
    GuildwarStatusChange change;
    change.deplomacySeq = IntChange{step};
    auto& nations = change.deplomacies.emplace();
    for (const GuildwarDeplomacyStatus& nation : War().GetGuildwarStatus()->deplomacies)
        std::ranges::transform(
            nation.friendlyPnts, std::back_inserter(nations.emplace_back().agreements), DiplomacyDefinitions::PredictAgreement);
    Tell(change, nullptr);
}

void GuildwarOfflineWar::Tell(GuildwarStatusChange& change, const GuildwarLog* log)
{
    GuildwarNoti news{.guildwarChange = std::make_shared<GuildwarStatusChange>(change)};
    if (log)
        news.logs = {NetGwarLog::AddForOffline(*log)};
    War().OnGuildwarNoti(change);
    NetEventBroker::Distribute(
        "noti", {.protocolId = "noti", .data = ToJson(Guild_Noti{.cmd = "noti", .guildwarNoti = std::move(news)})});
}
