#include "DB/ArenaAchievementDB.h"
#include "DB/ArenaDailyQuestDB.h"
#include "DB/ArenaRankingRewardDB.h"
#include "DB/MiscDB.h"
#include "Entity/Home.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Battle/BattleRandom.h"
#include "Logic/Guild/SampleGuilds.h"
#include "Logic/Option/OfflineBook.h"
#include "Ports/IArenaDataManager.h"
#include "Ports/IPlayerManager.h"
#include "Protocol/ArenaCommands.h"
#include "Protocol/OfflineMails.h"
#include "Protocol/OfflineOpponents.h"
#include "Protocol/UnifiedChangedUtil.h"

#include <algorithm>
#include <functional>
#include <utility>

// Without a server: an arena of players who do not exist. The book keeps the player's place in it.

namespace {
    // Five who stand a little higher.
    void DrawEnemies(OfflineArena& arena)
    {
        constexpr int enemies = 5, mostPlayers = 10'000, step = 12;
        arena.enemies.clear();
        const int first = BattleRandom::GetInt(1, mostPlayers);
        for (int i = 0; i < enemies; i++) {
            arena.enemies.push_back(OfflineOpponents::Get(first + i));
            arena.enemies.back().rank = std::max(0, arena.rank - step * (enemies - i) - BattleRandom::GetInt(step));
        }
    }

    void RewardPlace(int rank)
    {
        for (const ArenaRankingRewardDef* band : ArenaRankingRewardDB::Get().GetAllDefs())
            if (band->rank <= rank + 1 && rank + 1 <= band->endRank)
                OfflineMails::Send("견본우편_결투장", band->rewards());
    }

    OfflineArena& GetArena()
    {
        OfflineArena& arena = OfflineBook::Get().arena;
        const int today = ClockManager::Instance ? ClockManager::Get().GetDayNo(MiscDB::Get().resetArenaHour()) : 0;
        const int before = std::exchange(arena.dayNo, today);
        if (before != today)
            arena.renewCnt = 0;
        if (before != today && before != 0)    // he was there
            RewardPlace(arena.rank);
        if (arena.enemies.empty())
            DrawEnemies(arena);
        return arena;
    }

    std::shared_ptr<ArenaStatus> MakeStatus(const OfflineArena& arena)
    {
        return std::make_shared<ArenaStatus>(
            ArenaStatus{.rank = arena.rank, .renewCnt = arena.renewCnt, .enemies = arena.enemies});
    }
}

void NetGetArenaStatus::DoRequestOffline() { result.status = MakeStatus(GetArena()); }

void NetGetArenaStatusReNew::DoRequestOffline()
{
    OfflineArena& arena = GetArena();
    const std::vector<int>& prices = MiscDB::Get().arenaReNewResetGems();
    if (!prices.empty())
        UnifiedChangedUtil::ModifyGem(*result.changed, -prices[std::min(size_t(arena.renewCnt), prices.size() - 1)]);
    arena.renewCnt++;
    DrawEnemies(arena);
    result.status = MakeStatus(arena);
}

// ---- Battles ----

void NetEnterArenaBattle::DoRequestOffline()
{
    OfflineArena& arena = GetArena();
    const auto found = param.enemyUid != 0 ? std::ranges::find(arena.enemies, param.enemyUid, &ArenaEnemy::uid)
                                           : std::ranges::find(arena.enemies, param.enemy, &ArenaEnemy::name);
    if (found == arena.enemies.end())
        return;
    if (IArenaDataManager::Get().GetEnterActiveCount() <= 0)
        Refuse(ErrorCode::ERROR_NOT_ENOUGH_ENERGY);
    arena.opponent = found->uid;
    result.enemyRank = found->rank;
    result.enemy = OfflineOpponents::Make(*found);
}

// Each fight brings points towards the rewards of the day.
static void AddJoinPoints(UnifiedChanged& uc)
{
    constexpr int pointsOfAFight = 3;
    uc.arenaDailyQuests = std::make_shared<UnifiedChanged_Quest>();
    for (const auto& quest : IArenaDataManager::Get().GetJoinRewards()) {
        if (quest->state != QuestState::GOING || quest->goals.empty())
            continue;
        const QuestGoal& goal = quest->goals[0];
        const int done = std::min(goal.done + pointsOfAFight, goal.cnt);
        uc.arenaDailyQuests->changed.push_back({.sheetId = quest->sheetId,
            .state = IntChange{done == goal.cnt ? QuestState::RESOLVED : QuestState::GOING},
            .dones = {{.idx = 0, .now = done}}});
    }
}

// The best place so far counts, from 1.
static void CountBestPlace(UnifiedChanged& uc, int place)
{
    uc.arenaAchievements = std::make_shared<UnifiedChanged_Quest>();
    for (const auto& quest : IArenaDataManager::Get().GetRankingMissionRewards()) {
        if (quest->state != QuestState::GOING || quest->goals.empty() || place >= quest->goals[0].done)
            continue;
        uc.arenaAchievements->changed.push_back({.sheetId = quest->sheetId,
            .state = IntChange{place <= quest->goals[0].cnt ? QuestState::RESOLVED : QuestState::GOING},
            .dones = {{.idx = 0, .now = place}}});
    }
}

