#include "DB/GuildwarSpotDB.h"
#include "DB/GwarTechDB.h"
#include "DB/I18N.h"
#include "Entity/GuildwarChange.h"
#include "Framework/Text/Format.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/Battle/BattleRandom.h"
#include "Logic/Guildwar/GuildwarManager.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Logic/Guildwar/SpotGrossPnt.h"
#include "Logic/LogicEvents.h"

#include <algorithm>

// The war without a server: what its commands answer with. The answers take the same way as a server's.

SpotGrossPnt SpotGrossPnt::Calc(int teamIdx, const std::vector<std::shared_ptr<GuildwarSpotData>>& spots, const GwarMapInfo& map)
{
    SpotGrossPnt sum;
    for (size_t i = 0; i < std::min(spots.size(), map.tileAttribs.size()); i++) {
        if (!spots[i] || spots[i]->occuTeam != teamIdx)
            continue;
        const GuildwarResQuantityDef gain = map.tileAttribs[i].spotDef().occuResEffect();
        sum.incMana += gain.mana;
        sum.incSupply += gain.supply;
        sum.incTechPnt += gain.techPnt;
        sum.maxMana += gain.maxMana;
        sum.maxSupply += gain.maxSupply;
        sum.maxTechPnt += gain.maxTechPnt;
    }
    return sum;
}

void SpotGrossPnt::WriteTo(GuildwarResource& resource, const GwarPlayerData& player) const
{
    const auto learned = [&](GwarTechEffectType type) { return GuildwarUtil::GetLearnedEffect(player, type); };
    resource.incMana = float(incMana);
    resource.incSupply = float(incSupply) * (100 + learned(GwarTechEffectType::incSupply)) / 100;
    resource.incTechPnt = float(incTechPnt);
    resource.incStability = learned(GwarTechEffectType::incStability);
    resource.incGrowth = learned(GwarTechEffectType::incGrowth);
    resource.maxMana = float(maxMana);
    resource.maxSupply = float(maxSupply);
    resource.maxTechPnt = float(maxTechPnt);
}

void GuildwarManager::PlaceOfflinePlayers()
{
    constexpr int playersOfTeam = 2;
    if (const auto team = GetMyTeamData(); team && team->resource)
        _myLastTotalPoint = team->resource->lastTotalPoint;
    _offlinePlayers.clear();
    for (int team = 0; team < GwarConst::maxTeams; team++)
        for (int i = 0; i < playersOfTeam; i++) {
            const IntPoint2 base = _mapInfo->GetBasePosition(team);
            _offlinePlayers.push_back({Tr("견본연맹원_{0}", team * playersOfTeam + i + 1), team, base.x, base.y});
        }
}

void GuildwarManager::CompleteBuildingsForOffline()
{
    for (size_t i = 0; i < _gameStatus->spotStats.size(); i++) {
        GuildwarSpotData& spot = *_gameStatus->spotStats[i];
        if (_mapInfo->tileAttribs[i].spotDef().category != GwarSpotCategory::ExBase || spot.occuTeam != GetMyTeamIdx()
            || spot.building)
            continue;
        spot.building = 1;
        LogicEvents::onGuildwarSpotDataModified(
            {{.x = spot.x, .y = spot.y, .occupationCount = spot.occupationCount, .building = IntChange{spot.building}}});
        if (!_gameStatus)    // a listener has ended the war
            return;
    }
}

std::shared_ptr<GuildwarSpotDetailData> GuildwarManager::GetSpotDetailStatusForOffline(int x, int y) const
{
    const auto detail = std::make_shared<GuildwarSpotDetailData>();
    const auto spot = GetSpotData(x, y);
    if (!spot)
        return detail;
    static_cast<GuildwarSpotData&>(*detail) = *spot;
    detail->workers.clear();
    const auto add = [&](std::string name, int teamIdx) {
        const auto team = GetTeamStatus(teamIdx);
        detail->players.push_back({.uid = int64_t(detail->players.size()) + 1,
            .playerName = std::move(name),
            .guildName = team ? team->guildName : "",
            .side = spot->occuTeam != teamIdx,
            .battlePower = 100});
    };
    for (const GWInternalSpotPlayer& player : _offlinePlayers) {
        if (player.posX == x && player.posY == y)
            add(player.playerId, player.teamIdx);
    }
    for (int i = 0; i < spot->standCnt; i++)
        add(Tr("견본연맹원_{0}", i + 1), spot->occuTeam);
    return detail;
}

// ---- A battle has ended ----

