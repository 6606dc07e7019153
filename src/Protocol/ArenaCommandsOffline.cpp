/*
 * Answers the arena commands on the device from the arena record in OfflineBook and the players
 * that OfflineOpponents supplies. Ranks count from 0 here, while reward bands and ranking goals
 * count from 1, hence the additions of 1. Most requests go through GetArena, which first begins a
 * new day or season if one is due and then puts the five opponents in order. Entering a battle
 * writes the opponent into the book; ending it reads him back, takes the entry fee, moves the
 * player and clears him again. Quest progress goes into result.changed, not into the quests
 * themselves.
 */
#include "DB/ArenaAchievementDB.h"
#include "DB/ArenaDailyQuestDB.h"
#include "DB/ArenaRankingRewardDB.h"
#include "DB/MiscDB.h"
#include "Entity/Home.h"
#include "Entity/Inventory.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Battle/BattleRandom.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Option/OfflineBook.h"
#include "Ports/IArenaDataManager.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IPlayerManager.h"
#include "Protocol/ArenaCommands.h"
#include "Protocol/OfflineLadder.h"
#include "Protocol/OfflineMails.h"
#include "Protocol/OfflineOpponents.h"
#include "Protocol/UnifiedChangedUtil.h"

#include <algorithm>
#include <functional>
#include <ranges>
#include <utility>

// Without a server: a ladder of players who do not exist. The book keeps the player's place in it.

namespace {
    // A rank counted from 0, and also the floor when a new season pushes the player down.
    constexpr int lastPlace = 5'359;    // where everybody begins

    // Five who stand above the player, nearer and nearer the higher he comes. The first have somebody below them, too.
    void DrawEnemies(OfflineArena& arena)
    {
        // Rank 600 gives a band of 10: the five start from 550, 560, 570, 580 and 590, each
        // shifted by GetInt(10). The minimum of 1 keeps them apart near the top, where rank 5
        // gives 0 to 4.
        constexpr int enemies = 5, bandsBelowOne = 60;
        arena.enemies.clear();
        const int band = std::max(1, arena.rank / bandsBelowOne);
        for (int i = 0; i < enemies; i++) {
            // Below rank 5 there are not enough places above, so the top is taken without the
            // player's own: rank 2 gives 0, 1, 3, 4 and 5.
            const int above = arena.rank - band * (enemies - i) + BattleRandom::GetInt(band),
                      fromTop = i < arena.rank ? i : i + 1;
            arena.enemies.push_back(OfflineOpponents::Get(OfflineOpponents::FindAt(arena.rank < enemies ? fromTop : above)));
        }
    }

    // One letter for each day since he was here last.
    void RewardPlace(int rank, int days)
    {
        // After ten days away seven letters come, not ten. Bands count from 1 and include both
        // ends, so rank 0 is looked up as place 1. A band that does not hold the place ends its
        // inner loop at once.
        constexpr int mostDays = 7;
        for (const ArenaRankingRewardDef* band : ArenaRankingRewardDB::Get().GetAllDefs())
            for (int i = 0; i < std::min(days, mostDays) && band->rank <= rank + 1 && rank + 1 <= band->endRank; i++)
                OfflineMails::Send("견본우편_결투장", band->rewards());
    }

    // Seasons are months.
    int GetSeason(int dayNo)
    {
        // Twelve months to the year keep the numbers apart across New Year: December 2020 gives
        // 24252 and January 2021 gives 24253.
        const DateTime day = DateTime::FromMilliseconds(dayNo * TimeStampConst::Day);
        return day.GetYear() * 12 + day.GetMonth();
    }

    // Closes the days since the last visit. The order matters: letters go out for the rank held
    // until now, and only then may a new season lower it.
    void BeginDay(OfflineArena& arena, int today)
    {
        constexpr int lostPlaces = 100;
        // A previous day of 0 means that he has never been here, so there is neither a reward nor
        // a season to close.
        const int before = std::exchange(arena.dayNo, today);
        arena.renewCnt = 0;
        if (before == 0)
            return;
        RewardPlace(arena.rank, today - before);
        if (GetSeason(before) != GetSeason(today)) {
            // Rank 40 falls to 140; rank 5,300 stops at 5,359.
            arena.rank = std::min(arena.rank + lostPlaces, lastPlace);
            // Opponents drawn for the old rank no longer fit; the empty list makes GetArena draw
            // new ones.
            arena.enemies.clear();
        }
    }

    // The arena's day turns at its own reset hour. Without a clock it is 0, the number that also
    // marks a ladder never visited.
    int Today() { return ClockManager::Instance ? ClockManager::Get().GetDayNo(MiscDB::Get().resetArenaHour()) : 0; }

