/*
 * Follows an actor through the things that reshape it: game modes, gear, transformation and
 * revival. Each test enters actors with their extras in the entry options, changes them, and reads
 * the resulting definition and live stats. Characters for a transformation have to be in the table
 * first, because DoTransform looks its new shape up there. Families are told apart by the hundreds
 * of a character's id.
 */
#include "Logic/Battle/BattleContext.h"
#include "tests/Logic/Battle/TestBattle.h"

namespace {
    class ActorTest : public BattleTest {
    protected:
        // The tests copy the returned entry before they give it a name, so the table itself stays
        // without one.
        CharacterDef& AddCharacter(int id, int hp)
        {
            CharacterDef& def = _characters.emplace_back(MakeCharacter());
            def.id = id;
            def.hp = hp;
            def.model = "Model" + std::to_string(id);
            return def;
        }
    };

    TEST_F(ActorTest, GameModesChangeWhatAHeroBeginsWith)
    {
        const struct {
            BattleExternalBuff buff;
            int64_t hp, maxHp;
            // For HP the strongest setting wins alone: the absolute 300 replaces the 50%, and the
            // factor 200 replaces both. Attack combines them: (100 + 50 + 10) * 50% = 80. hpPer
            // lowers just the HP at the start, 50% of an unchanged maximum.
            int atk, def;
        } cases[] = {
            {{}, 1000, 1000, 100, 20},
            {{.hpIncRate100 = 50}, 1500, 1500, 100, 20},
            {{.hpIncRate100 = 50, .hpIncAbs = 300}, 1300, 1300, 100, 20},
            {{.hpIncRate100 = 50, .hpIncAbs = 300, .hpMul100 = 200}, 2000, 2000, 100, 20},
            {{.hpPer = 5000}, 500, 1000, 100, 20},
            {{.atkIncRate100 = 50, .atkIncAbs = 10, .atkMul100 = 50, .defMul100 = 300}, 1000, 1000, 80, 60},
        };
        for (const auto& [buff, hp, maxHp, atk, def] : cases) {
            const Actor& hero =
                Enter(TeamType::Ally, MakeCharacter(), {.externalBuff = std::make_shared<BattleExternalBuff>(buff)});
            EXPECT_EQ(hero.GetHp(), hp);
            EXPECT_EQ(hero.GetMaxHp(), maxHp);
            EXPECT_EQ(hero.atk.live, atk);
            EXPECT_EQ(hero.def.live, def);
            EXPECT_EQ(hero.GetMp(), 0);
        }
    }

    TEST_F(ActorTest, GearChangesSkillsAndWhatFollowsFromThem)
    {
        // A change to skill 1 is passed on to what it adds, and the circle checks that this
        // passing on ends.
        AddSkill(1).addSkill = {2};
        AddSkill(2).addSkill = {1};    // in a circle
        for (const int id : {3, 4, 5, 6})
            AddSkill(id);
        ExternalStat gear;
        // Replace and Add name a second skill; Passive changes the first one in place.
        gear.skillMods = {{.skillId = 1, .op = SkillModOp::Passive, .powerRate = 150, .skillLv = 7},
            {.skillId = 1, .op = SkillModOp::Passive, .powerRate = 300},    // the first one holds
            {.skillId = 3, .skillId2 = 4, .op = SkillModOp::Replace, .powerRate = 120},
            {.skillId = 5, .skillId2 = 6, .op = SkillModOp::Add}};
        const Actor& hero = Enter(TeamType::Ally, MakeCharacter(), {.externalStat = gear, .lv = 30});
        EXPECT_EQ(hero.GetSkillDef(1).powerRate, 150);
        EXPECT_EQ(hero.GetSkillDef(2).powerRate, 150);
        // The level of the change reaches skill 2 as well and beats the actor's own 30.
        EXPECT_EQ(hero.GetSkillLv(hero.GetSkillDef(2)), 7);
        // A replaced skill still answers to its old id, so whoever asks for 3 need not know of the
        // change.
        EXPECT_EQ(hero.GetSkillDef(3).id, 3);
        EXPECT_EQ(hero.GetSkillDef(3).powerRate, 120);
        EXPECT_EQ(hero.GetSkillDef(5).addSkill, std::vector{6});
        EXPECT_EQ(hero.GetSkillDef(5).addSkillPer, std::vector{100});
        EXPECT_EQ(Skill(1).powerRate, 0) << "others keep the skill as it is";
    }

