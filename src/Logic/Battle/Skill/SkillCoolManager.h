#pragma once
#include <vector>

struct SkillDef;

// How long each skill of an actor still cools down. It outlives an actor that waits for its revival.
class SkillCoolManager {
public:
    struct Node {
        const SkillDef* skillDef = nullptr;
        float remainTime = 0;
    };

    float GetRemainTime(int skillId) const;
    float GetRemainTime(const SkillDef& skillDef) const;
    void SetPreCoolTime(const SkillDef& skillDef, float preCoolTime);
    void StartCoolDown(const SkillDef& skillDef);
    void ClearCoolDown(int skillId);
    void Clear();    // everything is ready
    void ClearHardPassiveCoolTime();
    void OnSimUpdate(float deltaTime);

private:
    std::vector<Node> _nodes;
};
