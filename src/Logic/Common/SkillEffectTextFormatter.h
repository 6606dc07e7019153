#pragma once
#include "DB/ExternalStat.h"
#include "Entity/Item.h"

struct SkillDef;

// Fills the numbers of a skill into its description: "Deals {atkMul}% damage for {buffTime} s". Places may name another skill,
// {2210100,buffAdd}, and ask for a sign, {+,buffAdd}. Texts of gear show what the gear changes of the skill.
namespace SkillEffectTextFormatter {
    std::string DoFormat(const SkillDef& skillDef, int skillLv);
    std::string DoFormat(const SkillDef& skillDef, std::string_view text, int skillLv);    // another text about it
    // A colleague's skill, at another power; the further skills that it names change with it.
    std::string DoFormatColleageSkill(
        const SkillDef& skillDef, int skillLv, int powerRate, const std::vector<int>& allAddSkillsHint);
    // Empty for gear that changes no skill; anything but gear throws. A definition shows the range of what can be rolled.
    std::string DoFormatSkillModEffectForItem(const ItemDef& itemDef);
    std::string DoFormatSkillModEffectForItem(IItem& item, int heroLv);
}
