/*
 * Checks what a blow does, from the bare sum of its damage to whole attacks with preparation,
 * costs, effects over time and reflection. Damage is computed directly where just the formula
 * matters; elsewhere the fight is stepped until something happens, with a limit on the steps so
 * that a blow that never comes fails the test instead of hanging it. The attackers hit reliably
 * and the dummies have much health, no defence and no will of their own, which lets the tests
 * compare exact amounts.
 */
#include "Logic/Battle/Skill/CombatUtil.h"
#include "Logic/Battle/Skill/SkillCoolManager.h"
#include "Logic/Battle/Skill/StatusEffect.h"
#include "tests/Logic/Battle/TestBattle.h"

namespace {
    class CombatTest : public BattleTest {
    protected:
        static CharacterDef MakeAttacker(int attackId)
        {
            CharacterDef def = MakeCharacter();
            def.hitRate = 20000;
            def.attackIds = {attackId};
            return def;
        }
        static CharacterDef MakeDummy()
        {
            CharacterDef def = MakeCharacter();
            def.hp = 10000;
            def.def = 0;
            def.ai = AIType::None;
            return def;
        }
    };

    TEST_F(CombatTest, DamageGoesThroughDefenceDivisionAndShields)
    {
        AddSkill(1);
        AddBuff(2, BuffType::None, 0, CCType::Burn);
        AddBuff(3, BuffType::Protect, 0).buffAdd = 300;
        Actor &hero = Enter(TeamType::Ally, MakeAttacker(1)), &enemy = Enter(TeamType::Enemy, MakeDummy());
        const BattleRandom::Scope draws = _simul->UseRandom();
        const auto strike = [&](int64_t attack, int damageDiv = 1, int impactCnt = 1) {
            return GameLogicInternal::CombatUtil::ComputeDamage({hero, enemy, Skill(1), attack, damageDiv, true, impactCnt});
        };
        // With a defence of 1000, an attack of 1800 leaves 800. A division by 4 makes that 200,
        // and three impacts make it 266, rounded down.
        enemy.def.ChangeBaseVal(1000);
        EXPECT_EQ(strike(1800).recvDealPnt, 800);
        EXPECT_EQ(strike(1800, 4).recvDealPnt, 200);
        EXPECT_EQ(strike(1800, 1, 3).recvDealPnt, 266);
        EXPECT_EQ(strike(950).recvDealPnt, 10) << "some of it always comes through";
        // Split in three, the smallest attack would round down to nothing, but a blow that lands
        // takes at least 1.
        EXPECT_EQ(strike(1, 3).recvDealPnt, 1);
        hero._lv0 = 60;
        EXPECT_EQ(strike(700).recvDealPnt, 101);

        Give(enemy, 3);
        const CombatResult blocked = strike(1800);
        EXPECT_TRUE(blocked.blockedByShield);
        // The shield takes 300 of the 800 that got past the defence, so it is applied after the
        // defence and not to the attack itself.
        EXPECT_EQ(blocked.protect, 300);
        EXPECT_EQ(blocked.recvDealPnt, 500);
        Give(enemy, 2);
        // Defence falls to 900 and eight tenths of that count, so 1800 - 720 leaves 1080. The 300
        // of the shield are not taken off this time.
        EXPECT_EQ(strike(1800).recvDealPnt, 1800 - 900 * 8 / 10) << "fire weakens the defence, and who burns is pierced";
    }

    TEST_F(CombatTest, AnAttackOfSeveralBlowsGivesItsEffectWithTheRightOne)
    {
        SkillDef& attack = AddSkill(1);
        attack.distance = 10;
        attack.impactTimes = {0.1f, 0.3f, 0.5f};
        // Counted from 0, so the second of the three blows carries the blindness. The buff's rate
        // and time are high enough for it to be there at that blow and still last at the third.
        attack.seImpactIdx = 1;
        attack.buffRate = 10000;
        attack.cc = CCType::Blind;
        attack.buffTime = 9;
        Enter(TeamType::Ally, MakeAttacker(1));
        Actor& enemy = Enter(TeamType::Enemy, MakeDummy());
        // Each round steps until the health falls once, so one round stands for one blow.
        for (const bool isBlind : {false, true, true}) {
            const int64_t hp = enemy.GetHp();
            for (int i = 0; i < 40 && enemy.GetHp() == hp; i++)
                Step();
            EXPECT_EQ(hp - enemy.GetHp(), 100);
            EXPECT_EQ(enemy.HasCC(CCType::Blind), isBlind);
        }
    }

    // Keeps the effects that are being shown, so that a test can count them. Each lives in its own
    // allocation, because the references handed out must stay valid while the vector grows.
    struct ShownEffects : IBattleSfx {
        std::vector<std::unique_ptr<Tracked>> effects;
        SfxRef Play(const SfxEntry&, Vec3) override { return effects.emplace_back(std::make_unique<Tracked>()).get(); }
        void Decay(SfxRef sfx) override
        {
            std::erase_if(effects, [&](const auto& effect) { return effect.get() == sfx.Get(); });
        }
    };

