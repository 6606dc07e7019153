/*
 * Applies the server's news of a running guild war to the state that the manager holds.
 * OnRecvGuildwarChange takes a change apart in a fixed order: the player's retreat, his resources
 * and data, the teams, the spots, then the war as a whole. Parts that are absent leave their
 * values alone, and news older than what is known is dropped by number or time. Listeners are told
 * through LogicEvents along the way and may end the war, so _gameStatus is looked at again between
 * the steps.
 */
#include "Entity/GuildwarChange.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Text/Format.h"
#include "Logic/Guildwar/GuildwarDiplomacyClock.h"
#include "Logic/Guildwar/GuildwarManager.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Logic/LogicEvents.h"
#include "Logic/Quest/QuestUtil.h"

#include <algorithm>

// Replies and pushes may come late, twice or in another order. Spots and the player count their changes; a team's resources carry
// their time.

struct GuildwarManager::Occupations {
    // Gathered over all spots of one change, so that listeners hear of each team once, however
    // many of its spots were affected.
    std::vector<int> changedTeams;
    // If several spots give an alarm, the last one stays.
    std::optional<GwarDisconnectAlarmInfo> alarm;

    void Add(int teamIdx)
    {
        if (std::ranges::find(changedTeams, teamIdx) == changedTeams.end())
            changedTeams.push_back(teamIdx);
    }
};

// For fields that come as old and new value: takes the new one and leaves the field alone when
// there is no change.
template<class T, class Change> static void Take(T& value, const std::optional<Change>& change)
{
    if (change)
        value = change->now;
}
// For fields that are sent whole.
template<class T> static void Replace(T& value, const std::optional<T>& change)
{
    if (change)
        value = *change;
}

void GuildwarManager::OnGuildwarNoti(GuildwarStatusChange& change)
{
    if (_gameStatus)
        OnRecvGuildwarChange(change, true);
    else
        QvDebug::Warning("Guildwar Noti Occurred. But It's Not Guildwar Scene.");
}

// Also stores the number, so it is more than a question. An equal number passes: MovePlayerToBase
// depends on that when it makes a change with the current one.
bool GuildwarManager::IsGreaterThanLastSeqNo_Player(int seqNo)
{
    if (seqNo < _playerDataSequenceNO)
        return false;
    _playerDataSequenceNO = seqNo;
    return true;
}

// The same rule for each tile: after number 7, another 7 and an 8 pass, a 6 doesn't. Positions off
// the map are refused.
bool GuildwarManager::IsGreaterThanLastSeqNo_Spot(int x, int y, int seqNo)
{
    const int tileIdx = FindTileIdx(x, y);
    if (tileIdx < 0 || tileIdx >= int(_spotSequenceNO.size()) || seqNo < _spotSequenceNO[tileIdx])
        return false;
    _spotSequenceNO[tileIdx] = seqNo;
    return true;
}

// ---- The whole change ----

static int64_t FindResourceTime(const GuildwarStatusChange& change, int teamIdx)
{
    if (change.teamDataArray)
        if (const auto team = std::ranges::find(*change.teamDataArray, teamIdx, &GuildwarTeamDataChange::teamIdx);
            team != change.teamDataArray->end() && team->resource)
            return team->resource->lastUpdateTime_Resource;
    // No news of resources: BringResourcesForward does nothing for a time that isn't later than
    // the one it has.
    return 0;
}

void GuildwarManager::OnRecvGuildwarChange(GuildwarStatusChange& change, bool isNoti)
{
    if (!_gameStatus)
        return;
    // Read ahead, because the player's amounts must be settled up to this time before
    // OnTeamDataArrayChange puts in the new resources.
    const int64_t newResUpdateTime = FindResourceTime(change, GetMyTeamIdx());
    // Has to come before the spots are changed, while the old numbers still stand, and before the
    // player's part, which the retreat may add to the change.
    if (change.spotDataArray && IsThrownBackToBase(*change.spotDataArray))
        MovePlayerToBase(change);
    if (!_gameStatus)    // a listener has left the war
        return;
    // The team's new resources grow from a later time on: what the player has gained until then is written down first.
    if (!change.playerData || !OnPlayerDataChange(*change.playerData, isNoti, newResUpdateTime))
        BringResourcesForward(newResUpdateTime);
    if (change.teamDataArray)
        OnTeamDataArrayChange(*change.teamDataArray);
    // Asked again, since listeners to the player's and teams' events may have left the war.
    if (change.spotDataArray && _gameStatus)
        OnSpotDataChange(*change.spotDataArray);

    GuildwarStatus& status = *_guildwarStatus;
    Take(status.monsterRegenTimeMS, change.monsterRegenTimeMS);
    Take(status.potalMobRegenTimeMS, change.potalMobRegenTimeMS);
    Take(status.lastStabilityTime, change.lastStabilityTime);
    if (change.operation)
        status.operation = change.operation;
    Take(status.deplomacySeq, change.deplomacySeq);
    if (change.deplomacies)
        ChangeDeplomacies(change);
    // Comes after ChangeDeplomacies, so the clock hears of the new number when points and quests
    // are already in place.
    if (change.deplomacySeq && _diplomacyClock)
        _diplomacyClock->OnChangeDeplomacySeq(change.deplomacySeq->now);
    // New regeneration and stability times alone raise no event here.
    if (change.operation || change.deplomacySeq || change.deplomacies)
        LogicEvents::onGuildwarStatusModified(change);
}