    // It takes the nearest member of the other family, keeps its wounds and effects, and rises as itself.
    TEST_F(ActorTest, ATransformationEndsWithDeath)
    {
        AddBuff(1, BuffType::ReviveHP, 5000).dealSrcType = DealSourceType::MaxHP;
        AddBuff(2, BuffType::AtkPower, 1000);
        // Both are one away from 103 within their family. 202 is taken although 204 stands first
        // in the table.
        AddCharacter(204, 3000);
        AddCharacter(202, 2000);
        CharacterDef def = AddCharacter(103, 1000);
        def.SetName("Hero");
        Actor& hero = Enter(TeamType::Ally, def, {.partyIdx = 0});
        Enter(TeamType::Ally);
        Enter(TeamType::Enemy)._enabled = false;
        hero.ChangeHP(370);
        Give(hero, 2);
        // An unknown family leaves the actor as it is.
        hero.DoTransform(900);
        EXPECT_EQ(hero.GetCharDef().id, 103) << "there is no such family";
        hero.DoTransform(200);
        EXPECT_EQ(hero.atk.live, 110);
        EXPECT_EQ(hero.GetCharDef().id, 202);
        // The table entry 202 has no such name, so it was carried over from the hero.
        EXPECT_EQ(hero.GetCharDef().Name(), "Hero");
        EXPECT_EQ(hero.GetMaxHp(), 2000);
        // The share of HP is kept, not the number: 37% of 2000 is 740.
        EXPECT_EQ(hero.GetHp(), 740);
        EXPECT_EQ(hero.GetModelNameKey(), "Model103");

        Give(hero, 1);
        // Has to be read before the death, because the revived actor has a new id. The reference
        // stays usable, as it is the same object again.
        const int oldId = hero.GetActorId();
        hero.Kill();
        Step(100);
        EXPECT_NE(hero.GetActorId(), oldId) << "the same actor, back from its pool";
        EXPECT_TRUE(hero.IsAlive());
        EXPECT_EQ(hero.GetCharDef().id, 103);
    }

    TEST_F(ActorTest, ATransformationKeepsWhatStatusEffectsGive)
    {
        AddBuff(1, BuffType::Hp, 10000);
        AddBuff(2, BuffType::LessHPMoreAtk, 10000);
        AddSkill(3);
        // -1 leaves the first attack slot empty, so after the change the index has to move on to
        // slot 1.
        AddCharacter(202, 2000).attackIds = {-1, 3};
        CharacterDef def = AddCharacter(102, 1000);
        def.attackIds = {3};
        def.SetName("Hero");
        Actor& hero = Enter(TeamType::Ally, def);
        Give(hero, 1);
        Give(hero, 2);
        // Max HP is 2000 with the first buff, so this is half. The second buff turns the missing
        // 50% into 50% more attack.
        hero.ChangeHP(1000);
        EXPECT_EQ(hero.atk.live, 150) << "half of its HP is lost";
        hero.DoTransform(200);
        // The buff applies to the new base: 2000 doubled. Half of it remains, and with the same
        // share missing the attack bonus is the same.
        EXPECT_EQ(hero.GetMaxHp(), 4000);
        EXPECT_EQ(hero.GetHp(), 2000);
        EXPECT_EQ(hero.atk.live, 150);
        EXPECT_EQ(hero._currAttackSkillIdx, 1) << "the first attack does not exist in this shape";
    }

    TEST_F(ActorTest, PassivesCountAgainAfterARevival)
    {
        AddBuff(1, BuffType::AtkPower, 1000).skillType = SkillFilter::HardPassive;
        AddBuff(2, BuffType::ReviveHP, 5000).dealSrcType = DealSourceType::MaxHP;
        Actor& hero = Enter(TeamType::Ally, MakeCharacter(), {.partyIdx = 0});
        Enter(TeamType::Ally);
        Enter(TeamType::Enemy)._enabled = false;
        Give(hero, 1);
        Give(hero, 2);
        hero.Kill();
        Step(100);
        ASSERT_TRUE(hero.IsAlive());
        // The revival has used up its own effect; the passive is what remains.
        EXPECT_EQ(hero.GetStatusEffectCnt(), 1);
        // 110 and not 120: the passive is counted anew, not on top of its earlier share.
        EXPECT_EQ(hero.atk.live, 110);
    }
}
