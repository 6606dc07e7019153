/*
 * Works out which spots hang together with a base, when shields run out, how the teams rank, what
 * the next technology costs and which diplomacy quests are open. Refreshed results are kept in
 * members or in the nodes themselves, so the matching refresh has to run again after the data
 * behind them changes. The ranking also carries each team's previous rank from one update to the
 * next, and climbs are measured against it.
 */
#include "DB/GuildwarSpotDB.h"
#include "DB/GwarDiplomacyQuestDB.h"
#include "DB/GwarTechDB.h"
#include "Entity/GuildwarChange.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/Guildwar/GuildwarManager.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Logic/LogicEvents.h"
#include "Logic/Quest/QuestUtil.h"

#include <algorithm>

// What the server does not send, because it follows from the rest.

// ---- The way to the base ----

// One team's spots that can be reached from its base through spots of its own. A plundered spot is cut off itself, but the way
// may lead through it.
static std::vector<bool> FloodFrom(const GuildwarSpotNode& base, size_t nodeCnt)
{
    std::vector<bool> isReached(nodeCnt);
    std::vector<const GuildwarSpotNode*> open{&base};
    isReached[base.index] = true;
    while (!open.empty()) {
        const GuildwarSpotNode* node = open.back();
        open.pop_back();
        for (const GuildwarSpotNode* next : node->neighbours)
            if (!isReached[next->index] && next->occuTeam() == base.occuTeam()) {
                // Marked when it is pushed, not when it is popped, so a spot with several reached
                // neighbours enters the list once and rings of spots cannot loop forever.
                isReached[next->index] = true;
                open.push_back(next);
            }
    }
    return isReached;
}

// A teamFilter of -1 refreshes all teams; otherwise the flags and counts of the other teams stay
// as they were. Spots of the categories Base and Potal count as connected whoever holds them, and
// other spots without a valid team never do.
void GuildwarManager::RefreshBaseConnectivity(int teamFilter)
{
    auto& nodes = _gameStatus->spotNodes;
    std::vector<std::vector<bool>> isReached(_teamBaseSpotIdxes.size());    // by team
    for (int team = 0; team < int(isReached.size()); team++)
        if (teamFilter == -1 || team == teamFilter) {
            _teamBaseConnectionCnt[team] = 0;
            if (_teamBaseSpotIdxes[team] >= 0)
                isReached[team] = FloodFrom(nodes[_teamBaseSpotIdxes[team]], nodes.size());
        }

    for (GuildwarSpotNode& node : nodes) {
        const GwarSpotCategory category = _mapInfo->tileAttribs[node.index].spotDef().category;
        const int occuTeam = node.occuTeam();
        if (category == GwarSpotCategory::Base || category == GwarSpotCategory::Potal)
            node.isConnectedToBase = true;
        else if (occuTeam < 0 || occuTeam >= int(isReached.size()))
            node.isConnectedToBase = false;
        else if (teamFilter == -1 || teamFilter == occuTeam) {
            // The reached list is empty for a team without a base spot, so that test has to come
            // before the index.
            node.isConnectedToBase = !GuildwarSpotDataUtil::IsPlundered(node.spotData->pluderageTeam)
                && !isReached[occuTeam].empty() && isReached[occuTeam][node.index];
            if (node.isConnectedToBase && category == GwarSpotCategory::ExBase)
                _teamBaseConnectionCnt[occuTeam]++;
        }
    }
}

// ---- Shields ----

int64_t GuildwarManager::GetSpotShieldTimeLeft(const GuildwarSpotData& spot) const
{
    if (spot.state != GuildwarSpotState::Shield)
        return 0;
    const int64_t duration = FrontInfo::_offlineTest() ? GwarConst::shieldDurationTimeOffline : GwarConst::shieldDurationTime;
    // A spot taken 10 minutes ago under a duration of 15 has 5 minutes left; once the time is over
    // the result stays at 0.
    return std::max<int64_t>(0, spot.lastOccupationTime + duration - ClockManager::serverTime());
}

int64_t GuildwarManager::GetSpotShieldTimeLeft(int x, int y) const
{
    const auto spot = GetSpotData(x, y);
    return spot ? GetSpotShieldTimeLeft(*spot) : 0;
}

void GuildwarManager::CheckShieldTimeLeft()
{
    const auto spots = _gameStatus->spotStats;    // listeners may end the war
    for (const auto& spot : spots) {
        if (spot->state != GuildwarSpotState::Shield || GetSpotShieldTimeLeft(*spot) > 0)
            continue;
        // The state changes before the event goes out, so listeners that look at the spot find it
        // unshielded and the next check passes it by.
        spot->state = GuildwarSpotState::Normal;
        LogicEvents::onGuildwarSpotDataModified({{.x = spot->x,
            .y = spot->y,
            .occupationCount = spot->occupationCount,
            .state = IntChange{GuildwarSpotState::Normal}}});
    }
}