// ---- The player ----

// Somebody else took the spot on which he stands, or plunders it.
bool GuildwarManager::IsThrownBackToBase(const std::vector<GuildwarSpotDataChange>& changes) const
{
    const IntPoint2 player = GetMyPosition();
    const int tileIdx = FindTileIdx(player.x, player.y);
    // Compares numbers by the same rule as IsGreaterThanLastSeqNo_Spot, but stores none:
    // OnSpotDataChange does that when it really applies the change.
    return tileIdx >= 0 && std::ranges::any_of(changes, [&](const GuildwarSpotDataChange& change) {
        return change.x == player.x && change.y == player.y && change.seqNo >= _spotSequenceNO[tileIdx]
            && ((change.occuTeam && change.occuTeam->now != GetMyTeamIdx())
                || (change.pluderageTeam && GuildwarSpotDataUtil::IsPlundered(change.pluderageTeam->now)));
    });
}

void GuildwarManager::MovePlayerToBase(GuildwarStatusChange& change)
{
    // A change without a player's part gets one with the current number, say 12, which
    // OnPlayerDataChange lets through because equal numbers pass.
    if (!change.playerData) {
        change.playerData = std::make_shared<GuildwarPlayerDataChange>();
        change.playerData->teamIdx = GetMyTeamIdx();
        change.playerData->seqNo = _playerDataSequenceNO;
    }
    GuildwarPlayerDataChange& playerChange = *change.playerData;
    // A position that came with the change wins over the base.
    if (playerChange.x || playerChange.y)
        return;
    const IntPoint2 base = GetBasePositionForTeam(GetMyTeamIdx());
    // Moves the player at once and writes the same position into the change, for the listeners and
    // for OnPlayerDataChange later on.
    playerChange.x = IntChange{_gameStatus->playerData->x = base.x};
    playerChange.y = IntChange{_gameStatus->playerData->y = base.y};
    LogicEvents::onGuildwarPlayerDataModified(&playerChange);
}

void GuildwarManager::BringResourcesForward(int64_t time)
{
    const auto team = GetMyTeamData();
    // Only a later time counts, so the same news arriving twice settles nothing twice.
    if (!team || !team->resource || time <= team->resource->lastUpdateTime_Resource)
        return;
    GwarPlayerData& player = *_gameStatus->playerData;
    // Worked out while the team's old resources are still in place; after they are replaced, the
    // gains up to `time` could no longer be told from them.
    player.lastMana = GetMyResourcePnt(GwarResType::Mana, time).pnt;
    player.lastSupply = GetMyResourcePnt(GwarResType::Supply, time).pnt;
    player.lastTechPnt = GetMyResourcePnt(GwarResType::TechPnt, time).pnt;
}

// Returns false when the change isn't taken; the caller then settles the resources itself.
bool GuildwarManager::OnPlayerDataChange(const GuildwarPlayerDataChange& change, bool isNoti, int64_t newResUpdateTime)
{
    // A push may concern another team and is then left out; a reply isn't asked for its team.
    if (!IsGreaterThanLastSeqNo_Player(change.seqNo) || (isNoti && change.teamIdx != GetMyTeamIdx()))
        return false;
    // Goes first, so that amounts in the change overwrite the calculated ones and aren't counted
    // on top of them.
    BringResourcesForward(newResUpdateTime);
    GwarPlayerData& player = *_gameStatus->playerData;
    Take(player.lastSupply, change.lastSupply);
    Take(player.lastMana, change.lastMana);
    Take(player.lastTechPnt, change.lastTechPnt);
    Replace(player.lastWeaponTime, change.lastWeaponTime);
    Take(player.x, change.x);
    Take(player.y, change.y);
    Take(player.friendlyPnt, change.friendlyPnt);
    if (change.addTechId || change.techLevel)
        LearnTech(change);
    LogicEvents::onGuildwarPlayerDataModified(&change);
    return true;
}

