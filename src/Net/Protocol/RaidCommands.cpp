/*
 * Builds the requests of the world raid, passes their replies on and, without a server, plays the
 * raids itself. Offline, a command finds its RaidRoom by id, changes it and copies its state into
 * result. The rooms last as long as the program, so damage and counts carry over from one command
 * to the next. Asking for the status revives a dead boss, playing and leaving deal damage, and
 * only leaving counts as a battle, without which there is no local ranking.
 */
#include "Net/Protocol/RaidCommands.h"

#include "DB/I18N.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Common/GameConst.h"
#include "Logic/LogicEvents.h"
#include "Net/Entity/PlayerStatus.h"
#include "Ports/INetScreens.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IWorldRaidManager.h"

#include <algorithm>
#include <charconv>

// ---- Requests ----

template<class ParamT, class ResultT> RaidCommand<ParamT, ResultT>::RaidCommand(std::string_view path)
    : NetProtocolGeneric<ParamT, ResultT>(path)
{
    // The constant forces every command built on RaidCommand offline. this-> is needed because the
    // base class depends on the template parameters.
    if (GameConst::WorldRaidForceOffline)
        this->onlineModeOpt = OnlineModeOpt::Offline;
}

// Fills what the commands aimed at a certain life of the boss have in common. It takes over the
// string, so callers must not use raidUid afterwards.
static void Fill(WorldRaidBossParam& param, std::string&& raidUid, int regenCnt)
{
    param.worldRaidUId = std::move(raidUid);
    param.bossRegenCount = regenCnt;
}

NetGetWorldRaidStatus::NetGetWorldRaidStatus(int raidId) : RaidCommand(RestUri2::GetWorldRaidStatus) { param.raidId = raidId; }

NetStartWorldRaid::NetStartWorldRaid(std::string raidUid, int regenCnt, int partyType) : RaidCommand(RestUri2::StartWorldRaid)
{
    Fill(param, std::move(raidUid), regenCnt);
    param.partyType = partyType;
}

NetPlayingWorldRaid::NetPlayingWorldRaid(std::string raidUid, int regenCnt, int64_t damage)
    : RaidCommand(RestUri2::PlayingWorldRaid)
{
    Fill(param, std::move(raidUid), regenCnt);
    // A list with one entry, which is the one that DamageOf reads.
    param.damages = {damage};
    _showWaitingCursor = false;
}

NetExitWorldRaid::NetExitWorldRaid(
    std::string raidUid, int regenCnt, int64_t myDamage, std::vector<int64_t> survivors, std::shared_ptr<SvCombatLog> combatLog)
    : RaidCommand(RestUri2::EndWorldRaid)
{
    Fill(param, std::move(raidUid), regenCnt);
    // Offline this is added to what NetPlayingWorldRaid has reported already, so it may hold only
    // the damage since then. A total would count twice.
    param.damages = {myDamage};
    param.surviveCharUid = std::move(survivors);
    param.combatLog = std::move(combatLog);
}

NetWorldRaidRegen::NetWorldRaidRegen(std::string raidUid, int regenCnt, int itemCnt) : RaidCommand(RestUri2::DonateItemForRegen)
{
    Fill(param, std::move(raidUid), regenCnt);
    param.itemQuantity = itemCnt;
}

NetGetWorldRaidRanking::NetGetWorldRaidRanking(std::string raidUid) : RaidCommand(RestUri2::GetWorldRaidRanking)
{
    param.worldRaidUId = std::move(raidUid);
}

NetGetWorldRaidLocalRanking::NetGetWorldRaidLocalRanking(std::string raidUid) : RaidCommand(RestUri2::GetWorldRaidLocalRanking)
{
    param.worldRaidUId = std::move(raidUid);
}

NetGetWorldRaidGuildRanking::NetGetWorldRaidGuildRanking(int raidId, int64_t targetTime, int beginRanking, int endRanking)
    : RaidCommand(RestUri2::GetGuildRanking)
{
    param.raidId = raidId;
    param.targetTime = targetTime;
    param.beginRanking = beginRanking;
    param.endRanking = endRanking;
}

