/*
 * Strikes, heals and targets actors by direct calls and compares their HP before and after. Hit
 * and Give first put the simulation's random source into use, so that what the actor draws comes
 * from the battle's own sequence. The cases cover the floor under HP, the limit of a single blow,
 * healing under shock, and the moment when an actor stops being a target.
 */
#include "Logic/Battle/CombatResult.h"
#include "tests/Logic/Battle/TestBattle.h"

namespace {
    class ActorIntakeTest : public BattleTest {
    protected:
        // Answers the HP really lost, not the damage asked for: with 300 HP and a floor of 100, a
        // blow of 500 gives 200.
        int64_t Hit(Actor& target, Actor& caster, int64_t damage)
        {
            const BattleRandom::Scope draws = _simul->UseRandom();
            CombatResult result;
            result.recvDealPnt = damage;
            const int64_t hp = target.hp;
            target.HandleDamageGet(&caster, Skill(1), 0, 0, result, false, false);
            return hp - target.hp;
        }
        void Give(Actor& actor, int skillId)
        {
            const BattleRandom::Scope draws = _simul->UseRandom();
            actor.AddStatusEffect(&actor, Skill(skillId), 0);
        }
    };

    TEST_F(ActorIntakeTest, HpStaysAboveTheFloorOfTheScenario)
    {
        AddSkill(1);
        Actor &hero = Enter(TeamType::Ally), &enemy = Enter(TeamType::Enemy);
        hero.hp = 300;
        hero.SetMinHP(100);
        EXPECT_EQ(Hit(hero, enemy, 500), 200);
        hero.hp = 120;
        // 120 - 50 would be 70, so the floor holds it at 100, and the payment still counts as
        // made.
        EXPECT_TRUE(hero.TryConsumeHP(50));
        EXPECT_EQ(hero.hp, 100);
        hero.SetMinHP(0);
        hero.hp = 10;
        // Without a floor the cost has to leave something over: 10 of 10 HP is refused.
        EXPECT_FALSE(hero.TryConsumeHP(10));
        EXPECT_EQ(Hit(hero, enemy, 500), 10);
        EXPECT_FALSE(hero.IsAlive());
    }

    TEST_F(ActorIntakeTest, ALimitOfDamageDoesNotLimitWhatTheAttackerDrains)
    {
        AddSkill(1);
        AddBuff(2, BuffType::DmgLimitToMaxHP, 2000);
        AddBuff(3, BuffType::ConvertDmgToHP, 1000);
        CharacterDef strong = MakeCharacter();
        strong.hp = 10000;
        Actor &hero = Enter(TeamType::Ally, strong), &enemy = Enter(TeamType::Enemy, strong);
        Give(enemy, 2);
        Give(hero, 3);
        hero.hp = 1000;
        // The limit is 20% of 10000 max HP, so 2000 arrive. The drain takes 10% of the full 5000:
        // 1000 + 500 = 1500, where the limited blow would give 1200.
        EXPECT_EQ(Hit(enemy, hero, 5000), 2000);
        EXPECT_EQ(hero.hp, 1500);
    }

    TEST_F(ActorIntakeTest, WhoeverIsShockedIsHealedInVain)
    {
        AddBuff(1, BuffType::None, 0, CCType::Shocked);
        Actor& hero = Enter(TeamType::Ally);
        Enter(TeamType::Enemy);
        hero.hp = 500;
        Give(hero, 1);
        // The result still reports 200, so the HP itself has to be read to see that nothing
        // arrived.
        EXPECT_EQ(hero.HandleHealGet(&hero, 200, DmgPowerType::Physical)->recvDealPnt, 200);
        EXPECT_EQ(hero.hp, 500);
        hero.RemoveStatusEffect(1);
        hero.HandleHealGet(&hero, 200, DmgPowerType::Physical);
        EXPECT_EQ(hero.hp, 700);
    }

    // One-sided protection lets the other side through, but never to a corpse.
    TEST_F(ActorIntakeTest, NobodyTargetsTheDead)
    {
        Actor &hero = Enter(TeamType::Ally), &enemy = Enter(TeamType::Enemy);
        Enter(TeamType::Ally);
        hero.SetCNBTFlag(CNBTFlags::Static, CNBTTeamFlags::StaticOppy);
        EXPECT_TRUE(hero.CanTargetBy(TeamType::Ally));
        EXPECT_FALSE(hero.CanTargetBy(TeamType::Enemy));
        enemy.SetAttackTarget(&hero, false, false);
        hero.Kill();
        EXPECT_FALSE(hero.CanTargetBy(TeamType::Ally));
        EXPECT_NE(enemy.GetAttackTarget(), &hero);
        const int id = hero.GetActorId();
        // 82 steps of 0.05 seconds are 4.1 seconds, just past the limit.
        Step(82);
        EXPECT_FALSE(_simul->FindActor(id)) << "the body goes after 4 seconds at the latest";
    }
}
