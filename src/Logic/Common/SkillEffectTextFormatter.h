#pragma once
#include <string>
#include <vector>

struct Item;
struct ItemDef;
struct SkillDef;

// Fills a skill's description with its numbers. The texts name them:
//   {atkMul}  {13905,buffTime}: of another skill  {+,buffAdd}: with a plus, and nothing for zero
namespace SkillEffectTextFormatter {
    std::string DoFormat(const SkillDef& skill, int skillLv);
    // A skill that heroes take over from their colleagues, with its power in percent. The hint names skills that come with it.
    std::string DoFormatColleageSkill(
        const SkillDef& skill, int skillLv, int powerRate, const std::vector<int>& allAddSkillsHint);

    // What a piece of gear changes of a skill; no text when it changes none. Of a kind of gear the whole range is shown.
    std::string DoFormatSkillModEffectForItem(const ItemDef& gear);
    std::string DoFormatSkillModEffectForItem(const Item& gear, int heroLv);
}
