/*
 * Stores what the arena's replies bring and derives from it the player's ranking row and the
 * values of the quests. Quests arrive whole with the player's status and then piece by piece with
 * unified changes; both paths sort them by table and work out their value again. The replies for
 * status and ranking both refresh the player's row from the defence party, so that party has to be
 * there before. Opponents, rankings and records are replaced as a whole by each reply.
 */
#include "Logic/Rival/ArenaDataManager.h"

#include "DB/ArenaAchievementDB.h"
#include "DB/ArenaDailyQuestDB.h"
#include "DB/ArenaRankingRewardDB.h"
#include "DB/MiscDB.h"
#include "Entity/Arena.h"
#include "Entity/PlayerStatus.h"
#include "Entity/ServerStatus.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Time/TimeStepPntUtil.h"
#include "Logic/Common/GameConst.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Hero/PartyUtil.h"
#include "Logic/LogicEvents.h"
#include "Logic/Quest/QuestUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuardianManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/IPartyManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IWorldRaidManager.h"

#include <algorithm>

DATA_MANAGER(ArenaDataManager)

namespace {
    template<class Def> std::vector<const Def*> BySequence(std::vector<const Def*> rows)
    {
        // Stable, so rows with the same Sequence stay in the order in which they came.
        std::ranges::stable_sort(rows, {}, &Def::Sequence);
        return rows;
    }

    // In the order of their rows. Quests without one are of no use to anybody.
    template<class Def> Quests SortByTable(const Quests& quests, const std::vector<const Def*>& rows)
    {
        // Built apart from the input, since callers assign the result back to the list they
        // passed. Quests 7, 3, 9 with rows 3, 7 in sequence give 3, 7, and 9 is dropped.
        Quests sorted;
        for (const Def* row : BySequence(rows))
            if (const auto found = std::ranges::find(quests, row->id, &Quest::sheetId); found != quests.end())
                sorted.push_back(*found);
        return sorted;
    }

    // Only the first goal counts; a quest without goals has done nothing.
    int DoneOf(const std::shared_ptr<Quest>& quest) { return quest->goals.empty() ? 0 : quest->goals[0].done; }
    // Lists that are too short read as 0 beyond their end.
    int At(const std::vector<int>& list, size_t index) { return index < list.size() ? list[index] : 0; }

    bool HasReward(const Quests& quests) { return std::ranges::count(quests, int(QuestState::RESOLVED), &Quest::state) > 0; }

    // How many places the player climbed. Whoever has none yet comes from below the last place that counts.
    int CalcIncrease(const std::vector<int>& rank)
    {
        if (rank.size() < 2 || (rank[0] < 0 && rank[1] < 0))
            return 0;
        const std::vector<int>& grades = MiscDB::Get().arenaRankGrade();
        const int last = grades.empty() ? 0 : grades.back();
        // The old place minus the new one: from 50 to 42 gives 8, from 42 to 50 gives -8. With
        // 1000 as the last grade, -1 followed by 800 gives 200.
        return (rank[0] < 0 ? last : rank[0]) - (rank[1] < 0 ? last : rank[1]);
    }
}

ArenaDataManager::ArenaDataManager() : EntityDataManager(DataKeeper::ArenaDataManager)
{
    // RefreshMyRow writes heroes by slot, so the row needs its places before the first refresh.
    _myRankingUserData.heroes = RankedPlayer::UnknownParty();
}

// ---- Quests ----

void ArenaDataManager::OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status)
{
    // Set directly and not through SetDayNo, so the raid is not told of this reset.
    _arenaDayNo = 0;
    if (FrontInfo::_offlineTest() && !status->arenaDailyQuestListStatus) {
        FillOfflineQuests();    // the player's record keeps them from now on
        status->arenaDailyQuestListStatus = std::make_shared<QuestListStatus>(QuestListStatus{_arenaJoinRewards});
        status->arenaAchievementListStatus = std::make_shared<QuestListStatus>(QuestListStatus{_arenaRankingMissionRewards});
    }
    // A missing or empty list leaves the quests that are held.
    if (const auto& list = status->arenaDailyQuestListStatus; list && !list->quests.empty()) {
        _arenaJoinRewards = list->quests;
        OnJoinRewardsChanged();
    }
    if (const auto& list = status->arenaAchievementListStatus; list && !list->quests.empty()) {
        _arenaRankingMissionRewards = list->quests;
        OnRankingMissionsChanged();
    }
}