// A reply and a push may both tell of the same technology.
void GuildwarManager::LearnTech(const GuildwarPlayerDataChange& change)
{
    GwarPlayerData& player = *_gameStatus->playerData;
    // Levels stand at the same index as their ids, so both lists must be equally long before one
    // is added.
    player.techLevels.resize(player.techIds.size());
    // A level below 0 means that the player doesn't have it yet; this keeps the second message
    // from adding it again.
    if (change.addTechId && GetTechLv(change.addTechId->now) < 0) {
        player.techIds.push_back(change.addTechId->now);
        player.techLevels.push_back(0);
    }
    // Follows the adding, so a change that brings a technology and its level at once finds it: it
    // enters with 0 and gets its level here.
    if (change.techLevel) {
        const auto tech = std::ranges::find(player.techIds, change.techLevel->techId);
        if (tech == player.techIds.end())
            QvDebug::Error("Cannot find associated techId node.");
        else
            player.techLevels[tech - player.techIds.begin()] = change.techLevel->lv;
    }
    RefreshMinimalTechPntToLearn();
}

// ---- Teams ----

void GuildwarManager::OnTeamDataArrayChange(const std::vector<GuildwarTeamDataChange>& changes)
{
    // All teams are written before any listener is called, so none sees some teams new and others
    // old.
    for (const GuildwarTeamDataChange& change : changes) {
        const auto team = GetTeamStatus(change.teamIdx);
        if (!team)
            continue;
        // Resources are replaced as a whole, and only by news at least as recent as what is there.
        if (change.resource
            && (!team->resource || change.resource->lastUpdateTime_Resource >= team->resource->lastUpdateTime_Resource))
            team->resource = change.resource;
        // Buffs are taken without a look at the time: what arrives last stands.
        if (change.mobBuffs) {
            team->mobBuffs = *change.mobBuffs;
            GuildwarUtil::FixMonsterBuffs(team->mobBuffs);
        }
    }
    LogicEvents::onGuildwarPlayerDataModified(nullptr);    // what he has hangs on his team's resources
    for (const GuildwarTeamDataChange& change : changes)
        LogicEvents::onGuildwarTeamDataModified(change);
}

// ---- Spots ----

void GuildwarManager::OnSpotDataChange(std::vector<GuildwarSpotDataChange>& changes)
{
    Occupations occupations;
    for (GuildwarSpotDataChange& change : changes)
        if (IsGreaterThanLastSeqNo_Spot(change.x, change.y, change.seqNo))
            ChangeSpot(*GetSpotData(change.x, change.y), change, occupations);
    // Listeners get the whole list, including changes that were too old to be applied.
    LogicEvents::onGuildwarSpotDataModified(changes);
    // The alarm lives in this function, so the pointer is good only during the call.
    LogicEvents::onGuildwarSpotConnectivityModified(occupations.changedTeams, occupations.alarm ? &*occupations.alarm : nullptr);
}

static void ChangeSieges(std::vector<int>& siegeIds, const std::vector<std::optional<IntChange>>& changes)
{
    // An empty list means that this spot has no places to change.
    if (siegeIds.empty())
        return;
    // With different lengths the places can't be matched, so all are set to 0 rather than some to
    // wrong values.
    if (siegeIds.size() != changes.size()) {
        QvDebug::Error(Format("GuildwarUtil.UpdateSpotData.{0} != {1}", siegeIds.size(), changes.size()));
        std::ranges::fill(siegeIds, 0);
        return;
    }
    // Goes by position, and a gap keeps what is there: 5, 0 with the changes none, 7 becomes 5, 7.
    for (size_t i = 0; i < siegeIds.size(); i++)
        Take(siegeIds[i], changes[i]);
}