    // Gives the book's own record, brought up to date, so changes made by callers stay in the
    // book. The day comes first, because a new season empties the list that is checked next.
    OfflineArena& GetArena()
    {
        OfflineArena& arena = OfflineBook::Get().arena;
        if (arena.dayNo != Today())
            BeginDay(arena, Today());
        // An opponent whose written rank is no longer his place has moved since the draw; one such
        // is enough to draw all five anew.
        const auto hasMoved = [](const ArenaEnemy& enemy) { return enemy.rank != OfflineOpponents::GetPlace(enemy.uid); };
        if (arena.enemies.empty() || std::ranges::any_of(arena.enemies, hasMoved))
            DrawEnemies(arena);
        for (ArenaEnemy& enemy : arena.enemies)    // the book may be older than what is known of him
            enemy = OfflineOpponents::Get(enemy.uid);
        return arena;
    }

    std::shared_ptr<ArenaStatus> MakeStatus(const OfflineArena& arena)
    {
        // Copies the opponents, so the status does not change with the book afterwards.
        return std::make_shared<ArenaStatus>(
            ArenaStatus{.rank = arena.rank, .renewCnt = arena.renewCnt, .enemies = arena.enemies});
    }
}

// Whoever has never been there has no place yet.
void OfflineLadder::EndDay()
{
    // Reads the book directly, since GetArena would begin a first day and draw opponents for
    // somebody who has never come.
    OfflineArena& arena = OfflineBook::Get().arena;
    if (arena.dayNo != 0 && arena.dayNo != Today())
        BeginDay(arena, Today());
}

void NetGetArenaStatus::DoRequestOffline() { result.status = MakeStatus(GetArena()); }

void NetGetArenaStatusReNew::DoRequestOffline()
{
    // Runs first, because a new day sets renewCnt back to 0 and with it the price.
    OfflineArena& arena = GetArena();
    const std::vector<int>& prices = MiscDB::Get().arenaReNewResetGems();
    // The count before this renewal picks the price, and the last price repeats: with three
    // prices, the sixth renewal has count 5 and pays the one at index 2. An empty list costs
    // nothing, and the check also keeps size() - 1 from wrapping around.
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
    // Uid 0 means that only the name is known, so the name is searched for instead.
    const auto found = param.enemyUid != 0 ? std::ranges::find(arena.enemies, param.enemyUid, &ArenaEnemy::uid)
                                           : std::ranges::find(arena.enemies, param.enemy, &ArenaEnemy::name);
    if (found == arena.enemies.end()) {    // a new season has brought others
        // A warning, not a refusal: the reply goes out with a null enemy, which tells the caller
        // that there is no battle.
        result.warning = ErrorCode::ERROR_ARENA_ENEMY_RANKING_OVER;
        return;
    }
    // Only checks that an entry is left; it is taken when the battle ends.
    if (IArenaDataManager::Get().GetEnterActiveCount() <= 0)
        Refuse(ErrorCode::ERROR_NOT_ENOUGH_ENERGY);
    // Kept in the book because the command that ends the battle does not say who the opponent was.
    arena.opponent = found->uid;
    result.enemyRank = found->rank;
    result.enemy = OfflineOpponents::GetArmed(found->uid);
}

// Each fight brings points towards the rewards of the day.
static void AddJoinPoints(UnifiedChanged& uc)
{
    // With 4 of 6 points done, a fight gives min(7, 6) = 6 and the quest is resolved; with 1 of 6
    // it stands at 4 and goes on. Victory makes no difference.
    constexpr int pointsOfAFight = 3;
    uc.arenaDailyQuests = std::make_shared<UnifiedChanged_Quest>();
    for (const auto& quest : IArenaDataManager::Get().GetJoinRewards()) {
        // Quests already resolved or claimed must not be reported again, and one without goals has
        // nothing to count.
        if (quest->state != QuestState::GOING || quest->goals.empty())
            continue;
        const QuestGoal& goal = quest->goals[0];
        const int done = std::min(goal.done + pointsOfAFight, goal.cnt);
        uc.arenaDailyQuests->changed.push_back({.sheetId = quest->sheetId,
            .state = IntChange{done == goal.cnt ? QuestState::RESOLVED : QuestState::GOING},
            .dones = {{.idx = 0, .now = done}}});
    }
}