// Derives from NetProtocolGeneric directly, so WorldRaidForceOffline does not reach it.
NetMyGuildRanking::NetMyGuildRanking(int raidId, int64_t targetTime, int64_t guildUid, int size)
    : NetProtocolGeneric(RestUri2::GetMyGuildRanking)
{
    param.raidId = raidId;
    param.targetTime = targetTime;
    param.guildUId = guildUid;
    param.size = size;
}

NetGetWorldRaidReward::NetGetWorldRaidReward(std::string raidUid) : RaidCommand(RestUri2::GetWorldRaidReward)
{
    param.worldRaidUId = std::move(raidUid);
}

NetGetWorldRaidRewardInfo::NetGetWorldRaidRewardInfo(int raidId) : RaidCommand(RestUri2::GetWorldRaidRewardInfo)
{
    param.worldRaidId = raidId;
}

// ---- Replies ----

static void TakeStatus(const WorldRaidStatusResult& result)
{
    // Without a status in the reply the manager keeps the one it has. The event is raised in
    // either case.
    if (result.worldRaidStatus)
        IWorldRaidManager::Get().SetRaidStatus(result.worldRaidStatus);
    LogicEvents::onRaidStatusModified();
}
void NetGetWorldRaidStatus::HandleResult() { TakeStatus(result); }
void NetExitWorldRaid::HandleResult() { TakeStatus(result); }

// Ascending by rank. Being stable, the sort keeps workers of equal rank in the order of the reply.
void NetPlayingWorldRaid::HandleResult() { std::ranges::stable_sort(result.workers, {}, &RankingData::rank); }

// The reward for the boss's fall has no place in the lists.
void NetGetWorldRaidRewardInfo::HandleResult()
{
    std::erase_if(result.worldRaidRewardInfos,
        [](const WorldRaidRewardInfo& info) { return info.rewardType == WorldRaidRewardType::REWARD_TYPE_BOSS_KILL; });
}

NetErrorResult NetGetWorldRaidReward::OnNetError(const NetError& error)
{
    // Maps error codes to the keys of their messages. Several codes may share a text, but each
    // code should stand here once, as the first match is taken.
    static constexpr std::pair<int, std::string_view> reasons[] = {
        {ErrorCode::EntityNotFound, "레이드_불참_알림"},
        {ErrorCode::ERROR_WORLD_RAID_ALREADY_BOSS_DIE, "레이드_보스_사망"},
        {ErrorCode::ERROR_WORLD_RAID_NOT_THE_START_TIME, "레이드_참여시간_아님"},
        {ErrorCode::ERROR_WORLD_RAID_NOT_THE_END_TIME, "레이드_보상시간_아님"},
        {ErrorCode::ERROR_WORLD_RAID_INVALID_BOSS_REGEN_COUNT, "동기화_오류"},
        {ErrorCode::ERROR_WORLD_RAID_ALREADY_BOSS_REGEN, "동기화_오류"},
        {ErrorCode::ERROR_WORLD_RAID_ALREADY_GET_REWARD, "레이드_보상_받음"},
        {ErrorCode::ERROR_GUILD_RAID_NOT_GUILD_MEMBER, "레이드_불참_알림"},
        {ErrorCode::ERROR_GUILD_RAID_LESS_THAN_MIN_BATTLE_CNT, "레이드_참여횟수_부족"},
    };
    // A code that is not in the table returns None without a message.
    const auto reason = std::ranges::find(reasons, error.code, &std::pair<int, std::string_view>::first);
    if (reason == std::end(reasons))
        return NetErrorResult::None;
    INetScreens::Get().ShowSystemMsgBox({.title = Tr("안내"), .text = Tr(reason->second)});
    return NetErrorResult::Discard;
}

// ---- Without a server: two raids in which the player fights beside four knights ----

