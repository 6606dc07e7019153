/*
 * Looks up what a VIP level grants, such as limits, prices and waiting times, and passes the reset
 * of a dungeon on to its stage. Each GiveBonus writes the result into its own object and returns
 * that object, so the fields are valid only after the call. Where cnt is used, it is the position
 * of the next price in the level's list.
 */
#include "Logic/Player/VIPDetailManager.h"

#include "DB/MiscDB.h"
#include "DB/StageDB.h"
#include "DB/VIPLevelDB.h"
#include "Ports/IWorldManager.h"
#include "Protocol/BattleCommands.h"

#include <algorithm>

DATA_MANAGER(VIPDetailManager)

// ---- What the levels give ----

// The price of the next time, or none when the list has no further one.
static std::optional<int> FindPrice(const std::optional<std::vector<int>>& prices, int cnt)
{
    // With prices of 50 and 100, a cnt of 1 gives 100 and a cnt of 2 gives none.
    const bool isListed = prices && cnt >= 0 && cnt < int(prices->size());
    return isListed ? std::optional((*prices)[size_t(cnt)]) : std::nullopt;
}

const VipLevelDef& VipBonus::GetVipLevelDef(int vipLevel) { return VIPLevelDB::Get().GetDef(VIPLevelDB::BaseID + vipLevel); }

VipBonus& VipBuyStaminaBonus::GiveBonus(int vipLevel, int cnt, int)
{
    const VipLevelDef& level = GetVipLevelDef(vipLevel);
    buyLimitCount = level.staminaLimitCnt;
    const auto price = FindPrice(level.staminaChargeGems, cnt);
    // Beyond the end of the list, buying goes on at the highest price instead of failing.
    gemsCount = price ? *price : MiscDB::Get().maxStaminaPrice();
    return *this;
}

VipBonus& VipCoolTimeArenaBonus::GiveBonus(int vipLevel, int, int)
{
    // Levels above _maxVIPLv get the waiting time of that level.
    coolTime = GetVipLevelDef(std::min(vipLevel, _maxVIPLv)).arenaStandbyTime;
    return *this;
}

VipBonus& VipInitCrackDungeonBonus::GiveBonus(int vipLevel, int cnt, int)
{
    const VipLevelDef& level = GetVipLevelDef(vipLevel);
    initCount = level.resetStageCount;
    initPrice = FindPrice(level.eliteInitialization, cnt).value_or(initPrice);
    return *this;
}

VipBonus& VipSpecialDungeonBonus::GiveBonus(int vipLevel, int cnt, int stageId)
{
    const VipLevelDef& level = GetVipLevelDef(vipLevel);
    const int key = StageDB::Get().GetDef(stageId).dailyLimitKey;
    // Each entry pairs a dailyLimitKey with a count. The first match wins, and without one
    // initCount keeps its value.
    for (const std::vector<int>& keyAndCount : level.initializationType())
        if (keyAndCount.size() == 2 && keyAndCount[0] == key) {
            initCount = keyAndCount[1];
            break;
        }
    initPrice = FindPrice(level.eliteInitialization, cnt).value_or(0);
    return *this;
}

VipBonus& VipBossDungeonBonus::GiveBonus(int vipLevel, int cnt, int)
{
    const VipLevelDef& level = GetVipLevelDef(vipLevel);
    const auto price = FindPrice(level.bossInitialization, cnt);
    // Checked before any field is written, so a refused call leaves the object as it was.
    Require(price, "Privilege level {0} opens no boss dungeon for the {1}. time.", vipLevel, cnt + 1);
    initCount = level.bossInitializationType;
    initPrice = *price;
    return *this;
}

// ---- Dungeons that were opened again ----

void VIPDetailManager::SetDungeonResetResult(int stageId, const ResetDailyLimitStageResult& reset)
{
    const auto stage = IWorldManager::Get().GetStage(StageId(stageId));
    StageResultBase result;
    // Copies just the DefaultResult part of the reply; the fields of the stage follow one by one.
    static_cast<DefaultResult&>(result) = reset;
    // The stage's own clear record is handed back unchanged, so that OnExitStage receives new
    // values for the daily limit and the reset count alone.
    result.clearCount = stage->clearCount;
    result.clearGrade = stage->clearGrade;
    result.clearPoint = stage->clearPoint;
    result.playCountForDailyLimit = reset.playCountForDailyLimit;
    result.lastClearTimeForDailyLimit = reset.lastClearTimeForDailyLimit;
    result.resetCount = reset.resetCount;
    IWorldManager::Get().OnExitStage(StageId(stageId), result);
}

int VIPDetailManager::GetEliteBossDungeonResetCount(int stageId) const
{
    return IWorldManager::Get().GetStage(StageId(stageId))->resetCount;
}

int VIPDetailManager::GetSpecialDungeonResetCount(int stageId) const
{
    // Stages with the same dailyLimitKey share one count, which is kept at the stage whose id is
    // that key.
    return GetEliteBossDungeonResetCount(StageDB::Get().GetDef(stageId).dailyLimitKey);
}