// The simulated players never leave their bases, so a spot has fighters only there.
GuildwarSpotDataChange GuildwarManager::UpdateFightersForOffline(GuildwarSpotData& spot) const
{
    spot.fightTeams.clear();
    spot.fightTeamNums.clear();
    for (const GWInternalSpotPlayer& player : _offlinePlayers) {
        if (player.posX != spot.x || player.posY != spot.y)
            continue;
        if (spot.fightTeams.empty() || spot.fightTeams.back() != player.teamIdx) {
            spot.fightTeams.push_back(player.teamIdx);
            spot.fightTeamNums.push_back(0);
        }
        spot.fightTeamNums.back()++;
    }
    return {.x = spot.x,
        .y = spot.y,
        .occupationCount = spot.occupationCount,
        .fightNum = GuildwarSpotFightNumChange{spot.fightTeams, spot.fightTeamNums}};
}

// Everybody there loses HP. A team that has none left takes the spot.
void GuildwarManager::WinForOffline(GuildwarSpotData& spot, GuildwarSpotDataChange& change)
{
    const GuildwarSpotDef& def = *GetSpotDef(spot.x, spot.y);
    for (GuildwarSpotHpChange& hp : spot.hps)
        hp.newHp = std::max<int64_t>(0, hp.newHp - BattleRandom::GetLong(0, std::max<int64_t>(2, def.hp / 10)));
    const auto beaten = std::ranges::find(spot.hps, 0, &GuildwarSpotHpChange::newHp);
    if (beaten != spot.hps.end()) {
        const int newTeam = int(beaten - spot.hps.begin()), oldTeam = spot.occuTeam;
        for (GuildwarSpotHpChange& hp : spot.hps)
            hp.newHp = def.hp;
        spot.occuTeam = newTeam;
        spot.state = GuildwarSpotState::Shield;
        spot.lastOccupationTime = ClockManager::serverTime();
        change.occupationCount = ++spot.occupationCount;
        change.occuTeam = IntChangeOldNow(oldTeam, newTeam);
        change.state = IntChange{spot.state};
        change.lastOccupationTime = LongChange{spot.lastOccupationTime};
        _myLastTotalPoint += float(def.occuVictoryScore);
    }
    change.hps.emplace();
    for (int team = 0; team < int(spot.hps.size()); team++)
        change.hps->emplace_back(team, spot.hps[team].newHp);
}

std::shared_ptr<GuildwarStatusChange> GuildwarManager::OnExitBattleForOffline(int x, int y, bool isWin)
{
    const auto change = std::make_shared<GuildwarStatusChange>();
    const auto spot = GetSpotData(x, y);
    const auto myTeam = GetMyTeamData();
    if (!spot || !myTeam)
        return change;
    if (!myTeam->resource)
        myTeam->resource = std::make_shared<GuildwarResource>();

    change->playerData = std::make_shared<GuildwarPlayerDataChange>();
    change->playerData->teamIdx = GetMyTeamIdx();
    change->playerData->seqNo = _playerDataSequenceNO;
    change->playerData->lastSupply = FloatChange{std::max(0.f, GetMyResourcePnt(GwarResType::Supply, 0).pnt - 1)};
    change->playerData->lastMana = FloatChange{GetMyResourcePnt(GwarResType::Mana, 0).pnt};
    change->playerData->lastTechPnt = FloatChange{GetMyResourcePnt(GwarResType::TechPnt, 0).pnt};

    auto& spots = change->spotDataArray.emplace();
    const IntPoint2 player = GetMyPosition();
    if (const auto stand = GetSpotData(player.x, player.y); stand && stand != spot)
        spots.push_back(UpdateFightersForOffline(*stand));
    GuildwarSpotDataChange fought = UpdateFightersForOffline(*spot);
    if (isWin)
        WinForOffline(*spot, fought);
    if (!fought.occuTeam && !GuildwarSpotDataUtil::IsAllHPZero(*spot)) {
        spot->state = GuildwarSpotState::Battle;
        fought.state = IntChange{spot->state};
    }
    spots.push_back(std::move(fought));
    for (GuildwarSpotDataChange& each : spots)
        each.seqNo = _spotSequenceNO[FindTileIdx(each.x, each.y)];

    RecalcOccuEffectsForOffline(*myTeam->resource);
    change->teamDataArray = {{.teamIdx = GetMyTeamIdx(), .resource = myTeam->resource}};
    return change;
}

void GuildwarManager::RecalcOccuEffectsForOffline(GuildwarResource& resource) const
{
    SpotGrossPnt::Calc(GetMyTeamIdx(), _gameStatus->spotStats, *_mapInfo).WriteTo(resource, *_gameStatus->playerData);
    resource.lastUpdateTime_Resource = ClockManager::serverTime();
    resource.lastTotalPoint = _myLastTotalPoint;
    LogicEvents::onGuildwarPlayerDataModified(nullptr);
}