void NetEndArenaBattle::DoRequestOffline()
{
    OfflineArena& arena = GetArena();
    const auto found = std::ranges::find(arena.enemies, arena.opponent, &ArenaEnemy::uid);
    if (found == arena.enemies.end())    // he fights nobody
        Refuse(ErrorCode::InvalidRequest);
    const int entries = IArenaDataManager::Get().GetEnterActiveCount();
    result.changed->entranceFeeStorage =
        EntranceFeeStorageStatus(EntranceFeeType::Arena, {std::max(0, entries - 1), ClockManager::serverTime()});
    AddJoinPoints(*result.changed);

    const ArenaEnemy enemy = *found;
    const int before = arena.rank, after = param.win ? std::min(before, enemy.rank) : before;
    result.myRank = {before, after};
    result.enemyRank = {enemy.rank, after < before ? before : enemy.rank};
    (param.win ? arena.wins : arena.losses)++;
    arena.logs.insert(arena.logs.begin(),
        {.id = arena.wins + arena.losses,
            .enemyCharId = enemy.portrait,
            .enemyLv = enemy.lv,
            .enemyName = enemy.name,
            .enemyUid = enemy.uid,
            .enemyGuildName = enemy.guildName,
            .attack = true,
            .time = ClockManager::serverTime(),
            .rank = result.myRank,
            .win = param.win});
    constexpr size_t mostLogs = 30;
    arena.logs.resize(std::min(arena.logs.size(), mostLogs));
    arena.opponent = 0;
    if (after == before)
        return;
    arena.rank = after;
    CountBestPlace(*result.changed, after + 1);
    DrawEnemies(arena);
}

// ---- Records and rankings ----

// The player's own fights, and what happened before he came.
void NetGetArenaLog::DoRequestOffline()
{
    static constexpr struct {
        int heroId;
        bool win;
        int before, after;
    } samples[] = {{130012, true, 500, 300}, {120011, true, 700, 500}, {230020, false, 600, 700}, {110013, false, 500, 600},
        {120015, true, 700, 500}};
    result.logs = OfflineBook::Get().arena.logs;
    for (int number = 1; const auto& sample : samples) {
        result.logs.push_back({.id = -number,
            .enemyCharId = sample.heroId,
            .enemyLv = OfflineOpponents::Get(number).lv,
            .enemyName = OfflineOpponents::GetName(number),
            .enemyUid = number,
            .enemyGuildName = SampleGuilds::GetName(number),
            .time = std::max<int64_t>(0, ClockManager::serverTime() - TimeStampConst::Day),
            .rank = {sample.before, sample.after},
            .win = sample.win});
        number++;
    }
}

static constexpr int rankedPlayers = 100;    // by their numbers

void NetGetArenaRanking::DoRequestOffline()
{
    const OfflineArena& arena = GetArena();
    result.myRank = arena.rank;
    result.myResult = {arena.wins, arena.losses};
    for (int place = 0; place < rankedPlayers; place++) {
        ArenaRankingPlayer& player = result.ranking.emplace_back();
        static_cast<ArenaEnemy&>(player) = OfflineOpponents::Get(place + 1);
        player.rank = place;
        player.result = {300 - 2 * place, 20 + place};
    }
}

static int GetPower(const ArenaEnemy& player)
{
    int power = 0;
    for (const ArenaCharacter& hero : player.party)
        power += hero.power;
    return power;
}

// The player among thirty others, by what their parties are worth.
static std::vector<ArenaEnemy> RankByPower()
{
    constexpr int others = 30;
    std::vector<ArenaEnemy> players = {OfflineOpponents::Get(IPlayerManager::Get().GetPlayerData().playerNo)};
    for (int uid = 1; uid <= others; uid++)
        players.push_back(OfflineOpponents::Get(uid));
    std::ranges::stable_sort(players, std::greater(), &GetPower);
    for (int rank = 0; ArenaEnemy & player : players)
        player.rank = rank++;
    return players;
}

static int FindOwnRank(const std::vector<ArenaEnemy>& players)
{
    return std::ranges::find(players, IPlayerManager::Get().GetPlayerData().playerNo, &ArenaEnemy::uid)->rank;
}

void NetGetPowerRanking::DoRequestOffline()
{
    result.ranking = RankByPower();
    result.myRank = FindOwnRank(result.ranking);
}

void NetGetTotalPowerRanking::DoRequestOffline()
{
    const std::vector<ArenaEnemy> players = RankByPower();
    for (const ArenaEnemy& player : players)
        result.rankings.push_back({.rank = player.rank,
            .name = player.name,
            .uid = player.uid,
            .portrait = player.portrait,
            .badge = player.badge,
            .guildName = player.guildName,
            .lv = player.lv,
            .power = GetPower(player),
            .nobility = player.nobility});
    result.myRank = FindOwnRank(players);
}

// ---- Other players ----

void NetGetArenaPlayer::DoRequestOffline()
{
    result.player = OfflineOpponents::Make(OfflineOpponents::Get(param.uid, param.partyType));
}

static int FindRank(int64_t uid)
{
    const OfflineArena& arena = GetArena();
    if (uid == IPlayerManager::Get().GetPlayerData().playerNo)
        return arena.rank;
    const auto enemy = std::ranges::find(arena.enemies, uid, &ArenaEnemy::uid);
    return enemy != arena.enemies.end() ? enemy->rank : uid >= 1 && uid <= rankedPlayers ? int(uid) - 1 : -1;
}

void NetGetArenaPlayerDetail::DoRequestOffline()
{
    result.player = std::make_shared<ArenaEnemy>(OfflineOpponents::Get(param.uid, param.partyType));
    result.player->rank = FindRank(param.uid);
}

// ---- Rewards ----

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
