/*
 * Checks skills that first move somebody and then hit: a dash, a haul and a teleport. AddMove
 * describes the skill, EnterFighter places the actors, and Use casts and waits for the action to
 * begin. The tests then step on and compare places, headings and hp.
 */
#include "tests/Logic/Battle/TestBattle.h"

namespace {
    class SkillDragTest : public BattleTest {
    protected:
        // A first impact that moves somebody and a second one that hits.
        SkillDef& AddMove(int id, SkillDragType drag)
        {
            SkillDef& skill = AddSkill(id);
            skill.isSkill = 1;
            skill.distance = 20;
            // Each impact takes the flag at its place in castImpactFlags: 0.1 s drags, 0.2 s hits.
            skill.impactTimes = {0.1f, 0.2f};
            skill.buffRate = 10000;
            skill.drag = drag;
            SetLook(skill, R"({"version": 100, "castImpactFlags": ["Drag", "Hit"], "dragSpeed": 5})");
            return skill;
        }
        Actor& EnterFighter(TeamType team, Vec3 place, float heading)
        {
            CharacterDef def = MakeCharacter();
            def.hitRate = 30000;
            def.move = MoveType::Homing;
            Actor& actor = Enter(team, def);
            // Enter chooses a place of its own, so the wanted one can only be set afterwards.
            actor.SetPosition(place, heading);
            return actor;
        }
        void Use(Actor& hero, int skillId)
        {
            hero.UseSkill(skillId, true, false);
            for (int i = 0; i < 60 && !hero.GetCurrSkillAction(); i++)
                Step();
        }
    };

    TEST_F(SkillDragTest, ADashEndsBeforeTheTargetAndHitsThere)
    {
        AddMove(1, SkillDragType::Dash);
        Actor& hero = EnterFighter(TeamType::Ally, {-4, 0, 0}, 0);
        const Actor& enemy = EnterFighter(TeamType::Enemy, {4, 0, 0}, 0);
        Use(hero, 1);
        // The way from -4 to 1.7 is 5.7 long and takes 1.14 s at dragSpeed 5, about 23 steps.
        // After 20 the dash still runs, and the hit due at 0.2 s has to wait for it.
        Step(20);
        EXPECT_GT(hero.GetPosition().x, -1);
        EXPECT_EQ(enemy.hp, enemy.maxHp) << "not before the dash is over";
        Step(10);
        EXPECT_NEAR(hero.GetPosition().x, 4 - 2.3f, 0.001f);
        EXPECT_FLOAT_EQ(hero.GetHeading(), 90);
        EXPECT_LT(enemy.hp, enemy.maxHp);
    }

    TEST_F(SkillDragTest, ThoseWhoAreHauledStopBeforeTheCaster)
    {
        SkillDef& haul = AddMove(1, SkillDragType::Full);
        haul.areaFlags = int(AreaType::OppyAll);
        Actor& hero = EnterFighter(TeamType::Ally, {0, 0, 1}, 0);
        // Stands 2 from the caster, already inside the 2.8 at which a haul ends, so it must be
        // neither pulled nor pushed away.
        const Actor& near = EnterFighter(TeamType::Enemy, {2, 0, 1}, 7);
        const Actor& far = EnterFighter(TeamType::Enemy, {0, 0, 7}, 7);
        Actor& firm = EnterFighter(TeamType::Enemy, {-5, 0, 1}, 7);
        // Resisting saves it from the haul only; the loop at the end expects damage on it too.
        firm._ccResist = 10000;
        Step();    // it has seen its enemies
        Use(hero, 1);
        Step(35);
        EXPECT_EQ(near.GetPosition(), Vec3(2, 0, 1)) << "as near as it gets";
        EXPECT_NEAR(far.GetPosition().z, 1 + 2.8f, 0.001f);
        // Being hauled doesn't turn anybody.
        EXPECT_EQ(far.GetHeading(), 7);
        EXPECT_EQ(firm.GetPosition(), Vec3(-5, 0, 1));
        for (const Actor* enemy : {&near, &far, static_cast<const Actor*>(&firm)})
            EXPECT_LT(enemy->hp, enemy->maxHp);
    }

    TEST_F(SkillDragTest, ATeleportNeedsRoomBehindOrBeforeTheTarget)
    {
        AddMove(1, SkillDragType::TeleportBehind);
        Actor& hero = EnterFighter(TeamType::Ally, {0, 0, 0}, 0);
        Actor& enemy = EnterFighter(TeamType::Enemy, {3, 0, 0}, 270);
        // Each jump starts from the same place, so an answer of 0 means that the hero hasn't
        // moved.
        const auto jump = [&](float enemyX) {
            hero.SetPosition({0, 0, 0}, 0);
            enemy.SetPosition({enemyX, 0, 0}, 270);
            Use(hero, 1);
            Step(30);
            return hero.GetPosition().x;
        };
        // The enemy looks towards -x, so behind it is +x: 3 + 1.1 = 4.1. The hero lands there with
        // the enemy's heading, looking at its back.
        EXPECT_NEAR(jump(3), 4.1f, 0.001f);
        EXPECT_FLOAT_EQ(hero.GetHeading(), 270);
        // Behind would be 5.9 + 1.1 = 7, which has no room, so the place before the target is
        // taken: 5.9 - 1.1 = 4.8.
        EXPECT_NEAR(jump(5.9f), 4.8f, 0.001f) << "its back is to the wall";
        const int64_t hp = enemy.hp;
        // At 8 neither 9.1 nor 6.9 will do.
        EXPECT_EQ(jump(8), 0);
        EXPECT_EQ(enemy.hp, hp) << "without room the skill fails";
    }
}