namespace {
    // The state of one raid, kept between commands. The scores in workers belong to the present
    // life of the boss, while myAccScore and battleCnt run on over all his lives.
    struct RaidRoom {
        int id = 0;
        // Members are initialized in the order of their declaration, so maxHp must stay before
        // currHp, which starts from it.
        int64_t maxHp = 100'000, currHp = maxHp, killedTime = 0, myAccScore = 0;
        int bossLv = 9, regenCount = 0, battleCnt = 0;
        std::vector<RankingData> workers;    // the player first

        // Five workers: the player and the knights 1 to 4. The player's name is read once, when
        // the room is made.
        explicit RaidRoom(int id) : id(id), workers(5)
        {
            workers[0].name = IPlayerManager::Get().GetPlayerData().name;
            for (size_t i = 1; i < workers.size(); i++)
                workers[i].name = Format("기사{0}", i);
        }

        // Each report of the player is also a strike of the knights, who deal 1, 2, 3 and 4. A
        // damage of 500 thus takes a full boss from 100000 to 99490.
        void GiveMyDmg(int64_t damage)
        {
            for (size_t i = 0; i < workers.size(); i++) {
                const int64_t dealt = i == 0 ? damage : int64_t(i);
                workers[i].score += dealt;
                myAccScore += i == 0 ? dealt : 0;
                // The boss stops at 0, but the scores keep the full damage, also what went beyond
                // his last points.
                currHp = std::max<int64_t>(0, currHp - dealt);
            }
            if (currHp == 0)
                killedTime = ClockManager::serverTime();
        }

        void DoRegen()
        {
            // Brings the boss back at full health and opens a new contest: the scores go to 0, the
            // player's total and his battles stay.
            currHp = maxHp;
            regenCount++;
            for (RankingData& worker : workers)
                worker.score = 0;
        }

        // Sorts and ranks a copy. The order of workers itself must not change, as index 0 stands
        // for the player elsewhere.
        std::vector<RankingData> GetSortedWorkers() const
        {
            std::vector<RankingData> sorted = workers;
            // Stable, so the player comes before knights with the same score.
            std::ranges::stable_sort(sorted, std::ranges::greater(), &RankingData::score);
            // Ranks count from 0: the best worker has rank 0, the last one 4.
            for (int rank = 0; RankingData & worker : sorted)
                worker.rank = rank++;
            return sorted;
        }

        std::shared_ptr<WorldRaidStatus> GetStatus() const
        {
            const auto status = std::make_shared<WorldRaidStatus>();
            // The id as text is what later commands send back, and FindRoom turns it into the
            // number again.
            status->worldRaidUId = std::to_string(id);
            status->raidId = 1;    // of the tables
            // The integer division cuts the time down to the start of its day: 100'000'000 ms
            // becomes 86'400'000. The raid therefore lasts for the current day and moves on with
            // the next one.
            status->startTime = ClockManager::serverTime() / DateUtil::DayInMillisec * DateUtil::DayInMillisec;
            status->endActivityTime = status->endTime = status->startTime + DateUtil::DayInMillisec;
            status->bossRegenCount = regenCount;
            status->myAccScore = myAccScore;
            status->battleCnt = battleCnt;
            status->bossLv = bossLv;
            status->bossKillTime = killedTime;
            status->bossMaxHP = maxHp;
            status->bossCurHP = currHp;
            return status;
        }
    };

    // None when there is no such raid: then the reply stays empty.
    RaidRoom* FindRoom(int id)
    {
        // Made at the first call, when the player's data must already be there, and kept until the
        // program ends. Pointers to the rooms stay valid.
        static RaidRoom rooms[] = {RaidRoom(0), RaidRoom(1)};
        return id == 0 || id == 1 ? &rooms[id] : nullptr;
    }
    RaidRoom* FindRoom(const std::string& raidUid)
    {
        // Text without a leading number, or with one that is too big, leaves -1, for which there
        // is no room.
        int id = -1;
        std::from_chars(raidUid.data(), raidUid.data() + raidUid.size(), id);
        return FindRoom(id);
    }
    // A request without damages counts as 0, yet the knights still strike in GiveMyDmg.
    int64_t DamageOf(const WorldRaidDamageParam& param) { return param.damages.empty() ? 0 : param.damages[0]; }
}

