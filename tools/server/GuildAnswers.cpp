// The player's guild: its members, its towers, the heroes that they lend each other.
#include "Entity/UnifiedChanged.h"
#include "Protocol/GuildCommands.h"
#include "Protocol/GuildDailyCommands.h"
#include "Protocol/GuildHeroCommands.h"
#include "tools/server/Answers.h"

using answers::Add;

// Puts the guild commands into the answers table at program start, where ServersPlayer finds them
// by path. Each one stands as a prototype: a request copies it and replaces its param before
// running it, so the zeros and empty lists in param do not count. The path is the command's own
// protocolId, and a second command with the same one would replace the first.
AT_START([] {
    Add(NetGuildGetInfo());
    Add(NetGuildCreate({}));
    Add(NetGuildJoin(0));
    Add(NetGuildExit());
    Add(NetGuildGetList(0, {}, 0, 0));
    Add(NetGuildChangeJob(0, {}, 0));
    Add(NetGuildBanishMember(0, {}));
    Add(NetGuildUsurpation(false));
    Add(NetGuildChangeNotice({}));
    Add(NetGuildSetInfo({}));

    Add(NetGuildAttention());
    Add(NetGetGuildAttentionReward(0));
    Add(NetDonateGuildTower(0, 0, {}));
    Add(NetConstructionRanking());
    Add(NetGetGuildNobleShopBonus(0));
    Add(NetGetGuildNobilityShopRanking());
    Add(NetCraftGuildSiege(0, 0));

    Add(NetGetGuildRentCharacterList(0));
    Add(NetGetGuildLendRanking());
    Add(NetRegisterGuildRentCharacter({}));
    Add(NetGetGuildTrainingRoomInfo());
    Add(NetGetGuildTrainingGuest());
    Add(NetGuildTrainingMember(0));
    Add(NetGuildTrainingOtherUserDetailInfo(0, 0));
    Add(NetGuildTrainingHelp(0, 0, 0));
    Add(NetRegHeroTraining(0, 0));
    Add(NetChangeHeroTraining(0, 0));
})
