/*
 * Asks actors which skills they may use and why not, which one comes next, how deep skills trigger
 * each other and at what level they are cast. The tests write costs, cooldowns and indices
 * straight into the actor and the simulation, then ask again after each change. Because the state
 * carries over from one check to the next, the order of the lines inside a test matters.
 */
#include "Logic/Battle/CombatResult.h"
#include "Logic/Battle/Skill/SkillCoolManager.h"
#include "tests/Logic/Battle/TestBattle.h"

namespace {
    class ActorSkillsTest : public BattleTest {
    protected:
        SkillBlockReason GetReason(const Actor& actor, const SkillDef& skillDef, bool isNormalAttack = false)
        {
            const BattleRandom::Scope draws = _simul->UseRandom();
            Actor* target = nullptr;
            SkillBlockReason reason{};
            const bool canUse = actor.CanUseSkill(skillDef, actor._currTarget, target, reason, isNormalAttack, false, true);
            // Ties the two answers together in each call: a usable skill gives no reason, a
            // refused one gives at least one.
            EXPECT_EQ(canUse, reason == SkillBlockReason{});
            return reason;
        }
    };

    TEST_F(ActorSkillsTest, ASkillSaysWhyItCannotBeUsed)
    {
        using enum SkillBlockReason;
        SkillDef& costly = AddSkill(1);
        costly.hpUse = 10;
        costly.mpUse = 5;
        AddSkill(2).targetChange = TargetChangeType::OppyAny;
        AddSkill(3).deal = DealType::Revive;
        Actor& hero = Enter(TeamType::Ally);
        hero.hp = 8;
        // MP is too low here as well, but CanUseSkill names HP alone: it stops at the first thing
        // that fails.
        EXPECT_EQ(GetReason(hero, Skill(1)), LowHP);
        hero.hp = 9;
        EXPECT_EQ(GetReason(hero, Skill(1)), LowMP);
        _simul->_passiveExchangeType = PassiveExchangeType::Entrance;
        EXPECT_EQ(GetReason(hero, Skill(1)), SkillBlockReason{}) << "costs nothing when a fight begins";
        _simul->_passiveExchangeType = PassiveExchangeType::None;
        // Exactly the cost is enough.
        hero.mp = 5;
        EXPECT_EQ(GetReason(hero, Skill(1)), SkillBlockReason{});
        hero._skillCoolManager->SetPreCoolTime(Skill(1), 1);
        EXPECT_EQ(GetReason(hero, Skill(1)), CoolDown);
        hero.mp = 0;
        // Unlike CanUseSkill this gathers the reasons as flags, so both show at once.
        EXPECT_EQ(hero.GetSkillDisabledReason(Skill(1), false), LowMP | CoolDown);

        // Nobody stands on the other side yet, so the skill finds no one to turn to until the
        // enemy enters.
        EXPECT_EQ(GetReason(hero, Skill(2)), TargetChangeFailed);
        Enter(TeamType::Enemy);
        EXPECT_EQ(GetReason(hero, Skill(2)), SkillBlockReason{});
        EXPECT_EQ(GetReason(hero, Skill(3)), NoRevivableActors);
        // The global cooldown holds back skills but lets normal attacks pass; the state cooldown
        // stops those too.
        hero._globalCoolDown = 1;
        EXPECT_EQ(GetReason(hero, Skill(2)), GlobalCool);
        EXPECT_EQ(GetReason(hero, Skill(2), true), SkillBlockReason{});
        hero._stateCoolDown = 1;
        EXPECT_EQ(GetReason(hero, Skill(2), true), StateCool);
    }

    TEST_F(ActorSkillsTest, TheRotationTakesAllowedSkillsInTurn)
    {
        for (const int id : {1, 2, 3})
            AddSkill(id).isSkill = 1;
        CharacterDef def = MakeCharacter();
        def.skillIds = {1, 2, 3};
        Actor& hero = Enter(TeamType::Ally, def);
        // Answers the slot that was reserved, or -1 for none. The reservation is cleared again so
        // that the next call shows a fresh choice and not the old one.
        const auto getReserved = [&] {
            hero.ReserveNextActiveSkill();
            int reserved = -1;
            for (int i = 0; i < 3; i++)
                if (hero.GetActiveSkillStatus(i)->isReserved) {
                    reserved = i;
                    hero.ClearSkillReservation(i);
                }
            return reserved;
        };
        // The search begins after the current slot and wraps around: from 1 to 2, then to 0.
        hero._currActiveSkillIndex = 1;
        EXPECT_EQ(getReserved(), 2);
        EXPECT_EQ(getReserved(), 0);
        // Slot 0 holds skill 1, the one skill still allowed, so the search goes full circle and
        // comes back to it.
        hero.AllowSkills({1});
        EXPECT_EQ(getReserved(), 0);
        hero.AllowSkills({});
        // With nothing allowed the index falls back to -1 and does not stay on a forbidden slot.
        EXPECT_EQ(getReserved(), -1);
        EXPECT_EQ(hero._currActiveSkillIndex, -1);
    }

    // A skill that adds itself would never end.
    TEST_F(ActorSkillsTest, SkillsThatFollowFromEachOtherComeToAnEnd)
    {
        SkillDef& echo = AddSkill(1);
        echo.isSkill = 1;
        echo.buffRate = 10000;
        echo.addSkill = {1};
        // Goes with addSkill entry by entry: the chance, in percent, of the skill at the same
        // place.
        echo.addSkillPer = {100};
        CharacterDef strong = MakeCharacter();
        strong.hp = 100000;
        strong.def = 0;
        Actor &hero = Enter(TeamType::Ally), &enemy = Enter(TeamType::Enemy, strong);
        hero._hitRate = 20000;
        const BattleRandom::Scope draws = _simul->UseRandom();
        hero.TryDirectCastPassiveSkill(Skill(1), &enemy);
        const int64_t lost = enemy.GetMaxHp() - enemy.GetHp();
        // Depths 0 to 6 make seven casts of 100 damage, so 700 at most; the lower bound of 600
        // leaves room for one miss.
        EXPECT_GE(lost, 6 * 100) << "at depths 0 to 6, of which a few may miss";
        EXPECT_LE(lost, 7 * 100);
    }

    TEST_F(ActorSkillsTest, LevelsComeByTheOrderOfTheSkills)
    {
        for (const int id : {1, 2, 3, 4})
            AddSkill(id);
        CharacterDef def = MakeCharacter();
        def.skillIds = {1};
        def.exSkillIds = {2, 3};
        Actor& hero = Enter(TeamType::Ally, def, {.skillLvs = std::vector{7, 8}, .lv = 30});
        // The levels are dealt out over skillIds and then exSkillIds: skill 1 gets 7 and skill 2
        // gets 8. Skill 3 belongs to the hero but the list has run out, so it has 0. Skill 4 is
        // not the hero's own and takes the actor's level, 30.
        const int expected[] = {7, 8, 0, 30};
        for (int i = 0; i < 4; i++)
            EXPECT_EQ(hero.GetSkillLv(Skill(i + 1)), expected[i]);
        EXPECT_TRUE(hero.HasPassiveSkill(2));
        // Listed beside skill 2, but at level 0 it does not count as learned.
        EXPECT_FALSE(hero.HasPassiveSkill(3));
    }
}
