/*
 * Builds the gold donation, checks the replies to donations and tower building, and answers one
 * error of the noble shop. The checks go from the outside in: each one makes sure of what the next
 * one reads.
 */
#include "Protocol/GuildDailyCommands.h"

#include "DB/I18N.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Time/ClockManager.h"
#include "Ports/INetScreens.h"

// ---- Donations ----

NetGuildDonate::NetGuildDonate(int gold) : GuildCommand(RestUri2::DonateGuildConstruction)
{
    // Gold has no item number of its own here, so itemNo is 0 and itemId alone names it.
    param.constructions = {{.itemNo = 0, .itemId = PredefinedItemId::Gold, .stack = gold}};
}

void NetGuildDonate::DoUnitTest()
{
    Require(result.changed && result.changed->guild, "uc.guild");
    Require(!result.changed->guild->constructions.empty(), "constructions.Count");
    for (const GuildConstructionChange& part : result.changed->guild->constructions) {
        Require(part.stack, "cons.stack");
        // The stack is the new amount, so zero fails as well.
        Require(part.stack->now > 0, "stack.now");
    }
}

void NetGuildTower::DoUnitTest()
{
    Require(result.changed && result.changed->guild, "uc.guild");
    const auto& towers = result.changed->guild->buildingTowerIds;
    Require(towers && towers->size() == 1, "buildingTowerIds.Count == 1");
    Require(towers->front() > 0, "buildingTowerIds[0] > 0");
}

// ---- The noble shop ----

NetErrorResult NetGetNobleShopBonus::OnNetError(const NetError& error)
{
    // Other codes give None, which leaves them unhandled here; the one with its own message is
    // discarded after it is shown.
    if (error.code != ErrorCode::ERROR_NOT_ENOUGH_NOBILITY_BONUS)
        return NetErrorResult::None;
    INetScreens::Get().ShowSystemMsgBox({.title = Tr("알림"), .text = Tr("왕국_귀족상점_남아있는_보너스_없음")});
    return NetErrorResult::Discard;
}
