// A player of many days: he fights, grows, takes what he has earned, summons, ends the game and comes back.
#include "DB/StageDB.h"
#include "Logic/Stage/StageUtil.h"
#include "Ports/IWorldManager.h"
#include "tests/App/Road.h"
#include "tests/App/ServerProcess.h"

#include <cstdlib>
#include <fstream>
#include <gtest/gtest.h>
#include <malloc.h>

namespace {
    // Gives free heap memory back to the system first, so that the number shows what is still
    // held. The second value in statm is the resident pages; with pages of 4 KB, 25600 of them
    // make 100 MB.
    long GetMemoryMb()
    {
        malloc_trim(0);
        long all = 0, used = 0;
        std::ifstream("/proc/self/statm") >> all >> used;
        return used * 4 / 1024;
    }

    // When he is too tired for the stage.
    void BuyStamina(Road& road)
    {
        const StageDef& stage = StageDB::Get().GetDef(IWorldManager::Get().GetMaxEnterableStageId());
        if (StageUtil::GetCurrStamina(stage) >= StageUtil::CalcRequiredStamina(stage))
            return;
        road.Tap("_battleReadyBt");
        road.WaitFor(UiId::PurchaseStaminaPopUpUi, 5);
        road.Tap("Charge");
        road.Wait(1);
    }

    void Fight(Road& road)
    {
        road.Tap("_enterExploreBtn");
        // Asked anew in each round, so a victory that opens the next stage moves the road forward.
        road.TapStage(IWorldManager::Get().GetMaxEnterableStageId());
        road.Wait(1);
        BuyStamina(road);
        road.Fight();
        road.GoHome();
    }

    void GrowHeroes(Road& road)
    {
        road.Tap("Characters");
        road.WaitFor(UiId::BarrackMainUi, 10);
        road.Press({300, 323});    // the first hero of the party
        road.WaitFor(UiId::HeroMainUi, 10);
        road.Wait(1);
        road.Press({888, 612});    // "Grow"
        road.Tap("_levelupBt");
        road.Wait(1);
        road.Press({1050, 612});    // "Gear"
        road.Wait(1);
        // There may be nothing better to put on, and that is no error; the same holds for rewards
        // and summons below.
        road.TapIfThere("_autoEquipBt");
        road.Wait(1);
        road.GoHome();
    }

    void TakeRewards(Road& road)
    {
        road.Tap("Quest");
        road.WaitFor(UiId::QuestMainUi, 10);
        road.Wait(1);
        road.TapIfThere("getRewardsButton");
        road.Wait(1);
        road.GoHome();
    }

    // As often as he can pay for it.
    void Summon(Road& road)
    {
        road.Tap("Summon");
        road.WaitFor(UiId::SummonMainUi_Renewal1, 10);
        road.Wait(1);
        road.TapIfThere("NormalCardBuy1");
        road.Wait(2);
        road.TapIfThere("_skipBt");
        road.Wait(1);
        road.GoHome();
    }

    // ./test goes three rounds; ROAD_ROUNDS=100 client_tests --gtest_filter=LongRoad* is for a pause at noon.
    void LiveManyDays(Road& road)
    {
        // Without the variable there are three rounds, which is just the warm-up.
        const char* const wanted = std::getenv("ROAD_ROUNDS");
        const int rounds = wanted ? std::atoi(wanted) : 3;
        constexpr int warmUp = 3, daysBetweenRestarts = 5;
        constexpr long megabytesPerRound = 2;
        road.Start();
        long memory = 0;
        for (int round = 1; round <= rounds; round++) {
            Fight(road);
            GrowHeroes(road);
            TakeRewards(road);
            Summon(road);
            // After rounds 5, 10 and so on; three rounds never get here.
            if (round % daysBetweenRestarts == 0)
                road.Restart();
            // Measured after the first rounds, when what is loaded once and kept should be in
            // memory already.
            if (round == warmUp)
                memory = GetMemoryMb();
            // A failed ASSERT leaves this function, so the rounds end at the first one with an
            // error.
            ASSERT_TRUE(road.GetErrors().empty()) << "round " << round << ": " << road.GetErrors().front();
        }
        // With three rounds there is nothing to compare. With 100 the growth over the last 97 must
        // stay under 194 MB.
        if (rounds > warmUp) {
            EXPECT_LT(GetMemoryMb() - memory, megabytesPerRound * (rounds - warmUp));
        }
    }
}

TEST(LongRoadTest, DaysGoByWithoutATrace)
{
    Road road;
    LiveManyDays(road);
}

TEST(LongRoadTest, DaysGoByAtTheServer)
{
    // Declared before the road, so it is destroyed after it and the server outlives the client.
    const ServerProcess server;
    Road road;
    road.onFrame = PlayAtServer;
    LiveManyDays(road);
}