// The best place so far counts, from 1; 0 before the first fight.
static void CountBestPlace(UnifiedChanged& uc, int place)
{
    // A smaller place is better. With a best of 50 and a goal of 30, place 60 changes nothing,
    // place 40 is noted and the quest goes on, and place 30 resolves it.
    uc.arenaAchievements = std::make_shared<UnifiedChanged_Quest>();
    for (const auto& quest : IArenaDataManager::Get().GetRankingMissionRewards()) {
        if (quest->state != QuestState::GOING || quest->goals.empty())
            continue;
        if (const int best = quest->goals[0].done; best != 0 && place >= best)
            continue;
        uc.arenaAchievements->changed.push_back({.sheetId = quest->sheetId,
            .state = IntChange{place <= quest->goals[0].cnt ? QuestState::RESOLVED : QuestState::GOING},
            .dones = {{.idx = 0, .now = place}}});
    }
}

// Settles the fight in the book. The ranks before and after are worked out first, since the log,
// the goals and the new draw all build on them.
void NetEndArenaBattle::DoRequestOffline()
{
    OfflineArena& arena = GetArena();
    if (arena.opponent == 0)    // he fights nobody
        Refuse(ErrorCode::InvalidRequest);
    // Takes one entry, whether the fight was won or lost.
    UnifiedChangedUtil::ModifyEntries(
        *result.changed, EntranceFeeType::Arena, IArenaDataManager::Get().GetEnterActiveMaxCount(), -1);
    AddJoinPoints(*result.changed);

    const ArenaEnemy enemy = OfflineOpponents::Get(arena.opponent);    // a new season may have brought others meanwhile
    // A win never costs places: from 14, beating 10 leads to 10, while beating 20 leaves him at
    // 14.
    const int before = arena.rank, after = param.win ? std::min(before, enemy.rank) : before;
    result.myRank = {before, after};
    // The player takes the beaten one's place and pushes him down by one, so 10 becomes 11;
    // without a move both values are equal.
    result.enemyRank = {enemy.rank, after < before ? enemy.rank + 1 : enemy.rank};
    (param.win ? arena.wins : arena.losses)++;
    // Newest first. The id is the number of fights including this one, which was counted just
    // above, so ids begin at 1 and rise.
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
    // Cuts at the end, where the oldest records are; a shorter list keeps its length.
    arena.logs.resize(std::min(arena.logs.size(), mostLogs));
    // With 0 in place, a second report of the same battle meets the check at the top.
    arena.opponent = 0;
    // Goals count from 1, so rank 0 is passed as place 1. A defeat counts as well, with the
    // unchanged place.
    CountBestPlace(*result.changed, after + 1);
    if (after == before)
        return;
    // Must be set before the draw, which picks the opponents around arena.rank.
    arena.rank = after;
    DrawEnemies(arena);
}

// ---- Records and rankings ----

void NetGetArenaLog::DoRequestOffline() { result.logs = OfflineBook::Get().arena.logs; }

// The length of the arena ranking and of both power rankings.
static constexpr int rankedPlayers = 100;

void NetGetArenaRanking::DoRequestOffline()
{
    const OfflineArena& arena = GetArena();
    result.myRank = arena.rank;
    result.myResult = {arena.wins, arena.losses};
    for (int place = 0; place < rankedPlayers; place++) {
        ArenaRankingPlayer& player = result.ranking.emplace_back();
        // Assigns only the ArenaEnemy part of the row; its result is filled in separately below.
        static_cast<ArenaEnemy&>(player) =
            OfflineOpponents::Get(OfflineOpponents::FindAt(place), CharacterPartyType::ArenaDefense);
        // Closes the gap that the player leaves. At rank 10, place 9 gets {282, 29}, place 10 has
        // his own record, and place 11 counts as 10 and gets {280, 30}.
        const int others = place - int(place > arena.rank);    // above him, without the player
        player.result = place == arena.rank ? result.myResult : std::vector{300 - 2 * others, 20 + others};
    }
}

namespace {
    using PowerOf = int (*)(const ArenaEnemy& player);

    int GetPartyPower(const ArenaEnemy& player)
    {
        int power = 0;
        for (const ArenaCharacter& hero : player.party)
            power += hero.power;
        return power;
    }

    // With the heroes who stay at home. Whoever has played for long has more of them.
    int GetTotalPower(const ArenaEnemy& player)
    {
        // The home heroes of others are not known, so they are estimated: a party of 1,000 at
        // level 50 gives 1,000 * 300 / 100 = 3,000. Only the player's own heroes are really added
        // up.
        if (player.uid != IPlayerManager::Get().GetPlayerData().playerNo)
            return GetPartyPower(player) * (150 + 3 * player.lv) / 100;
        int power = 0;
        for (const auto& hero : ICharacterManager::Get().GetCharacterList())
            power += CharacterUtil::GetTotalPower(*hero);
        return power;
    }

