/*
 * Answers the raid commands from the OfflineRaid records in the book. A request finds its record
 * through FindRaid, which first begins a new day when the stored one is over, so no reply shows
 * yesterday's scores as today's. Hurt, BringBack and BeginDay change the record in place; the
 * sorted lists and the status are worked out from it afresh for each reply. In scores, index 0 is
 * the player and the others are the knights, so that list itself must never be sorted. Ranks count
 * from 0 and -1 means no place.
 */
#include "DB/MiscDB.h"
#include "Entity/Inventory.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Guild/SampleGuilds.h"
#include "Logic/Option/OfflineBook.h"
#include "Ports/IGuildManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IWorldRaidManager.h"
#include "Protocol/OfflineMails.h"
#include "Protocol/OfflineNobility.h"
#include "Protocol/OfflineOpponents.h"
#include "Protocol/OfflineRaids.h"
#include "Protocol/RaidCommands.h"
#include "Protocol/UnifiedChangedUtil.h"

#include <algorithm>
#include <charconv>
#include <utility>

// Without a server: two raids in which the player fights beside four knights. The book keeps them.

namespace {
    constexpr int64_t maxHp = 100'000;
    constexpr int bossLv = 9;
    constexpr size_t fighters = 5;

    ArenaEnemy GetFighter(size_t number)
    {
        // Added to the number, so knights 1 to 4 are the opponents 5001 to 5004. Number 0 is the
        // player.
        constexpr int64_t beginners = 5'000;    // the strongest have the lowest numbers
        const int64_t self = IPlayerManager::Get().GetPlayerData().playerNo;
        return OfflineOpponents::Get(number == 0 ? self : beginners + int64_t(number), CharacterPartyType::WorldRaid);
    }

    std::vector<RankingData> GetSortedWorkers(const OfflineRaid& raid)
    {
        // Sorting happens on these copies, as raid.scores[i] must go on belonging to
        // GetFighter(i).
        std::vector<RankingData> workers(fighters);
        for (size_t i = 0; i < fighters; i++) {
            const ArenaEnemy player = GetFighter(i);
            workers[i].name = player.name;
            workers[i].lv = player.lv;
            workers[i].score = raid.scores[i];
        }
        // A stable sort keeps the player, who is entered first, ahead of a knight with the same
        // score. GetOwnRank counts on that.
        std::ranges::stable_sort(workers, std::greater(), &RankingData::score);
        for (int rank = 0; RankingData & worker : workers)
            worker.rank = rank++;
        return workers;
    }

    int GetOwnRank(const OfflineRaid& raid)
    {
        // Counts those strictly better: scores of 5, 9, 2, 7 and 1 give rank 2. Equal scores do
        // not push the player down, which agrees with the sorted lists.
        return int(std::ranges::count_if(raid.scores, [&](int64_t score) { return score > raid.scores[0]; }));
    }

    // The kingdoms without the player's own get on at their own pace.
    std::vector<RankingData> RankGuilds(const OfflineRaid& raid)
    {
        // A sample guild of level 3 scores 18,000. The own guild gets the player's real score plus
        // 900 for each other member: with five members and 10,000 points of the player that makes
        // 13,600.
        constexpr int64_t ofMember = 900, ofLevel = 6'000;
        const IGuildManager& own = IGuildManager::Get();
        std::vector<RankingData> guilds;
        for (const GuildIntroStatus& guild : SampleGuilds::Find({}, 0, 0))
            if (guild.id != own.guildId())
                guilds.push_back(
                    {.name = guild.name, .lv = guild.lv, .score = guild.lv * ofLevel, .badgeUnits = guild.badgeUnits});
        // Entered last, so at an equal score the own guild stands behind the others. The score
        // reads raid.scores[0], so callers must pass a raid whose scores are filled.
        if (own.isJoined())
            guilds.push_back({.name = own.guildName(),
                .lv = own.status().lv,
                .score = raid.scores[0] + (std::ssize(own.members()) - 1) * ofMember,
                .badgeUnits = own.status().badgeUnits});
        std::ranges::stable_sort(guilds, std::greater(), &RankingData::score);
        for (int rank = 0; RankingData & guild : guilds)
            guild.rank = rank++;
        return guilds;
    }

