/*
 * Does a server's part for the player's own deeds: it settles his battles, adds up what land
 * brings, and saves, loads and ends the war. OnExitBattleForOffline takes the cost,
 * SettleForOffline decides whether the spot holds, falls or is emptied, and the outcome goes into
 * a change that is returned as the answer. GoOnForOffline lets the other guilds play on and closes
 * the round once the day is over. The order within a battle matters: amounts are read before the
 * income is worked out anew, and the income after the owner has changed.
 */
#include "DB/GuildwarSpotDB.h"
#include "DB/GwarTechDB.h"
#include "Entity/GuildNoti.h"
#include "Entity/GuildwarChange.h"
#include "Entity/PlayerStatus.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/Guildwar/GuildwarCosts.h"
#include "Logic/Guildwar/GuildwarManager.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Logic/Guildwar/SpotGrossPnt.h"
#include "Logic/LogicEvents.h"
#include "Logic/Option/GameStatusData.h"
#include "Net/NetEventBroker.h"
#include "Net/NetResponseData.h"
#include "Ports/IGuildManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/ISceneLoadingManager.h"
#include "Protocol/GuildwarCommands.h"
#include "Protocol/OfflineGarrison.h"
#include "Protocol/OfflineOpponents.h"
#include "Protocol/OfflineSeason.h"

#include <algorithm>
#include <utility>

// The war without a server: what its commands answer with. The answers take the same way as a server's.