void GuildwarManager::ChangeSpot(GuildwarSpotData& spot, GuildwarSpotDataChange& change, Occupations& occupations)
{
    spot.occupationCount = change.occupationCount;
    if (change.hps)
        for (const GuildwarSpotHpChange& hp : *change.hps)
            if (hp.teamIdx >= 0 && hp.teamIdx < int(spot.hps.size()))
                spot.hps[hp.teamIdx].newHp = hp.newHp;
    Take(spot.standCnt, change.standCnt);
    // Removed from the change itself, because the views get this same object afterwards. Without a
    // server it stays in.
    if (change.building && change.building->now == spot.building && !FrontInfo::_offlineTest())
        change.building.reset();    // views would build it once more
    Take(spot.building, change.building);
    if (change.fightNum) {
        spot.fightTeams = change.fightNum->fightTeams;
        spot.fightTeamNums = change.fightNum->fightTeamNums;
    }
    Take(spot.state, change.state);
    Take(spot.lastOccupationTime, change.lastOccupationTime);
    Take(spot.pluderageNum, change.pluderageNum);
    // Must run before buffs and nominatedChars are taken below: it empties both, and would wipe
    // out the new ones from the same change.
    if (change.occuTeam || change.pluderageTeam)
        ChangeOccupier(spot, change, occupations);
    Replace(spot.buffs, change.buffs);
    if (change.attackSiegeIds)
        ChangeSieges(spot.attackSiegeIds, *change.attackSiegeIds);
    Take(spot.defenseSiegeId, change.defenseSiegeId);
    Take(spot.lv, change.lv);
    Take(spot.exp, change.exp);
    Take(spot.expDelta, change.expDelta);
    Take(spot.stability, change.stability);
    Take(spot.stabilityDelta, change.stabilityDelta);
    Replace(spot.nominatedChars, change.nominatedChars);
}

// A spot that is taken or plundered loses what stood on it.
void GuildwarManager::ChangeOccupier(GuildwarSpotData& spot, GuildwarSpotDataChange& change, Occupations& occupations)
{
    const bool isOffline = FrontInfo::_offlineTest();
    // News of plundering alone leaves the holder as he is.
    const int newTeam = change.occuTeam ? change.occuTeam->now : spot.occuTeam;
    int oldTeam = spot.occuTeam;
    if (change.occuTeam) {
        if (isOffline && oldTeam == newTeam)
            oldTeam = change.occuTeam->old;    // the battle without a server has handed the spot over already
        // Corrects the change for the listeners, so that `old` is the holder this client knew.
        change.occuTeam->old = oldTeam;
    }
    // Counts both when plundering begins and when it ends.
    const bool isPlunderNews = change.pluderageTeam
        && (GuildwarSpotDataUtil::IsPlundered(change.pluderageTeam->now)
            || GuildwarSpotDataUtil::IsPlundered(spot.pluderageTeam));
    // Repeated news of the same holder stops here; going on would clear the spot's buffs and
    // nominations for nothing.
    if (!isOffline && oldTeam == newTeam && !isPlunderNews)
        return;

    spot.occuTeam = newTeam;
    Take(spot.pluderageTeam, change.pluderageTeam);
    // Reads the stored count; a team outside the list, such as -1, has none.
    const auto linkedBases = [&] {
        return oldTeam >= 0 && oldTeam < int(_teamBaseConnectionCnt.size()) ? _teamBaseConnectionCnt[oldTeam] : 0;
    };
    // Must be read before the refresh, which brings the stored counts up to date with the new
    // holder.
    const int before = linkedBases();
    RefreshBaseConnectivity(oldTeam);
    RefreshBaseConnectivity(newTeam);
    occupations.Add(oldTeam);
    occupations.Add(newTeam);
    spot.buffs.clear();
    spot.nominatedChars.assign(4, {});
    const int myTeam = GetMyTeamIdx();
    // Only when the player's team lost or won the spot, and the loser has fewer linked bases than
    // before, say 2 instead of 3.
    if (oldTeam != -1 && (oldTeam == myTeam || newTeam == myTeam) && linkedBases() < before)
        occupations.alarm = GwarDisconnectAlarmInfo{newTeam, oldTeam, spot.x, spot.y};
}

// ---- Diplomacy ----

static void CopyInto(std::vector<int>& values, const std::vector<int>& changes)
{
    // Copies only as many as both have, so a shorter change leaves the remaining values alone.
    std::copy_n(changes.begin(), std::min(values.size(), changes.size()), values.begin());
}

void GuildwarManager::ChangeDeplomacies(const GuildwarStatusChange& change)
{
    auto& nations = _guildwarStatus->deplomacies;
    // Nations are matched by their position in both lists; extra ones on either side are ignored.
    for (size_t i = 0; i < std::min(nations.size(), change.deplomacies->size()); i++) {
        const GuildwarDeplomacyChange& nationChange = (*change.deplomacies)[i];
        CopyInto(nations[i].agreements, nationChange.agreements);
        CopyInto(nations[i].friendlyPnts, nationChange.friendlyPnts);
        if (nations[i].nowQuestListStatus)
            QuestUtil::ModifyQuestList(nations[i].nowQuestListStatus->quests, {.changed = nationChange.quests});
    }
    // Comes last, as it depends on the quests that were just changed.
    RefreshExistResolvedDiplomacyQuest();
}