// Without a server: a player who has fought nobody yet.
void ArenaDataManager::FillOfflineQuests()
{
    const auto fill = [](Quests& quests, const auto& rows) {
        quests.clear();
        for (const auto* row : rows)
            quests.push_back(std::make_shared<Quest>(row->id, QuestState::GOING, row->value, 0));
    };
    fill(_arenaJoinRewards, ArenaDailyQuestDB::Get().GetAllDefs());
    fill(_arenaRankingMissionRewards, ArenaAchievementDB::Get().GetAllDefs());
}

void ArenaDataManager::OnJoinRewardsChanged()
{
    _arenaJoinRewards = SortByTable(_arenaJoinRewards, ArenaDailyQuestDB::Get().GetAllDefs());
    _arenaJoinPointValue = 0;
    // The furthest progress is the value: quests with 3, 5 and 5 done give 5. It starts at 0 each
    // time, or an old maximum would outlive a reset of the quests.
    for (const auto& quest : _arenaJoinRewards)
        _arenaJoinPointValue = std::max(_arenaJoinPointValue, DoneOf(quest));
}

void ArenaDataManager::OnRankingMissionsChanged()
{
    _arenaRankingMissionRewards = SortByTable(_arenaRankingMissionRewards, ArenaAchievementDB::Get().GetAllDefs());
    // The smallest number is the best rank: 120, 85 and 90 give 85. It starts from the first
    // quest, because a start at 0 would win against every rank.
    _arenaTopRankingValue1B = _arenaRankingMissionRewards.empty() ? 0 : DoneOf(_arenaRankingMissionRewards[0]);
    for (const auto& quest : _arenaRankingMissionRewards)
        _arenaTopRankingValue1B = std::min(_arenaTopRankingValue1B, DoneOf(quest));
}

void ArenaDataManager::OnUnifiedChanged(const UnifiedChanged& changed)
{
    // The list is changed, then its order and value are refreshed, and only then is the event
    // sent, so listeners read the new state. With both lists changed it is sent twice.
    if (changed.arenaDailyQuests) {
        QuestUtil::ModifyQuestList(_arenaJoinRewards, *changed.arenaDailyQuests);
        OnJoinRewardsChanged();
        LogicEvents::onArenaDataModified();
    }
    if (changed.arenaAchievements) {
        QuestUtil::ModifyQuestList(_arenaRankingMissionRewards, *changed.arenaAchievements);
        OnRankingMissionsChanged();
        LogicEvents::onArenaDataModified();
    }
    // Each part of the change is optional; whatever is missing keeps its value.
    if (changed.arena && changed.arena->renewCnt)
        _arenaReNewCnt = changed.arena->renewCnt->now;
    if (changed.arena && changed.arena->dayNo)
        SetDayNo(changed.arena->dayNo->now);
}

Quests ArenaDataManager::GetJoinRewards() const { return QuestUtil::FilterOutSuspendQuests(_arenaJoinRewards); }
Quests ArenaDataManager::GetRankingMissionRewards() const
{
    return QuestUtil::FilterOutSuspendQuests(_arenaRankingMissionRewards);
}
// Looks at the whole list, without the filter that GetJoinRewards applies.
bool ArenaDataManager::IsArenaJoinRewardable() const { return HasReward(_arenaJoinRewards); }
bool ArenaDataManager::IsArenaMissionRewardable() const { return HasReward(_arenaRankingMissionRewards); }

std::vector<const ArenaRankingRewardDef*> ArenaDataManager::GetArenaRankingRewardDefList() const
{
    auto rows = ArenaRankingRewardDB::Get().GetAllDefs();
    std::ranges::stable_sort(rows, {}, &ArenaRankingRewardDef::sortKey);
    return rows;
}

// ---- Entries ----

int ArenaDataManager::GetEnterActiveMaxCount() const { return MiscDB::Get().maxArenaEnergy(); }

int ArenaDataManager::GetEnterActiveCount() const
{
    const auto& fees = IPlayerManager::Get().GetPlayerData().entranceFeeListStatus;
    const IntTimed* entries = fees ? fees->GetIntTimed(EntranceFeeType::Arena) : nullptr;
    if (!entries)
        return 0;
    // A count at or above the maximum is returned as it is: 7 with a maximum of 5 stays 7. Below
    // it, GetNormalized works the count out with the server's time step.
    if (entries->now >= GetEnterActiveMaxCount())
        return entries->now;
    const int64_t timeStep = IPlayerManager::Get().GetServerStatus().stamina4IncTime;
    return TimeStepPntUtil::GetNormalized(*entries, GetEnterActiveMaxCount(), timeStep).now;
}

