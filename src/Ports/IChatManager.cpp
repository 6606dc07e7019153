#include "Ports/IChatManager.h"

#include <algorithm>

const BlockedPlayer* IChatManager::FindBlockedPlayer(int64_t playerId) const
{
    if (playerId == 0)    // lines of the system, and the samples without a server, have no player
        return nullptr;
    const std::vector<BlockedPlayer>& all = GetBlockedPlayers();
    const auto found = std::ranges::find(all, playerId, &BlockedPlayer::playerId);
    return found == all.end() ? nullptr : &*found;
}
