/*
 * Fills the arena requests, hands their answers to the arena data manager and, without a server,
 * makes up those answers. Constructors write param, DoRequestOffline writes result in place of a
 * server, and HandleResult passes result on. The made-up answers use sample players or what the
 * manager already holds: a battle or a player's details are looked up in its lists, so those must
 * be filled before anybody can be found there.
 */
#include "Net/Protocol/ArenaCommands.h"

#include "DB/ArenaAchievementDB.h"
#include "DB/ArenaDailyQuestDB.h"
#include "DB/CharacterDB.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Text/Format.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Battle/BattleRandom.h"
#include "Logic/LogicEvents.h"
#include "Logic/Platform/Achievements.h"
#include "Net/Entity/Home.h"
#include "Net/Protocol/OfflineOpponents.h"
#include "Net/Protocol/UnifiedChangedUtil.h"
#include "Ports/IArenaDataManager.h"

#include <algorithm>
#include <array>

// ---- What the server says ----

static void TakeStatus(const GetArenaStatusResult& result)
{
    // An answer without a status leaves the manager's data as it was.
    if (result.status)
        IArenaDataManager::Get().UpdateArenaStatus(*result.status);
}
void NetGetArenaStatus::HandleResult() { TakeStatus(result); }
void NetGetArenaStatusReNew::HandleResult() { TakeStatus(result); }
void NetGetArenaLog::HandleResult() { IArenaDataManager::Get().UpdateArenaRecord(result); }
void NetGetArenaRanking::HandleResult() { IArenaDataManager::Get().UpdateArenaRanking(result); }

void NetEndArenaBattle::HandleResult()
{
    // Whether it was a win comes from what the request itself reported, not from the answer.
    if (param.win)
        ReportDeed(Deed::WonArena);
    // Raised after a defeat as well as after a win.
    LogicEvents::onArenaRankingOutdated();
}

// Both kinds of claim carry the day number as it is when the request is built, not when it is
// sent.
static void FillQuestClaim(CompleteQuestParam& param, std::vector<int> ids)
{
    param.sheetId = std::move(ids);
    param.dayNo = IArenaDataManager::Get().GetArenaDayNo();
}
NetCompleteArenaDailyQuest::NetCompleteArenaDailyQuest(std::vector<int> questId)
    : NetProtocolGeneric(RestUri2::CompleteArenaDailyQuest)
{
    FillQuestClaim(param, std::move(questId));
}
NetCompleteArenaAchievement::NetCompleteArenaAchievement(std::vector<int> missionId)
    : NetProtocolGeneric(RestUri2::CompleteArenaAchievement)
{
    FillQuestClaim(param, std::move(missionId));
}

NetEnterArenaBattle::NetEnterArenaBattle(
    int64_t enemyUid, std::string enemy, const Party& party, bool noCheckRank, bool noCheckRequire)
    : NetProtocolGeneric(RestUri2::EnterArena)
{
    param.enemy = std::move(enemy);
    param.enemyUid = enemyUid;
    param.party.assign(party.charNos.begin(), party.charNos.end());
    param.leaderNo = party.leaderNo;
    param.guardianNo = party.guardianNo;
    param.noCheckRank = noCheckRank;
    param.noCheckRequire = noCheckRequire;
}

// ---- Without a server: an arena of players who do not exist ----

namespace {
    // Four times the same hero, and a guild.
    void FillSamplePlayer(ArenaEnemy& player, int number, int rank)
    {
        static constexpr std::array heroIds = {210011, 220011, 230021, 240011, 110011};
        player.name = Format("user{0}", number);
        // Both callers count from 1. A uid of 0 would not do, because NetEnterArenaBattle takes 0
        // to mean that the name decides.
        player.uid = number;
        player.lv = 1;
        player.rank = rank;
        player.guildName = Format("test{0}", BattleRandom::GetInt(1, 6));
        const int heroId = heroIds[size_t(BattleRandom::GetInt(int(heroIds.size())))];
        player.portrait = heroId;
        player.party.assign(4, {.charId = heroId, .grade = 0, .lv = 2, .power = 100});
    }

    // All five enemies get the same rank; only their numbers, guilds and heroes differ.
    std::shared_ptr<ArenaStatus> MakeSampleStatus(int enemyRank, int renewCnt)
    {
        const auto status = std::make_shared<ArenaStatus>(ArenaStatus{.rank = 2000, .renewCnt = renewCnt});
        for (int number = 1; number <= 5; number++)
            FillSamplePlayer(status->enemies.emplace_back(), number, enemyRank);
        return status;
    }

    // Serves entries of the matching list and of the ranking alike. Only the id and level of each
    // hero go over; grade and power are left behind.
    std::shared_ptr<ArenaBattlePlayer> MakeBattlePlayer(const RankedPlayer& player)
    {
        std::vector<OfflineOpponents::Hero> heroes;
        for (const RankedHero& hero : player.heroes)
            heroes.push_back({.charId = hero.charId, .lv = hero.lv});
        return OfflineOpponents::Make(player.lv, heroes);
    }
}

void NetGetArenaStatus::DoRequestOffline() { result.status = MakeSampleStatus(6000, 20); }
void NetGetArenaStatusReNew::DoRequestOffline() { result.status = MakeSampleStatus(9000, 0); }

void NetEnterArenaBattle::DoRequestOffline()
{
    // Kept in a local because the iterator found points into it until the player is made.
    const auto opponents = IArenaDataManager::Get().GetMatchingUserData();
    // The uid goes first; the name is compared only when the uid is 0. If nobody matches,
    // result.enemy stays unset.
    const auto found = param.enemyUid != 0 ? std::ranges::find(opponents, param.enemyUid, &ArenaUserData::uid)
                                           : std::ranges::find(opponents, param.enemy, &ArenaUserData::playerName);
    if (found != opponents.end())
        result.enemy = MakeBattlePlayer(*found);
}