// ---- What the commands bring ----

// The raid's day is the arena's.
void ArenaDataManager::SetDayNo(int dayNo)
{
    _arenaDayNo = dayNo;
    if (GameConst::raidResetTemp)
        IWorldRaidManager::Get().SetDayNoWithArenaDayNo(dayNo);
}

void ArenaDataManager::UpdateArenaStatus(const ArenaStatus& status)
{
    SetDayNo(status.dayNo);
    RefreshMyRow(status.rank);
    _matchings.clear();
    for (const ArenaEnemy& enemy : status.enemies)
        _matchings.emplace_back().Take(enemy);
    _arenaReNewCnt = status.renewCnt;
}

// A slot without a hero keeps what it held.
void ArenaDataManager::RefreshMyRow(int rank)
{
    const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    const Party party = *IPartyManager::Get().GetParty(CharacterPartyType::ArenaDefense);
    const DungeonConditionFlags arena = PartyUtil::PartyTypeToDungeonCondition(CharacterPartyType::ArenaDefense);
    ArenaRankingUserData& row = _myRankingUserData;
    // The power is summed afresh; a slot without a hero adds nothing, even though its old entry
    // stays in heroes.
    row.power = 0;
    for (size_t slot = 0; slot < party.charNos.size(); slot++)
        if (const auto hero = ICharacterManager::Get().FindCharacter(party.charNos[slot])) {
            const int power = CharacterUtil::GetTotalPower(*hero, arena);
            row.heroes[slot] = {.charId = hero->charId, .lv = hero->lv, .power = power, .grade = hero->grade};
            row.power += power;
        }
    row.playerName = player.name;
    row.ranking = rank;
    row.lv = player.lv;
    row.guildName = IGuildManager::Get().guildName();
    row.nobility = IGuildManager::Get().GetMyNobility();
    row.portraitId = player.portrait;
    row.badge = player.badge;
    const int64_t leader = CharacterUtil::FindPartyLeader(party, true);
    const auto found = std::ranges::find(party.charNos, leader);
    // Index of the leader's slot, or -1 for none: slots 11, 0, 12 with leader 12 give 2. The test
    // for 0 keeps a slot that holds 0 from being taken for the leader.
    row.leaderIdx = leader == 0 || found == party.charNos.end() ? -1 : int(found - party.charNos.begin());
    // Without a guardian the former one stays in the row, which is why RefreshMyParty clears it
    // first.
    if (const auto guardian = IGuardianManager::Get().FindGuardian(party.guardianNo)) {
        row.guardianId = guardian->charId;
        row.guardianLv = guardian->lv;
    }
}

// A slot that has been emptied is empty in the row, too.
void ArenaDataManager::RefreshMyParty()
{
    // Four blank slots that the refresh fills again; the ranking is handed back in, so it does not
    // change.
    _myRankingUserData.heroes.assign(4, {.lv = 1});
    _myRankingUserData.guardianId = _myRankingUserData.guardianLv = 0;
    RefreshMyRow(_myRankingUserData.ranking);
}

void ArenaDataManager::UpdateArenaRanking(const GetArenaRankingResult& result)
{
    RefreshMyRow(result.myRank);
    _myRankingUserData.winValue = At(result.myResult, 0);
    _myRankingUserData.loseValue = At(result.myResult, 1);
    _rankings.clear();
    for (const ArenaRankingPlayer& player : result.ranking) {
        // The reference holds only until the next row is added, as that may move them all.
        ArenaRankingUserData& row = _rankings.emplace_back();
        row.Take(player);
        row.selfIntroduction.clear();
        row.winValue = At(player.result, 0);
        row.loseValue = At(player.result, 1);
    }
}

void ArenaDataManager::UpdateArenaRecord(const GetArenaLogResult& result)
{
    _records.clear();
    for (const ArenaLog& log : result.logs)
        _records.push_back({.playerName = log.enemyName,
            .portraitId = log.enemyCharId,
            .logId = log.id,
            .lastPlayedTime = log.time,
            .hasWon = log.win,
            .guildName = log.enemyGuildName,
            .increaseValue = CalcIncrease(log.rank),
            .lv = log.enemyLv,
            .uid = log.enemyUid,
            .badge = log.badge,
            .nobility = log.enemyNobility});
    // Newest first, whatever order the reply had; equal times keep it.
    std::ranges::stable_sort(_records, std::ranges::greater(), &ArenaUserRecordData::lastPlayedTime);
}
