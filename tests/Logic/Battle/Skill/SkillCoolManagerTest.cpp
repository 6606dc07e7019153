/*
 * Checks how cooldowns run out in steps of 0.05 s, and which entry is read when two versions of a
 * skill share an id. The manager is driven directly, without a battle.
 */
#include "Logic/Battle/Skill/SkillCoolManager.h"

#include "DB/SkillDef.h"

#include <gtest/gtest.h>

namespace {
    SkillDef MakeSkill(int id, float coolTime)
    {
        SkillDef def;
        def.id = id;
        def.coolTime = coolTime;
        return def;
    }

    int CountUpdatesUntilReady(SkillCoolManager& cools, int skillId)
    {
        int cnt = 0;
        for (; cools.GetRemainTime(skillId) > 0; cnt++)
            cools.OnSimUpdate(0.05f);
        return cnt;
    }
}

TEST(SkillCoolManager, CoolsDownStepByStep)
{
    const SkillDef quick = MakeSkill(1, 0.3f), slow = MakeSkill(2, 2), free = MakeSkill(3, 0);
    SkillCoolManager cools;
    cools.StartCoolDown(quick);
    // 0.3 s are six steps, but counting down in floats leaves a tiny rest, which takes a seventh.
    // In the same way 2 s take 41 steps.
    EXPECT_EQ(CountUpdatesUntilReady(cools, 1), 7);
    cools.StartCoolDown(slow);
    cools.OnSimUpdate(0.05f);
    cools.StartCoolDown(slow);
    EXPECT_EQ(CountUpdatesUntilReady(cools, 2), 41) << "starts again from the full time";
    cools.StartCoolDown(free);
    EXPECT_EQ(cools.GetRemainTime(3), 0);
    // 0.32 / 0.05 = 6.4, so the seventh update ends it.
    cools.SetPreCoolTime(quick, 0.32f);
    EXPECT_EQ(CountUpdatesUntilReady(cools, 1), 7);
}

TEST(SkillCoolManager, ReadsTheVersionOfASkillThatCameFirst)
{
    const SkillDef table = MakeSkill(1, 2), own = MakeSkill(1, 5);
    SkillCoolManager cools;
    cools.StartCoolDown(table);
    cools.StartCoolDown(own);
    EXPECT_EQ(cools.GetRemainTime(1), 2);
    cools.ClearCoolDown(1);
    // Clearing by id also frees the version that an id alone doesn't read.
    EXPECT_EQ(cools.GetRemainTime(own), 0);
    cools.StartCoolDown(own);
    EXPECT_EQ(cools.GetRemainTime(1), 0) << "the place of the first version is kept";
}
