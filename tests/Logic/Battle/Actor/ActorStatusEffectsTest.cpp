/*
 * Gives actors status effects and checks what these change: stats, state, looks, and who may
 * target whom. In the tests a buff goes by the id of the skill that brings it, so Give,
 * RemoveStatusEffect and FindStatusEffectById share one number. Rates count in ten-thousandths,
 * 1000 being 10%, and times in seconds of 20 steps. Live stats are compared with the plain 100
 * attack, 20 defence and 1000 HP.
 */
#include "Logic/Battle/Skill/StatusEffect.h"
#include "tests/Logic/Battle/TestBattle.h"

namespace {
    class ActorStatusEffectsTest : public BattleTest {};

    TEST_F(ActorStatusEffectsTest, StacksInItsPlaceUpToTheLimit)
    {
        AddBuff(1, BuffType::AtkPower, 1000).overlapCnt = 3;
        AddBuff(2, BuffType::DefPower, 1000);
        Actor& hero = Enter(TeamType::Ally);
        // Skill 1 comes four times against a limit of three, skill 2 twice without a raised limit.
        // Repeats do not add entries or change places, so skill 1 stays first.
        for (const int skillId : {1, 2, 1, 1, 1, 2})
            Give(hero, skillId);
        ASSERT_EQ(hero.GetStatusEffectCnt(), 2);
        EXPECT_EQ(hero.GetIStatusEffect(0).GetSkillDef().id, 1);
        EXPECT_EQ(hero.GetIStatusEffect(0).GetOverlapCnt(), 3);
        EXPECT_EQ(hero.GetIStatusEffect(1).GetOverlapCnt(), 1);
        // Three stacks of 10% add up: 100 + 30. One stack on defence gives 20 + 2.
        EXPECT_EQ(hero.atk.live, 130);
        EXPECT_EQ(hero.def.live, 22);
        hero.RemoveStatusEffect(1);
        EXPECT_EQ(hero.atk.live, 100);
    }

    TEST_F(ActorStatusEffectsTest, TheWorstDisabilityCounts)
    {
        using enum CCType;
        // The stronger one is sometimes given first and sometimes second, so neither the first nor
        // the latest simply wins. Blind and Silence hinder neither standing nor walking, which
        // leaves the actor Idle.
        constexpr struct {
            CCType first, second;
            ActorState state;
        } cases[] = {{Stun, Sink, ActorState::Sink}, {Snare, Frozen, ActorState::Motionless}, {Shocked, Snare, ActorState::Stun},
            {Blind, Snare, ActorState::NoWalkable}, {Blind, Silence, ActorState::Idle}};
        // The number of each disability doubles as its skill id, which lets the loop below give it
        // by int(first).
        for (int cc = int(Stun); cc <= int(AggroSuction); cc++)
            AddBuff(cc, BuffType::None, 0, CCType(cc));
        for (const auto& [first, second, state] : cases) {
            Actor& enemy = Enter(TeamType::Enemy);
            Give(enemy, int(first));
            Give(enemy, int(second));
            EXPECT_EQ(enemy.GetActorState(), state);
            enemy.RemoveCCExceptAggro();
            EXPECT_EQ(enemy.GetActorState(), ActorState::Idle);
            EXPECT_FALSE(enemy.HasCC(first));
        }
    }

    TEST_F(ActorStatusEffectsTest, StoneKeepsNothingElseAndCannotBeHit)
    {
        AddBuff(1, BuffType::AtkPower, 1000);
        AddBuff(2, BuffType::None, 0, CCType::Petrified).buffTime = 1;
        Actor &hero = Enter(TeamType::Ally), &enemy = Enter(TeamType::Enemy);
        hero.SetAttackTarget(&enemy, false, false);
        Give(enemy, 1);
        Give(enemy, 2);
        // The attack buff given before is gone; what is left is the stone itself.
        EXPECT_EQ(enemy.GetStatusEffectCnt(), 1);
        EXPECT_FALSE(enemy.CanTargetBy(TeamType::Ally));
        // Whoever was already aiming at the actor loses it as target, not just those who choose
        // anew.
        EXPECT_EQ(hero.GetAttackTarget(), nullptr);
        // 1.25 seconds, past the one second of the effect.
        Step(25);
        EXPECT_EQ(enemy.GetStatusEffectCnt(), 0);
        EXPECT_TRUE(enemy.CanTargetBy(TeamType::Ally));
    }

