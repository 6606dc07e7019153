/*
 * Prices a march or a fight in supplies, from the spot where the player stands at the moment of
 * the call. Calc does the shared part: it adds the stability effect, doubles the sum on a spot cut
 * off from the base and then takes off the monster gift. A march lowers that price by the learned
 * percentage last.
 */
#include "Logic/Guildwar/GuildwarCosts.h"

#include "DB/GuildwarSpotDB.h"
#include "DB/GwarTechDB.h"
#include "DB/MiscDB.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Logic/Guildwar/GwarGameStatus.h"

#include <algorithm>

static IGuildwarManager& War() { return IGuildwarManager::Get(); }

static int GetBeastsGift()
{
    constexpr int beastsFury = 13;
    const auto team = War().GetMyTeamData();
    if (!team)
        return 0;
    const auto buff = std::ranges::find(team->mobBuffs, beastsFury, &GuildwarSpotBuff::techId);
    const bool isRunning =
        buff != team->mobBuffs.end() && ClockManager::serverTime() < buff->lastTime + MiscDB::Get().gwarMonsterBuffTime();
    return isRunning ? int(buff->buffVal) : 0;
}

// Who is cut off from his base pays twice.
static int Calc(int supplies)
{
    const IntPoint2 player = War().GetMyPosition();
    const GuildwarSpotNode* from = War().GetSpotNode(player.x, player.y);
    const bool isConnected = from && from->isConnectedToBase;
    // With 10 supplies, an effect of -2, no connection and a gift of 5 this is 8 * 2 - 5 = 11. The
    // gift itself is not doubled.
    return std::max(0, std::max(0, supplies + GuildwarUtil::GetSupplyEffect()) * (isConnected ? 1 : 2) - GetBeastsGift());
}

// Without a server each fight costs the same.
int GuildwarCosts::OfFight(const GuildwarSpotDef& spot)
{
    return FrontInfo::_offlineTest() ? spot.reqSupply : Calc(spot.reqSupply);
}

int GuildwarCosts::OfMarch(int pathCost)
{
    const auto player = War().GetPlayerData();
    const float saved = player ? GuildwarUtil::GetLearnedEffect(*player, GwarTechEffectType::decSupplyUse) : 0;
    return int(float(Calc(pathCost * GwarConst::MoveCostSupplies)) * (100 - saved) / 100);
}
