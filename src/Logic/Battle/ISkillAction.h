#pragma once
#include "DB/BattleVocabulary.h"

struct SkillDef;

// One cast of a skill, as views see it.
class ISkillAction {
public:
    virtual ~ISkillAction() = default;
    virtual const SkillDef& GetSkillDef() const = 0;
    virtual SkillActionStage GetStage() const = 0;
    virtual int GetInstId() const = 0;               // new for every cast
    virtual bool HasFlowFlag(int flag) const = 0;    // of CastPart
    virtual float GetStageTime() const = 0;
    virtual bool IsNormalAttack() const = 0;
};
