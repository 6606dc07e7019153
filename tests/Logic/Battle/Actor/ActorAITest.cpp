/*
 * Plays small battles to check whom actors attack, how passive skills are sorted and triggered,
 * and how summons and escorts depend on others. Skills are defined with AddSkill or AddBuff before
 * the actor that lists them enters. Points, kills and taunts show at once in the tests here, while
 * skills and the targets of summons need Step to advance the simulation.
 */
#include "Logic/Battle/Skill/SkillAction.h"
#include "tests/Logic/Battle/TestBattle.h"

namespace {
    class ActorAITest : public BattleTest {};

    TEST_F(ActorAITest, EnemiesTurnToWhoeverAnnoysThemMost)
    {
        // The order of entering matters: with equal points the earlier actor is chosen.
        Actor &first = Enter(TeamType::Ally), &second = Enter(TeamType::Ally), &enemy = Enter(TeamType::Enemy);
        EXPECT_EQ(enemy.GetAttackTarget(), &first) << "with equal points the first one";
        enemy.AddAggro(first, 20);
        enemy.AddAggro(second, 20);
        EXPECT_EQ(enemy.GetAttackTarget(), &first);
        // This makes 21 against 20. A single point more is enough to change the target.
        enemy.AddAggro(second, 1);
        EXPECT_EQ(enemy.GetAttackTarget(), &second);

        // The taunt lifts first just above the leader, from 20 to 22 against 21. One more point
        // for second makes a tie at 22, which first keeps, and the next makes 23 and wins.
        enemy.StartTauntAggro(&first);
        enemy.AddAggro(second, 1);
        EXPECT_EQ(enemy.GetAttackTarget(), &first);
        enemy.AddAggro(second, 1);
        EXPECT_EQ(enemy.GetAttackTarget(), &second);
        // The taunt is still remembered although second is the target now.
        EXPECT_EQ(enemy._AI->GetTauntDestActor(), &first);
        second.Kill();
        EXPECT_EQ(enemy.GetAttackTarget(), &first);
    }

    TEST_F(ActorAITest, PassiveSkillsAreSortedByWhatStartsThem)
    {
        SkillDef& entrance = AddSkill(1);
        entrance.eventCondType = SkillEventConditionType::Entrance;
        // The character lists only 1 and 5. Skills 2, 3 and 4 reach it through this one.
        entrance.addSkill = {2, 3, 4};
        AddSkill(2).eventCondType = SkillEventConditionType::AnyAllyDied;
        AddSkill(3).stateCondType = SkillStateConditionType::SelfHP_EQLESS;
        AddSkill(4).coolTime = 5;
        AddSkill(5);
        CharacterDef def = MakeCharacter();
        def.exSkillIds = {1, 5};
        const Actor& hero = Enter(TeamType::Ally, def);
        EXPECT_EQ(hero._AI->GetEventCondPassiveSkills(), std::vector{&Skill(2)});
        EXPECT_EQ(hero._AI->GetStateCondPassiveSkills(), std::vector{&Skill(3)});
        // Only the skill with a cooldown counts as unconditional. Skill 5 has neither condition
        // nor cooldown and is in none of the three lists, and neither is the entrance skill.
        EXPECT_EQ(hero._AI->GetUncondPassiveSkills(), std::vector{&Skill(4)});
    }

    TEST_F(ActorAITest, AvengesAFallenFriend)
    {
        SkillDef& revenge = AddBuff(1, BuffType::AtkPower, 5000);
        revenge.skillType = SkillFilter::SoftPassive;
        // Without cast time and with the impact at 0, the buff works within the few steps below.
        revenge.castDT = 0;
        revenge.impactTimes = {0};
        revenge.eventCondType = SkillEventConditionType::AnyAllyDied;
        // Only the owner of the skill is strengthened: 5000 ten-thousandths raise its attack from
        // 100 to 150, while the other ally stays at 100.
        revenge.targetChange = TargetChangeType::MySelf;
        CharacterDef def = MakeCharacter();
        def.exSkillIds = {1};
        Actor &hero = Enter(TeamType::Ally, def), &friendly = Enter(TeamType::Ally), &other = Enter(TeamType::Ally);
        Enter(TeamType::Enemy);
        friendly.Kill();
        Step(5);
        EXPECT_EQ(hero.atk.live, 150);
        EXPECT_EQ(other.atk.live, 100);
    }

    TEST_F(ActorAITest, SummonsDieWithTheirOwner)
    {
        Actor &owner = Enter(TeamType::Ally), &enemy = Enter(TeamType::Enemy);
        Actor& summon = Enter(TeamType::Ally, MakeCharacter(), {.aiType = AIType::Summon});
        // The owner is linked by hand here, since the summon enters like any other actor.
        summon._ownerActor = &owner;
        owner.SetAttackTarget(&enemy, false, false);
        Step();
        // The summon takes over its owner's target in the next step.
        EXPECT_EQ(summon.GetAttackTarget(), &enemy);
        owner.Kill();
        // No Step is needed: the owner's death takes the summon with it at once.
        EXPECT_EQ(summon.GetHp(), 0);
        EXPECT_FALSE(summon.IsAlive());
    }

    TEST_F(ActorAITest, SummonsStayWithAnOwnerWhoCannotBeTargetedOrIsConfused)
    {
        Actor &owner = Enter(TeamType::Ally), &friendly = Enter(TeamType::Ally), &enemy = Enter(TeamType::Enemy);
        Actor& summon = Enter(TeamType::Ally, MakeCharacter(), {.aiType = AIType::Summon});
        summon._ownerActor = &owner;
        enemy.SetAttackTarget(&owner, false, false);
        owner.SetInitialCNBT();    // as on the way to the next room
        // The enemy drops an owner who cannot be targeted, but the summon must not take that for
        // death and keeps the link.
        EXPECT_NE(enemy.GetAttackTarget(), &owner);
        EXPECT_EQ(summon._ownerActor, &owner);
        owner.EnableBattle(false);    // as in the grip of a hook
        EXPECT_EQ(summon._ownerActor, &owner);

        // The owner now attacks its own side. The summon does not follow and is left without a
        // target.
        owner.SetAttackTarget(&friendly, false, false);
        Step();
        EXPECT_EQ(summon.GetAttackTarget(), nullptr);
    }

    TEST_F(ActorAITest, EscortsStrikeOnceAndDisappear)
    {
        SkillDef& strike = AddSkill(1);
        strike.targetChange = TargetChangeType::OppyAny;
        strike.distance = 10;
        Actor& enemy = Enter(TeamType::Enemy);
        Actor& escort = Enter(TeamType::Ally, MakeCharacter(), {.aiType = AIType::EscortAttack, .defaultSkillId = 1});
        // The id is kept because the escort leaves the simulation later, and from then on it may
        // only be looked up, not used through the reference.
        const int escortId = escort.GetActorId();
        EXPECT_FALSE(escort.CanTargetBy(TeamType::Enemy));
        Step(60);
        EXPECT_LT(enemy.GetHp(), enemy.GetMaxHp());
        const int64_t hp = enemy.GetHp();
        // The strike has landed, but the escort is still there. It is gone only after the next 60
        // steps.
        EXPECT_TRUE(_simul->FindActor(escortId));
        Step(60);
        EXPECT_FALSE(_simul->FindActor(escortId));
        // Unchanged hit points show that it struck no second time before it left.
        EXPECT_EQ(enemy.GetHp(), hp);
    }
}
