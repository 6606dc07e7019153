/*
 * Sends one actor across a field with a path finder and checks whether and how closely it gets
 * past others. Each test first lays the walkable ground and then calls Cross, which enters the
 * actors, updates the finder in steps of 0.05 seconds and returns what it saw as a Walk.
 */
#include "Logic/Battle/Move/NavPathFinder.h"

#include "Engine/Path/WalkableArea.h"
#include "Logic/Battle/Move/ActorMover.h"
#include "tests/Logic/Battle/TestBattle.h"

namespace {
    using GameLogicInternal::NavPathFinder;

    class NavPathFinderTest : public BattleTest {
    protected:
        // The area is reached through a static call and not owned by the fixture, so the ground of
        // one test has to be cleared away before the next.
        ~NavPathFinderTest() override { WalkableArea::Current().Clear(); }

        struct Walk {
            int steps = 0;
            std::optional<bool> goalReached;
            float closest = 1000;    // to anybody on the way
        };
        // From one side of the field to the other, past whoever stands at the given places.
        Walk Cross(const std::vector<Vec3>& others)
        {
            Actor& walker = Enter(TeamType::Ally);
            walker.SetPosition({-4, 0, 0}, 90);
            std::vector<Actor*> inTheWay;
            for (const Vec3 place : others)
                inTheWay.emplace_back(&Enter(TeamType::Ally))->SetPosition(place, 0);
            const GameLogicInternal::ActorMover mover(walker);
            NavPathFinder finder(walker, mover, walker._position);
            Walk walk;
            finder.speed = 3;
            finder.onMoveComplete = [&](bool goalReached) { walk.goalReached = goalReached; };
            finder.SetDestination({4, 0, 0});
            // The loop asks whether there is an answer, not whether it is true, so giving up ends
            // it as well. At speed 3 the 8 metres take about 54 steps; after 300 steps goalReached
            // stays empty.
            for (; walk.steps < 300 && !walk.goalReached; walk.steps++) {
                finder.OnSimulUpdate(0.05f);
                for (const Actor* other : inTheWay)
                    walk.closest = std::min(walk.closest, (finder.GetPosition() - other->_position).Length());
            }
            return walk;
        }
    };

    TEST_F(NavPathFinderTest, GoesAroundThoseWhoStandInTheWay)
    {
        WalkableArea::Current().AddRectangle({}, 12, 12);
        // The two stand 1.2 apart, which leaves no gap to slip through between bodies a metre
        // wide.
        const Walk straight = Cross({}), around = Cross({{0, 0, 0.2f}, {0, 0, 1.4f}});
        EXPECT_EQ(straight.goalReached, true);
        EXPECT_EQ(around.goalReached, true);
        EXPECT_GT(around.closest, 0.85f) << "the two of them are a metre wide";
        // A detour may cost less than half as much again: with 54 steps straight ahead, it has to
        // stay below 81.
        EXPECT_LT(around.steps, straight.steps * 3 / 2);
    }

    TEST_F(NavPathFinderTest, GivesUpBeforeAClosedFence)
    {
        WalkableArea::Current().AddRectangle({}, 12, 3);
        // Three bodies a metre wide, set a metre apart, close a strip that is 3 wide.
        const Walk walk = Cross({{0, 0, -1}, {0, 0, 0}, {0, 0, 1}});
        // An empty goalReached is not equal to false, so the finder has to tell that it gives up;
        // running out of steps fails the test.
        EXPECT_EQ(walk.goalReached, false);
    }
}
