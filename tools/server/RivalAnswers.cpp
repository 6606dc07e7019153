// The arena, the raid, the tower, monster rushes and expeditions, and the boards about heroes.
#include "Entity/UnifiedChanged.h"
#include "Protocol/ArenaCommands.h"
#include "Protocol/BoardCommands.h"
#include "Protocol/ExpeditionCommands.h"
#include "Protocol/LostTowerCommands.h"
#include "Protocol/RaidCommands.h"
#include "tools/server/Answers.h"

using answers::Add;

// Registers the contests and the boards as prototypes that are copied for each request. Entering,
// playing and leaving a battle are separate commands, and nothing passes from one to the next
// through this table, because each request runs on a fresh copy. What has to last between them
// therefore cannot be kept in the command object.
AT_START([] {
    Add(NetGetArenaStatus());
    Add(NetGetArenaStatusReNew());
    Add(NetEnterArenaBattle(0, {}, Party(), false));
    Add(NetEndArenaBattle(false, nullptr));
    Add(NetGetArenaLog());
    Add(NetGetArenaRanking());
    Add(NetGetPowerRanking());
    Add(NetGetTotalPowerRanking());
    Add(NetGetArenaPlayer(0, 0));
    Add(NetGetArenaPlayerDetail(0, 0));
    Add(NetCompleteArenaDailyQuest({}));
    Add(NetCompleteArenaAchievement({}));

    // The status command has a second use: ServersPlayer runs it offline to put the raid into the
    // player's login status, so a change to it shows there as well.
    Add(NetGetWorldRaidStatus());
    Add(NetStartWorldRaid({}, 0, 0));
    Add(NetPlayingWorldRaid({}, 0, 0));
    Add(NetExitWorldRaid({}, 0, 0, {}, nullptr));
    Add(NetWorldRaidRegen({}, 0, 0));
    Add(NetGetWorldRaidLocalRanking({}));
    Add(NetGetWorldRaidRanking({}));
    Add(NetGetWorldRaidGuildRanking(0, 0, 0, 0));
    Add(NetMyGuildRanking(0, 0, 0, 0));
    Add(NetGetWorldRaidReward({}));
    Add(NetGetWorldRaidRewardInfo(0));

    Add(NetGetLostTowerStatus());
    Add(NetEnterLostTowerBattle({}, Party()));
    Add(NetExitLostTowerBattle({}, {}, {}, 0, nullptr));
    Add(NetExitLostTowerFloor());
    Add(NetLostTowerSelectBuff({}));
    Add(NetLostTowerBuyTreasure(0));
    Add(NetLostTowerGetTreasureBoxAccReward(0));
    Add(NetRecoveryLostTower(0));
    Add(NetRevivalLostTower(0));
    Add(NetResetLostTower(0));
    Add(NetLostTowerCompleteAchievement({}));
    Add(NetLostTowerGetRanking());

    Add(NetGetMonsterRushRanking());
    Add(NetExpeditionEnter(0, 0, {}));
    Add(NetExpeditionExit(0));

    Add(NetLHBoardInfo(0));
    Add(NetLHComment(0, {}));
    Add(NetLHFindComment(0));
    Add(NetLHGetHeroInfo(0));
    Add(NetLHRecommend(0));
    Add(NetVoteCharacter(0, 0));
    Add(NetGetCharacterVoteRanking());
})