    TEST_F(CombatTest, WhoIsSentToAnotherTargetWhilePreparingLeavesTheFirstAlone)
    {
        ShownEffects shown;
        _ports.sfx = &shown;
        for (const int id : {1, 2}) {
            SkillDef& attack = AddSkill(id);
            attack.distance = 10;
            // The preparation has to last long enough for the target to be changed in the middle
            // of it.
            attack.precastDT = 1;
            SetLook(
                attack, R"({"version": 100, "castFlow": "PC", "castImpactFlags": ["Hit"], "precastSfxes": [{"sfx": "Glow"}]})");
            if (id == 1)
                attack.siblingSkillIds = {2};
        }
        Actor& hero = Enter(TeamType::Ally, MakeAttacker(1));
        Actor &first = Enter(TeamType::Enemy, MakeDummy()), &second = Enter(TeamType::Enemy, MakeDummy());
        hero.SetAttackTarget(&first, false, true);
        for (int i = 0; i < 20 && shown.effects.empty(); i++)
            Step();
        EXPECT_EQ(shown.effects.size(), 2u) << "of the skill and of its sibling";
        hero.SetAttackTarget(&second, false, true);
        // No step lies between the change of target and this check, so the effects must be taken
        // away by the change itself.
        EXPECT_TRUE(shown.effects.empty());
        for (int i = 0; i < 100 && second.hp == second.maxHp; i++)
            Step();
        EXPECT_LT(second.hp, second.maxHp);
        EXPECT_EQ(first.hp, first.maxHp);
        // The effects are a local of this test while the simulation belongs to the fixture. It has
        // to go first, or it would outlive the object that its port points to.
        _simul = nullptr;
    }

    TEST_F(CombatTest, WhoCannotPayAtTheBlowDoesNothing)
    {
        SkillDef& skill = AddSkill(1);
        skill.isSkill = 1;
        skill.distance = 10;
        skill.mpUse = 500;
        skill.coolTime = 5;
        CharacterDef def = MakeCharacter();
        def.hitRate = 20000;
        Actor &hero = Enter(TeamType::Ally, def), &enemy = Enter(TeamType::Enemy, MakeDummy());
        // Fills the mana up to the cost so that the skill may start, waits until its action runs,
        // and only then sets the amount that the blow will find. ChangeMP sets the value and does
        // not add to it.
        const auto useSkill = [&](int mpAtBlow) {
            hero.ChangeMP(500);
            hero.UseSkill(1, false, false);
            for (int i = 0; i < 20 && !hero.GetCurrSkillAction(); i++)
                Step();
            hero.ChangeMP(mpAtBlow);
            Step(15);
        };
        // One point short of the cost: no damage, no mana spent and no cooldown begun, which is
        // also why the skill can be used again right after.
        useSkill(499);
        EXPECT_EQ(enemy.GetHp(), enemy.GetMaxHp());
        EXPECT_EQ(hero.GetMp(), 499);
        EXPECT_EQ(hero._skillCoolManager->GetRemainTime(1), 0);
        useSkill(500);
        EXPECT_LT(enemy.GetHp(), enemy.GetMaxHp());
        EXPECT_EQ(hero.GetMp(), 0);
        EXPECT_GT(hero._skillCoolManager->GetRemainTime(1), 0);
    }

    TEST_F(CombatTest, MirrorsReturnAPartOfABlow)
    {
        AddSkill(1).distance = 10;
        // In ten thousandths, so 3000 returns 30 of a blow of 100.
        AddBuff(2, BuffType::ReflectDmg, 3000);
        Actor &hero = Enter(TeamType::Ally, MakeAttacker(1)), &enemy = Enter(TeamType::Enemy, MakeDummy());
        Give(enemy, 2);
        // Stops at the first blow, so that both amounts below belong to a single one.
        for (int i = 0; i < 40 && enemy.GetHp() == enemy.GetMaxHp(); i++)
            Step();
        EXPECT_EQ(enemy.GetMaxHp() - enemy.GetHp(), 100);
        EXPECT_EQ(hero.GetMaxHp() - hero.GetHp(), 30);
    }

    TEST_F(CombatTest, PoisonDealsEverySecondOfItsOwnTime)
    {
        AddBuff(1, BuffType::DotDamage, 1000, CCType::Poisoned).buffTime = 3;
        Actor &quick = Enter(TeamType::Ally, MakeDummy()), &slow = Enter(TeamType::Ally, MakeDummy());
        Enter(TeamType::Enemy, MakeDummy());
        // The effect runs on its bearer's own clock. At half speed one tick of 10 has come when
        // the other actor has had two, but in the end both have lost the same 30: slowness delays
        // the poison and does not lessen it.
        slow._playbackSpeed = 0.5f;
        Give(quick, 1);
        Give(slow, 1);
        Step(50);
        EXPECT_EQ(quick.GetMaxHp() - quick.GetHp(), 20);
        EXPECT_EQ(slow.GetMaxHp() - slow.GetHp(), 10);
        Step(100);
        EXPECT_EQ(quick.GetMaxHp() - quick.GetHp(), 30);
        EXPECT_EQ(quick.GetStatusEffectCnt(), 0);
        EXPECT_EQ(slow.GetMaxHp() - slow.GetHp(), 30);
    }

    TEST_F(CombatTest, DoomTakesHalfThenAllUnlessItIsLifted)
    {
        AddBuff(1, BuffType::DotDamage, 1, CCType::Fatal).buffAdd = 1;
        Actor &doomed = Enter(TeamType::Ally, MakeDummy()), &saved = Enter(TeamType::Ally, MakeDummy());
        Enter(TeamType::Enemy, MakeDummy());
        Give(doomed, 1);
        Give(saved, 1);
        Step(20);
        // Read right before the effect is lifted, with no step between, so the quarter that is
        // lost is the price of the lifting alone.
        const int64_t hp = saved.GetHp();
        saved.RemoveBuffs(BuffRemoveType::CC);
        EXPECT_EQ(saved.GetHp(), hp - hp / 4);
        Step(70);
        EXPECT_TRUE(doomed.IsAlive());
        // The first stroke has taken more than half of the 10000 by now, together with what was
        // lost before, and the second one kills.
        EXPECT_LT(doomed.GetHp(), 5000);
        Step(40);
        EXPECT_FALSE(doomed.IsAlive());
        EXPECT_TRUE(saved.IsAlive());
    }
}