    // None while the player is in no kingdom.
    std::optional<RankingData> FindOwnGuild(const std::vector<RankingData>& guilds)
    {
        const auto own = std::ranges::find(guilds, IGuildManager::Get().guildName(), &RankingData::name);
        // Returns a copy, since callers pass a list that is gone after the call.
        return IGuildManager::Get().isJoined() && own != guilds.end() ? std::optional(*own) : std::nullopt;
    }

    // The day turns at the reset hour, not at midnight. Without a clock it is day 0, which
    // BeginDay takes for a raid never held.
    int Today() { return ClockManager::Instance ? ClockManager::Get().GetDayNo(MiscDB::Get().resetArenaHour()) : 0; }

    int64_t GetBeginOfDay(int dayNo)
    {
        const int64_t offset = ClockManager::Instance ? ClockManager::Get().serverUtcOffsetMsec() : 0;
        // The reset hour is in server time, so the offset is taken off to get UTC. Day 1 with a
        // reset at 5 and an offset of nine hours begins 24 + 5 - 9 = 20 hours after the start of
        // day 0.
        return dayNo * DateUtil::DayInMillisec + MiscDB::Get().resetArenaHour() * DateUtil::HourInMillisec - offset;
    }

    bool HasReward(const OfflineRaid& raid)
    {
        // At least one battle is needed even if the table asks for none.
        return !raid.isRewardTaken && raid.prevBattleCnt >= std::max(1, MiscDB::Get().getRaidRewardCnt());
    }

    // The reward of an earlier day waits until the player has earned another one.
    void BeginDay(OfflineRaid& raid, int dayNo)
    {
        // A record may come with no scores yet, and the places below read scores[0].
        raid.scores.resize(fighters);
        const int battles = raid.battleCnt, rank = battles > 0 ? GetOwnRank(raid) : -1;
        // These must be worked out before the exchange wipes the scores. A record without a day
        // was never held, so its guild gets no place.
        const auto guild = raid.dayNo > 0 ? FindOwnGuild(RankGuilds(raid)) : std::nullopt;
        // Fields not named here, such as battleCnt and isRewardTaken, fall back to their defaults.
        const OfflineRaid before = std::exchange(raid,
            {.currHp = maxHp,
                .dayNo = dayNo,
                .scores = std::vector<int64_t>(fighters),
                .prevBattleCnt = battles,
                .prevRank = rank,
                .prevGuildRank = guild ? guild->rank : -1});
        // Say three battles are required, and four from an earlier day are still unclaimed. If
        // yesterday had one battle, the four are carried on; if it had three, yesterday's reward
        // takes their place and the older one lapses.
        if (HasReward(raid) || !HasReward(before))
            return;
        // The three move together, because the places were reached in the battles of that same
        // day.
        raid.prevBattleCnt = before.prevBattleCnt;
        raid.prevRank = before.prevRank;
        raid.prevGuildRank = before.prevGuildRank;
    }

    // None when there is no such raid: then the reply stays empty.
    OfflineRaid* FindRaid(int id)
    {
        constexpr int raids = 2;
        if (id < 0 || id >= raids)
            return nullptr;
        std::vector<OfflineRaid>& all = OfflineBook::Get().raids;
        // The size is the same on each call, so pointers handed out earlier stay valid. Callers
        // write through them straight into the book.
        all.resize(raids);
        OfflineRaid& raid = all[size_t(id)];
        // The size check catches a new record even when there is no clock and both days are 0.
        if (raid.scores.size() != fighters || raid.dayNo != Today())
            BeginDay(raid, Today());
        return &raid;
    }
    int ToId(const std::string& raidUid)
    {
        // from_chars leaves this untouched when the text does not start with a number or the
        // number is too large, and -1 finds no raid.
        int id = -1;
        std::from_chars(raidUid.data(), raidUid.data() + raidUid.size(), id);
        return id;
    }
    OfflineRaid* FindRaid(const std::string& raidUid) { return FindRaid(ToId(raidUid)); }