void NetGetWorldRaidStatus::DoRequestOffline()
{
    RaidRoom* room = FindRoom(param.raidId);
    if (!room)
        return;
    // Must come before GetStatus, so that the reply shows full health and the raised count.
    if (room->currHp == 0)
        room->DoRegen();    // nobody else brings the boss back
    result.worldRaidStatus = room->GetStatus();
}

void NetStartWorldRaid::DoRequestOffline()
{
    // Starting changes nothing in the room; it only reports how the fight stands.
    if (const RaidRoom* room = FindRoom(param.worldRaidUId)) {
        result.bossCurHP = room->currHp;
        result.workers = room->GetSortedWorkers();
    }
}

void NetPlayingWorldRaid::DoRequestOffline()
{
    if (RaidRoom* room = FindRoom(param.worldRaidUId)) {
        // The damage goes in first, so health and ranks in the reply include it.
        room->GiveMyDmg(DamageOf(param));
        result.bossCurHP = room->currHp;
        result.workers = room->GetSortedWorkers();
    }
}

void NetExitWorldRaid::DoRequestOffline()
{
    if (RaidRoom* room = FindRoom(param.worldRaidUId)) {
        room->GiveMyDmg(DamageOf(param));
        // Counted before the status is taken, so that the reply includes this battle.
        room->battleCnt++;
        result.bossCurHP = room->currHp;
        result.worldRaidStatus = room->GetStatus();
        // Leaving costs one entry, and the count stops at 0: 3 becomes 2, 0 stays 0. The server
        // time goes with it.
        result.changed->entranceFeeStorage = EntranceFeeStorageStatus(EntranceFeeType::GuildRaid,
            {std::max(0, IWorldRaidManager::Get().GetEnterActiveCount() - 1), ClockManager::serverTime()});
    }
}

void NetWorldRaidRegen::DoRequestOffline()
{
    if (RaidRoom* room = FindRoom(param.worldRaidUId)) {
        room->DoRegen();
        result.worldRaidStatus = room->GetStatus();
    }
}

void NetGetWorldRaidLocalRanking::DoRequestOffline()
{
    const RaidRoom* room = FindRoom(param.worldRaidUId);
    // The ranking stays empty until a battle has been finished, even if damage was dealt before.
    if (!room || room->battleCnt == 0)
        return;
    result.localRankings = room->GetSortedWorkers();
    // Always finds an entry, since the sorted list is a copy of all workers. So mine can be read
    // without a check.
    const auto mine = std::ranges::find(result.localRankings, room->workers[0].name, &RankingData::name);
    result.myLocalRanking = mine->rank;
    result.myScore = mine->score;
}

void NetGetWorldRaidRewardInfo::DoRequestOffline()
{
    constexpr int gearId = 110001, soulstoneId = 511001;
    const Reward gold(RewardType::General, 1'000'000, PredefinedItemId::Gold);
    const std::vector<Reward> first = {gold, Reward(RewardType::Gear, 1, gearId)};
    const std::vector<Reward> further = {gold, Reward(RewardType::Gear, 10, gearId)};
    using enum WorldRaidRewardType;
    // ranking holds a single place or the first and last of a range: {2, 10} covers the places 2
    // to 10. The row for the boss's fall is part of the reply, but HandleResult takes it out.
    result.worldRaidRewardInfos = {
        {.rewardType = REWARD_TYPE_BOSS_KILL, .rewards = {gold, Reward(RewardType::Soul, 1000, soulstoneId)}},
        {.rewardType = REWRAD_TYPE_GUILD_RANKING, .ranking = {1}, .rewards = first},
        {.rewardType = REWRAD_TYPE_GUILD_RANKING, .ranking = {2, 10}, .rewards = further},
        {.rewardType = REWRAD_TYPE_LOCAL_RANKING, .ranking = {1}, .rewards = first},
        {.rewardType = REWRAD_TYPE_LOCAL_RANKING, .ranking = {2, 10}, .rewards = further},
    };
}
