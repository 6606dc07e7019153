#include "Logic/Common/SkillEffectTextFormatter.h"
#include "DB/SkillDef.h"

#include <gtest/gtest.h>

TEST(SkillTexts, PlacesTakeTheNumbersOfTheSkill)
{
    SkillDef skill;
    skill.atkMul = 15000;
    skill.atkBase = 10;
    skill.atkBaseU = 5;
    skill.buffAdd = -30;
    skill.buffRate = 111;
    skill.buffTime = 5.5f;
    static constexpr struct {
        const char *text, *filled;
    } cases[] = {
        {"Deals {atkMul}% damage", "Deals 150% damage"},
        {"{+,buffAdd} attack for {buffTime} s", "+30 attack for 5.5 s"},
        {"{buffRate}%, {atkAddU}", "1.11%, 20"},    // level 2
        {"Bonus {+,buffMul}", "Bonus "},
        {"{ atkMul } {ATKMUL}", "150 150"},
        {"{atk mul} {foo}", "atk mul foo"},
        {"{abc,atkMul}", "[invalid skillId: abc]"},
        {"{x,102,atkMul}", "[invalid prefix: x]"},
    };
    for (const auto& [text, filled] : cases)
        EXPECT_EQ(filled, SkillEffectTextFormatter::DoFormat(skill, text, 2)) << text;

    skill.powerRate = 120;    // of what it deals, not of how long it lasts
    EXPECT_EQ("180 5.5", SkillEffectTextFormatter::DoFormat(skill, "{atkMul} {buffTime}", 2));
}
