/*
 * Drives movers directly with steps of 0.05 seconds and checks where, how and whether they arrive.
 * EnterWalker puts an actor of the wanted move type on the field and ties the mover's completion
 * callback to _ends. A test then gives its order with StartMove, lets Walk or its own loop update
 * the mover, and reads the position, the heading and the entry in _ends.
 */
#include "Logic/Battle/Move/ActorMover.h"
#include "Logic/Battle/Move/PathManager.h"
#include "tests/Logic/Battle/TestBattle.h"

namespace {
    using GameLogicInternal::ActorMover;

    // Movers by themselves: what an actor tells its own goes through here.
    class ActorMoverTest : public BattleTest {
    protected:
        ActorMoverTest() { IPathManager_::Get().CreateTile(12, 9, {}, 0); }

        Actor& EnterWalker(MoveType type, Vec3 place, float heading)
        {
            CharacterDef def = MakeCharacter();
            def.move = type;
            def.ai = AIType::None;
            Actor& actor = Enter(TeamType::Ally, def);
            actor.SetPosition(place, heading);
            // Actors of MoveType::None serve as obstacles and goals here, and the check allows for
            // an actor without a mover.
            if (actor._mover)
                actor._mover->onMoveComplete = [this](Actor*, bool goalReached) { _ends.push_back(goalReached); };
            return actor;
        }
        // The steps until the mover has told its end.
        int Walk(Actor& actor, int maxSteps = 200)
        {
            // Older ends are dropped, so what _ends holds afterwards belongs to this call. The
            // result is 0 if maxSteps pass without an end; the default of 200 steps is 10 seconds.
            _ends.clear();
            // Only the mover is updated here, not the actor, so the state that belongs to walking
            // is set by hand.
            actor._actorState = ActorState::Move;
            for (int i = 1; i <= maxSteps; i++) {
                actor._mover->OnSimUpdate(0.05f);
                if (!_ends.empty())
                    return i;
            }
            return 0;
        }
        std::vector<bool> _ends;    // whether each goal was reached
    };

    TEST_F(ActorMoverTest, EveryKindComesAsFarAsItCan)
    {
        struct Case {
            MoveType type;
            Vec3 end;
        };
        // The way leads along x, which is heading 90, and each kind has to face it in the end.
        // RotateOnly turns as well but stays at -3, and still reports its goal as reached.
        for (const Case& expected : {Case{MoveType::General, {3, 0, 0}}, Case{MoveType::TranslateOnly, {3, 0, 0}},
                 Case{MoveType::Homing, {3, 0, 0}}, Case{MoveType::RotateOnly, {-3, 0, 0}}}) {
            Actor& actor = EnterWalker(expected.type, {-3, 0, 0}, 0);
            ASSERT_TRUE(actor._mover->StartMove({3, 0, 0}, -1, false, false));
            EXPECT_GT(Walk(actor), 0);
            EXPECT_EQ(_ends, std::vector{true});
            EXPECT_LE((actor.GetPosition() - expected.end).Length(), 0.16f) << EnumName(expected.type);
            EXPECT_NEAR(actor.GetHeading(), 90, 2) << EnumName(expected.type);
            // Moved far away, so that this actor does not stand in the way of the next one, who
            // walks the same line.
            actor.SetPosition({0, 0, 100}, 0);
        }
    }

    TEST_F(ActorMoverTest, TurnsAtItsOwnPaceAndWaitsForTheView)
    {
        Actor& actor = EnterWalker(MoveType::General, {}, 0);
        // The goal is the place where the actor already stands, so only the turn is left to do. A
        // heading of 450 is the same as 90.
        actor._mover->StartMove({}, 450, false, true);
        std::vector<float> headings;
        for (int i = 0; i < 3; i++) {
            actor._mover->OnSimUpdate(0.05f);
            headings.push_back(actor.GetHeading());
        }
        // The turn makes 36 degrees in a step of 0.05 seconds, which is 720 a second. The third
        // step would lead to 108 and stops at 90.
        EXPECT_EQ(headings, (std::vector<float>{36, 72, 90}));
        // Facing the right way is not yet the end: it is told one step later, in the fourth.
        EXPECT_TRUE(_ends.empty());
        actor._mover->OnSimUpdate(0.05f);
        EXPECT_EQ(_ends, std::vector{true});
    }

    TEST_F(ActorMoverTest, WalksAroundOthersAndStopsAtArmsLength)
    {
        Actor &walker = EnterWalker(MoveType::General, {-4, 0, 0}, 90), &goal = EnterWalker(MoveType::None, {4, 0, 0}, 0);
        const Actor& inTheWay = EnterWalker(MoveType::None, {0, 0, 0.2f}, 0);
        ASSERT_TRUE(walker._mover->StartMove(goal, 1, false));
        float nearest = 100;
        // Walking one step at a time lets the distance be taken in between. Walk clears _ends on
        // each call, so the loop stops with just the entry of the last step.
        while (_ends.empty() && Walk(walker, 1) == 0)
            nearest = std::min(nearest, (walker.GetPosition() - inTheWay.GetPosition()).Length());
        EXPECT_EQ(_ends, std::vector{true});
        // The straight line would pass the other at 0.2, so this distance proves a detour.
        EXPECT_GT(nearest, 0.75f);
        EXPECT_NEAR((walker.GetPosition() - goal.GetPosition()).Length(), 2 - 0.2f, 0.16f);
    }

    TEST_F(ActorMoverTest, ATakenPlaceIsReachedBesideWhoeverStandsThere)
    {
        Actor& walker = EnterWalker(MoveType::General, {-4, 0, 0}, 90);
        Actor& other = EnterWalker(MoveType::None, {2.2f, 0, 0}, 0);
        ASSERT_TRUE(walker._mover->StartMove({2, 0, 0}, -1, false, false));
        EXPECT_GT(Walk(walker), 0);
        EXPECT_EQ(_ends, std::vector{true});
        // The goal at 2 lies only 0.2 from the other actor at 2.2. The move still counts as
        // successful when it ends about a body's width away.
        EXPECT_NEAR((walker.GetPosition() - other.GetPosition()).Length(), 1.05f, 0.2f);
    }

    TEST_F(ActorMoverTest, WhoIsHeldUpGivesUp)
    {
        Actor& walker = EnterWalker(MoveType::General, {-4, 0, 0}, 90);
        ASSERT_TRUE(walker._mover->StartMove({4, 0, 0}, -1, false, false));
        // After 20 steps, one second, the walker must still be on his way, or the fence would come
        // too late.
        EXPECT_EQ(Walk(walker, 20), 0);
        // Three actors side by side across the way, 1.1 ahead of wherever the walker has come to
        // by now.
        for (const float z : {-1.f, 0.f, 1.f})
            EnterWalker(MoveType::None, {walker.GetPosition().x + 1.1f, 0, z}, 0);
        EXPECT_GT(Walk(walker), 0);
        EXPECT_EQ(_ends, std::vector{false});
        EXPECT_LT(walker.GetPosition().x, 0);
    }
}
