/*
 * Builds the state of a guild war from a status and answers questions about it. Init takes the
 * status and the map, makes the spots, then the nodes that link them, and then what is derived
 * from both; ClearContent ends that state again. The lookups bound their index and answer null or
 * -1 where there is no war, map or tile, so callers can pass on what they found without a test of
 * their own. Two ticks keep the war going while its map is shown, and without a server they also
 * play it.
 */
#include "Logic/Guildwar/GuildwarManager.h"

#include "DB/GuildwarSpotDB.h"
#include "Entity/GuildwarSeason.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/FrontInfo.h"
#include "Logic/Guildwar/GWPathFinder.h"
#include "Logic/Guildwar/GuildwarDiplomacyClock.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Logic/LogicEvents.h"
#include "Ports/IGuildManager.h"
#include "Ports/IGuildwarSeasonManager.h"

#include <algorithm>

DATA_MANAGER(GuildwarManager)

GuildwarManager::GuildwarManager() : _teamBaseSpotIdxes(GwarConst::maxTeams, -1), _teamBaseConnectionCnt(GwarConst::maxTeams)
{
    // The destructor has to remove the same method and object, or the event would call a dead
    // manager. The handler does nothing while there is a server.
    LogicEvents::onGuildModified.Add<&GuildwarManager::FollowKingdomForOffline>(this);
}

GuildwarManager::~GuildwarManager() { LogicEvents::onGuildModified.Remove<&GuildwarManager::FollowKingdomForOffline>(this); }

bool GuildwarManager::IsGuildwarOpen() const { return GuildwarUtil::GetGuildWarRemainTime().isOpen; }

IGuildwarManager::DashboardTexts GuildwarManager::GetDashboardTexts() const
{
    using namespace GuildwarUtil;
    return {BuildStatPntTextForDashboard(GwarResType::TechPnt), BuildStatPntTextForDashboard(GwarResType::Mana),
        BuildStatPntTextForDashboard(GwarResType::Supply), BuildGuildStabilityPntTextForDashboard()};
}

// ---- The map ----

void GuildwarManager::PreloadMap(int mapId)
{
    // The number alone isn't enough: it can be set while no map is held, so the pointer is tested
    // too.
    if (mapId == _mapId && _mapInfo)
        return;
    // The old map is let go before the new one is read. If Load throws, the pointer stays null and
    // the next call tries again, even with the same number.
    _mapInfo = nullptr;
    _mapInfo = GwarMapInfo::Load(mapId);
    _mapId = mapId;
}

// No map gives null, but an index outside a loaded map goes to Require. Coordinates that may lie
// outside belong in GetSpotData or GetSpotNode, which answer null.
const GwarTileAttrib* GuildwarManager::GetTileAttrib(int x, int y) const
{
    if (!_mapInfo)
        return nullptr;
    const int tileIdx = _mapInfo->GetTileIdx(x, y);
    Require(tileIdx >= 0 && tileIdx < _mapInfo->TileCnt(), "invalid tile index : {0}, {1}", x, y);
    return &_mapInfo->tileAttribs[tileIdx];
}

const GuildwarSpotDef* GuildwarManager::GetSpotDef(int x, int y) const
{
    const GwarTileAttrib* tile = GetTileAttrib(x, y);
    return tile ? &tile->spotDef() : nullptr;
}

IntPoint2 GuildwarManager::GetBasePositionForTeam(int teamIdx) const
{
    return _mapInfo ? _mapInfo->GetBasePosition(teamIdx) : IntPoint2{-1, -1};
}
IntPoint2 GuildwarManager::GetPotalPositionForTeam(int teamIdx) const
{
    return _mapInfo ? _mapInfo->GetPotalPosition(teamIdx) : IntPoint2{-1, -1};
}

// FindTileIdx gives -1 outside the map. The lower bound here turns that into null, which is how
// GetSpotData needs no test of its own.
std::shared_ptr<GuildwarSpotData> GuildwarManager::GetSpotStatus(int tileIdx) const
{
    return _gameStatus && tileIdx >= 0 && tileIdx < int(_gameStatus->spotStats.size()) ? _gameStatus->spotStats[tileIdx]
                                                                                       : nullptr;
}
const GuildwarSpotNode* GuildwarManager::GetSpotNode(int tileIdx) const
{
    // The pointer leads into the war's own vector. It is good while that war is kept and ends with
    // ClearContent.
    return _gameStatus && tileIdx >= 0 && tileIdx < int(_gameStatus->spotNodes.size()) ? &_gameStatus->spotNodes[tileIdx]
                                                                                       : nullptr;
}

std::shared_ptr<const GWPath> GuildwarManager::GetMovePath(int xFrom, int yFrom, int xTo, int yTo, bool connectivityCheck) const
{
    // Both ends are looked up first, so a way from or to a tile outside the map is null and the
    // path finder isn't asked.
    const GuildwarSpotNode *from = GetSpotNode(xFrom, yFrom), *to = GetSpotNode(xTo, yTo);
    return from && to ? GWPathFinder::FindPath(*from, *to, connectivityCheck, GetMyTeamIdx()) : nullptr;
}

