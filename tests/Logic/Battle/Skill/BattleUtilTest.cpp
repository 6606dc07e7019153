/*
 * Checks the rules by which skills find the actors they apply to: areas, changes of target,
 * conditions on the state of actors, drop boxes and chains. The fixture adds a skill for each
 * rule, enters actors at exact places with exact health, and asks the rule directly instead of
 * playing out a fight. Places are chosen just inside and just outside a limit, so a small change
 * to the geometry or the rounding turns a case over.
 */
#include "Logic/Battle/Skill/BattleUtil.h"
#include "Entity/DropItem.h"
#include "Logic/Battle/Skill/SkillConditionUtil.h"
#include "Logic/TS/ScenarioRecords.h"
#include "tests/Logic/Battle/TestBattle.h"

namespace {
    using namespace GameLogicInternal;

    class BattleUtilTest : public BattleTest {
    protected:
        SkillDef& AddAreaSkill(int id, AreaType area, float size, ActorInclusionType inclusion = {})
        {
            SkillDef& skill = AddSkill(id);
            // The area takes the low eight bits and the inclusion the bits above, so the sum is
            // right as long as the area stays below 256.
            skill.areaFlags = int(area) + int(inclusion) * 256;
            skill.areaValue = size;
            return skill;
        }
        Actor& EnterAt(TeamType team, Vec3 place, float radius = 0.5f, int64_t hp = 1000)
        {
            CharacterDef def = MakeCharacter();
            def.radius = radius;
            Actor& actor = Enter(team, def);
            actor.SetPosition(place, 0);
            // Set after entering, so the maximum stays that of the definition and a smaller number
            // makes a wounded actor, not a frail one.
            actor.hp = hp;
            return actor;
        }
        std::vector<Actor*> Gather(Actor& caster, Actor* target, int skillId)
        {
            std::vector<Actor*> found;
            return BattleUtil::GetActorsInArea(found, {.caster = caster, .target = target, .skillDef = Skill(skillId)});
        }
        // Returns the target that the skill settles on, which may be the one passed in, or null if
        // the skill refuses it and has no other.
        Actor* Change(Actor& caster, Actor* target, int skillId)
        {
            const BattleRandom::Scope draws = _simul->UseRandom();
            return BattleUtil::TryTargetChange(caster, target, Skill(skillId));
        }
        using Actors = std::vector<Actor*>;
    };

    TEST_F(BattleUtilTest, AreasReachThoseWhomTheyTouch)
    {
        struct Case {
            AreaType area;
            float size;
            Vec3 place;    // of somebody half a unit wide; the caster looks along z
            bool isReached;
        };
        // The radius of 0.5 is added to the reach: a circle of 3 touches at 3.4, but no longer at
        // exactly 3.5. The ray is as wide as its caster, so its limit to the side is 1 + 0.5,
        // between 1.4 and 1.6, and its end lies at 10 + 0.5. Against a side at 45 degrees, the
        // fan's place at x 5.6 is 0.42 away and the one at 5.8 is 0.57.
        const Case cases[] = {
            {AreaType::OppyOnCasterCircle, 3, {3.4f, 0, 0}, true},
            {AreaType::OppyOnCasterCircle, 3, {3.5f, 0, 0}, false},
            {AreaType::OppyOnTargetCircle, 3, {}, false},    // the target is gone
            {AreaType::OppyOnHalfRay, 10, {1.4f, 0, 10.3f}, true},
            {AreaType::OppyOnHalfRay, 10, {1.6f, 0, 10.3f}, false},
            {AreaType::OppyOnHalfRay, 10, {0, 0, 10.6f}, false},
            {AreaType::OppyOnHalfRay, 10, {0, 0, -0.4f}, true},
            {AreaType::OppyOnFanwise, 10, {5.6f, 0, 5}, true},
            {AreaType::OppyOnFanwise, 10, {5.8f, 0, 5}, false},
            {AreaType::OppyOnFanwise, 10, {0, 0, -0.6f}, false},
            {AreaType::OppyAll, 0, {99, 0, 99}, true},
            {AreaType::SelfAll, 0, {1, 0, 0}, false},
        };
        // Skill ids start at 1, so case i belongs to skill i + 1.
        for (int i = 0; i < int(std::size(cases)); i++)
            AddAreaSkill(i + 1, cases[i].area, cases[i].size);
        Actor &caster = EnterAt(TeamType::Ally, {}, 1), &enemy = EnterAt(TeamType::Enemy, {});
        for (int i = 0; i < int(std::size(cases)); i++) {
            enemy.SetPosition(cases[i].place, 0);
            const Actors found = Gather(caster, nullptr, i + 1);
            // The bool counts as 0 or 1, so an enemy that is found twice fails as well.
            EXPECT_EQ(std::ranges::count(found, &enemy), cases[i].isReached) << EnumName(cases[i].area) << " " << i;
        }
    }

