#pragma once
#include "DB/BattleVocabulary.h"

struct SkillDef;

// A buff, debuff or crowd control that an actor holds, as views see it.
class IStatusEffect {
public:
    virtual ~IStatusEffect() = default;
    virtual const SkillDef& GetSkillDef() const = 0;
    virtual CCType GetCCType() const = 0;
    virtual int GetOverlapCnt() const = 0;
};