    // Here myRank may lie beyond the end of the list, for a player who is not among the first.
    struct PowerRanking {
        std::vector<ArenaEnemy> players;    // the first ones
        int myRank = 0;
    };

    // Whoever stands higher in the arena is stronger, but for small differences: those count among the first only.
    PowerRanking RankByPower(PowerOf getPower)
    {
        const ArenaEnemy self = OfflineOpponents::Get(IPlayerManager::Get().GetPlayerData().playerNo);
        const int own = getPower(self);
        // He stands first in the list, so the stable sort puts him before others of equal power.
        // The search further down agrees, as it counts only those strictly stronger.
        PowerRanking ranking{.players = {self}};
        // Takes one place more than the list shows, so the resize below only ever cuts. The player
        // is skipped because he is already in.
        for (int place = 0; place <= rankedPlayers; place++)
            if (const int64_t uid = OfflineOpponents::FindAt(place); uid != self.uid)
                ranking.players.push_back(OfflineOpponents::Get(uid));
        std::ranges::stable_sort(ranking.players, std::greater(), getPower);
        for (int rank = 0; ArenaEnemy & player : ranking.players)
            player.rank = rank++;
        // Must be read before the resize, which may cut him off; until then he is sure to be
        // found.
        ranking.myRank = std::ranges::find(ranking.players, self.uid, &ArenaEnemy::uid)->rank;
        ranking.players.resize(rankedPlayers);
        if (ranking.myRank >= rankedPlayers) {
            // Beyond the list a binary search replaces a full sort. It needs the stronger ones to
            // come before the weaker by place. If places 100 to 349 are stronger, the search stops
            // 250 places in, and the rank is 100 + 250 = 350.
            const auto places = std::views::iota(rankedPlayers, OfflineOpponents::people);
            const auto isStronger = [=](int place) {
                return getPower(OfflineOpponents::Get(OfflineOpponents::FindAt(place))) > own;
            };
            ranking.myRank = rankedPlayers + int(std::ranges::partition_point(places, isStronger) - places.begin());
        }
        return ranking;
    }
}

void NetGetPowerRanking::DoRequestOffline()
{
    PowerRanking ranking = RankByPower(GetPartyPower);
    // Moving the players out leaves myRank untouched, so it can still be read afterwards.
    result.ranking = std::move(ranking.players);
    result.myRank = ranking.myRank;
}

void NetGetTotalPowerRanking::DoRequestOffline()
{
    const PowerRanking ranking = RankByPower(GetTotalPower);
    // The rows take over the ranks given after sorting, and the power is worked out again because
    // the ranking does not keep it.
    for (const ArenaEnemy& player : ranking.players)
        result.rankings.push_back({.rank = player.rank,
            .name = player.name,
            .uid = player.uid,
            .portrait = player.portrait,
            .badge = player.badge,
            .guildName = player.guildName,
            .lv = player.lv,
            .power = GetTotalPower(player),
            .nobility = player.nobility});
    result.myRank = ranking.myRank;
}

// ---- Other players ----

void NetGetArenaPlayer::DoRequestOffline() { result.player = OfflineOpponents::GetArmed(param.uid, param.partyType); }

void NetGetArenaPlayerDetail::DoRequestOffline()
{
    // Get gives a record by value, so the reply owns a copy of its own.
    result.player = std::make_shared<ArenaEnemy>(OfflineOpponents::Get(param.uid, param.partyType));
}

// ---- Rewards ----

void NetCompleteArenaDailyQuest::DoRequestOffline()
{
    // Takes the claimed sheet ids, the quests they belong to and a lookup of each one's rewards;
    // the changes go out under arenaDailyQuests.
    result.basicRewards = UnifiedChangedUtil::CompleteQuests(*result.changed, result.changed->arenaDailyQuests,
        IArenaDataManager::Get().GetJoinRewards(), param.sheetId,
        [](int sheetId) { return ArenaDailyQuestDB::Get().GetDef(sheetId).rewards(); });
}

void NetCompleteArenaAchievement::DoRequestOffline()
{
    // Works as for the daily quests, but with the ranking missions and the achievement table; the
    // changes go out under arenaAchievements.
    result.basicRewards = UnifiedChangedUtil::CompleteQuests(*result.changed, result.changed->arenaAchievements,
        IArenaDataManager::Get().GetRankingMissionRewards(), param.sheetId,
        [](int sheetId) { return ArenaAchievementDB::Get().GetDef(sheetId).rewards(); });
}