    TEST_F(BattleUtilTest, TheCasterMayStandBackAndTheConfusedMixUpTheSides)
    {
        AddAreaSkill(1, AreaType::SelfAll, 0, ActorInclusionType::Never);
        AddAreaSkill(2, AreaType::SelfAll, 0, ActorInclusionType::Defer);
        AddBuff(3, BuffType::None, 0, CCType::Confusion);
        Actor& caster = EnterAt(TeamType::Ally, {});
        Actor& enemy = EnterAt(TeamType::Enemy, {1, 0, 0});
        // Nobody else is on this side yet. Never leaves the list empty, while Defer falls back on
        // the caster, and gives it up again as soon as an ally is there.
        EXPECT_EQ(Gather(caster, nullptr, 1), Actors{});
        EXPECT_EQ(Gather(caster, nullptr, 2), Actors{&caster});
        Actor& ally = EnterAt(TeamType::Ally, {2, 0, 0});
        EXPECT_EQ(Gather(caster, nullptr, 2), Actors{&ally});
        // The same skill for the own side now finds the enemy and passes over the ally.
        Give(caster, 3);
        EXPECT_EQ(Gather(caster, nullptr, 2), Actors{&enemy});
    }

    TEST_F(BattleUtilTest, SkillsChooseTheirOwnTargets)
    {
        const auto add = [&](int id, TargetChangeType change) { AddSkill(id).targetChange = change; };
        add(1, TargetChangeType::OppyHPLow);
        add(2, TargetChangeType::OppyClosest);
        add(3, TargetChangeType::SelfClosest);
        add(4, TargetChangeType::MySelf);
        AddSkill(5).tf_Range = 2;
        AddSkill(6).flags = SkillFlags::TargetOnlyRegularMember;
        AddBuff(7, BuffType::None, 0, CCType::Confusion);
        Actor& caster = EnterAt(TeamType::Ally, {});
        CharacterDef gate = MakeCharacter();
        gate.flags = CharacterFlags::IsSiegeObj;
        Actor& siege = Enter(TeamType::Enemy, gate);
        // With a single point of health the gate would be the weakest of all, so the later choice
        // of somebody with 400 shows that siege objects come last.
        siege.hp = 1;
        EXPECT_EQ(Change(caster, nullptr, 1), &siege) << "when there is nobody else";
        EXPECT_EQ(Change(caster, nullptr, 3), &caster) << "when there is nobody else";

        Actor &healthy = EnterAt(TeamType::Enemy, {2, 0, 0}), &weak = EnterAt(TeamType::Enemy, {4, 0, 0}, 0.5f, 400);
        // Just as weak as the one before and nearer to the caster, so the choice between them
        // shows that the order of entering decides, not the distance.
        EnterAt(TeamType::Enemy, {3, 0, 0}, 0.5f, 400);
        Actor& summoned = EnterAt(TeamType::Ally, {1, 0, 0});
        EXPECT_EQ(Change(caster, &healthy, 1), &weak) << "the first of equals";
        EXPECT_EQ(Change(caster, &weak, 2), &healthy);
        EXPECT_EQ(Change(caster, nullptr, 3), &summoned);
        EXPECT_EQ(Change(caster, &weak, 4), &caster);
        EXPECT_EQ(Change(caster, &weak, 5), nullptr) << "only for those who fight from afar";
        EXPECT_EQ(Change(caster, &summoned, 6), nullptr) << "only for members of the party";
        EXPECT_EQ(Change(caster, &caster, 6), &caster);
        Give(caster, 7);
        EXPECT_EQ(Change(caster, &weak, 1), &caster) << "the first of its own side, all in the best of health";
    }

