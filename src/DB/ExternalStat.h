#pragma once
#include "DB/BattleVocabulary.h"

struct SkillDef;

ENUM(SkillModOp, int, None, Passive, Replace, Add)
ENUM(SkillValueType, int, None, AtkBase, AtkMul10x, AtkBaseU, BuffRate, BuffAdd, BuffAddU, BuffMul, BuffMulU, BuffTime10x, MpUse)

// A change that a hero's gear makes to one of its skills.
struct SkillMod {
    int skillId = 0, skillId2 = 0;
    SkillModOp op{};
    int addPer = 0, powerRate = 0;
    int skillLv = -1;
    SkillValueType valType{};
    int val = 0;
    FIELDS(SkillMod, skillId, skillId2, op, addPer, powerRate, skillLv, valType, val)
};

// The skill change that a piece of gear can roll, with the range of its value.
struct SkillModSpec {
    int id = 0, id2 = 0;
    SkillModOp op{};
    int addPer = 0, powerRate = 0;
    SkillValueType valType{};
    int valFrom = 0, valTo = 0;
    FIELDS(SkillModSpec, id, id2, op, addPer, powerRate, valType, valFrom, valTo)
};

// What a hero gets from outside itself: gear, sets, jewels, colleagues, synergies.
struct ExternalStat {
    int opts[int(ItemOptType::NumOfTypes_)]{};    // by ItemOptType
    std::vector<SkillMod> skillMods;
    FIELDS(ExternalStat, opts, skillMods)

    int& operator[](ItemOptType type) { return opts[int(type)]; }
    int operator[](ItemOptType type) const { return opts[int(type)]; }
    const SkillMod* FindSkillMod(int skillId) const;
    const SkillMod* FindSkillMod(int skillId, SkillModOp op) const;
};

namespace SkillModUtil {
    // Writes a gear's value into a copy of a skill, in the skill's own unit.
    void ModifySkillStatVal(SkillDef& clonedSkillDef, SkillValueType valType, int val);
}
