/*
 * Fires skills whose damage travels by projectile through the simulated fight of BattleTest, and
 * checks when the hit comes, how much it takes and that the cast is over afterwards. AddShot has
 * to run before the first Enter, since the skills go into the tables at that moment. Shoot then
 * casts and steps the fight, and its answer is compared with a number of steps of 0.05 s.
 */
#include "Logic/Battle/Skill/SkillAction.h"
#include "tests/Logic/Battle/TestBattle.h"

namespace {
    class ProjectileTest : public BattleTest {
    protected:
        // The projectile text is a bare run of JSON fields, without braces: it is spliced into the
        // single entry of projectileSfxes, which is opened before it and closed after it.
        SkillDef& AddShot(int id, const std::string& projectile)
        {
            SkillDef& shot = AddSkill(id);
            shot.isSkill = shot.isProj = 1;
            shot.distance = 20;
            shot.impactTimes = {0};
            shot.areaFlags = int(AreaType::OppyOnTargetCircle);
            shot.areaValue = 1;
            shot.projSpeed = 10;
            SetLook(shot,
                R"({"version": 100, "isProjectile": true, "projectileSfxes": [{"sfx": "Shot", "attachSite": "Center",
                              )"
                    + projectile + "}]}");
            return shot;
        }
        // Lets the hero shoot at the enemy. Answers the steps until the hit, 0 when there is none.
        int Shoot(Actor& hero, const Actor& enemy, int skillId)
        {
            // Read before the cast, so damage during the wait for the action isn't lost: it would
            // be answered as step 1.
            const int64_t hp = enemy.hp;
            hero.UseSkill(skillId, true, false);
            // UseSkill needn't start the action at once. Up to 60 steps (3 s) are given for it,
            // and they don't count in the answer.
            for (int i = 0; i < 60 && !hero.GetCurrSkillAction(); i++)
                Step();
            for (int i = 1; i < 60; i++) {
                Step();
                if (enemy.hp != hp)
                    return i;
            }
            return 0;
        }
    };

    TEST_F(ProjectileTest, EveryKindHitsInItsTimeAndLetsItsCastEnd)
    {
        struct Case {
            const char* projectile;
            // The steps are those of the first hit; the hits are the total, at 100 damage each.
            int steps, hits;
        };
        const Case cases[] = {
            {R"("projType": "Missile")", 9, 1},
            {R"("projType": "Cannon", "projParam": {"height": 4})", 9, 1},
            {R"("projType": "TargetAttach", "projParam": {"timeout": 1})", 19, 1},
            {R"("projType": "TargetAttach", "projParam": {"timeout": 2})", 30, 1},    // its effect ends before
            {R"("projType": "PickupMissile", "projParam": {"speed2": 10})", 9, 1},
            {R"("projType": "IntersectMissile", "projParam": {"radius": 1.6, "timeout": 1.5})", 6, 1},
            {R"("projType": "IntersectMissile", "projParam": {"radius": 90, "timeout": 9})", 1, 4},    // as above
            {R"("projType": "IntersectMissile", "projParam": {"radius": 4.5, "timeout": 1.5})", 1, 2},
        };
        for (int i = 0; i < int(std::size(cases)); i++)
            AddShot(i + 1, cases[i].projectile);
        // Has to be set before the first Enter, which builds the simulator from _settings. 1.5 s
        // are 30 steps, which is why the attached shot with a timeout of 2 s hits at step 30.
        _settings.getSfxDecayTime = [](const std::string& sfx) { return sfx == "Shot" ? 1.5f : 0; };
        CharacterDef def = MakeCharacter();
        def.hitRate = 30000;
        // Without defence a hit takes exactly the 100 of atk, so damage can be turned into a count
        // of hits.
        def.def = 0;
        // Nobody heals the enemy between the cases. Their 12 hits add up to 1200, more than the
        // 1000 hp of MakeCharacter.
        def.hp = 100000;
        Actor &hero = Enter(TeamType::Ally, def), &enemy = Enter(TeamType::Enemy, def);
        for (int i = 0; i < int(std::size(cases)); i++) {
            // Both are put back for each case, as a PickupMissile moves its target.
            hero.SetPosition({0, 0, 0}, 90);
            enemy.SetPosition({5, 0, 0}, 270);
            const int64_t hp = enemy.hp;
            EXPECT_EQ(Shoot(hero, enemy, i + 1), cases[i].steps) << cases[i].projectile;
            // Shoot returns at the first hit. Another 2.5 s let the later ones land, such as the
            // four of radius 90.
            Step(50);
            EXPECT_EQ(hp - enemy.hp, 100 * cases[i].hits) << cases[i].projectile;
            EXPECT_TRUE(hero._projectiledSkillActions.empty()) << cases[i].projectile;
            EXPECT_TRUE(enemy._battleEnabled) << cases[i].projectile;
        }
    }

    TEST_F(ProjectileTest, AHookBringsItsCatchUnlessThatOneResists)
    {
        AddShot(1, R"("projType": "PickupMissile", "projParam": {"speed2": 5})");
        CharacterDef def = MakeCharacter();
        def.hitRate = 30000;
        Actor &hero = Enter(TeamType::Ally, def), &enemy = Enter(TeamType::Enemy, def);
        for (const bool resists : {false, true}) {
            // 10000 makes the enemy resist the pull, but not the damage: Shoot has to see a hit in
            // both rounds.
            enemy._ccResist = resists ? 10000 : 0;
            hero.SetPosition({0, 0, 0}, 90);
            enemy.SetPosition({5, 0, 0}, 270);
            EXPECT_GT(Shoot(hero, enemy, 1), 0);
            EXPECT_EQ(enemy._battleEnabled, resists);
            // At speed 5 the way from x = 5 to 0.5 takes 0.9 s, or 18 steps, so after five steps
            // the catch is still under way.
            Step(5);
            EXPECT_EQ(enemy.IsVisuallyMoving(), !resists);
            Step(40);
            EXPECT_NEAR(enemy.GetPosition().x, resists ? 5 : 0.5f, 0.01f);
            EXPECT_TRUE(enemy._battleEnabled);
        }
    }
}
