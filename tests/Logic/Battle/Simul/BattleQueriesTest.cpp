/*
 * Checks how the simulation finds actors by slot name, by distance and by range. Three allies and
 * an enemy are entered once, and the later checks build on what the earlier ones changed, such as
 * the death of the last ally.
 */
#include "tests/Logic/Battle/TestBattle.h"

namespace {
    TEST_F(BattleTest, PartyMembersAreFoundByTheirSlots)
    {
        const auto enter = [&](TeamType team, int slotIdx) { return &Enter(team, MakeCharacter(), {.partyIdx = slotIdx}); };
        Actor *const first = enter(TeamType::Ally, 0), *const second = enter(TeamType::Ally, 1);
        // Slot 2 stays empty, so that "#2" has to move on to slot 3, and back to slot 0 once that
        // ally is dead.
        Actor *const last = enter(TeamType::Ally, 3), *const enemy = enter(TeamType::Enemy, 0);
        EXPECT_EQ(_simul->FindActorByName("#2"), last) << "the next one after an empty slot";
        last->Kill();
        EXPECT_EQ(_simul->FindActorByName("#2"), first) << "or else the very first";
        EXPECT_EQ(_simul->FindActorByName("#9"), first);
        EXPECT_EQ(_simul->FindActorByName("$0"), enemy);
        EXPECT_EQ(_simul->FindActorByName("Somebody"), first);
        EXPECT_EQ(_simul->FindTeamActorsByName(TeamType::Ally, "$0").size(), 0);
        EXPECT_EQ(_simul->GetAlivePartyActorCount(TeamType::Ally), 2);

        // Of two that are as far away, the one who came first.
        enemy->SetPosition({0, 0, 0}, 0);
        first->SetPosition({3, 0, 0}, 0);
        second->SetPosition({-3, 0, 0}, 0);
        EXPECT_EQ(_simul->GetClosestEnemy(*enemy, false, nullptr), first);
        const std::vector<int> excluded{first->_actorId};
        EXPECT_EQ(_simul->GetClosestEnemy(*enemy, false, &excluded), second);
        // The centres are 3 apart, which is more than 1.9, so both are found just because their
        // radii are taken off.
        const auto around = _simul->FindActorInRange(*enemy, RelTeamType::Any, nullptr, 1.9f, 2);
        EXPECT_EQ(around, (std::vector<Actor*>{first, second})) << "the gap between their edges counts";
    }
}
