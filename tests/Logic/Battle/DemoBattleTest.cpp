#include "tests/Logic/Battle/ShownBattle.h"

#include "DB/StageDB.h"

#include <gtest/gtest.h>
#include <set>

namespace {
    using Lines = std::vector<std::string>;

    TEST(DemoBattles, EveryStageIsWonByStrongHeroes)
    {
        for (const StageDef* stage : StageDB::Get().GetAllDefs()) {
            if (stage->stageLv > 60)
                continue;    // there it takes gear
            DemoBattle battle(stage->id, 60);
            EXPECT_EQ(battle.Fight(), VictoryType::Win) << stage->id;
            EXPECT_EQ(battle.ctx->starCnt, 3) << stage->id;
            EXPECT_EQ(battle.GetErrors(), Lines()) << stage->id;
        }
    }

    TEST(DemoBattles, WeakHeroesFall)
    {
        DemoBattle battle(50501, 1);
        EXPECT_EQ(battle.Fight(), VictoryType::Lose);
        EXPECT_EQ(battle.ctx->starCnt, 0);
        EXPECT_EQ(battle.simul->GetAlivePartyActorCount(TeamType::Ally), 0);
        EXPECT_EQ(battle.GetErrors(), Lines());
    }

    template<class Battle> uint64_t GetHash(int stageId, int seed)
    {
        Battle battle(stageId);
        battle.seed = seed;
        battle.Fight();
        return battle.hash;
    }

    TEST(DemoBattles, GoTheSameWayWhoeverLooksOn)
    {
        std::set<uint64_t> hashes;
        for (const int seed : {1, 2})
            for (const int stageId : {10401, 20601, 21101, 3000101}) {
                const uint64_t hash = GetHash<DemoBattle>(stageId, seed);
                EXPECT_EQ(hash, GetHash<DemoBattle>(stageId, seed)) << stageId;
                EXPECT_EQ(hash, GetHash<ShownBattle>(stageId, seed)) << stageId;
                hashes.insert(hash);
            }
        EXPECT_EQ(hashes.size(), 8);
    }
}