// ---- Teams and the player ----

std::shared_ptr<GuildwarTeamData> GuildwarManager::GetTeamStatus(int teamIdx) const
{
    return _gameStatus && teamIdx >= 0 && teamIdx < int(_gameStatus->teamStats.size()) ? _gameStatus->teamStats[teamIdx]
                                                                                       : nullptr;
}

IntPoint2 GuildwarManager::GetMyPosition() const
{
    // playerData is read without a test here and in other getters, because Init gives each war
    // one, made by MakePlayerData if the status has none.
    return _gameStatus ? IntPoint2{_gameStatus->playerData->x, _gameStatus->playerData->y} : IntPoint2{-1, -1};
}

GwarResPnt GuildwarManager::GetMyResourcePnt(GwarResType type, int64_t time) const
{
    return _guildwarStatus ? GuildwarUtil::GetMyResourcePnt(*_guildwarStatus, type, time) : GwarResPnt{};
}

int GuildwarManager::GetTechLv(int techId) const
{
    return _gameStatus ? GuildwarUtil::GetTechLv(*_gameStatus->playerData, techId) : -1;
}

// ---- The beginning of a war ----

void GuildwarManager::Init(int mapId, std::shared_ptr<GuildwarStatus> status, std::shared_ptr<GwarMapInfo> map)
{
    // Without a status the war that is on stays as it was.
    if (!status)
        return;
    _guildwarStatus = std::move(status);
    // Read before _mapId is overwritten: it decides whether old spots are used again and whether
    // the sequence numbers go on.
    const int oldMapId = _mapId;
    _mapInfo = nullptr;
    _mapInfo = map ? std::move(map) : GwarMapInfo::Load(mapId);
    _mapId = mapId;

    // MakePlayerData reads _guildwarStatus and _mapInfo, so both are set before this. The new
    // state is built aside, because the old one still has to hand over its spots and nodes.
    auto game = std::make_unique<GWInternalGameStatus>();
    game->playerData = _guildwarStatus->playerData ? _guildwarStatus->playerData : MakePlayerData();
    game->teamStats = _guildwarStatus->teamDataArray;
    // Screens hold spots and ways over them. After a reconnection these are still the present ones.
    std::vector<std::shared_ptr<GuildwarSpotData>> known;
    if (_gameStatus && mapId == oldMapId) {
        // BuildSpots writes the new values into these objects. Moving the node vector keeps its
        // memory, so pointers to nodes stay good as well.
        known = std::move(_gameStatus->spotStats);
        game->spotNodes = std::move(_gameStatus->spotNodes);
    }
    _gameStatus = std::move(game);
    for (const auto& team : _gameStatus->teamStats)
        if (team)
            GuildwarUtil::FixMonsterBuffs(team->mobBuffs);
    // The nodes copy the spot pointers, so the spots have to be complete before BuildNodes runs.
    BuildSpots(*_guildwarStatus, known);
    BuildNodes();

    RefreshBaseConnectivity();
    InitRanking();
    UpdateRanking();
    ResetSequenceNumbers(*_guildwarStatus, oldMapId);
    RefreshMinimalTechPntToLearn();
    RefreshExistResolvedDiplomacyQuest();

    _diplomacyClock = std::make_shared<GuildwarDiplomacyClock>();
    // Set before the clock's Init, so that the clock has somebody to tell from its first moment
    // on.
    _diplomacyClock->onResetDeplomaciesData = [this](int step) { ResetDeplomaciesData(step); };
    _diplomacyClock->Init(*_guildwarStatus);
}

// Somebody who only looks on stands at his guild's base, if it is one of this round's.
std::shared_ptr<GwarPlayerData> GuildwarManager::MakePlayerData() const
{
    const auto player = std::make_shared<GwarPlayerData>();
    player->lastWeaponTime.assign(GwarConst::NumOfActiveTechs, 0);
    const auto teams = IGuildwarSeasonManager::Get().GetMatchingsTeamInfo();
    const int64_t guildId = IGuildManager::Get().guildId();
    // The season's list tells which team number the guild has. Whether that team is in this war is
    // tested next.
    const auto mine = std::ranges::find(teams, guildId, &GuildwarTeamInfo::guildUId);
    const auto& fighting = _guildwarStatus->teamDataArray;
    // The order matters: the end of the list is ruled out before mine is read, and the range
    // before the array is. A guild with number 5 in a war of four teams, or whose number belongs
    // to another guild here, leaves the player an onlooker.
    if (guildId == 0 || mine == teams.end() || mine->teamFlagValue < 0 || mine->teamFlagValue >= int(fighting.size())
        || !fighting[mine->teamFlagValue] || fighting[mine->teamFlagValue]->guildUId != guildId)
        return player;
    player->teamIdx = mine->teamFlagValue;
    // Tiles are numbered row by row. On a map 20 wide, tile 47 is x = 7, y = 2. The first base
    // tile of the team is taken.
    for (int i = 0; i < _mapInfo->TileCnt(); i++)
        if (_mapInfo->tileAttribs[i].IsBase() && _mapInfo->tileAttribs[i].teamIdx == player->teamIdx) {
            player->x = i % _mapInfo->xTiles;
            player->y = i / _mapInfo->xTiles;
            break;
        }
    return player;
}

