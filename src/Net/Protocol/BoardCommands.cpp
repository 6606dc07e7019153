/*
 * Without a server, ranks all soulstones in table order from rank 0, with values falling from 5 by
 * 0.05 each.
 */
#include "Net/Protocol/BoardCommands.h"

#include "DB/SoulstoneDB.h"

void NetGetCharacterVoteRanking::DoRequestOffline()
{
    for (const SoulstoneDef* stone : SoulstoneDB::Get().GetAllDefs()) {
        const int rank = int(result.rankings.size());
        result.rankings.push_back({rank, stone->id, 5 - 0.05f * float(rank)});
    }
}