// ---- Ranking ----

std::vector<float> GuildwarManager::CalcTeamScores() const
{
    // A missing team still gets a 0, because the position in the list is the team's index.
    std::vector<float> scores;
    if (_gameStatus)
        for (const auto& team : _gameStatus->teamStats)
            scores.push_back(team ? GuildwarUtil::CalcTeamScore(team->resource.get()) : 0);
    return scores;
}

void GuildwarManager::InitRanking()
{
    _scoreList.assign(_gameStatus->teamStats.size(), {});
    _scoreListSorted.clear();
}

// Equal scores share a rank, and no rank is left out. Only the highest of those who climbed is told of.
void GuildwarManager::UpdateRanking()
{
    const std::vector<float> scores = CalcTeamScores();
    _scoreList.resize(scores.size());
    for (size_t i = 0; i < scores.size(); i++) {
        _scoreList[i].teamIdx = int(i);
        _scoreList[i].score = scores[i];
    }
    // _scoreList stays in team order and keeps prevRank between updates; only the copy is sorted.
    _scoreListSorted = _scoreList;
    std::ranges::stable_sort(_scoreListSorted, std::greater(), &GwarMiniScoreData::score);

    const GwarMiniScoreData* before = nullptr;
    std::optional<GwarMiniScoreData> climber;
    for (GwarMiniScoreData& entry : _scoreListSorted) {
        // Ranks count from 0: scores of 50, 50 and 30 get the ranks 0, 0 and 1.
        entry.currRank = before ? before->currRank + (entry.score != before->score) : 0;
        // A prevRank of -1 gives nothing to compare with. This test must run before prevRank is
        // overwritten below.
        if (!climber && entry.prevRank != -1 && entry.currRank < entry.prevRank)
            climber = entry;
        entry.prevRank = entry.currRank;
        _scoreList[entry.teamIdx] = entry;
        before = &entry;
    }
    if (climber && _onRankingMoveUp)
        _onRankingMoveUp(climber->teamIdx, climber->currRank);
}

// Computes only when the sorted list is empty, as after InitRanking; otherwise the order is that
// of the last UpdateRanking, even if scores have changed since.
std::vector<GwarMiniScoreData> GuildwarManager::GetSortedRanking()
{
    if (_scoreListSorted.empty())
        UpdateRanking();
    return _scoreListSorted;
}

// ---- Technologies and diplomacy ----

void GuildwarManager::RefreshMinimalTechPntToLearn()
{
    _minimalTechPntToLean = std::numeric_limits<int>::max();
    for (const GwarTechDef* tech : GwarTechDB::Get().GetAllDefs()) {
        if (tech->category == GwarTechCategory::None || tech->category == GwarTechCategory::Monster)
            continue;
        const int nextLv = GetTechLv(tech->id) + 1;
        // The next level is also the index of its price: with a maxTechLv1B of 3 and enough
        // prices, only 0, 1 and 2 can still be learned. If no technology passes, the result stays
        // at the int maximum.
        if (nextLv < std::min(tech->maxTechLv1B, int(tech->reqTechPnts.size())))
            _minimalTechPntToLean = std::min(_minimalTechPntToLean, tech->reqTechPnts[nextLv]);
    }
}

void GuildwarManager::RefreshExistResolvedDiplomacyQuest()
{
    const auto& nations = _guildwarStatus->deplomacies;
    _isExistResolvedDiplomacyQuest = std::ranges::any_of(nations, [](const GuildwarDeplomacyStatus& nation) {
        return nation.nowQuestListStatus && QuestUtil::ContainsResolvedQuests(nation.nowQuestListStatus->quests);
    });
}

// Each period has quests of its own.
void GuildwarManager::ResetDeplomaciesData(int step)
{
    for (GuildwarDeplomacyStatus& nation : _guildwarStatus->deplomacies) {
        if (!nation.nowQuestListStatus || step < 0 || step >= int(nation.quests.size()))
            continue;
        Quests& quests = nation.nowQuestListStatus->quests;
        const auto& next = nation.quests[step];
        // Quests are replaced slot by slot. Slots beyond the shorter list, and slots whose sheetId
        // has no definition, keep the quest they had.
        for (size_t i = 0; i < std::min(quests.size(), next.size()); i++)
            if (const GwarDiplomacyQuestDef* def = GwarDiplomacyQuestDB::Get().FindDef(next[i].sheetId))
                quests[i] = std::make_shared<Quest>(def->id, QuestState::NEW, def->value, 0);
    }
}