SpotGrossPnt SpotGrossPnt::Calc(int teamIdx, const std::vector<std::shared_ptr<GuildwarSpotData>>& spots, const GwarMapInfo& map)
{
    SpotGrossPnt sum;
    // Spot i stands on tile i, so both lists are walked together, up to the end of the shorter.
    for (size_t i = 0; i < std::min(spots.size(), map.tileAttribs.size()); i++) {
        if (!spots[i] || spots[i]->occuTeam != teamIdx)
            continue;
        // The gain is that of the spot's present level, not of its first.
        const GuildwarResQuantityDef gain =
            GuildwarUtil::GetSpotLevelDef(map.tileAttribs[i].spotDef(), spots[i]->lv).occuResEffect();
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
    // The learned effect is a percentage on the land's supply: 200 with an effect of 15 becomes
    // 230. Mana and tech points are taken as they are, and stability and growth come from learning
    // alone.
    resource.incSupply = float(incSupply) * (100 + learned(GwarTechEffectType::incSupply)) / 100;
    resource.incTechPnt = float(incTechPnt);
    resource.incStability = learned(GwarTechEffectType::incStability);
    resource.incGrowth = learned(GwarTechEffectType::incGrowth);
    resource.maxMana = float(maxMana);
    resource.maxSupply = float(maxSupply);
    resource.maxTechPnt = float(maxTechPnt);
}

void GuildwarManager::SaveForOffline(GameStatusData& data) const
{
    // Without a war the field is left alone. The status shares its spots and teams with the game
    // state, so it holds their present values.
    if (_gameStatus)
        data.war = {_mapId, _guildwarStatus, _offlineWar.playedUntil};
}

void GuildwarManager::LoadForOffline(GameStatusData& data)
{
    if (!data.war || !data.war->status)
        return;
    try {
        Init(data.war->mapId, data.war->status, nullptr);
        // Set after Init and before anything is played. With 0 the play would begin again at the
        // opening and pay the teams a second time.
        _offlineWar.playedUntil = data.war->playedUntil;
        // Needs the team that Init has just put in place.
        FollowKingdomForOffline();
        constexpr float mostGrowth = 4;
        // Grow multiplies expDelta by expOfGrowth. A value above 4 is taken for one that is
        // multiplied already and is divided back, or it would count twice.
        for (const auto& spot : _gameStatus->spotStats)
            if (spot->expDelta > mostGrowth)    // an earlier version told the exp that it brings
                spot->expDelta /= GuildwarOfflineWar::expOfGrowth;
    } catch (const std::exception& failure) {    // a newer client may have other maps: the next war begins there
        // Init may have stopped halfway. ClearContent removes what it had built, so no half war is
        // left.
        QvDebug::Warning(failure.what());
        ClearContent();
    }
}

void GuildwarManager::FollowKingdomForOffline()
{
    // The guild is compared too: after the player has changed guilds, his team in this war belongs
    // to others and isn't touched.
    const auto own = FrontInfo::_offlineTest() ? GetMyTeamData() : nullptr;
    if (own && own->guildUId == IGuildManager::Get().guildId())
        OfflineSeason::FollowKingdom(*own);
}

// Wherever he is when the day ends.
void GuildwarManager::OnEverySeconds()
{
    // While the day lasts, just the map's own tick plays the war. Time spent elsewhere is made up
    // for when he comes back, or here once the day is over.
    if (FrontInfo::_offlineTest() && _gameStatus && !GuildwarOfflineWar::IsOn(*_guildwarStatus))
        GoOnForOffline();
}

void GuildwarManager::GoOnForOffline()
{
    if (!_gameStatus)
        return;
    FollowKingdomForOffline();
    // A day that is over but not settled is played to its end first, so the last hours count
    // before the round closes. Once settled, this block is skipped and the war is merely put away.
    if (!OfflineSeason::IsSettled(*_guildwarStatus) || GuildwarOfflineWar::IsOn(*_guildwarStatus)) {
        _offlineWar.GoOn();
        // GoOn tells listeners, and one of them may have cleared the war. The test comes before
        // the status is used again.
        if (!_gameStatus || GuildwarOfflineWar::IsOn(*_guildwarStatus))
            return;
        // The round is closed before the news goes out, so listeners find the final state.
        OfflineSeason::EndRound(*_guildwarStatus);
        const Guild_Noti end{.cmd = "noti", .guildwarNoti = GuildwarNoti{.result = GuildwarResult{}}};
        NetEventBroker::Distribute("noti", {.protocolId = "noti", .data = ToJson(end)});
    }
    const SceneId scene = ISceneLoadingManager::Get().GetCurrSceneId();
    // In these two scenes the war stays, and each later tick comes back here until he has left.
    if (scene != SceneId::GuildwarScene && scene != SceneId::BattleScene)    // else he is told, and closes the map himself
        ClearContent();
}

void GuildwarManager::CompleteBuildingsForOffline()
{
    for (size_t i = 0; i < _gameStatus->spotStats.size(); i++) {
        GuildwarSpotData& spot = *_gameStatus->spotStats[i];
        // Just his own team's spots of this category that aren't built yet.
        if (_mapInfo->tileAttribs[i].spotDef().category != GwarSpotCategory::ExBase || spot.occuTeam != GetMyTeamIdx()
            || spot.building)
            continue;
        // Set before the listeners are told, so the next tick skips the spot and it is told once.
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
    // Copies the spot's part of the detail; the list of players belongs to the detail itself and
    // stays empty. The workers are cleared in the copy, not on the spot.
    static_cast<GuildwarSpotData&>(*detail) = *spot;
    detail->workers.clear();
    const auto add = [&](const ArenaEnemy& player, int teamIdx) {
        const auto team = GetTeamStatus(teamIdx);
        // side is true for somebody who isn't of the owner's team. Both uses below pass the
        // owner's team, so they give false. The reference is good until the next entry is added.
        GuildwarSpotPlayerEntry& entry = detail->players.emplace_back(GuildwarSpotPlayerEntry{.uid = player.uid,
            .playerName = player.name,
            .lv = player.lv,
            .portrait = player.portrait,
            .badge = player.badge,
            .nobility = player.nobility,
            .guildName = team ? team->guildName : "",
            .side = spot->occuTeam != teamIdx});
        for (const ArenaCharacter& hero : player.party)
            entry.battlePower += hero.power;
    };
    const auto owner = GetTeamStatus(spot->occuTeam);
    // Where nobody owns the spot, owner is null and there are no guards.
    if (owner && GetTileAttrib(x, y)->IsBase()) {    // two of its people never leave it
        std::vector<int64_t> guards = OfflineSeason::GetMembers(owner->guildUId);
        // The player is taken out, or he would meet himself among the guards.
        std::erase(guards, IPlayerManager::Get().GetPlayerData().playerNo);
        // A guild with fewer than two others gives as many guards as it has.
        for (size_t i = 0; i < std::min<size_t>(2, guards.size()); i++)
            add(OfflineOpponents::Get(guards[i]), spot->occuTeam);
    }
    for (int i = 0; i < spot->standCnt; i++)
        add(OfflineGarrison::Get(*spot, i), spot->occuTeam);
    return detail;
}

// ---- A battle has ended ----

// The player's guild holds the spot now. What stood against it and for it is gone.
void GuildwarManager::TakeSpotForOffline(GuildwarSpotData& spot, GuildwarSpotDataChange& change)
{
    // The level stays, so full is the strength of the level just won. All teams start from it
    // again, the winner too, whose entry was at 0.
    const int64_t full = GuildwarUtil::GetSpotLevelDef(*GetSpotDef(spot.x, spot.y), spot.lv).hp;
    for (GuildwarSpotHpChange& hp : spot.hps)
        hp.newHp = full;
    spot.state = GuildwarSpotState::Shield;
    spot.lastOccupationTime = ClockManager::serverTime();
    // Raised first, then told: the change carries the number of the new occupation.
    change.occupationCount = ++spot.occupationCount;
    // exchange sets the new owner and returns the old one. If team 2 held it and the player's team
    // is 0, the change says 2, then 0.
    change.occuTeam = IntChangeOldNow(std::exchange(spot.occuTeam, GetMyTeamIdx()), GetMyTeamIdx());
    change.lastOccupationTime = LongChange{spot.lastOccupationTime};
    // From here on just the change is filled. The spot object still has its former values when
    // this returns.
    change.standCnt = IntChange{1};
    // An empty value says that nobody fights there now. Leaving it out would say that nothing has
    // changed.
    change.fightNum.emplace();
    // One zero for each team's place, so the list keeps its length.
    change.attackSiegeIds.emplace(spot.attackSiegeIds.size(), IntChange{0});
    change.defenseSiegeId = IntChange{0};
    change.expDelta = change.stabilityDelta = FloatChange{0};    // nobody governs it
}

void GuildwarManager::TellDeedForOffline(const GuildwarSpotData& spot, int formerOwner) const
{
    const GuildwarSpotDef& def = *GetSpotDef(spot.x, spot.y);
    // Null if nobody held the spot; the log then has an empty name.
    const auto loser = GetTeamStatus(formerOwner);
    GuildwarLog log{.guildName = GetMyTeamData()->guildName, .guildIdx = GetMyTeamIdx()};
    // The kinds of beasts are told apart by number: from firstPortalMonster on they belong to the
    // portals, below it to the map.
    if (!GuildwarUtil::IsMonsterSpot(def.id)) {
        log.logType = GWarLogType::OccupationBase;
        log.spot = {.lv = spot.lv, .spotId = def.id, .guildName = loser ? loser->guildName : ""};
    } else if (def.id >= GwarConst::firstPortalMonster) {
        log.logType = GWarLogType::QuestSpot;
        log.questSpot = {.spotId = def.id};
    } else {
        log.logType = GWarLogType::BossKill;
        log.bossKill = {.spotId = def.id, .buffType = def.mobTechId};
    }
    NetGwarLog::AddForOffline(std::move(log), ClockManager::serverTime());
}

// A lair stays empty until the beasts come back. Their gift goes to whoever has won.
void GuildwarManager::EmptyLairForOffline(GuildwarSpotData& lair, GuildwarSpotDataChange& change)
{
    const int gift = GetSpotDef(lair.x, lair.y)->mobTechId;
    std::vector<GuildwarSpotBuff>& gifts = GetMyTeamData()->mobBuffs;
    // The winner's strength entry stays at 0. That is what keeps the lair empty for him until
    // BringBeastsBack fills it.
    lair.state = GuildwarSpotState::Normal;
    // A lair gets no owner, so the victory is told by winnerTeam and occuTeam stays as it is.
    change.winnerTeam = IntChange{GetMyTeamIdx()};
    // The same gift is removed first, so a second victory renews its time and doesn't add it
    // twice.
    std::erase_if(gifts, [=](const GuildwarSpotBuff& buff) { return buff.techId == gift; });
    gifts.push_back({.teamIdx = GetMyTeamIdx(), .techId = gift, .lastTime = ClockManager::serverTime()});
    GuildwarUtil::FixMonsterBuffs(gifts);
}

void GuildwarManager::SettleForOffline(GuildwarSpotData& spot, GuildwarSpotDataChange& change)
{
    // After a defeat, or where strength is left for another reason, the fight goes on and nothing
    // is won.
    if (GuildwarSpotDataUtil::GetHP(spot, GetMyTeamIdx()) > 0)
        spot.state = GuildwarSpotState::Battle;
    else {
        GetMyTeamData()->resource->lastTotalPoint += float(GetSpotDef(spot.x, spot.y)->occuVictoryScore);
        // Told before the spot is taken, while occuTeam still names the loser.
        TellDeedForOffline(spot, spot.occuTeam);
        if (GuildwarUtil::IsMonsterSpot(GetTileAttrib(spot.x, spot.y)->spotId))
            EmptyLairForOffline(spot, change);
        else
            TakeSpotForOffline(spot, change);
    }
    // Comes after the branches, since each sets a state of its own: Battle, Normal or Shield. The
    // strengths are copied here for the same reason.
    change.state = IntChange{spot.state};
    change.hps = spot.hps;
}

std::shared_ptr<GuildwarStatusChange> GuildwarManager::OnExitBattleForOffline(int x, int y, bool isWin)
{
    const auto change = std::make_shared<GuildwarStatusChange>();
    const auto spot = GetSpotData(x, y);
    const auto myTeam = GetMyTeamData();
    if (!spot || !myTeam)
        return change;
    // SettleForOffline adds points to the resource without a test, so it has to be there.
    if (!myTeam->resource)
        myTeam->resource = std::make_shared<GuildwarResource>();

    // The price is that of the spot's level at the time of the fight, and it is paid after a
    // defeat as well.
    const auto supplies = float(GuildwarCosts::OfFight(GuildwarUtil::GetSpotLevelDef(*GetSpotDef(x, y), spot->lv)));
    change->playerData = std::make_shared<GuildwarPlayerDataChange>();
    change->playerData->teamIdx = GetMyTeamIdx();
    change->playerData->seqNo = _playerDataSequenceNO;
    // Not below 0: with 30 left and a price of 40, 0 remains.
    change->playerData->lastSupply = FloatChange{std::max(0.f, GetMyResourcePnt(GwarResType::Supply, 0).pnt - supplies)};
    // Mana and tech points are sent although the fight doesn't cost them. They are read before
    // RecalcOccuEffectsForOffline sets a new income and a new start time, so what has gathered
    // until now isn't lost.
    change->playerData->lastMana = FloatChange{GetMyResourcePnt(GwarResType::Mana, 0).pnt};
    change->playerData->lastTechPnt = FloatChange{GetMyResourcePnt(GwarResType::TechPnt, 0).pnt};

    GuildwarSpotDataChange& fought = change->spotDataArray.emplace().emplace_back();
    fought = {.x = x, .y = y, .occupationCount = spot->occupationCount, .seqNo = _spotSequenceNO[FindTileIdx(x, y)]};
    fought.lv = IntChange{spot->lv};    // the result shows it
    // One victory brings the strength against his team to 0, however much was left. A team without
    // an entry is skipped.
    if (const auto my = size_t(GetMyTeamIdx()); isWin && my < spot->hps.size())
        spot->hps[my].newHp = 0;
    SettleForOffline(*spot, fought);

    // After settling, so that the spot just won counts in the income.
    RecalcOccuEffectsForOffline(*myTeam->resource);
    change->teamDataArray = {{.teamIdx = GetMyTeamIdx(), .resource = myTeam->resource, .mobBuffs = myTeam->mobBuffs}};
    return change;
}

void GuildwarManager::RecalcOccuEffectsForOffline(GuildwarResource& resource) const
{
    SpotGrossPnt::Calc(GetMyTeamIdx(), _gameStatus->spotStats, *_mapInfo).WriteTo(resource, *_gameStatus->playerData);
    // The new income counts from now on, not from the last update.
    resource.lastUpdateTime_Resource = ClockManager::serverTime();
    LogicEvents::onGuildwarPlayerDataModified(nullptr);
}