    int64_t DamageOf(const WorldRaidDamageParam& param) { return param.damages.empty() ? 0 : param.damages[0]; }

    void Hurt(OfflineRaid& raid, int64_t damage)
    {
        // The knights deal 1, 2, 3 and 4 with each call, however much the player deals. With 500
        // from the player, a boss of 100,000 falls to 99,490.
        for (size_t i = 0; i < fighters; i++) {
            const int64_t dealt = i == 0 ? damage : int64_t(i);
            raid.scores[i] += dealt;
            // The HP stop at 0, but the score keeps the full damage: 500 dealt to a boss with 300
            // left still counts as 500.
            raid.currHp = std::max<int64_t>(0, raid.currHp - dealt);
        }
        if (raid.currHp == 0)
            raid.killedTime = ClockManager::serverTime();
    }

    // What was dealt to it before still counts.
    void BringBack(OfflineRaid& raid)
    {
        // killedTime is left alone, so the status goes on telling of the last kill.
        raid.currHp = maxHp;
        raid.regenCount++;
    }

    std::shared_ptr<WorldRaidStatus> MakeStatus(const OfflineRaid& raid, int id)
    {
        const auto status = std::make_shared<WorldRaidStatus>();
        // Both names are the same because one record holds today's raid and the results of the day
        // before. ToId turns the name back into the number.
        status->worldRaidUId = status->preWorldRaidUId = std::to_string(id);
        status->raidId = 1;    // of the tables
        status->startTime = GetBeginOfDay(raid.dayNo);
        status->endActivityTime = status->endTime = status->startTime + DateUtil::DayInMillisec;
        status->bossRegenCount = raid.regenCount;
        status->myAccScore = raid.scores[0];
        // Damage told during the first battle already stands in the score, but the place shows
        // once that battle is ended.
        status->localRanking = raid.battleCnt > 0 ? GetOwnRank(raid) : -1;
        // Without a guild, both fields keep their defaults.
        if (const auto guild = FindOwnGuild(RankGuilds(raid))) {
            status->myGuildRanking = guild->rank;
            status->totalScore = guild->score;
        }
        status->battleCnt = raid.battleCnt;
        status->bossLv = bossLv;
        status->bossKillTime = raid.killedTime;
        status->bossMaxHP = maxHp;
        status->bossCurHP = raid.currHp;
        status->canGetReward = HasReward(raid);
        status->prevBattleCnt = raid.prevBattleCnt;
        status->prevLocalRanking = raid.prevRank;
        status->preMyGuildRanking = raid.prevGuildRank;
        return status;
    }