// Each fight brings points towards the rewards of the day.
static void AddJoinPoints(UnifiedChanged& uc)
{
    constexpr int pointsOfAFight = 3;
    uc.arenaDailyQuests = std::make_shared<UnifiedChanged_Quest>();
    for (const auto& quest : IArenaDataManager::Get().GetJoinRewards()) {
        // Only the first goal of a quest counts here, so one without goals is passed over, as is
        // one that is not under way.
        if (quest->state != QuestState::GOING || quest->goals.empty())
            continue;
        const QuestGoal& goal = quest->goals[0];
        // The new total never passes the goal. With a goal of 10, a quest at 4 goes to 7 and stays
        // GOING, while one at 8 stops at 10 instead of 11 and becomes RESOLVED.
        const int done = std::min(goal.done + pointsOfAFight, goal.cnt);
        uc.arenaDailyQuests->changed.push_back({.sheetId = quest->sheetId,
            .state = IntChange{done == goal.cnt ? QuestState::RESOLVED : QuestState::GOING},
            .dones = {{.idx = 0, .now = done}}});
    }
}

void NetEndArenaBattle::DoRequestOffline()
{
    // The fight uses up one entry, stamped with the present time: 5 become 4, and 0 stays 0.
    // result.changed has to exist already, since it is filled here and not created.
    const int entries = IArenaDataManager::Get().GetEnterActiveCount();
    result.changed->entranceFeeStorage =
        EntranceFeeStorageStatus(EntranceFeeType::Arena, {std::max(0, entries - 1), ClockManager::serverTime()});
    AddJoinPoints(*result.changed);
    // Fixed ranks, the same for a win and a defeat.
    result.myRank = {3000, 2988};
    result.enemyRank = {3000, 3001};
}

void NetGetArenaLog::DoRequestOffline()
{
    static constexpr struct {
        int heroId;
        bool win;
        int before, after;
    } samples[] = {{130012, true, 300, 500}, {120011, true, 500, 300}, {230020, false, 300, 100}, {110013, false, 100, 200},
        {120015, true, 200, 300}};
    for (int number = 1; const auto& sample : samples) {
        // Every entry is dated one hour back, or 0 should the clock show less than an hour.
        result.logs.push_back({.id = number,
            .enemyCharId = sample.heroId,
            .enemyName = Format("Player{0}", number),
            .enemyGuildName = Format("test{0}", BattleRandom::GetInt(1, 6)),
            .time = std::max<int64_t>(0, ClockManager::serverTime() - TimeStampConst::Hour),
            .rank = {sample.before, sample.after},
            .win = sample.win});
        number++;
    }
}

void NetGetArenaRanking::DoRequestOffline()
{
    result.myRank = IArenaDataManager::Get().GetRankingValue();
    result.myResult = {10, 300};
    // A hundred players whose number is also their rank. The first value of their result falls as
    // the rank number grows: 101 - 1 = 100 for the first, 101 - 100 = 1 for the last.
    for (int number = 1; number <= 100; number++) {
        ArenaRankingPlayer& player = result.ranking.emplace_back();
        FillSamplePlayer(player, number, number);
        player.result = {101 - number, 3000};
    }
}

void NetGetArenaPlayer::DoRequestOffline()
{
    const auto players = IArenaDataManager::Get().GetRankingUserData();
    const auto found = std::ranges::find(players, param.uid, &ArenaRankingUserData::uid);
    // An unknown uid yields an empty player, so result.player is set in either case.
    result.player = found == players.end() ? std::make_shared<ArenaBattlePlayer>() : MakeBattlePlayer(*found);
}

// Only those in the ranking have a party.
void NetGetArenaPlayerDetail::DoRequestOffline()
{
    const auto players = IArenaDataManager::Get().GetRankingUserData();
    const auto found = std::ranges::find(players, param.uid, &ArenaRankingUserData::uid);
    // Here result.player stays unset for an unknown uid, unlike in NetGetArenaPlayer, so whoever
    // reads it must expect none.
    if (found == players.end())
        return;
    result.player = std::make_shared<ArenaEnemy>();
    ArenaEnemy& player = *result.player;
    player.name = found->playerName;
    player.uid = found->uid;
    player.portrait = found->portraitId;
    player.guildName = found->guildName;
    player.lv = found->lv;
    player.rank = found->ranking;
    // Grade and power are kept here, which MakeBattlePlayer drops.
    for (const RankedHero& hero : found->heroes)
        player.party.push_back({.charId = hero.charId, .grade = hero.grade, .lv = hero.lv, .power = hero.power});
}

// This claim and the one for achievements share CompleteQuests. They differ in the part of the
// change that is filled, in the list the quests come from and in the table that names the rewards.
void NetCompleteArenaDailyQuest::DoRequestOffline()
{
    result.basicRewards = UnifiedChangedUtil::CompleteQuests(*result.changed, result.changed->arenaDailyQuests,
        IArenaDataManager::Get().GetJoinRewards(), param.sheetId,
        [](int sheetId) { return ArenaDailyQuestDB::Get().GetDef(sheetId).rewards(); });
}

void NetCompleteArenaAchievement::DoRequestOffline()
{
    result.basicRewards = UnifiedChangedUtil::CompleteQuests(*result.changed, result.changed->arenaAchievements,
        IArenaDataManager::Get().GetRankingMissionRewards(), param.sheetId,
        [](int sheetId) { return ArenaAchievementDB::Get().GetDef(sheetId).rewards(); });
}