// Gives each tile one spot, so that later code can read spotStats without a null test. If two
// entries name the same tile, the later one counts.
void GuildwarManager::BuildSpots(GuildwarStatus& status, const std::vector<std::shared_ptr<GuildwarSpotData>>& known)
{
    auto& spots = _gameStatus->spotStats;
    spots.assign(_mapInfo->TileCnt(), nullptr);
    for (auto& spot : status.spotDataArray) {
        if (!spot || !_mapInfo->Contains(spot->x, spot->y)) {
            QvDebug::Error("The guild war has a spot outside its map.");
            continue;
        }
        const size_t tileIdx = size_t(_mapInfo->GetTileIdx(spot->x, spot->y));
        // Copied into the object that is already known, which then replaces the new one in the
        // status too. So screens, status and game state go on sharing one object.
        if (tileIdx < known.size() && known[tileIdx] != spot) {
            *known[tileIdx] = *spot;
            spot = known[tileIdx];
        }
        spots[tileIdx] = spot;
    }
    // Tiles that the status doesn't mention get a spot without an owner; -1 matches no team.
    for (int i = 0; i < int(spots.size()); i++)
        if (!spots[i]) {
            spots[i] = std::make_shared<GuildwarSpotData>();
            spots[i]->x = i % _mapInfo->xTiles;
            spots[i]->y = i / _mapInfo->xTiles;
            spots[i]->occuTeam = -1;
        }
}

void GuildwarManager::BuildNodes()
{
    auto& nodes = _gameStatus->spotNodes;
    // Sized before any address is taken: growing the vector later would leave the neighbour
    // pointers behind.
    nodes.resize(size_t(_mapInfo->TileCnt()));
    std::ranges::fill(_teamBaseSpotIdxes, -1);
    for (int i = 0; i < int(nodes.size()); i++) {
        const GwarTileAttrib& tile = _mapInfo->tileAttribs[i];
        const IntPoint2 middle = GuildwarPathFindUtil::GetSimplifiedTilePos(i % _mapInfo->xTiles, i / _mapInfo->xTiles);
        // The whole node is replaced, which also drops the neighbours of an earlier Init before
        // the links are added again.
        nodes[i] = {.spotData = _gameStatus->spotStats[i], .X = middle.x, .Y = middle.y, .index = i};
        for (const int link : tile.links)
            nodes[i].neighbours.push_back(&nodes[link]);
        if (tile.IsBase() && tile.teamIdx >= 0 && tile.teamIdx < int(_teamBaseSpotIdxes.size()))
            _teamBaseSpotIdxes[tile.teamIdx] = i;
    }
}

// Numbers go on through a round, also when the player leaves its map and comes back.
void GuildwarManager::ResetSequenceNumbers(const GuildwarStatus& status, int oldMapId)
{
    // One difference is enough to begin at 0. Old numbers would make the first changes of another
    // round look late.
    if (int(_spotSequenceNO.size()) != _mapInfo->TileCnt() || oldMapId != _mapId || _roundId != status.roundId)
        _spotSequenceNO.assign(_mapInfo->TileCnt(), 0);
    _roundId = status.roundId;
    _playerDataSequenceNO = _gameStatus->playerData->seqNo;
}

void GuildwarManager::ClearContent()
{
    // Map, status and sequence numbers stay for a return. A playedUntil of 0 says that the play
    // hasn't begun.
    _diplomacyClock = nullptr;
    _gameStatus = nullptr;
    _offlineWar.playedUntil = 0;
}

// ---- Ticks ----

void GuildwarManager::OnMapEvery100ms()
{
    if (!_gameStatus)
        return;
    CheckShieldTimeLeft();
    if (FrontInfo::_offlineTest())
        CompleteBuildingsForOffline();
}

void GuildwarManager::OnMapEverySecond()
{
    // The clock goes first, since the offline play asks it whether new agreements are due.
    if (_diplomacyClock)
        _diplomacyClock->OnEverySecond();
    if (FrontInfo::_offlineTest())
        GoOnForOffline();
}

// ---- The season ----

void GuildwarManager::SetGuildwarSeasonStatus(std::shared_ptr<GuildwarSeasonStatus> status)
{
    if (!status) {    // the screens of the season always show something
        // The three places share this one object, so a change to one would show in the others.
        const auto none = std::make_shared<GWarGuildRankingData>(
            GWarGuildRankingData{.name = "-", .badgeUnits = {1, 1, 0, 1}, .matchRecords = {0, 0, 0}});
        status = std::make_shared<GuildwarSeasonStatus>(GuildwarSeasonStatus{none, none, none});
    }
    _guildwarSeasonStatus = std::move(status);
}