    TEST_F(BattleUtilTest, ConditionsOfSkills)
    {
        using enum SkillStateConditionType;
        struct Case {
            SkillStateConditionType type;
            int value;
            bool holds;    // for a hero at 30.1 percent with an ally at full health and an enemy at 50
        };
        // The hero's 301 of 1000 is cut to whole percents before it is compared: 30.1 counts as
        // 30, so "at most 30" holds and "at least 31" does not. Blindness is found as a crowd
        // control and by the id of its buff, yet it does not count as a weakening buff.
        const Case cases[] = {
            {SelfHP_EQLESS, 30, true},
            {SelfHP_EQLESS, 29, false},
            {SelfHP_EQGREATER, 31, false},
            {AllyHP_EQGREATER, 100, true},
            {AllyHP_EQLESS, 29, false},
            {SelfCC, int(CCType::Blind), true},
            {SelfHasWeakenBuff, 0, false},
            {SelfHasBuffId, 100, true},
            {AllyHasBuffId, 101, false},
            {ETargetHP_EQLESS, 50, true},
            {ETargetHP_EQGREATER, 51, false},
            {AllyHaveDeadActors, 0, false},
        };
        // An id far above those of the cases, whose skills take 1 to 12.
        AddBuff(100, BuffType::None, 0, CCType::Blind);
        for (int i = 0; i < int(std::size(cases)); i++) {
            SkillDef& skill = AddSkill(i + 1);
            skill.stateCondType = cases[i].type;
            skill.stateCondVal = cases[i].value;
        }
        Actor& hero = EnterAt(TeamType::Ally, {}, 0.5f, 301);
        EnterAt(TeamType::Ally, {});
        const Actor& enemy = EnterAt(TeamType::Enemy, {}, 0.5f, 500);
        Give(hero, 100);
        for (int i = 0; i < int(std::size(cases)); i++)
            EXPECT_EQ(SkillConditionUtil::TestCondition(Skill(i + 1), hero, &enemy), cases[i].holds) << i;
        // Skill 10 asks for a target at 50 percent or less. The hero's 30 would do, so it is the
        // side that makes it fail.
        EXPECT_FALSE(SkillConditionUtil::TestCondition(Skill(10), hero, &hero)) << "its own side is no enemy";
    }

    TEST_F(BattleUtilTest, BoxesGoToWhomTheyAreFor)
    {
        Enter(TeamType::Enemy);
        IScenarioSystem& scenario = *_simul->_sss;
        const auto force = std::make_shared<TS::Force>();
        force->team = TeamType::Enemy;
        force->spawnRoundId = BattleRoundId::Round0;
        // All three may drop items, but only 103 has gold, which is a box of its own beside those
        // for items.
        for (const int charId : {101, 102, 103}) {
            const auto& def = force->actorDefs.emplace_back(std::make_shared<TS::ActorDef>());
            def->charId = charId;
            def->itemDrop = 1;
            def->goldDrop = charId == 103;
        }
        scenario._forces = {force};
        // The boxes of an actor form a linked list, and an actor without any has a null head,
        // which counts as 0.
        const auto countBoxes = [&](int i) {
            int cnt = 0;
            for (const FieldDropBoxInfo* box = force->actorDefs[size_t(i)]->dropBoxInfo.get(); box; box = box->next.get())
                cnt++;
            return cnt;
        };
        // All three boxes name 101, so they pile up there and 102 gets none, although it could
        // carry one.
        BattleUtil::CreateDropBoxInfo(scenario, {{101, 1}, {101, 2}, {101, 0}});
        EXPECT_EQ(countBoxes(0), 3);
        EXPECT_EQ(countBoxes(1), 0);
        EXPECT_EQ(countBoxes(2), 1) << "gold";
        // No actor is called 7, so the three boxes are spread over the three actors, and 103 has
        // its gold besides. The first actor ends with 1 box and not 4, since a new call replaces
        // the boxes of the last one.
        BattleUtil::CreateDropBoxInfo(scenario, {{7, 1}, {7, 1}, {7, 1}});
        EXPECT_EQ(countBoxes(0), 1) << "those for nobody are dealt out";
        EXPECT_EQ(countBoxes(2), 2);
    }

    TEST_F(BattleUtilTest, AChainBindsABossThatStandsOnIt)
    {
        AddBuff(1, BuffType::None, 0).flags = SkillFlags::Chain;
        Enter(TeamType::Enemy);
        CharacterDef def = MakeCharacter();
        def.flags = CharacterFlags::IsBoss;
        Actor& boss = Enter(TeamType::Enemy, def);
        // The links will stand at x 0 and x 10, so the boss is 3 away from the line between them,
        // which still counts. At 3.1 it no longer does.
        boss.SetPosition({5, 0, 3}, 0);
        Actor &first = EnterAt(TeamType::Enemy, {}), &second = EnterAt(TeamType::Enemy, {10, 0, 0});
        Give(first, 1);
        EXPECT_FALSE(_simul->DoStatusEffectTest(1));
        Give(second, 1);
        EXPECT_TRUE(_simul->DoStatusEffectTest(1));
        boss.SetPosition({5, 0, 3.1f}, 0);
        EXPECT_FALSE(_simul->DoStatusEffectTest(1));
        // Right on the line, so that the missing link is the one reason left for the test to fail.
        boss.SetPosition({5, 0, 0}, 0);
        first.RemoveStatusEffect(1);
        EXPECT_FALSE(_simul->DoStatusEffectTest(1)) << "a single link is no chain";
    }
}
