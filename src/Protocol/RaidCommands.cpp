/*
 * Builds the world raid requests and handles their replies and the errors of taking a reward. The
 * constructors, except that of NetMyGuildRanking, pass through RaidCommand, which can force the
 * offline mode, and then fill param. A raid status in a reply goes to IWorldRaidManager before
 * onRaidStatusModified is raised, so listeners find the new one there. The other replies are only
 * put in order inside result.
 */
#include "Protocol/RaidCommands.h"

#include "DB/I18N.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Common/GameConst.h"
#include "Logic/LogicEvents.h"
#include "Ports/INetScreens.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IWorldRaidManager.h"

#include <algorithm>
#include <charconv>

// ---- Requests ----

template<class ParamT, class ResultT> RaidCommand<ParamT, ResultT>::RaidCommand(std::string_view path)
    : NetProtocolGeneric<ParamT, ResultT>(path)
{
    // Set in the shared constructor, so that one switch covers the requests built on RaidCommand.
    // The member needs this-> because the base class depends on the template's parameters.
    if (GameConst::WorldRaidForceOffline)
        this->onlineModeOpt = OnlineModeOpt::Offline;
}

// Sets the two fields that starting, playing, ending and donating have in common. The string is
// moved from, so a caller must not use it afterwards.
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
    // The field is a list, but this request sends a single value in it.
    param.damages = {damage};
    _showWaitingCursor = false;
}

NetExitWorldRaid::NetExitWorldRaid(
    std::string raidUid, int regenCnt, int64_t myDamage, std::vector<int64_t> survivors, std::shared_ptr<SvCombatLog> combatLog)
    : RaidCommand(RestUri2::EndWorldRaid)
{
    Fill(param, std::move(raidUid), regenCnt);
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

// Built on NetProtocolGeneric directly, so WorldRaidForceOffline does not set its mode here.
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
    // A reply without a status leaves the stored one in place. The event is raised either way, so
    // a listener may be called when nothing has changed.
    if (result.worldRaidStatus)
        IWorldRaidManager::Get().SetRaidStatus(result.worldRaidStatus);
    LogicEvents::onRaidStatusModified();
}
void NetGetWorldRaidStatus::HandleResult() { TakeStatus(result); }
void NetExitWorldRaid::HandleResult() { TakeStatus(result); }

// The smallest rank comes first, and workers of equal rank keep the order they arrived in.
void NetPlayingWorldRaid::HandleResult() { std::ranges::stable_sort(result.workers, {}, &RankingData::rank); }

// The reward for the boss's fall has no place in the lists.
void NetGetWorldRaidRewardInfo::HandleResult()
{
    // The entries are taken out of result itself, so whoever reads it later no longer finds them.
    std::erase_if(result.worldRaidRewardInfos,
        [](const WorldRaidRewardInfo& info) { return info.rewardType == WorldRaidRewardType::REWARD_TYPE_BOSS_KILL; });
}

NetErrorResult NetGetWorldRaidReward::OnNetError(const NetError& error)
{
    // Pairs an error code with the key of its text. Codes may share a text, as the two about the
    // boss's regen do, but a code should stand here once: the search stops at the first match.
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
    const auto reason = std::ranges::find(reasons, error.code, &std::pair<int, std::string_view>::first);
    // A code that is not in the table shows no message here and returns None.
    if (reason == std::end(reasons))
        return NetErrorResult::None;
    INetScreens::Get().ShowSystemMsgBox({.title = Tr("안내"), .text = Tr(reason->second)});
    return NetErrorResult::Discard;
}