    // Counted as a place from 1, so ranks 1 to 9 get the lesser reward.
    constexpr int lastRewardedGuild = 10;
    // Both lists serve the letters as well as the table of rewards, so what is announced and what
    // is sent cannot differ.
    const std::vector<Reward> forTheFirst = {
        Reward(RewardType::General, 60'000, PredefinedItemId::Gold), Reward(RewardType::Soul, 10, 513001)};
    const std::vector<Reward> forTheOthers = {
        Reward(RewardType::General, 30'000, PredefinedItemId::Gold), Reward(RewardType::Soul, 5, 513001)};
}

// None behind the last place, or without one.
static std::vector<Reward> GetRewards(int rank, int lastPlace)
{
    // Ranks count from 0, hence the strict comparison: of five fighters, rank 4 still earns. A
    // rank of -1 fails both tests.
    return rank == 0 ? forTheFirst : rank > 0 && rank < lastPlace ? forTheOthers : std::vector<Reward>();
}

// Only asks: the raid's day begins when somebody looks at the raid itself.
int OfflineRaids::GetGuildPlace()
{
    const std::vector<OfflineRaid>& raids = OfflineBook::Get().raids;
    // FindRaid would begin the day and write to the book, so its checks are repeated here without
    // that.
    const bool isHeld = !raids.empty() && raids[0].dayNo == Today() && raids[0].scores.size() == fighters;
    // When today's raid has not begun, five zeros stand in, and the own guild is ranked by its
    // other members alone.
    const auto guild = FindOwnGuild(RankGuilds(isHeld ? raids[0] : OfflineRaid{.scores = std::vector<int64_t>(fighters)}));
    // Turned into a place from 1, which leaves 0 free to mean none.
    return guild ? guild->rank + 1 : 0;
}

// ---- The fight ----

void NetGetWorldRaidStatus::DoRequestOffline()
{
    OfflineRaid* raid = FindRaid(param.raidId);
    if (!raid)
        return;
    // Done before the status is made, so that it shows full HP and the raised count.
    if (raid->currHp == 0)
        BringBack(*raid);    // nobody else does
    result.worldRaidStatus = MakeStatus(*raid, param.raidId);
}

void NetStartWorldRaid::DoRequestOffline()
{
    const OfflineRaid* raid = FindRaid(param.worldRaidUId);
    if (!raid)
        return;
    // The entry is merely checked here; it is taken when the fight ends, so a battle that never
    // reaches its exit costs none.
    if (IWorldRaidManager::Get().GetEnterActiveCount() <= 0)
        Refuse(ErrorCode::ERROR_NOT_ENOUGH_ENERGY);
    result.bossCurHP = raid->currHp;
    result.workers = GetSortedWorkers(*raid);
}

void NetPlayingWorldRaid::DoRequestOffline()
{
    if (OfflineRaid* raid = FindRaid(param.worldRaidUId)) {
        // The damage goes in first, so HP and workers in the reply include it. The battle itself
        // is not counted until the exit.
        Hurt(*raid, DamageOf(param));
        result.bossCurHP = raid->currHp;
        result.workers = GetSortedWorkers(*raid);
    }
}

void NetExitWorldRaid::DoRequestOffline()
{
    if (OfflineRaid* raid = FindRaid(param.worldRaidUId)) {
        Hurt(*raid, DamageOf(param));
        // Must come before MakeStatus, or the first battle would still report no place.
        raid->battleCnt++;
        result.bossCurHP = raid->currHp;
        result.worldRaidStatus = MakeStatus(*raid, ToId(param.worldRaidUId));
        UnifiedChangedUtil::ModifyEntries(
            *result.changed, EntranceFeeType::GuildRaid, IWorldRaidManager::Get().GetEnterActiveMaxCount(), -1);
        OfflineNobility::Earn(*result.changed, PlayerGuildNobilityPntIdx::Raid, MiscDB::Get().raidNobilityPnt().at(0));
    }
}

void NetWorldRaidRegen::DoRequestOffline()
{
    if (OfflineRaid* raid = FindRaid(param.worldRaidUId)) {
        // Keeps a second request from raising the count again for a boss that already stands.
        if (raid->currHp > 0)
            Refuse(ErrorCode::ERROR_WORLD_RAID_ALREADY_BOSS_REGEN);
        BringBack(*raid);
        result.worldRaidStatus = MakeStatus(*raid, ToId(param.worldRaidUId));
    }
}

// ---- Places and rewards ----

void NetGetWorldRaidLocalRanking::DoRequestOffline()
{
    const OfflineRaid* raid = FindRaid(param.worldRaidUId);
    // Leaves the defaults: an empty list and rank -1.
    if (!raid || raid->battleCnt == 0)
        return;
    result.localRankings = GetSortedWorkers(*raid);
    result.myLocalRanking = GetOwnRank(*raid);
    result.myScore = raid->scores[0];
}

void NetGetWorldRaidRanking::DoRequestOffline()
{
    // Number 0 is within range, so this is never null.
    const OfflineRaid* raid = FindRaid(0);    // the raid's number means the one that the status tells of
    if (raid->battleCnt == 0)
        return;
    for (size_t i = 0; i < fighters; i++) {
        RaidRankingPlayer& player = result.rankings.emplace_back();
        // Assigns the ArenaEnemy part alone; the score is no part of it and follows separately.
        static_cast<ArenaEnemy&>(player) = GetFighter(i);
        player.score = raid->scores[i];
    }
    // Same order and same rule for equal scores as in GetSortedWorkers, so the list agrees with
    // GetOwnRank.
    std::ranges::stable_sort(result.rankings, std::greater(), &RaidRankingPlayer::score);
    for (int rank = 0; RaidRankingPlayer & player : result.rankings)
        player.rank = rank++;
    result.myScore = raid->scores[0];
    result.myRanking = GetOwnRank(*raid);
}

void NetGetWorldRaidGuildRanking::DoRequestOffline()
{
    const OfflineRaid* raid = FindRaid(0);    // the status names no other
    const std::vector<RankingData> guilds = RankGuilds(*raid);
    const int begin = std::clamp(param.beginRanking, 0, int(guilds.size()));
    // The lower bound is begin, so a reversed range turns out empty instead of running backwards.
    // With 12 guilds, 5 to 30 becomes 5 to 12, and 10 to 3 becomes 10 to 10.
    const int end = std::clamp(param.endRanking, begin, int(guilds.size()));
    result.guildRankings.assign(guilds.begin() + begin, guilds.begin() + end);
    // Looked up in the whole list, not in the part that was cut out.
    if (const auto own = FindOwnGuild(guilds)) {
        result.myGuildScore = own->score;
        result.myGuildRanking = own->rank;
    }
}

void NetMyGuildRanking::DoRequestOffline() { result.guildRankings = RankGuilds(*FindRaid(0)); }    // they are few

// For the raid of the day before, by letter.
void NetGetWorldRaidReward::DoRequestOffline()
{
    // An empty name means raid 0; ToId alone would make it -1 and find nothing.
    OfflineRaid* raid = FindRaid(param.worldRaidUId.empty() ? 0 : ToId(param.worldRaidUId));
    // The lines below read raid without asking again, so they rely on Refuse not returning.
    if (!raid || raid->prevBattleCnt == 0)
        Refuse(ErrorCode::EntityNotFound);
    // Has to come before HasReward, which is also false for a reward already taken and would lead
    // to the wrong error.
    if (raid->isRewardTaken)
        Refuse(ErrorCode::ERROR_WORLD_RAID_ALREADY_GET_REWARD);
    if (!HasReward(*raid))
        Refuse(ErrorCode::ERROR_GUILD_RAID_LESS_THAN_MIN_BATTLE_CNT);
    result.localRankingReward = GetRewards(raid->prevRank, int(fighters));
    result.guildRankingReward = GetRewards(raid->prevGuildRank, lastRewardedGuild);
    // Written to the book, so a second request is refused until a later day brings a new reward.
    raid->isRewardTaken = true;
    // Needs no check for empty: with at least one battle the rank is 0 to 4, and those all earn.
    // The guild's list can be empty, without a guild or behind the tenth place.
    OfflineMails::Send("견본우편_레이드", result.localRankingReward);
    if (!result.guildRankingReward.empty())
        OfflineMails::Send("견본우편_왕국레이드", result.guildRankingReward);
}

void NetGetWorldRaidRewardInfo::DoRequestOffline()
{
    using enum WorldRaidRewardType;
    // Places here count from 1, as first and last. They come from the same constants that
    // GetRewards is called with.
    result.worldRaidRewardInfos = {{.rewardType = REWRAD_TYPE_GUILD_RANKING, .ranking = {1}, .rewards = forTheFirst},
        {.rewardType = REWRAD_TYPE_GUILD_RANKING, .ranking = {2, lastRewardedGuild}, .rewards = forTheOthers},
        {.rewardType = REWRAD_TYPE_LOCAL_RANKING, .ranking = {1}, .rewards = forTheFirst},
        {.rewardType = REWRAD_TYPE_LOCAL_RANKING, .ranking = {2, int(fighters)}, .rewards = forTheOthers}};
}
