/*
 * Searches a hero's outside bonuses for the change to a given skill and writes such a value into a
 * skill. Both searches run from the front and give null when nothing fits. The value replaces the
 * field instead of adding to it, so the skill passed in has to be a copy.
 */
#include "DB/ExternalStat.h"

#include "DB/SkillDef.h"

#include <algorithm>

const SkillMod* ExternalStat::FindSkillMod(int skillId) const
{
    const auto mod = std::ranges::find(skillMods, skillId, &SkillMod::skillId);
    return mod == skillMods.end() ? nullptr : &*mod;
}

// The pointer leads into skillMods and is good only until that list changes.
const SkillMod* ExternalStat::FindSkillMod(int skillId, SkillModOp op) const
{
    const auto isMeant = [&](const SkillMod& mod) { return mod.skillId == skillId && mod.op == op; };
    const auto mod = std::ranges::find_if(skillMods, isMeant);
    return mod == skillMods.end() ? nullptr : &*mod;
}

void SkillModUtil::ModifySkillStatVal(SkillDef& clonedSkillDef, SkillValueType valType, int val)
{
    // Whole numbers from gear are scaled here: 15 as AtkMul10x becomes 15000, 25 as BuffTime10x
    // becomes 2.5.
    switch (valType) {
    case SkillValueType::None: break;
    case SkillValueType::AtkBase: clonedSkillDef.atkBase = val; break;
    case SkillValueType::AtkMul10x: clonedSkillDef.atkMul = val * 1000; break;
    case SkillValueType::AtkBaseU: clonedSkillDef.atkBaseU = val; break;
    case SkillValueType::BuffRate: clonedSkillDef.buffRate = val * 100; break;
    case SkillValueType::BuffAdd: clonedSkillDef.buffAdd = val; break;
    case SkillValueType::BuffAddU: clonedSkillDef.buffAddU = val; break;
    case SkillValueType::BuffMul: clonedSkillDef.buffMul = val * 100; break;
    case SkillValueType::BuffMulU: clonedSkillDef.buffMulU = val * 100; break;
    case SkillValueType::BuffTime10x: clonedSkillDef.buffTime = float(val) * 0.1f; break;
    case SkillValueType::MpUse: clonedSkillDef.mpUse = val; break;
    }
}
