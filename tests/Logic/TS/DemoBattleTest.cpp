/*
 * Plays four scenarios with a party of level 30 heroes and expects victory, then checks that the
 * scenario named by each stage can be loaded. StrongHeroes reaches the simulator through
 * BattlePorts, while the context carries the scenario's name in and the victory out.
 */
#include "DB/StageDB.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/World.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/TS/ScenarioSystem.h"

#include <gtest/gtest.h>

using GameLogicInternal::BattleSimulator;

namespace {
    struct StrongHeroes : IBattleHeroes {
        Party GetCurrParty() const override { return {{1, 2, 3, 4}, 1}; }
        BattleCharacterInfo GetHero(int64_t charNo) const override
        {
            // Heroes are numbered from 1, so charNo must be 1 to 4, as in the party above.
            constexpr int ids[] = {110010, 120010, 130010, 140010};
            return {.charId = ids[charNo - 1], .lv = 30, .grade = 1};
        }
    };

    // Every scenario of the content can be played to its end.
    TEST(DemoBattle, IsWonByStrongHeroes)
    {
        StrongHeroes heroes;
        BattlePorts ports;
        ports.heroes = &heroes;
        for (const char* name : {"Plain", "Rooms", "Boss", "Guildwar"}) {
            const Ref<Object> battlefield = world::Clone(*assets::LoadTemplate("Battlefields/Demo"));
            const auto ctx = std::make_shared<BattleContext>();
            ctx->forceScenario = name;
            {
                // The simulator ends with the inner block, before the battlefield is destroyed.
                BattleSimulator simul(ports);
                simul.InitSimul(ctx, 1);
                simul.StartBattle();
                // 12000 ticks of 0.05 s are 600 s. A battle that never finishes then fails the
                // state check instead of hanging the test.
                constexpr int tenMinutes = 12000;
                while (simul.GetState() != BattleState::BattleFinished2 && simul.GetTickCnt() < tenMinutes)
                    simul.OnSimUpdate(0.05f);
                EXPECT_EQ(simul.GetState(), BattleState::BattleFinished2) << name;
            }
            EXPECT_EQ(ctx->victory, VictoryType::Win) << name;
            world::DestroyNow(battlefield);
        }
    }

    TEST(DemoBattle, EveryStageHasItsScenario)
    {
        for (const StageDef* stage : StageDB::Inst().GetAllDefs())
            EXPECT_TRUE(TS::ScenarioSystem(true).Load("Scenario/" + stage->scenario)) << stage->id;
    }
}