    TEST_F(ActorStatusEffectsTest, HiddenActorsLookHiddenUntilTheyShow)
    {
        AddBuff(1, BuffType::Hide, 0);
        AddBuff(2, BuffType::AtkPower, 1000);
        Actor& hero = Enter(TeamType::Ally);
        Give(hero, 1);
        // A later buff without a look of its own must not take the hidden look away.
        Give(hero, 2);
        EXPECT_TRUE(hero.HasShaderFx(SEShaderFxType::Hidding));
        EXPECT_FALSE(hero.CanTargetBy(TeamType::Enemy));
        EXPECT_TRUE(hero.CanTargetBy(TeamType::Ally));
        hero.RemoveStatusEffect(1);
        EXPECT_FALSE(hero.HasShaderFx(SEShaderFxType::Hidding));
        EXPECT_TRUE(hero.CanTargetBy(TeamType::Enemy));
    }

    TEST_F(ActorStatusEffectsTest, MoreLifeComesAtOnceAndIsNotTakenBack)
    {
        AddBuff(1, BuffType::Hp, 5000);
        AddBuff(2, BuffType::Hp, -5000);
        Actor& hero = Enter(TeamType::Ally);
        hero.ChangeHP(400);
        Give(hero, 1);
        // 50% of 1000 comes on top of max HP and of current HP alike: 1500 and 400 + 500.
        EXPECT_EQ(hero.GetMaxHp(), 1500);
        EXPECT_EQ(hero.GetHp(), 900);
        // Max HP shrinks again but the 500 gained stay, since 900 still fits under 1000.
        hero.RemoveBuffs(BuffRemoveType::BuffsNonPassive);
        EXPECT_EQ(hero.GetMaxHp(), 1000);
        EXPECT_EQ(hero.GetHp(), 900);
        Give(hero, 2);
        // Death lifts the weakening, so max HP is back at 1000. A rise in max HP otherwise brings
        // HP along, which would leave a dead actor with life.
        hero.ChangeHP(0);
        EXPECT_EQ(hero.GetMaxHp(), 1000);
        EXPECT_EQ(hero.GetHp(), 0) << "the dead do not recover from what has weakened them";
    }

    TEST_F(ActorStatusEffectsTest, TimeIsChangedOnlyWhereThereIsALimit)
    {
        AddBuff(1, BuffType::AtkPower, 1000);
        AddBuff(2, BuffType::DefPower, 1000).buffTime = 2;
        Actor& hero = Enter(TeamType::Ally);
        Give(hero, 1);
        Give(hero, 2);
        hero.IncreaseBuffTime(SkillFlags::BuffTimeInc);
        // 4.5 seconds, well over the 2 the buff had at first, so it has really been lengthened.
        Step(90);
        EXPECT_EQ(hero.GetStatusEffectCnt(), 2);
        // Two cuts use up what is left, and the next step removes the buff.
        hero.IncreaseBuffTime(SkillFlags::BuffTimeDec);
        hero.IncreaseBuffTime(SkillFlags::BuffTimeDec);
        Step();
        EXPECT_TRUE(hero.FindStatusEffectById(1)) << "has no end";
        EXPECT_FALSE(hero.FindStatusEffectById(2));
    }

    TEST_F(ActorStatusEffectsTest, AttackBuffsSuitOneKindOfDamage)
    {
        AddBuff(1, BuffType::AtkPower, 1000).buffDmgType = DamageFlags::PhysicalPower;
        CharacterDef mage = MakeCharacter();
        mage.dmgType = DmgPowerType::Magical;
        Actor &warrior = Enter(TeamType::Ally), &other = Enter(TeamType::Ally, mage);
        Give(warrior, 1);
        Give(other, 1);
        // The buff is for physical power: the warrior gains 10%, the mage carries it without
        // effect.
        EXPECT_EQ(warrior.atk.live, 110);
        EXPECT_EQ(other.atk.live, 100);
    }
}
