#include "Protocol/GuildDailyCommands.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/SiegeItemDB.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Time/ClockManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/IItemManager.h"
#include "Ports/INetScreens.h"
#include "Protocol/OfflineNobility.h"
#include "Protocol/UnifiedChangedUtil.h"

#include <algorithm>

// ---- Donations ----

NetGuildDonate::NetGuildDonate(int gold) : GuildCommand(RestUri2::DonateGuildConstruction)
{
    param.constructions = {{.itemNo = 0, .itemId = PredefinedItemId::Gold, .stack = gold}};
}

void NetGuildDonate::DoRequestOffline()
{
    for (const GuildConstruction& part : param.constructions)
        UnifiedChangedUtil::ModifyGuild(*result.changed)
            .constructions.push_back({.itemId = part.itemId, .stack = IntChange{part.stack}});
}

void NetGuildDonate::DoUnitTest()
{
    Require(result.changed && result.changed->guild, "uc.guild");
    Require(!result.changed->guild->constructions.empty(), "constructions.Count");
    for (const GuildConstructionChange& part : result.changed->guild->constructions) {
        Require(part.stack, "cons.stack");
        Require(part.stack->now > 0, "stack.now");
    }
}

void NetGuildTower::DoRequestOffline()
{
    GuildChange& guild = UnifiedChangedUtil::ModifyGuild(*result.changed);
    guild.buildingTowerIds = {{param.towerId}};
    guild.constructions = {{.itemId = 700001, .stack = IntChange{100}}};
}

void NetGuildTower::DoUnitTest()
{
    Require(result.changed && result.changed->guild, "uc.guild");
    const auto& towers = result.changed->guild->buildingTowerIds;
    Require(towers && towers->size() == 1, "buildingTowerIds.Count == 1");
    Require(towers->front() > 0, "buildingTowerIds[0] > 0");
}

// ---- Attendance ----

void NetGetGuildAttentionReward::DoRequestOffline()
{
    const auto& rewards = MiscDB::Get().guildAttentionRewards();
    std::vector<int> taken = IGuildManager::Get().own().acceptedAttentionRewardIdxes;
    if (param.idx < 0 || size_t(param.idx) >= std::min(rewards.size(), taken.size()) || taken[param.idx]
        || IGuildManager::Get().status().attentionCnt < MiscDB::Get().guildAttentionCount().at(size_t(param.idx)))
        Refuse(ErrorCode::AlreadyAccepted);
    taken[param.idx] = 1;
    result.rewards = UnifiedChangedUtil::CreateRewards(*result.changed, rewards[param.idx]);
    UnifiedChangedUtil::ModifyGuild(*result.changed).acceptedAttentionRewardIdxes = taken;
}

// ---- The noble shop ----

NetErrorResult NetGetNobleShopBonus::OnNetError(const NetError& error)
{
    if (error.code != ErrorCode::ERROR_NOT_ENOUGH_NOBILITY_BONUS)
        return NetErrorResult::None;
    INetScreens::Get().ShowSystemMsgBox({.title = Tr("알림"), .text = Tr("왕국_귀족상점_남아있는_보너스_없음")});
    return NetErrorResult::Discard;
}

// ---- Siege weapons ----

void NetCraftGuildSiege::DoRequestOffline()
{
    const SiegeItemDef& def = SiegeItemDB::Get().GetDef(param.siegeId);
    UnifiedChangedUtil::ModifyGold(*result.changed, -def.goldCost * param.quantity);
    for (const SiegeItemMtrlInfo& material : def.mtrlInfos)
        if (material.cnt > 0)
            UnifiedChangedUtil::Pay(*result.changed, material.itemId, material.cnt * param.quantity);
    UnifiedChangedUtil::CreateItem(*result.changed, param.siegeId, param.quantity);
    constexpr int wall = 1;
    using enum PlayerGuildNobilityPntIdx;
    OfflineNobility::Earn(*result.changed, def.siegeType == wall ? MakeDefenseSiege : MakeOffenseSiege,
        MiscDB::Get().siegeWeaponNobilityPnt().at(0) * param.quantity);
}
