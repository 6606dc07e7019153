#pragma once
#include "View/Model/SkillActionForView.h"

#include <memory>

// Lets the hero of a viewer perform its skills, one at a time. A screen owns one, updates it each frame and clears it when it
// closes.
class SkillActionViewer {
public:
    ~SkillActionViewer() { Destroy(); }
    void Play(CharacterModel& model, const CostumeItemDef* costumeDef, int skillId);
    void OnUpdate();
    void Destroy();    // with every effect and sound that is left

private:
    std::unique_ptr<SkillActionForView> _skillAction;
};
