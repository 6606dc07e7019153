/*
 * Checks how places in braces within a skill's text are filled from its numbers and a level. The
 * first test uses a made-up skill and texts given by hand, the second the texts of the real
 * heroes' skills. The second changes the language for the whole program and puts it back at its
 * end.
 */
#include "Logic/Common/SkillEffectTextFormatter.h"
#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/SkillDB.h"

#include <gtest/gtest.h>
#include <set>

TEST(SkillTexts, PlacesTakeTheNumbersOfTheSkill)
{
    // Rates are in hundredths of a percent: 15000 is shown as 150. At level 2 the added attack is
    // 10 + 2 * 5 = 20. A plus in the place writes the amount without its own minus, and a number
    // the skill lacks leaves the place empty.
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
    // 150 times 120% is 180.
    EXPECT_EQ("180 5.5", SkillEffectTextFormatter::DoFormat(skill, "{atkMul} {buffTime}", 2));
}

// Each level costs gold, and the text is where the player sees what it brings.
TEST(SkillTexts, TellWhatHigherLevelsOfEveryHeroesSkillBring)
{
    // A set, so that a skill shared by several heroes is tested once.
    std::set<int> skillIds;
    for (const CharacterDef* hero : CharacterDB::Get().GetAllDefs())
        if (hero->charType == CharacterType::PC)
            for (const std::vector<int>* ids : {&hero->skillIds, &hero->exSkillIds})
                skillIds.insert(ids->begin(), ids->end());
    // Without this, an empty database would let the loops below pass unnoticed.
    EXPECT_GT(skillIds.size(), 60);
    const LangType before = I18N::CurrentLang();
    for (const LangType language : {LangType::KOR, LangType::ENG}) {
        I18N::ChangeLanguage(language);
        for (const int id : skillIds) {
            const SkillDef& skill = SkillDB::Get().GetDef(id);
            EXPECT_NE(SkillEffectTextFormatter::DoFormat(skill, 0), SkillEffectTextFormatter::DoFormat(skill, 59)) << id;
        }
    }
    I18N::ChangeLanguage(before);
}
