/*
 * Lets actors walk, strike, act and recover over simulated time and reads their state in between.
 * A step lasts 0.05 seconds, so the step counts stand for durations: 20 steps are one second.
 * Goals, targets and reservations are set from outside, then Step carries them out, and callbacks
 * count how often something has ended or arrived.
 */
#include "Logic/Battle/Move/ActorMover.h"
#include "Logic/Battle/Skill/SkillAction.h"
#include "tests/Logic/Battle/TestBattle.h"

namespace {
    class ActorStateTest : public BattleTest {
    protected:
        // Its one attack is skill 1, so a test has to call AddSkill(1) before such a fighter
        // enters.
        CharacterDef MakeFighter()
        {
            CharacterDef def = MakeCharacter();
            def.attackIds = {1};
            def.move = MoveType::Homing;
            def.ai = AIType::Default;
            return def;
        }
    };

    TEST_F(ActorStateTest, WalksUpToItsTargetAndStrikesAgainAndAgain)
    {
        AddSkill(1);
        Actor &enemy = Enter(TeamType::Enemy), &hero = Enter(TeamType::Ally, MakeFighter());
        hero.SetPosition({-9, 0, 0}, 90);
        hero.SetAttackTarget(&enemy, false, false);
        // Two steps are enough to start walking but not to arrive.
        Step(2);
        EXPECT_EQ(hero.GetActorState(), ActorState::Move);
        Step(80);
        // The hundredth over 2 leaves room for rounding where it stops.
        EXPECT_LE((hero.GetPosition() - enemy.GetPosition()).Length(), 2.01f);
        const int64_t hp = enemy.hp;
        EXPECT_LT(hp, enemy.maxHp);
        Step(100);
        EXPECT_LT(enemy.hp, hp - 100) << "more than one strike in five seconds";
    }

    TEST_F(ActorStateTest, TheSilencedStrikeWithoutSkills)
    {
        // The long reach keeps walking out of the test: both the attack and the skill can be used
        // from where the hero stands.
        AddSkill(1).distance = 10;
        SkillDef& skill = AddSkill(2);
        skill.isSkill = 1;
        skill.distance = 10;
        AddBuff(3, BuffType::None, 0, CCType::Silence);
        CharacterDef def = MakeFighter();
        def.skillIds = {2};
        Actor &enemy = Enter(TeamType::Enemy), &hero = Enter(TeamType::Ally, def);
        {
            const BattleRandom::Scope draws = _simul->UseRandom();
            hero.AddStatusEffect(&enemy, Skill(3), 0);
        }
        hero.SetAttackTarget(&enemy, false, false);
        hero.SetSkillReservation(0);
        // Looks before it steps, so an action already under way is answered at once. It gives up
        // after 100 steps with 0, which is no skill of this test.
        const auto getFirstCast = [&] {
            for (int i = 0; i < 100; i++, Step())
                if (hero._currSkillAction)
                    return hero._currSkillAction->GetSkillDef().id;
            return 0;
        };
        EXPECT_EQ(getFirstCast(), 1);
        // The reservation made above is not renewed: it has to outlast the silence and be cast as
        // soon as that is gone.
        hero.RemoveStatusEffect(3);
        // Otherwise a strike still running would be taken for the first cast.
        hero.StopCurrSkillAction();
        EXPECT_EQ(getFirstCast(), 2);
    }

    // Scenarios wait for the end, whether anybody watches or not.
    TEST_F(ActorStateTest, SpecialActionsEndWithoutAView)
    {
        AddSkill(1).distance = 10;
        Actor &enemy = Enter(TeamType::Enemy), &hero = Enter(TeamType::Ally);
        int endCnt = 0;
        hero.DoSpecialAction(1, [&](IActor&) { endCnt++; });
        EXPECT_EQ(hero.GetActorState(), ActorState::SpecialAction);
        Step(100);
        EXPECT_EQ(hero.GetActorState(), ActorState::Idle);
        EXPECT_EQ(endCnt, 1);

        // Puts the hero into an attack by hand, because a special action is refused in that state.
        // It is not kept for later either: after 100 more steps the callback has still not been
        // called.
        hero.ChangeActorState(ActorState::Attack, &Skill(1), &enemy, true, 0, true);
        hero.DoSpecialAction(1, [&](IActor&) { endCnt++; });
        EXPECT_EQ(hero.GetActorState(), ActorState::Attack);
        Step(100);
        EXPECT_EQ(endCnt, 1) << "not while it attacks";
    }

    TEST_F(ActorStateTest, RegainsHpEverySecondOfTheFight)
    {
        CharacterDef def = MakeCharacter();
        def.hpRes = 7;
        Actor& hero = Enter(TeamType::Ally, def);
        Enter(TeamType::Enemy);
        hero.hp = 500;
        Step(60);
        // 60 steps are three seconds: 500 + 3 * 7 = 521.
        EXPECT_EQ(hero.hp, 521);
        // The next second would bring 1005, but max HP caps it at 1000.
        hero.hp = 998;
        Step(20);
        EXPECT_EQ(hero.hp, 1000);
    }

    TEST_F(ActorStateTest, WhoeverIsThereAlreadyHasArrived)
    {
        AddSkill(1);
        Actor& hero = Enter(TeamType::Ally, MakeFighter());
        Enter(TeamType::Enemy);
        int arrivedCnt = 0;
        const auto arrive = [&](Actor&) { arrivedCnt++; };
        // The goal is where the hero stands, merely with another heading. It still has to report
        // its arrival, once, and without passing through Move.
        hero.SetMoveGoalPos(hero.GetPosition(), hero.GetHeading() + 90, false, arrive);
        Step();
        EXPECT_EQ(arrivedCnt, 1);
        EXPECT_NE(hero.GetActorState(), ActorState::Move);

        hero.SetMoveGoalPos(hero.GetPosition() + Vec3{0, 0, 3}, -1, false, arrive);
        Step(2);
        EXPECT_EQ(hero.GetActorState(), ActorState::Move);
        // Sliding leaves the hero looking as if it moves; SetPosition ends that and drops the goal
        // together with its callback.
        hero.SlidingPosition({5, 0, 5}, 0);
        EXPECT_TRUE(hero.IsVisuallyMoving());
        hero.SetPosition({6, 0, 6}, 0);
        EXPECT_FALSE(hero.IsVisuallyMoving());
        EXPECT_EQ(arrivedCnt, 1) << "put elsewhere, it has no goal any more";
    }

    TEST_F(ActorStateTest, WhoIsExpectedSomewhereTriesAgainWhenTheWayWasBlocked)
    {
        AddSkill(1);
        Actor &enemy = Enter(TeamType::Enemy), &hero = Enter(TeamType::Ally, MakeFighter());
        hero.SetPosition({-5, 0, 0}, 90);
        int arrivedCnt = 0;
        hero.SetMoveGoalActor(enemy, false, [&](Actor&) { arrivedCnt++; });
        Step(5);
        ASSERT_EQ(hero.GetActorState(), ActorState::Move);
        // Plays a way that was blocked: the mover stops and completion is reported as failed. The
        // goal must survive this, so that the hero sets out again and arrives.
        hero._mover->StopMove(false);
        hero.OnMoveComplete(&enemy, false);
        // The enemy is a place to go to here, not somebody to attack.
        EXPECT_EQ(hero.GetAttackTarget(), nullptr);
        Step(100);
        EXPECT_EQ(arrivedCnt, 1);
    }
}
